using Base;

namespace Client.Framework.App;

/// <summary>What a plugin does for the game.</summary>
public enum ProviderType
{
    Social = 1,
    Statistic = 2,
    Advertising = 3,
    Notification = 4,
}

/// <summary>Whose plugin it is.</summary>
public enum PluginType
{
    Firebase,
    AppsFlyer,
    Orvan,
    Google,
    Apple,
    Facebook,
    Korduml,
}

/// <summary>Which plugins serve the game, by what they do.</summary>
public interface IPluginCreate
{
    IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; }

    DummyPluginSettings Dummy { get; }

    PluginSettings Plugin { get; }
}

/// <summary>What the plugins themselves must know.</summary>
public sealed class PluginSettings
{
    [JsonName("notification")]
    public OrvanNotificationSettings Notification = new();
}
