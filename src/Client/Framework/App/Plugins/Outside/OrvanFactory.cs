namespace Client.Framework.App;

/// <summary>Starts a family of plugins that has nothing to prepare.</summary>
public abstract class ReadyInitializator : IPluginInitializator
{
    public void Init(Action<bool> onReady) => onReady(true);
}

public sealed class OrvanFactory : ReadyInitializator;

public sealed class AppleFactory : ReadyInitializator;

public sealed class FacebookFactory(ISocialSdk sdk) : IPluginInitializator
{
    public void Init(Action<bool> onReady) => sdk.Start(onReady);
}
