/*
 * Takes one rewarded advert at a time through loading, showing and replacing, and publishes the
 * stage through Status. Load and Show subscribe the handlers they need, then pass the advert's
 * call to Start, which turns an exception into a limited retry. A stage ends in Detach, called
 * directly or through Refresh, so that an advert already dealt with can't disturb the next one.
 * The reward callback is held from Show until the next Detach.
 */
using Base;
using Client.Framework.App;
using RiziVuder.Logic.Static;

namespace Client.Services;

/// <summary>Keeps one rewarded advert of a currency loaded, and loads the next one after each show.</summary>
public sealed class AdvertisingItem(IMoney money, IAdvertisingProvider provider) : IAdItem, IDisposable
{
    /// <summary>A service that throws on every load would otherwise be retried without end.</summary>
    private const int MaxImmediateRetries = 3;

    private readonly ObservableValue<AdStatus> _status = new(AdStatus.NoAvailable);
    private IRewardedAd? _rewardedAd;
    private Action? _onReward;
    private int _retries;

    public int Id => money.Id;

    public IObservableValue<AdStatus> Status => _status;

    public IMoney MoneyType => money;

    public string AdvertId => money.AdvertId!;

    private IRewardedAd Advert => _rewardedAd ??= provider.CreateRewardedAd(AdvertId);

    /// <summary>Replaces the advert with a new one and loads it.</summary>
    public void Refresh()
    {
        Detach();
        _rewardedAd = null;
        _status.Value = AdStatus.Waited;
        Load();
    }

    public void Load()
    {
        if (Advert.IsLoaded)
        {
            _status.Value = AdStatus.Available;
            return;
        }

        _status.Value = AdStatus.Waited;
        Advert.FailedToLoad += OnFailedToLoad;
        Advert.Loaded += OnLoaded;
        Start(Advert.Load);
    }

    public void Show(Action callback)
    {
        _status.Value = AdStatus.Waited;
        _onReward = callback;
        Advert.FailedToShow += OnFailedToShow;
        Advert.UserEarnedReward += OnUserEarnedReward;
        Advert.Closed += OnClosed;
        Start(Advert.Show);
    }

    public void Dispose() => Detach();

    private static void Log(string line) => ErrorUtility.Error(line, LogSystemType.Default);

    private void Start(Action request)
    {
        try
        {
            request();
        }
        catch (Exception exception)
        {
            Log($"Ad item failed id = {AdvertId}, {Id} \n message = {exception.Message} \n stackTrace = {exception.StackTrace}");
            Retry();
        }
    }

    /// <summary>
    /// Runs when a request throws, not when the advert reports a failure through an event. With a
    /// limit of 3, a load that throws every time is tried four times: counts 1, 2 and 3 each
    /// refresh, and 4 gives up with NoAvailable. The count goes back to zero only in OnLoaded.
    /// After a failed show, the new advert is loaded but not shown, and the callback is dropped.
    /// </summary>
    private void Retry()
    {
        if (++_retries <= MaxImmediateRetries)
        {
            Refresh();
            return;
        }

        Detach();
        _status.Value = AdStatus.NoAvailable;
    }

    private void OnLoaded()
    {
        Log("HandleAdLoaded");
        Detach();
        _retries = 0;
        _status.Value = AdStatus.Available;
    }

    private void OnFailedToLoad(string message)
    {
        Log($"Ad item failed id = {AdvertId}, {Id} message = {message}");
        Detach();
        _status.Value = AdStatus.NoAvailable;
    }

    private void OnFailedToShow(string message)
    {
        Log($"Ad item failed to show id = {AdvertId}, {Id} message = {message}");
        Refresh();
    }

    private void OnUserEarnedReward(AdReward? reward)
    {
        Log("HandleUserEarnedReward");
        // The handlers stay attached here, so a later Closed event still brings in the next
        // advert.
        if (reward == null)
        {
            return;
        }

        // Copied first, because Refresh clears the field through Detach. Refresh also removes the
        // Closed handler, so closing this advert doesn't replace the new one.
        var callback = _onReward;
        Refresh();
        callback?.Invoke();
    }

    // Only reached when the advert was closed before its reward.
    private void OnClosed()
    {
        Log("HandleRewardedAdClosed");
        Refresh();
    }

    private void Detach()
    {
        _onReward = null;
        // Reads the field, since the Advert property would create an advert only to detach from
        // it.
        if (_rewardedAd is not { } advert)
        {
            return;
        }

        advert.Loaded -= OnLoaded;
        advert.FailedToLoad -= OnFailedToLoad;
        advert.FailedToShow -= OnFailedToShow;
        advert.UserEarnedReward -= OnUserEarnedReward;
        advert.Closed -= OnClosed;
    }
}
