/*
 * Serves adverts without a network. The provider creates an Advert per request, which raises its
 * events synchronously inside Load and Show, so handlers must be attached before those calls.
 */
namespace Client.Framework.App;

/// <summary>Its adverts are always loaded, and reward the player without showing anything.</summary>
public sealed class DummyAdvertisingProvider(DummyAdvertisingSettings settings) : IAdvertisingProvider
{
    public AdvertisingPlatform Platform => settings.Platform;

    public bool IsLoggedIn => false;

    public void Initialize(Action<IReadOnlyList<AdapterStatus>> onReady) => onReady([new("Ready", "Dummy", 0)]);

    public IRewardedAd CreateRewardedAd(string unitId) => new Advert(this, unitId);

    public void Dispose()
    {
    }

    private sealed class Advert(IPluginProvider provider, string unitId) : IRewardedAd
    {
        public event Action? Loaded;

        /// <summary>
        /// This advert never fails, so handlers for either failure event are dropped rather than
        /// stored.
        /// </summary>
        public event Action<string>? FailedToLoad { add { } remove { } }

        public event Action<string>? FailedToShow { add { } remove { } }

        public event Action<AdReward?>? UserEarnedReward;

        public event Action? Closed;

        public bool IsLoaded => true;

        public void Load() => Loaded?.Invoke();

        public void Show()
        {
            // The request is recorded first, then the reward is raised and Closed comes last. The
            // reward has the unit's id as its type and an amount of 1.
            OutsideServices.Record(provider, "ShowRewardedAd", ("unit", unitId));
            UserEarnedReward?.Invoke(new(unitId, 1));
            Closed?.Invoke();
        }
    }
}
