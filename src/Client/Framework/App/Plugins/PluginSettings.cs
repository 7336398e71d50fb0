using Base;

namespace Client.Framework.App;

/// <summary>The role of a plugin.</summary>
public enum ProviderType
{
    Social = 1,
    Statistic = 2,
    Advertising = 3,
    Notification = 4,
}

/// <summary>The vendor of a plugin.</summary>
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

/// <summary>The plugins that the game uses, by role.</summary>
public interface IPluginCreate
{
    IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; }

    DummyPluginSettings Dummy { get; }

    PluginSettings Plugin { get; }
}

/// <summary>The plugins' own configuration.</summary>
public sealed class PluginSettings
{
    [JsonName("notification")]
    public OrvanNotificationSettings Notification = new();
}
