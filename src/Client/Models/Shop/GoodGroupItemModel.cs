using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Models;

/// <summary>Follows one shelf of the shop, and lights a badge for each free good that has not been taken.</summary>
public sealed class GoodGroupItemModel : IGoodGroupItemModel, IDisposable
{
    private readonly ModelHelper _helper = null!;
    private readonly IDisposable? _groupSubscription;
    private readonly DisposableList _stateSubscriptions = [];
    private readonly DisposableList _slotSubscriptions = [];
    private readonly ObservableValue<IReadOnlyList<int>> _activeSlots = new([]);
    private readonly ObservableValue<IPrice?> _currentPrice = new(null);
    private IGoodGroupItemClient? _stateData;

    public GoodGroupItemModel(int id, ModelHelper helper)
        : this(id)
    {
        _helper = helper;
        Static = helper.Static.ShopStatic.GoodGroups[id];
        _groupSubscription = helper.State.ShopState.GetGroupsProperty(id).Subscribe(Follow);
    }

    private GoodGroupItemModel(int id) => Id = id;

    public int Id { get; }

    public IObservableValue<IPrice?> CurrentPrice => _currentPrice;

    public IObservableValue<long>? FinishTime => _stateData?.FinishTime;

    public IGoodGroup? Static { get; }

    public IObservableValue<IReadOnlyList<int>> ActiveSlots => _activeSlots;

    /// <summary>The ids of the visible goods that can still be bought.</summary>
    public IEnumerable<int> UnsoldGoods => _activeSlots.Value.Select(GetValue).Where(slot => !slot.IsBuy.Value).Select(slot => slot.GoodId);

    public static GoodGroupItemModel CreateError(int id)
    {
        ErrorUtility.Error($"Error Create group id = {id}", LogSystemType.Default);
        return new GoodGroupItemModel(id);
    }

    public IGoodSlotItemClient GetValue(int slotId) => _stateData!.CurrentSlots.Value!.Value[slotId];

    public void Refresh()
    {
        if (_stateData != null)
        {
            UpdateSlots(_stateData.CurrentSlots.Value);
        }
    }

    public void Dispose()
    {
        _groupSubscription?.Dispose();
        _stateSubscriptions.Dispose();
        _slotSubscriptions.Dispose();
    }

    private void Follow(IGoodGroupItemClient? state)
    {
        if (state == null)
        {
            return;
        }

        _stateSubscriptions.Dispose();
        _stateData = state;
        _stateSubscriptions.Add(state.CurrentSlots.Subscribe(UpdateSlots));
        _stateSubscriptions.Add(state.RefreshNumber.Subscribe(
            number => _currentPrice.Value = Static!.RechargePrices.Values.FirstOrDefault(step => step.Numbler == number)?.Price));
    }

    private void UpdateSlots(IGoodGroupSlotItemClient? slots)
    {
        _slotSubscriptions.Dispose();
        foreach (var index in _activeSlots.Value)
        {
            SetBadge(index, false);
        }

        if (slots?.Value == null)
        {
            return;
        }

        var visible = new List<int>();
        foreach (var (index, slot) in slots.Value.Index())
        {
            // Newer design data can lack a good that is still on the shelf.
            if (_helper.Static.ShopStatic.Goods.TryGetValue(slot.GoodId, out var good) && _helper.Holds(good.Visibility))
            {
                visible.Add(index);
                _slotSubscriptions.Add(slot.IsBuy.Subscribe(isBought => SetBadge(index, !isBought && good is { Price.Count: 0, RealPrice: 0 })));
            }
        }

        _activeSlots.Value = visible;
    }

    private void SetBadge(int slotIndex, bool isLit) => _helper.SetBadge(isLit, CounterNodeId.ShopContainer, Id, slotIndex);
}
