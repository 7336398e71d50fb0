/*
 * Holds the analytics keys in one object that also serves as the settings view of each service.
 * Consumers see narrow interfaces, so a provider gets its own key and not its neighbour's.
 */
using Base;

namespace Statistic;

public interface IStatisticSettings
{
    IAppsFlyerSettings AppsFlyer { get; }

    IAppMetricaSettings AppMetrica { get; }
}

public interface IAppsFlyerSettings
{
    string AppsFlyerDevKey { get; }
}

public interface IAppMetricaSettings
{
    /// <summary>The API key.</summary>
    string Id { get; }
}

/// <summary>The keys of the analytics services, from <c>statistics</c> in <c>content/settings.json</c>.</summary>
public sealed class StatisticSettings : IStatisticSettings, IAppsFlyerSettings, IAppMetricaSettings
{
    [JsonName("attribution_key")]
    public string AttributionKey = "";

    [JsonName("metrics_key")]
    public string MetricsKey = "";

    /// <summary>
    /// Returns this object itself, so later changes to the fields show through the interfaces.
    /// </summary>
    IAppsFlyerSettings IStatisticSettings.AppsFlyer => this;

    IAppMetricaSettings IStatisticSettings.AppMetrica => this;

    string IAppsFlyerSettings.AppsFlyerDevKey => AttributionKey;

    string IAppMetricaSettings.Id => MetricsKey;
}
