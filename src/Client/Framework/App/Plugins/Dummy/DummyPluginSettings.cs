namespace Client.Framework.App;

/// <summary>The responses of the dummy providers. Only configurable roles have settings.</summary>
public sealed class DummyPluginSettings
{
    public DummyAdvertisingSettings Advertising { get; init; } = new();

    public DummySocialSettings Social { get; init; } = new();

    /// <summary>Whether development mode replaces a role's providers with dummies. It replaces all of them.</summary>
    public bool IsEditorRelpace(ProviderType provider) => Enum.IsDefined(provider);
}

public sealed class DummyAdvertisingSettings
{
    public AdvertisingPlatform Platform { get; init; } = AdvertisingPlatform.Ads;
}

/// <summary>The account of a dummy login. There is none, so every dummy login fails.</summary>
public class DummySocialSettings
{
    public virtual bool GetIsAuth(PluginType family) => false;

    public virtual string? GetUserId(PluginType family) => null;

    public virtual string? GetToken(PluginType family) => null;
}
