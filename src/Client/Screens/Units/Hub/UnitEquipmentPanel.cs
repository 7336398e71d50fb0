/*
 * Shows one unit's equipment slots, what the next step would add, and the price of that step.
 * SetData subscribes to the unit and its model; a new slot list, level or star count leads to
 * UpdateEquipment, which refills the slots, and each slot's own subscription then keeps its view
 * and the panel's state current. Clicks and the purchase leave through the callbacks, and their
 * results return through these subscriptions.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Loop;
using Engine.Templates;
using Gui;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Screens.Units;

/// <summary>The hub's suitcase: the slots of the current equipment step and the price of the next one.</summary>
public sealed class UnitEquipmentPanel : BaseElement
{
    private static readonly string[] Stats = [ParamType.UnitStrength, ParamType.UnitHpMax, ParamType.UnitInitiative];

    private readonly StaticContainerHandler _slots = null!;

    /// <summary>What the next step adds to the unit's parameters.</summary>
    private readonly StaticContainerHandler _gains = null!;
    private readonly RarityStaticView _rarity = new();
    private readonly LogicTextComponent _title = null!;
    private readonly PriceComponent _priceComponent = null!;
    private readonly StateTransitionContainer _state = null!;
    /// <summary>
    /// Kept apart from DisposableList because UpdateEquipment renews these on each refill, while
    /// the subscriptions to the unit must live on.
    /// </summary>
    private readonly DisposableList _slotSubscriptions = [];
    private IUnitModel _model = null!;
    private IUnitDataClient _unit = null!;
    private Action? _upgradeSlot;
    private Action<int>? _setSlot;

    public enum State
    {
        Normal = 0,
        Upgrade = 1,
        Max = 2,
        Disable = 3,
    }

    public enum SlotState
    {
        NoItem = 0,
        NoSet = 1,
        Set = 2,
    }

    /// <summary>Raised at the end of the frame in which the unit gained an equipment step.</summary>
    public TemplateEvent LevelUp { get; } = new();

    /// <summary>Raised each time the panel becomes active, to reset what <see cref="LevelUp"/> played.</summary>
    public TemplateEvent Activated { get; } = new();

    /// <summary>
    /// Call this before SetData: the price component receives the upgrade callback while the panel
    /// is being filled, whereas the slot callback is looked up at each click.
    /// </summary>
    public void SetCallbacks(Action upgradeSlot, Action<int> setSlot)
    {
        _upgradeSlot = upgradeSlot;
        _setSlot = setSlot;
    }

    public void SetData(IUnitModel model, IUnitDataClient unit)
    {
        Dispose();
        _model = model;
        _unit = unit;
        // With zero stars nothing is subscribed, so the panel stays in Disable until SetData is
        // called again.
        if (unit.Stars.Value == 0)
        {
            _slots.Clear();
            _state.SetState(State.Disable);
            return;
        }

        DisposableList.Add(unit.EquipmentStars.SubscribeToChanges(_ => UpdateLevel()));
        DisposableList.Add(model.EquipmentItems.Subscribe(UpdateEquipment));
        DisposableList.Add(unit.Equipment.SubscribeToWrites((_, _) => ShowGains()));

        // What a piece gives grows with the unit.
        DisposableList.Add(unit.Level.SubscribeToChanges(_ => UpdateEquipment(model.EquipmentItems.Value)));
        DisposableList.Add(unit.Stars.SubscribeToChanges(_ => UpdateEquipment(model.EquipmentItems.Value)));
    }

    public void UpdateLevel() => Object.Loop.Start(RaiseLevelUp(), Object);

    /// <param name="slots">Null while the unit model rebuilds them.</param>
    public void UpdateEquipment(IReadOnlyList<int>? slots)
    {
        // Ends the old slots' subscriptions before anything else, so that none of them writes into
        // a view that is about to be refilled.
        _slotSubscriptions.Dispose();
        if (slots == null)
        {
            return;
        }

        var rarity = _model.GetEquipmentRarity(_unit.EquipmentStars.Value);
        _rarity.SetData(rarity);
        _title.SetArgs(rarity.Title);
        // At the top step the slots are not refilled and stay unsubscribed, so no slot's update
        // can replace Max through UpdateState.
        if (_model.IsEquipmentMax)
        {
            _state.SetState(State.Max);
            return;
        }

        _slots.SetData(slots, SetItemSlot);
        _priceComponent.SetData(rarity.Prices, true, _upgradeSlot);
        ShowGains();
    }

    public void SetItemSlot(int slot, IInitItemView item)
    {
        var view = item.GetItemComponent<UnitEquipmentSlotView>();
        var data = _model.GetEquipmentData(slot);
        // Remembered at filling time, so that a slot already filled does not celebrate; only a
        // change from unset to set raises the slot's level-up, once per refill.
        var wasSet = data.Value.IsSet;
        var piece = _model.GetEqupment(_unit.EquipmentStars.Value, slot)!;
        // The state is worked out at the click, not at filling, so a slot that has gained its item
        // since then acts as NoSet.
        view.SetData(piece, _ => OnSlotClicked(slot, StateOf(data.Value), view));
        view.ShowGain(_unit.Id, piece);
        _slotSubscriptions.Add(data.Subscribe(value =>
        {
            item.FindItemComponent<StateTransitionContainer>()?.SetState(StateOf(value));
            UpdateState();
            if (value.IsSet && !wasSet)
            {
                wasSet = true;
                view.InvokeLevelUp();
            }
        }));
    }

    /// <summary>
    /// Asks the model about all slots rather than the one that changed: with two of three set the
    /// state is Normal, with all three Upgrade.
    /// </summary>
    public void UpdateState()
    {
        var isFull = _model.EquipmentItems.Value!.All(slot => _model.GetEquipmentData(slot).Value.IsSet);
        _state.SetState(isFull ? State.Upgrade : State.Normal);
    }

    public override void Dispose()
    {
        base.Dispose();
        _slotSubscriptions.Dispose();
    }

    protected override void OnEnabled() => Activated.Invoke();

    /// <summary>
    /// IsSet wins over HasItem, so a filled slot is Set even if HasItem is true too.
    /// </summary>
    private static SlotState StateOf(EquipmentData slot) => slot.IsSet ? SlotState.Set : slot.HasItem ? SlotState.NoSet : SlotState.NoItem;

    // The command throws without the item, and on a filled slot it would use up a second one.
    private void OnSlotClicked(int slot, SlotState state, UnitEquipmentSlotView view)
    {
        if (state == SlotState.NoSet)
        {
            _setSlot?.Invoke(slot);
        }
        else if (state == SlotState.NoItem)
        {
            view.ShowInfo();
        }
    }

    private void ShowGains() => UnitStatView.Fill(_gains, Stats, _unit.Id, UpgradeType.EquipmentRarity, new NextStep(_unit.EquipmentStars.Value));

    private IEnumerator<Wait?> RaiseLevelUp()
    {
        yield return Wait.EndOfFrame;
        LevelUp.Invoke();
    }
}
