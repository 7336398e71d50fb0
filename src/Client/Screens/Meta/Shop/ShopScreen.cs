/*
 * Shows one shop tab at a time and follows the model's CurrentGroupId. A tab button calls Select
 * on the model, which publishes the id; ShowTab then picks the window state and fills the offers'
 * drum, the chests or a group's slots. Publishing the same id again rebuilds the open tab, so the
 * fields that remember the shown tab, chests and slots decide what may stay untouched. A purchase
 * runs through the model, whose GetDrop event comes back to OnDrop.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Objects;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>The shop: a tab for the offers, one for each good group and one for the chests.</summary>
public sealed class ShopScreen : BaseWindow<ShopModel>
{
    private readonly StateTransitionContainer _state = null!;
    private readonly SimpleContainerHandler _offers = null!;
    private readonly BarabanScroller _drum = null!;

    /// <summary>The carousel on the offers tab. The drum opens at the offer that it shows.</summary>
    private readonly OfferWidget _offer = null!;

    /// <summary>Takes the carousel's place while that has nothing to show.</summary>
    private readonly SceneObject _offerIcon = null!;
    private readonly SceneObject _noOffers = null!;
    private readonly StateTransitionContainer _offerState = null!;
    private readonly ButtonsContainer _offerButton = null!;
    private readonly ButtonsContainer _chestButton = null!;
    private readonly ButtonsContainer _chestEmptyButton = null!;
    private readonly ScrollContainerHandler _groups = null!;
    private readonly SimpleContainerHandler _itemsVariant1 = null!;
    private readonly SimpleContainerHandler _itemsVariant2 = null!;
    private readonly SimpleContainerHandler _itemsChests = null!;
    private readonly GoodGroupProgressView _current = null!;
    private ViewDataHandler _handler = null!;
    private IChestsModel _chests = null!;
    private IGoodsModel _goods = null!;
    private WidgetModel _widgets = null!;
    private ShopModel? _model;
    private IDisposable? _slotsSubscription;
    /// <summary>
    /// The slots of the last fill, compared by FillSlots to skip a refill that would change
    /// nothing.
    /// </summary>
    private IGoodSlotItemClient[]? _shownSlots;
    private List<int> _offerIds = [];
    /// <summary>
    /// In the order shown. If 3, 5, 8 are open and the model now lists 8, 9, 3, Intersect keeps 3,
    /// 8 and Union appends 9, giving 3, 8, 9.
    /// </summary>
    private List<int> _chestIds = [];
    /// <summary>
    /// Null until the first ShowTab of an opening; equal to the incoming tab when that tab is only
    /// being rebuilt.
    /// </summary>
    private int? _shownTab;
    private DropGetter? _dropGetter;

    [Inject]
    public void Init(ViewDataHandler handler, IChestsModel chests, IGoodsModel goods, WidgetModel widgets)
    {
        _handler = handler;
        _chests = chests;
        _goods = goods;
        _widgets = widgets;
    }

    /// <summary>Shows the group's visible slots and follows their changes.</summary>
    public void UpdateSlots(IGoodGroupItemModel group)
    {
        // Only one group is followed at a time, so the previous subscription ends before the next
        // begins.
        _slotsSubscription?.Dispose();
        _slotsSubscription = group.ActiveSlots.Subscribe(indexes => FillSlots(group, indexes));
    }

    /// <summary>Sends the gains flying from the slot that was clicked last.</summary>
    public void OnDrop()
    {
        // Null before the first click or if the clicked item has no DropGetter; destroyed if the
        // list was rebuilt between the click and the event.
        if (_dropGetter is { IsDestroyed: false })
        {
            _dropGetter.Drop();
        }
    }

    protected override void OnIniting(ShopModel model)
    {
        _model = model;
        // The view may be opened again, and its first tab must then count as newly opened.
        _shownTab = null;
        _chestEmptyButton.Init(() => _widgets.GoTo(WindowElement.Map));
        BindTab(_offerButton, _offerState, ShopModel.OffersTab, Disposable);
        BindTab(_chestButton, _chestButton.Object.Get<StateTransitionContainer>()!, ShopModel.ChestsTab, Disposable);
        _groups.SetData(_handler.GoodGroups.Keys, (groupId, item) =>
        {
            item.GetItemComponent<GoodGroupItemView>().SetData(groupId);
            // A group tab keeps its subscription in its own item's list, unlike the two fixed
            // tabs, which use the window's.
            var subscriptions = item.GetItemComponent<ItemView>().DisposableData;
            BindTab(item.GetItemComponent<ButtonsContainer>(), item.GetItemComponent<StateTransitionContainer>(), groupId, subscriptions);
        });
        // Must come before the subscription to the open tab, as ShowTab reads the offer ids and
        // the drum items filled here.
        FillOffers();
        Disposable.Add(model.CurrentGroupId.Subscribe(ShowTab));
        Disposable.Add(model.FollowChestProgress());
        model.GetDrop += OnDrop;
        _widgets.OnUpdateOffer += FillOffers;
    }

    protected override void OnDisposing()
    {
        if (_model == null)
        {
            return;
        }

        _model.GetDrop -= OnDrop;
        _widgets.OnUpdateOffer -= FillOffers;
        _slotsSubscription?.Dispose();
        // Forgetting the slots makes the next opening fill its list even if they are the same.
        _shownSlots = null;
        _groups.Clear();
    }

    private void BindTab(ButtonsContainer button, StateTransitionContainer state, int tab, DisposableList subscriptions)
    {
        button.Init(() => _model!.Select(tab));
        subscriptions.Add(_model!.CurrentGroupId.Subscribe(open => state.SetState(open == tab ? "Select" : "NoSelect")));
    }

    private void FillOffers()
    {
        // Read before the ids are replaced. With 5, 7, 9 and index 1 this is 7; if 5 then expires,
        // the drum reopens at index 0, where 7 now stands. If 7 itself is gone, IndexOf gives -1
        // and Max turns it into 0.
        var inFront = _offerIds.ElementAtOrDefault(_drum.CurrentIndex);
        var offers = _offerIds = [.. _handler.GetActiveOffers(isCommon: false)];
        _noOffers.SetActive(offers.Count == 0);
        _offerIcon.SetActive(!_handler.GetActiveOffers(isCommon: true).Any());
        _offers.SetArrayData(offers, (index, item) =>
        {
            item.GetItemComponent<GoodProgressView>().SetOfferData(offers[index], _model!.BuyOffer);
            item.GetItemComponent<OfferPage>().Init(_drum, index);
        });
        _drum.Init(Math.Max(0, offers.IndexOf(inFront)), _offers.Items);
    }

    private void ShowTab(int tab)
    {
        // Stops the group being left from refilling its slots behind another tab; ShowGroup
        // subscribes again if a group is opened.
        _slotsSubscription?.Dispose();
        switch (tab)
        {
            case ShopModel.OffersTab:
                _state.SetState("Offer");
                // Only when the player opens the tab. A chest that finishes in the meantime publishes the open tab again.
                if (_shownTab != tab)
                {
                    _drum.Init(Math.Max(0, _offerIds.IndexOf(_offer.CurrentId)), _offers.Items);
                }

                break;
            case ShopModel.ChestsTab:
                // The open tab keeps its order, so the chests don't change places under the pointer.
                _chestIds = _shownTab == tab ? [.. _chestIds.Intersect(_chests.Chests).Union(_chests.Chests)] : [.. _chests.Chests];
                _state.SetState(_chestIds.Count > 0 ? "Chest" : "ChestEmpty");
                _itemsChests.SetData(_chestIds, (chestId, item) => item.GetItemComponent<ChestItemView>().SetData(chestId, _model!.ProcessChest));
                break;
            // Every other value is taken as a group id, so a group can't use the ids of the two
            // fixed tabs.
            default:
                ShowGroup(_goods.GetGroup(tab));
                break;
        }

        _shownTab = tab;
    }

    private void ShowGroup(IGoodGroupItemModel group)
    {
        _current.SetData(group.Id, _model!.RefreshGroup);
        _state.SetState(IsWide(group) ? "GroupVariant1" : "GroupVariant2");
        UpdateSlots(group);
    }

    private static bool IsWide(IGoodGroupItemModel group) => group.Static is { WideSlots: true };

    private void FillSlots(IGoodGroupItemModel group, IReadOnlyList<int> indexes)
    {
        // Every purchase publishes the slots again. Refilling then would cut off the postmark and the flying gains.
        IGoodSlotItemClient[] slots = [.. indexes.Select(group.GetValue)];
        // An empty list is always filled: it would equal the empty fallback for null, and the old
        // items would stay on screen.
        if (slots.Length > 0 && slots.SequenceEqual(_shownSlots ?? []))
        {
            return;
        }

        _shownSlots = slots;
        // Must agree with the state that ShowGroup sets, or the filled list is not the one that
        // state stands for.
        var list = IsWide(group) ? _itemsVariant1 : _itemsVariant2;
        list.SetData(indexes, (index, item) =>
        {
            var slot = group.GetValue(index);
            var view = item.GetItemComponent<GoodProgressView>();
            // The good id from the callback is dropped, because the model buys by slot within the
            // open group.
            view.SetData(slot.GoodId, _ => Buy(index, item));
            view.SetProgressData(index, slot);
        });
    }

    private void Buy(int slotIndex, IInitItemView item)
    {
        // Remembered before the purchase, since the model raises GetDrop from inside it and OnDrop
        // needs the clicked slot by then.
        _dropGetter = item.GetItemComponent<ItemView>().Object.GetInChildren<DropGetter>();
        _handler.PlaySound("postmark");
        _model!.Buy(slotIndex);
    }
}
