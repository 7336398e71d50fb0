using Client.Framework.App;
using Client.Services;
using RiziVuder.Logic.Static;

namespace Client.Tests.Services;

public sealed class AdvertisingItemTests
{
    private readonly Provider _provider = new();
    private readonly AdvertisingItem _slot;
    private int _rewards;

    public AdvertisingItemTests()
    {
        _slot = new AdvertisingItem(new Money(), _provider);
        _slot.Refresh();
    }

    private Advert Current => _provider.Adverts[^1];

    [Fact]
    public void WatchedAdvertRewardsOnceAndTheNextOneLoads()
    {
        Assert.Equal(AdStatus.Waited, _slot.Status.Value);
        var watched = Show();
        watched.Reward(null);
        Assert.Equal((0, AdStatus.Waited), (_rewards, _slot.Status.Value));

        watched.Reward(new("gem", 1));
        watched.Reward(new("gem", 1));
        watched.Close();
        Current.FinishLoad();

        Assert.Equal((1, 2, AdStatus.Available), (_rewards, _provider.Adverts.Count, _slot.Status.Value));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AdvertThatIsClosedEarlyOrFailsToShowIsReplacedWithoutAReward(bool isClosed)
    {
        var shown = Show();
        (isClosed ? shown.Close : (Action)shown.FailShow)();
        shown.Reward(new("gem", 1));
        Current.FinishLoad();

        Assert.Equal((0, AdStatus.Available), (_rewards, _slot.Status.Value));
    }

    [Fact]
    public void FailedLoadLeavesTheSlotUnavailableAndAThrowingServiceIsNotRetriedWithoutEnd()
    {
        Current.FailLoad();
        Assert.Equal((1, AdStatus.NoAvailable), (_provider.Adverts.Count, _slot.Status.Value));

        _provider.Throws = true;
        _slot.Refresh();

        Assert.Equal(AdStatus.NoAvailable, _slot.Status.Value);
        Assert.InRange(_provider.Adverts.Count, 3, 10);
    }

    private Advert Show()
    {
        Current.FinishLoad();
        _slot.Show(() => _rewards++);
        return Current;
    }

    private sealed class Provider : IAdvertisingProvider
    {
        public List<Advert> Adverts { get; } = [];

        public bool Throws { get; set; }

        public AdvertisingPlatform Platform => AdvertisingPlatform.Ads;

        public void Initialize(Action<IReadOnlyList<AdapterStatus>> onReady) => onReady([]);

        public IRewardedAd CreateRewardedAd(string unitId)
        {
            Adverts.Add(new Advert(Throws));
            return Adverts[^1];
        }

        public void Dispose()
        {
        }
    }

    private sealed class Advert(bool throws) : IRewardedAd
    {
        public event Action? Loaded;

        public event Action<string>? FailedToLoad;

        public event Action<string>? FailedToShow;

        public event Action<AdReward?>? UserEarnedReward;

        public event Action? Closed;

        public bool IsLoaded => false;

        public void Load()
        {
            if (throws)
            {
                throw new InvalidOperationException("No network");
            }
        }

        public void Show()
        {
        }

        public void FinishLoad() => Loaded?.Invoke();

        public void FailLoad() => FailedToLoad?.Invoke("No fill");

        public void FailShow() => FailedToShow?.Invoke("Expired");

        public void Reward(AdReward? reward) => UserEarnedReward?.Invoke(reward);

        public void Close() => Closed?.Invoke();
    }

    private sealed record Money(
        int Id = 602,
        string? Title = null,
        string? Description = null,
        string? IconId = null,
        int Limit = 0,
        int ScorerId = 0,
        string? AdvertId = "unit",
        int AchievScorerId = 0,
        bool UnitSuggest = false) : IMoney;
}
