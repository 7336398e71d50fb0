/*
 * Binds the hub's panels to the unit whose id the model publishes. OnIniting subscribes SetData to
 * that id, so opening the hub and stepping through the roster take the same path: leave the old
 * unit, fill the panels, then subscribe to the new one. An owned unit gets subscriptions that
 * redraw its abilities and stats, while one that has not joined waits for its level to change and
 * is then shown afresh. Leaving a unit that the player has seen also refreshes its availability
 * badge.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Explorer;
using Engine.Canvas;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Screens.Units;

/// <summary>The hub: one traveller and everything that can grow.</summary>
public sealed class UnitsManagmentScreen : BaseWindow<UnitsManagmentModel>
{
    private static readonly string[] Stats = [ParamType.UnitHpMax, ParamType.UnitStrength];

    private readonly UnitItemView _unit = null!;
    private readonly UnitLevelPanel _level = null!;
    private readonly UnitStarPanel _stars = null!;
    private readonly UnitEquipmentPanel _equipment = null!;
    private readonly UnitMissionPanel _mission = null!;
    private readonly GoMissionElement _goToWidget = null!;
    private readonly StaticContainerHandler _abilities = null!;
    private readonly StaticContainerHandler _statInfo = null!;
    private readonly SimpleContainerHandler _perks = null!;
    private readonly List<UnitOpenScreenView> _openScreens = [];
    private readonly StateTransitionContainer _state = null!;
    private readonly Button _next = null!;
    private readonly Button _last = null!;
    private readonly Button _world = null!;

    /// <summary>Introduces a traveller who has not joined yet.</summary>
    private readonly UnitItemView _letter = null!;

    /// <summary>Says after which stage a traveller joins whom only the story brings.</summary>
    private readonly LogicTextComponent _joins = null!;

    /// <summary>
    /// Lives as long as one unit is shown, unlike the subscription to CurrentId, which goes into
    /// the window's own Disposable.
    /// </summary>
    private readonly DisposableList _unitSubscriptions = [];
    private ViewDataHandler _handler = null!;
    private WidgetModel _widgets = null!;
    private ICounterService _counters = null!;
    private UnitsManagmentModel _model = null!;
    /// <summary>
    /// The unit to be left next, or null when none is shown.
    /// </summary>
    private int? _shownId;
    private bool _hasBeenSeen;

    [Inject]
    public void Init(ViewDataHandler handler, WidgetModel widgets, ICounterService counters)
    {
        _handler = handler;
        _widgets = widgets;
        _counters = counters;
    }

    public void SetData(int unitId)
    {
        // Comes first, because it needs the old _shownId and must drop the old unit's
        // subscriptions before new ones are added.
        LeaveUnit();
        _shownId = unitId;
        var model = _handler.UnitsModel.Get(unitId);
        var unit = model.Data!;
        var isOwned = unit.Stars.Value > 0;
        // The first stage that has this unit among its rewards, or null if no stage brings it.
        var storyStage = _handler.Explorer.StaticStatic.Stages.Values.FirstOrDefault(stage => stage.RewardUnits.ContainsKey(unitId));
        // Ownership wins over the story: a unit with 1 star shows "Item" even if a stage rewards
        // it. With 0 stars it is "Awaited" when such a stage exists and "Empty" otherwise.
        _state.SetState(isOwned ? "Item" : storyStage == null ? "Empty" : "Awaited");
        _joins.SetArgs(storyStage?.Title ?? "");
        _unit.SetData(unitId);
        _letter.SetStatic(unitId);
        _level.SetData(unitId);
        _mission.SetData(unitId);
        _goToWidget.SetUnit(unitId);
        _stars.SetData(unitId);
        _equipment.SetData(model, unit);
        ShowAbilities(unitId);
        // An owned unit lists the perks of its own record, without ids that the static data does
        // not know. Before joining, the list comes from the unit model instead.
        _perks.SetData(isOwned ? unit.PerkStars.Keys.Where(_handler.UnitStatic.Perks.ContainsKey) : model.GetPerks(), (perkId, item) => item.GetItemComponent<PerkItemView>().SetData(unitId, perkId));
        if (isOwned)
        {
            FollowGrowth(unit);
        }
        else
        {
            // The missing shards can be bought in a dialog over the hub. The level is the last value that joining sets.
            _unitSubscriptions.Add(unit.Level.SubscribeToChanges(_ => SetData(unitId)));
        }
    }

    /// <summary>Tells the player where the unit's shards can be found.</summary>
    public void OpenUnit() => _widgets.OpenUnitNeeded(_model.CurrentId.Value);

    protected override void OnCreated()
    {
        // The lambdas read _model at the click. A method group would bind to the value that the
        // field has here, before OnIniting sets it.
        _next.Click.Add(() => _model.Next());
        _last.Click.Add(() => _model.Last());
        _world.Click.Add(() => _model.ShowWorld());
    }

    protected override void OnIniting(UnitsManagmentModel model)
    {
        _model = model;
        _equipment.SetCallbacks(() => model.OpenScreen(UnitScreenType.EquipmentUpgrade), model.SetSlot);
        _openScreens.ForEach(button => button.SetCallback(model.OpenScreen));
        Disposable.Add(model.CurrentId.Subscribe(SetData));
    }

    protected override void OnShowing(Action callback)
    {
        _hasBeenSeen = true;
        base.OnShowing(callback);
    }

    protected override void OnDisposing()
    {
        // Must precede the reset of _hasBeenSeen, or the badge of the last unit shown would not be
        // refreshed.
        LeaveUnit();
        _hasBeenSeen = false;
        _unit.Dispose();
        _level.Dispose();
        _stars.Dispose();
        _equipment.Dispose();
        _perks.Clear();
    }

    private void LeaveUnit()
    {
        _unitSubscriptions.Dispose();
        // A view that is only being prepared has shown the player nothing.
        if (_hasBeenSeen && _shownId is { } id)
        {
            _counters.RefreshObjectId(UnitBadges.Availability(id));
        }

        // Keeps a second call, such as disposing after the unit was already left, from refreshing
        // the same badge again.
        _shownId = null;
    }

    private void FollowGrowth(IUnitDataClient unit)
    {
        _unitSubscriptions.Add(unit.Abilities.Changes.Subscribe(_ => ShowAbilities(unit.Id)));
        _unitSubscriptions.Add(unit.Equipment.SubscribeToWrites((_, _) => ShowStats(unit.Id)));
        foreach (var value in new[] { unit.Level, unit.Stars, unit.EquipmentStars })
        {
            _unitSubscriptions.Add(value.SubscribeToChanges(_ => ShowStats(unit.Id)));
        }

        // The subscriptions above report only later changes, so the first values are drawn here.
        // The abilities need no such call, as SetData has already shown them.
        ShowStats(unit.Id);
    }

    private void ShowAbilities(int unitId) => _abilities.SetData(
        _handler.UnitsModel.GetUnitAbilities(unitId, needNoVisability: true),
        (abilityId, slot) => slot.GetItemComponent<AbilityItemView>().SetUnitData(unitId, abilityId));

    private void ShowStats(int unitId) => _statInfo.SetData(Stats, (stat, slot) => slot.GetItemComponent<UnitStatView>().SetData(unitId, stat));
}
