/*
 * Keeps the team's units from creation to destruction and moves them between stage and reserve.
 * The logic decides who belongs to the team, while _onStage holds who is in view, and places are
 * handed out among the latter. A unit on stage also has an entry in _gaits, so PutOnStage and
 * TakeOffStage change both together. Remove and Restore close gaps outside a battle and leave the
 * others' places alone during one. Initialize must come first, since it creates the formation and
 * the camera follower, and a placement in a room has to follow before the team can walk.
 */
using System.Numerics;
using Base;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Client.Story;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace CoreGameplay;

/// <inheritdoc cref="IUnitsControl"/>
/// <remarks>This file holds the members of the team; the other two hold its walk and the player's control.</remarks>
public sealed partial class UnitsController : IUnitsControl, IMovable, IUpdate, IDisposable
{
    private const int MarkerChild = 0;
    private const int SnapPointChild = 1;

    private readonly List<AbstractUnit> _units = [];

    /// <summary>The units in view. It lags behind <see cref="CurrentTeam"/>, which a unit leaves before its death is played.</summary>
    private readonly List<AbstractUnit> _onStage = [];

    private CommonSceneData _sceneData = null!;
    private TeamFormation _formation = null!;
    private BoxCollider _collider = null!;
    /// <summary>
    /// The collider's size as found at the start. FitCollider adds to it afresh, so that widening
    /// for one guest after another does not pile up.
    /// </summary>
    private Vector2 _teamSize;
    private AbstractUnit? _assist;
    private IDisposable? _assistSubscription;
    private TappedObject? _markerTap;

    public List<AbstractUnit> CurrentTeam => _units.FindAll(unit => !Parameters(unit).IsReserved);

    public List<AbstractUnit> ReserveUnits => _units.FindAll(unit => Parameters(unit).IsReserved);

    public IReadOnlyList<AbstractUnit> AllUnits => _units;

    public Transform UnitsContainer => _sceneData.UnitsContainer;

    private static bool IsBattle => IIC.Get<IBattleController>().State != BattleStateType.NonActive;

    public void Initialize()
    {
        LogicController.I.RegisterIDisposable(this);
        LogicController.I.RegisterIUpdate(this);
        var storage = IIC.Get<IRuntimeDataStorage>();
        var explorer = IIC.Get<IExplorerData>();
        _sceneData = storage.Get<CommonSceneData>();
        _collider = UnitsContainer.Object.Get<BoxCollider>()!;
        _teamSize = _collider.Size;
        // Speed and formation are set before units are added, because PutOnStage builds each gait
        // from the one and places the unit with the other.
        _speed = explorer.Game.AnimRunSpeed;
        _formation = new TeamFormation(UnitsContainer.Object.Get<UnitsFormationData>()!.Positions, explorer.Game.TimeForChangeSnapPoint);
        _camera = storage.Get<StageCamera>();
        _camera.Resized += OnResized;
        _cameraFollower = new CameraFollower(_camera, explorer.Game.TimeForChangeSnapPoint);
        foreach (var unit in explorer.Units)
        {
            Add(unit, null);
        }

        RebuildFormation();
        _assistSubscription = explorer.Assist.Subscribe(OnAssistChanged);
    }

    public AbstractUnit? Add(IExplorerUnit data, IUnitBattleData? battleData)
    {
        var name = ResourceUtility.BuildId(data.StaticData.OrvanId!, ResourceType.Sprite);
        if (IIC.Get<IResourceService>().GetSync<SceneObject>(name)?.Get<AbstractUnit>() is not { } unit)
        {
            ErrorUtility.Error($"failed to create unit {data.StaticData.Title}, no prefab found in client data", LogSystemType.UnitsController);
            return null;
        }

        _units.Add(unit);
        unit.Object.SetParent(UnitsContainer.Object);
        var slot = data.StateData.Value.Slot;
        if (slot < 1)
        {
            unit.Initialize(data, (int)UnitModuleConfiguration.Reserve);
            return unit;
        }

        unit.Initialize(data);
        PutOnStage(unit, slot);
        unit.ChangeState(battleData == null ? PersonageState.Explorer : PersonageState.Battle, battleData ?? (object)data);
        return unit;
    }

