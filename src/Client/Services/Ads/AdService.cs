/*
 * Offers rewarded adverts by currency. Slots are created with the service, but they get their
 * first advert only when Init is run to its end, after the provider has reported its adapters.
 * Callers look a slot up with TryGetValue or show it with ShowReward.
 */
using System.Diagnostics.CodeAnalysis;
using Client.Framework.App;
using Engine.Loop;
using RiziVuder.Logic;

namespace Client.Services;

/// <summary>Owns one advert slot for each currency that has an advert unit id.</summary>
public sealed class AdService(IClientLogicContext context, IAdvertisingProvider provider) : IAdService, IDisposable
{
    /// <summary>
    /// Keyed by the currency's id. A currency without an advert id gets no slot, so TryGetValue
    /// returns false for it.
    /// </summary>
    private readonly Dictionary<int, AdvertisingItem> _items = context.Static.ScorerStatic.Moneys
        .Where(money => !string.IsNullOrEmpty(money.Value.AdvertId))
        .ToDictionary(money => money.Key, money => new AdvertisingItem(money.Value, provider));

    /// <summary>Initialises the advertising service, then loads an advert into every slot.</summary>
    public IEnumerator<Wait?> Init()
    {
        IReadOnlyList<AdapterStatus>? adapters = null;
        provider.Initialize(status => adapters = status);
        // Slots are not refreshed until the provider calls back; an empty list of adapters is
        // enough to go on.
        yield return Wait.Until(() => adapters != null);
        var lines = adapters!.Select(adapter => $"state = {adapter.State} description = {adapter.Description} latency = {adapter.Latency}");
        LogUtility.Info("InitializeRewardedAds status = \n " + string.Join("/n", lines), LogSystemType.SystemInit);
        foreach (var item in _items.Values)
        {
            item.Refresh();
        }
    }

    public bool TryGetValue(int moneyType, [NotNullWhen(true)] out IAdItem? item)
    {
        item = _items.GetValueOrDefault(moneyType);
        return item != null;
    }

    public void ShowReward(int moneyType, int count, Action callback)
    {
        var item = _items.GetValueOrDefault(moneyType);
        // A missing slot counts as NoAvailable, so past the check below the item cannot be null.
        var status = item?.Status.Value ?? AdStatus.NoAvailable;
        if (status != AdStatus.Available)
        {
            ErrorUtility.Error($"Ad item id = {moneyType} status = {status}. No show item", LogSystemType.Default);
            return;
        }

        item!.Show(callback);
    }

    public void Dispose()
    {
        foreach (var item in _items.Values)
        {
            item.Dispose();
        }

        _items.Clear();
    }
}
