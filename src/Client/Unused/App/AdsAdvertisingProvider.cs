/*
 * Answers each advertising request at once and without an advert: initialising reports an empty
 * adapter list, and a created advert fails to load or show with a fixed reason.
 */
namespace Client.Framework.App;

/// <summary>Names the advertising platform. The desktop has no advertising service, so it has no adapters and its adverts never load.</summary>
public sealed class AdsAdvertisingProvider : IAdvertisingProvider
{
    public AdvertisingPlatform Platform => AdvertisingPlatform.Ads;

    public void Initialize(Action<IReadOnlyList<AdapterStatus>> onReady) => onReady([]);

    public IRewardedAd CreateRewardedAd(string unitId) => new AbsentAdvert();

    public void Dispose()
    {
    }

    private sealed class AbsentAdvert : IRewardedAd
    {
        private const string Reason = "There is no advertising service";

        /// <summary>
        /// The empty accessors accept handlers and drop them, because this event is never raised.
        /// </summary>
        public event Action? Loaded { add { } remove { } }

        public event Action<string>? FailedToLoad;

        public event Action<string>? FailedToShow;

        public event Action<AdReward?>? UserEarnedReward { add { } remove { } }

        public event Action? Closed { add { } remove { } }

        public bool IsLoaded => false;

        /// <summary>
        /// Raised inside the call itself, so a handler must be attached before Load to hear of the
        /// failure.
        /// </summary>
        public void Load() => FailedToLoad?.Invoke(Reason);

        public void Show() => FailedToShow?.Invoke(Reason);
    }
}
