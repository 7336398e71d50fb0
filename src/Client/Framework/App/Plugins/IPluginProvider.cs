namespace Client.Framework.App;

public interface IPluginProvider : IDisposable;

/// <summary>A provider that needs initialisation; it calls back once.</summary>
public interface IInitPluginProvider : IPluginProvider
{
    void Init(Action<bool> onReady);
}

/// <summary>Starts a family of plugins; it calls back once.</summary>
public interface IPluginInitializator
{
    void Init(Action<bool> onReady);
}
