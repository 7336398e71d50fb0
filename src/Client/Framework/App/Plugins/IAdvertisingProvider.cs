namespace Client.Framework.App;

public enum AdvertisingPlatform
{
    Ads,
}

/// <summary>An outside service that serves rewarded adverts.</summary>
public interface IAdvertisingProvider : IPluginProvider
{
    AdvertisingPlatform Platform { get; }

    /// <summary>Calls back once, with the status of each mediation adapter.</summary>
    void Initialize(Action<IReadOnlyList<AdapterStatus>> onReady);

    IRewardedAd CreateRewardedAd(string unitId);
}

/// <summary>One advert; it is loaded once and shown once.</summary>
public interface IRewardedAd
{
    event Action? Loaded;

    event Action<string>? FailedToLoad;

    event Action<string>? FailedToShow;

    event Action<AdReward?>? UserEarnedReward;

    event Action? Closed;

    bool IsLoaded { get; }

    void Load();

    void Show();
}

public sealed record AdapterStatus(string State, string Description, int Latency);

public sealed record AdReward(string Type, double Amount);
