/*
 * Creates the analytics system and picks a provider class for a requested service, handing over
 * the keys it needs. Callers get an instance through the static Create, then use CreateSystem and
 * the other Create, and join the results themselves with AddStatisticSystem.
 */
using Client.Framework.App;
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

/// <summary>Creates the analytics system and its providers. In development mode every provider is a dummy.</summary>
public sealed class StatisticFactory
{
    private readonly IStatisticSettings _settings;

    private StatisticFactory(IStatisticSettings settings) => _settings = settings;

    public static StatisticFactory Create(IStatisticSettings settings) => new(settings);

    public IStatisticSystem CreateSystem() => new StatisticSystem();

    /// <summary>
    /// Development mode turns the type into Dummy before the switch, so an undefined type throws
    /// just outside that mode.
    /// </summary>
    public IStatisticProvider Create(StatisticProviderType type) => (LogHandler.IsDevelopment ? StatisticProviderType.Dummy : type) switch
    {
        StatisticProviderType.Dummy => new System.Dummy.DummyStatisticProvider(),
        StatisticProviderType.AppsFlyer => new AppsFlyerProvider(_settings.AppsFlyer),
        StatisticProviderType.Firebase => new FirebaseProvider(onChecked => onChecked(FirebaseProvider.Available)),
        StatisticProviderType.Facebook => new FacebookProvider(new AbsentSocialSdk()),
        StatisticProviderType.AppMetrica => new AppMetricaProvider(_settings.AppMetrica),
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };
}