    public void Restore(int id)
    {
        if (FindUnit(id) is not { } unit)
        {
            return;
        }

        // The reserve flag reflects the logic and may have changed already, so being on stage is
        // what tells whether the unit must be shown again.
        var isBack = !_onStage.Contains(unit);
        if (isBack)
        {
            // Shown first: the familiar module looks among active objects only.
            unit.Object.SetActive(true);
            unit.ChangeConfig(UnitModuleConfiguration.Gameplay);
            unit.RequireModule<IViewModule>().SetAlpha(1, withShadow: true);
            PutOnStage(unit, FreePlaceFor(unit));
        }

        // During a battle its controller sets the unit's state, and units keep their places.
        if (IsBattle)
        {
            return;
        }

        if (isBack)
        {
            unit.ChangeState(PersonageState.Explorer, null);
        }

        RebuildFormation();
    }

    public void RunIn(AbstractUnit unit)
    {
        if (IsBattle)
        {
            unit.RequireModule<IMotionModule>().MoveToPosition();
            return;
        }

        // A run of the formation, because the team may walk on or turn before the unit has arrived.
        var view = unit.RequireModule<IViewModule>();
        var (sight, width) = (_camera.Camera.View, view.Bounds.Size.X);
        var outOfSight = _formation.Facing == DirectionType.Left ? sight.Max.X + width : sight.Min.X - width;
        // The container's x is taken off to turn a world position into a local one. With a view
        // from -8 to 8, a width of 2, the team facing right and the container at 3, the unit
        // starts at -10 in the world, which is -13 here.
        view.ContainerPosition = view.ContainerPosition with { X = outOfSight - UnitsContainer.Position.X };
        _formation.StartRuns(_onStage);
        UpdateGaits();
    }

    public void Remove(int id, bool force, bool isAssist)
    {
        if (FindUnit(id) is not { } unit)
        {
            return;
        }

        if (isAssist)
        {
            Destroy(unit);
            return;
        }

        TakeOffStage(unit);
        unit.ChangeState(PersonageState.Reserve, force);
        unit.ChangeConfig(UnitModuleConfiguration.Reserve);
        if (!IsBattle)
        {
            AssignPlaces();
            _formation.StartRuns(_onStage);
            UpdateGaits();
        }
    }

    public void RebuildFormation()
    {
        AssignPlaces().ForEach(Place);
        UpdateGaits();
    }

    public void AOESelection(bool state, Action? tapCallback = null)
    {
        var marker = UnitsContainer.Object.Children[MarkerChild];
        // Asking for the state that is already set changes nothing, so a new tapCallback is not
        // taken while the ring shows.
        if (marker.IsActive == state)
        {
            return;
        }

        marker.SetActive(state);
        ForgetMarkerTap();
        if (state)
        {
            // Forgetting comes first in the chain, so the tap is already unregistered when
            // tapCallback runs. A null callback leaves just the forgetting.
            _markerTap = new TappedObject(marker, ForgetMarkerTap + tapCallback);
            IIC.Get<IInputController>().RegisterITap(_markerTap);
        }
    }

    public void Dispose()
    {
        _assistSubscription?.Dispose();
        _camera.Resized -= OnResized;
        IIC.Get<IInputController>().UnregisterIMovable(this);
    }

    private static IParametersModule Parameters(AbstractUnit unit) => unit.RequireModule<IParametersModule>();

    private AbstractUnit? FindUnit(int id) => _units.Find(unit => Parameters(unit).Id == id);

    private void PutOnStage(AbstractUnit unit, int place)
    {
        _onStage.Add(unit);
        // The gait must exist before Place, which looks it up by unit and would throw without it.
        _gaits[unit] = new Gait(unit, _speed);
        _formation.Assign(unit, place);
        Place(unit);
        var selection = unit.RequireModule<ISelectionModule>();
        selection.SetTutorialData(Parameters(unit).Id);
        if (selection is IControlId control)
        {
            IIC.Get<IExplorerCommands>().SetTutorialControls([control]);
        }
    }

