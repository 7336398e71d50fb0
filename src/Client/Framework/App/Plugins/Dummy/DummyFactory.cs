namespace Client.Framework.App;

/// <summary>Makes providers that answer at once and do nothing.</summary>
public static class DummyFactory
{
    public static IPluginProvider Create(ProviderType provider) => provider switch
    {
        ProviderType.Social => new DummySocialProvider(),
        ProviderType.Statistic => new Plugins.Dummy.DummyStatisticProvider(),
        ProviderType.Advertising => new DummyAdvertisingProvider(),
        ProviderType.Notification => new DummyNotificationProvider(),
        _ => throw new ArgumentOutOfRangeException(nameof(provider)),
    };
}
