/*
 * Keeps the id of the unit that the hub shows and the roster order to step through. SetData fills
 * both when the hub is opened, and each step then goes through Refresh, which publishes the new id
 * to the subscribers of CurrentId. OpenScreen hands the current id to the chosen window. The
 * equipment and stars windows also get an action for their hiding phase, and there the upgrade
 * command is sent, not on opening.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Engine.Loop;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using Systems.Contracts;

namespace Client.Screens.Units;

/// <summary>The window model of the hub: steps through the roster, opens a unit's windows and commits stars and equipment.</summary>
public sealed class UnitsManagmentModel : BaseWindowModel<UnitsManagmentModel>
{
    private readonly ObservableValue<int> _currentId = new(0);
    private IClientLogicContext _logic = null!;
    private IUnitsModel _unitModels = null!;
    private ICoroutineProvider _coroutines = null!;
    private List<int> _units = [];

    public IObservableValue<int> CurrentId => _currentId;

    /// <summary>The record of the unit that the last step led to.</summary>
    public IUnitDataClient? UnitData { get; private set; }

    private IUnitModel Current => _unitModels.Get(_currentId.Value);

    [Inject]
    public void Init(IClientLogicContext logic, IUnitsModel units, ICoroutineProvider coroutines)
    {
        _logic = logic;
        _unitModels = units;
        _coroutines = coroutines;
    }

    /// <summary>
    /// Takes the roster order once, so later steps follow this list. It has to run before Next or
    /// Last, since Step divides by the number of units and an empty list would throw.
    /// </summary>
    public void SetData(int unitId)
    {
        _units = _logic.State.UnitsState.OrderedRoster();
        _currentId.Value = unitId;
    }

    public void Refresh(int id)
    {
        // Set before the id, because assigning the id notifies its subscribers, and they should
        // find the matching record. It is null when the player's state holds no record of the
        // unit.
        UnitData = _logic.State.UnitsState.Units.FirstOrDefault(unit => unit.Id == id);
        _currentId.Value = id;
    }

    public void Next() => Step(1);

    public void Last() => Step(-1);

    public void OpenScreen(UnitScreenType screenType)
    {
        // Read once, so the lambdas below pass on the unit that was current when the window was
        // asked for.
        var id = _currentId.Value;
        Action open = screenType switch
        {
            UnitScreenType.AbilitiesUpgrade => () => _gui.GetData<UnitUpgradeAbilityModel>().Show(model => model.SetData(id)),
            UnitScreenType.PerksUpgrade => () => _gui.GetData<UnitUpgradePerkModel>().Show(model => model.SetData(id)),
            UnitScreenType.History => () => _gui.GetData<UnitInfoHistoryModel>().Show(model => model.SetData(id)),
            UnitScreenType.EquipmentUpgrade => OpenEquipmentUpgrade,
            UnitScreenType.LevelUprade => () => _gui.GetData<UnitUpgradeLevelModel>().Show(model => model.SetData(id)),
            UnitScreenType.StarsUpgrade => OpenStarsUpgrade,
            UnitScreenType.Familiar => () => _gui.GetData<UnitInfoFamiliarModel>().Show(model => model.SetData(id)),
            UnitScreenType.Stats => () => _gui.GetData<UnitInfoStatsModel>().Show(model => model.SetData(id)),
            UnitScreenType.Show => () => _gui.GetData<UnitInfoShowModel>().Show(model => model.SetData(id)),
            _ => throw new ArgumentOutOfRangeException(nameof(screenType), screenType, null),
        };
        // The switch only picks the action, so an unknown type throws before any window is
        // touched.
        open();
    }

    public void ShowWorld() => _gui.GetData<UnitWorldModel>().Show(model => model.SetData(_currentId.Value));

    public void SetSlot(int slot) => _logic.Commands.SetUnitEquipment(_currentId.Value, slot);

    /// <summary>Raises the equipment if the logic would accept it, and finishes the token once the unit model has its new slots.</summary>
    public void UpgradeEquipment(GuiProgressData progress)
    {
        if (Current.CanRaiseEquipment)
        {
            _logic.Commands.UpgradeUnitEquipment(_currentId.Value);
        }

        // Started even when no command was sent, so the token is finished in both cases.
        _coroutines.StartCoruntine(FinishAtEndOfFrame(progress));
    }

    private static IEnumerator<Wait?> FinishAtEndOfFrame(GuiProgressData progress)
    {
        yield return Wait.EndOfFrame;
        progress.Finish();
    }

    /// <summary>
    /// Adding the count keeps the index from going negative, so the steps wrap around. With 5
    /// units, Last from index 0 gives (0 - 1 + 5) % 5 = 4, and Next from index 4 gives 10 % 5 = 0.
    /// </summary>
    private void Step(int direction) => Refresh(_units[(_units.IndexOf(_currentId.Value) + direction + _units.Count) % _units.Count]);

    private void OpenEquipmentUpgrade()
    {
        var window = _gui.GetData<UnitUpgradeEquipmentModel>();
        window.Model.SetData(_currentId.Value);
        // Added before Show, at the end of hiding. This kind of action receives a progress token,
        // which UpgradeEquipment must finish; the stars window uses an immediate action without
        // one.
        window.GetProgressStateActions(ViewProgressState.Hiding, isStart: false).Add(UpgradeEquipment);
        window.Show();
    }

    private void OpenStarsUpgrade()
    {
        var window = _gui.GetData<UnitUpgradeStarsModel>();
        window.Model.SetData(_currentId.Value);
        window.GetImmediatelyStateActions(ViewProgressState.Hiding, isStart: true).Add(UpgradeStars);
        window.Show();
    }

    // A refused command would throw inside the hide sequence, and the window would never finish closing.
    private void UpgradeStars()
    {
        if (Current.CanRaiseStars)
        {
            _logic.Commands.UnitUpgrateRarity(_currentId.Value);
        }
    }
}
