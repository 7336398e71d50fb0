using Systems.Common;

namespace Statistic;

public enum StatisticProviderType
{
    Dummy,
    AppsFlyer,
    Firebase,
    Facebook,
    AppMetrica,
}

public static class StatisticFactory
{
    public static IStatisticSystem CreateSystem() => new StatisticSystem();

    public static IStatisticProvider Create(StatisticProviderType type) => LogHandler.IsDevelopment
        ? new System.Dummy.DummyStatisticProvider()
        : type switch
        {
            StatisticProviderType.Dummy => new System.Dummy.DummyStatisticProvider(),
            StatisticProviderType.AppsFlyer => new AppsFlyerProvider(),
            StatisticProviderType.Firebase => new FirebaseProvider(),
            StatisticProviderType.Facebook => new FacebookProvider(),
            StatisticProviderType.AppMetrica => new AppMetricaProvider(),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
}
