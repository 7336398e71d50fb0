/*
 * Builds the configured plugins, gets them ready and hands them out by role. Builder.Build walks
 * the settings, takes a dummy or a real provider for each entry, then starts the initializators
 * and the providers that need preparation. A shared counter falls with each callback, and a
 * routine on the game loop waits for it to reach zero before it passes a Factory to the caller.
 * Real providers come from the IPluginProviderFactory, which PluginFactory implements for the
 * vendors it knows.
 */
using Engine.Loop;
using Systems.Common;

namespace Client.Framework.App;

/// <summary>Creates the plugins that are not emulated.</summary>
public sealed class PluginFactory(IPluginCreate settings) : IPluginProviderFactory
{
    /// <summary>
    /// Shared by the Facebook initializator and the social provider, so both work on the same SDK
    /// object.
    /// </summary>
    private readonly AbsentSocialSdk _socialSdk = new();

    public IPluginCreate Settings => settings;

    /// <summary>
    /// A known vendor in an unsupported role blames the role, such as Orvan with Social; other
    /// vendors blame the type.
    /// </summary>
    public IPluginProvider Create(ProviderType provider, PluginType type) => (type, provider) switch
    {
        (PluginType.Orvan, ProviderType.Notification) => new OrvanNotificationProvider(Settings.Plugin.Notification),
        (PluginType.Facebook, ProviderType.Social) => new FacebookSocialProvider(_socialSdk),
        (PluginType.Facebook, ProviderType.Statistic) => new FacebookStatisticProvider(),
        (PluginType.Orvan or PluginType.Facebook, _) => throw new ArgumentOutOfRangeException(nameof(provider), provider, $"{type} has no such plugin"),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Its plugins can only be emulated"),
    };

    public IPluginInitializator GetInitalizator(PluginType type) => type switch
    {
        PluginType.Orvan => new OrvanFactory(),
        PluginType.Apple => new AppleFactory(),
        PluginType.Facebook => new FacebookFactory(_socialSdk),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Its plugins can only be emulated"),
    };
}

public static class PluginCreator
{
    public static Builder Init(GameLoop loop, IPluginProviderFactory factory) => new(loop, factory);

    public sealed class Builder(GameLoop loop, IPluginProviderFactory factory)
    {
        private readonly Dictionary<ProviderType, Dictionary<PluginType, IPluginProvider>> _providers = [];
        private readonly Dictionary<PluginType, IPluginInitializator> _initializators = [];
        private readonly DummyFactory _dummies = new(factory.Settings.Dummy);
        private int _pending;

        /// <summary>Calls back when everything is ready: within this call if nothing has to be waited for.</summary>
        public void Build(Action<IProviderFactory> onReady)
        {
            foreach (var (provider, plugins) in factory.Settings.Plugins)
            {
                _providers[provider] = [];
                foreach (var (plugin, isEmulate) in plugins)
                {
                    // In development mode the settings can also replace a real plugin by a dummy,
                    // role by role.
                    var isDummy = isEmulate || (LogHandler.IsDevelopment && _dummies.Settings.IsEditorRelpace(provider));
                    _providers[provider][plugin] = isDummy ? _dummies.Create(provider, plugin) : Create(provider, plugin);
                }
            }

            var waiting = _initializators.Values.Select(one => (Action<Action<bool>>)one.Init)
                .Concat(_providers.Values.SelectMany(map => map.Values).OfType<IInitPluginProvider>().Select(one => (Action<Action<bool>>)one.Init))
                .ToList();
            // Set before the calls, because an init may call back at once and lower the count.
            _pending = waiting.Count;
            // The reported result is ignored: a plugin that failed counts as done and does not
            // hold up the game.
            waiting.ForEach(init => init(_ => _pending--));
            loop.Start(Finish(onReady));
        }

        private IPluginProvider Create(ProviderType provider, PluginType plugin)
        {
            // Keyed by vendor, so Facebook in two roles leaves one initializator and one Init
            // call.
            _initializators[plugin] = factory.GetInitalizator(plugin);
            return factory.Create(provider, plugin);
        }

        private IEnumerator<Wait?> Finish(Action<IProviderFactory> onReady)
        {
            while (_pending > 0)
            {
                yield return Wait.EndOfFrame;
            }

            onReady(new Factory(_providers));
        }
    }

    public sealed class Factory(IReadOnlyDictionary<ProviderType, Dictionary<PluginType, IPluginProvider>> providers) : IProviderFactory
    {
        private static readonly IReadOnlyDictionary<Type, ProviderType> Roles = new Dictionary<Type, ProviderType>
        {
            [typeof(ISocialProvider)] = ProviderType.Social,
            [typeof(Providers.IStatisticProvider)] = ProviderType.Statistic,
            [typeof(IAdvertisingProvider)] = ProviderType.Advertising,
            [typeof(INotificationProvider)] = ProviderType.Notification,
        };

        /// <summary>
        /// A T outside Roles gives an empty result; a role absent from the settings throws
        /// KeyNotFoundException; a provider that does not implement T appears as null.
        /// </summary>
        public IReadOnlyDictionary<PluginType, T?> Create<T>()
            where T : class, IPluginProvider =>
            Roles.TryGetValue(typeof(T), out var role) ? providers[role].ToDictionary(pair => pair.Key, pair => pair.Value as T) : [];

        /// <summary>
        /// With no plugins this returns Firebase, the enum's zero value, and a null provider, so
        /// test Provider and not Plugin.
        /// </summary>
        public (PluginType Plugin, T? Provider) CreateSingle<T>()
            where T : class, IPluginProvider => Create<T>().Select(pair => (pair.Key, pair.Value)).FirstOrDefault();
    }
}
