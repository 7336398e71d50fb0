/*
 * Picks the dummy provider for a role and hands it the matching part of the settings.
 */
namespace Client.Framework.App;

/// <summary>Creates providers that respond immediately and contact no outside service.</summary>
public sealed class DummyFactory(DummyPluginSettings settings)
{
    public DummyPluginSettings Settings => settings;

    /// <summary>
    /// Only the social provider uses the plugin type, to look up its account. Every call makes a
    /// new provider, and an undefined role throws.
    /// </summary>
    public IPluginProvider Create(ProviderType provider, PluginType type) => provider switch
    {
        ProviderType.Social => new DummySocialProvider(settings.Social, type),
        ProviderType.Statistic => new Plugins.Dummy.DummyStatisticProvider(),
        ProviderType.Advertising => new DummyAdvertisingProvider(settings.Advertising),
        ProviderType.Notification => new DummyNotificationProvider(),
        _ => throw new ArgumentOutOfRangeException(nameof(provider)),
    };
}