    private void TakeOffStage(AbstractUnit unit)
    {
        _onStage.Remove(unit);
        _formation.StopRun(unit);
        if (_gaits.Remove(unit, out var gait))
        {
            // UpdateGaits no longer reaches this gait, so it is stopped here, or the unit would go
            // on with its run animation.
            gait.SetSpeed(0, _formation.Facing);
        }
    }

    private void Destroy(AbstractUnit unit)
    {
        TakeOffStage(unit);
        _units.Remove(unit);
        // A leaving guest is destroyed after its exit run, when the field may already hold its
        // successor, which must stay.
        _assist = _assist == unit ? null : _assist;
        // Nothing else takes the overlay off the late-update list.
        unit.GetModule<IPersonageUIModel>()?.ChangeVisible(false);
        unit.Dispose();
        LogicController.I.UnregisterIDisposable(unit);
        unit.Object.Destroy();
    }

    // The others may have moved up onto the place of the unit's slot, and in a battle units keep their places.
    private int FreePlaceFor(AbstractUnit unit)
    {
        var slot = Parameters(unit).Slot;
        var free = Enumerable.Range(1, TeamFormation.TeamPlaces).Except(_onStage.Select(other => Parameters(other).FormationIndex)).ToList();
        // If the units of slots 2 and 3 have moved up to places 1 and 2, a returning unit of slot
        // 1 finds only 3 free and gets it. Its own slot wins when free, and is also the fallback
        // when no place is.
        return free.Contains(slot) ? slot : free.FirstOrDefault(slot);
    }

    private List<AbstractUnit> AssignPlaces()
    {
        // Helpers are left out and keep the place they have, and so do units that are reserved
        // already though still in view.
        var team = _onStage.Where(unit => Parameters(unit) is { IsReserved: false, IsHelper: false }).OrderBy(unit => Parameters(unit).Slot).ToList();
        foreach (var (index, unit) in team.Index())
        {
            // Slots 1 and 3 become places 1 and 2; a fourth unit would share place 3.
            _formation.Assign(unit, Math.Min(index + 1, TeamFormation.TeamPlaces));
        }

        return team;
    }

    private void OnAssistChanged(IExplorerUnit? data)
    {
        if (_assist is { } fallen && !_onStage.Contains(fallen))
        {
            // It is hidden already, and has no sounds for its steps.
            Destroy(fallen);
        }
        else if (_assist is { } leaving)
        {
            _assist = null;
            // Off the stage first, so that neither a run of the formation nor a turn of the team
            // moves the guest while MoveFromPosition does.
            TakeOffStage(leaving);
            leaving.GetModule<IBattleModule>()?.Exit(force: true);
            leaving.RequireModule<IMotionModule>().MoveFromPosition(() => Destroy(leaving));
        }

        _assist = data == null ? null : Add(data, IsBattle ? IIC.Get<IBattleController>().AssistUnit : null);
        FitCollider();
        if (_assist != null)
        {
            RunIn(_assist);
        }
    }

    /// <summary>The guest walks ahead of the team and meets foes first.</summary>
    private void FitCollider()
    {
        // The collider grows by as much as the guest stands beyond the team's half width, and
        // shifts by half of that towards the facing, so its rear edge stays put. A team width of 8
        // and a guest at 6 give a lead of 2, a width of 10 and an offset of 1, which spans -4 to 6
        // when facing right.
        var lead = _assist == null ? 0 : Math.Max(0, Math.Abs(_formation.GuestX) - (_teamSize.X / 2));
        _collider.Size = _teamSize + new Vector2(lead, 0);
        _collider.Offset = _collider.Offset with { X = lead / 2 * (int)_formation.Facing };
    }

    private void ForgetMarkerTap()
    {
        if (_markerTap != null)
        {
            IIC.Get<IInputController>().UnregisterITap(_markerTap);
            _markerTap = null;
        }
    }
}
