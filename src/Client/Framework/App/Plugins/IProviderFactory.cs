namespace Client.Framework.App;

public interface IPluginProviderFactory
{
    IPluginCreate Settings { get; }

    IPluginProvider Create(ProviderType provider, PluginType type);

    IPluginInitializator GetInitalizator(PluginType type);
}

public interface IProviderFactory
{
    /// <summary>All providers of a kind, such as <see cref="INotificationProvider"/>.</summary>
    IReadOnlyDictionary<PluginType, T?> Create<T>()
        where T : class, IPluginProvider;

    /// <summary>The first of them.</summary>
    (PluginType Plugin, T? Provider) CreateSingle<T>()
        where T : class, IPluginProvider;
}
