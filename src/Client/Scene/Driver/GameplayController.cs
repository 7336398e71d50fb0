/*
 * Starts a loaded stage scene and manages leaving it. Entry fills the registry with the explorer's
 * services, stores the rooms, initializes the controllers in a fixed order, registers executors
 * with the logic and then opens the first room. Leaving begins with a completed-stage impact or
 * with the death and stamina events; the events wait for a running battle to end, and both routes
 * finish in Exit. Dispose takes back the subscriptions and registrations.
 */
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using CoreGameplay;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Formula;

namespace Client.Scenes;

/// <inheritdoc cref="IEntryPoint"/>
public sealed class GameplayController : IEntryPoint, IImpactExecutor<IImpactCompleteStage>, IDisposable
{
    /// <summary>Undoes the registrations with the logic, which outlives the scene.</summary>
    private readonly List<Action> _withdrawals = [];

    private IExplorerAPI _api = null!;
    /// <summary>
    /// Null means that no request is waiting. A second request during the same battle replaces the
    /// first: NullStamina followed by AllDead leaves with AllDead.
    /// </summary>
    private LeaveCode? _heldLeaveCode;

    public ImpactType Id => ImpactType.ImpCompleteStage;

    public void Entry(IExplorerAPI api, Action? callback)
    {
        _api = api;
        RegisterFacets(api);
        // Dispose reads _api, so this must follow the assignment. It precedes the initializations,
        // so that a failure in one of them still leaves this object on the disposal list; removing
        // a handler that was not added yet does nothing.
        LogicController.I.RegisterIDisposable(this);
        StoreSceneData();

        // The HUD must exist before the input controller collects its canvases.
        IIC.Get<IUIController>().PreInitialize();
        IIC.Get<IInputController>().Initialize();
        IIC.Get<IEnviromentControl>().Initialize();
        IIC.Get<IBattleController>().Initialize();
        IIC.Get<IUnitsControl>().Initialize();
        IIC.Get<IEnemyControl>().Initialize();
        IIC.Get<IInteractionControl>().Initialize();
        IIC.Get<IUIController>().Initialize();
        RegisterWithLogic(api.RegisterProvider);

        // Runs after RegisterWithLogic, so the executors, the condition and the formula are in
        // place for whatever this impact sets off.
        api.ExplorerCommands.ExecuteImpact(ExplorerImpactType.StageInit, api.ExplorerData.RoomData.CurrentStage.Id);
        EnterFirstRoom(api.ExplorerData, callback);
        api.DeathExplorer += OnDeathExlorer;
        api.NullStamina += OnNullStamina;
    }

    /// <summary>
    /// Leaves at once, even during a battle, and passes no action that would turn the controls on
    /// again.
    /// </summary>
    public void Execute(IImpactCompleteStage data) => Exit(LeaveCode.CompleteStage);

    public void Exit(LeaveCode code, bool callback = false)
    {
        EnableControls(false);
        _api.ExplorerCommands.LeaveExplorer(code, callback ? () => EnableControls(true) : null);
    }

    public void DefferedExit()
    {
        if (_heldLeaveCode is { } code)
        {
            // Emptied before Exit, so a repeated call finds nothing and does not leave twice.
            _heldLeaveCode = null;
            // Running out of stamina hands over the action that returns the controls; with AllDead
            // they stay off.
            Exit(code, callback: code == LeaveCode.NullStamina);
        }
    }

    public void Dispose()
    {
        _api.NullStamina -= OnNullStamina;
        _api.DeathExplorer -= OnDeathExlorer;
        _withdrawals.ForEach(withdraw => withdraw());
        _withdrawals.Clear();
    }

    /// <summary>
    /// Register infers its key from the declared type of each property, not from the object's
    /// class. Changing a property's type therefore changes the key under which the controllers must
    /// ask for it.
    /// </summary>
    private static void RegisterFacets(IExplorerAPI api)
    {
        IIC.Register(api);
        IIC.Register(api.Resource);
        IIC.Register(api.RegisterProvider);
        IIC.Register(api.ActivationProvider);
        IIC.Register(api.PositionProvider);
        IIC.Register(api.CutSceneProvider);
        IIC.Register(api.ExplorerData);
        IIC.Register(api.ExplorerCommands);
        IIC.Register(api.BattleCommands);
        IIC.Register(api.Calculator);
        IIC.Register(api.UXData);
        IIC.Register(api.UXCommands);
        IIC.Register(api.ExplorerData.RoomData);
    }

    private static void StoreSceneData()
    {
        var scene = LogicController.I.Object.Scene;
        var rooms = new RoomTable();
        foreach (var room in scene.GetAll<RoomData>())
        {
            // The first room with an id is kept and switched off; a later one with the same id is
            // reported and stays out of the table.
            if (rooms.TryAdd(room.Id, room))
            {
                room.Object.SetActive(false);
            }
            else
            {
                ErrorUtility.Error($"<PrepareLocations> duplicate room id [{room.Id}]", LogSystemType.GameplayController);
            }
        }

        var storage = IIC.Get<IRuntimeDataStorage>();
        storage.Set(scene.Get<CommonSceneData>() ?? throw new ClientException($"The scene '{scene.Name}' has no {nameof(CommonSceneData)}"));
        storage.Set(rooms);
    }

    private static void EnterFirstRoom(IExplorerData explorer, Action? callback)
    {
        var saved = explorer.InitPosition;
        var stage = explorer.RoomData.CurrentStage;

        // Tests and previews can start in another room, which does not have the stage's start point.
        var startPoint = explorer.RoomData.CurrentRoom.Id == stage.StartRoomId ? stage.StartRoomPositionId! : "";
        // A saved position of 12 gives isStart false, isRestore true and 12; without one the
        // values are true, false and 0. A saved position without a room falls back to the current
        // room.
        IIC.Get<IEnviromentControl>().ChangeRoom(
            saved?.Room ?? explorer.RoomData.CurrentRoom.OrvanId!,
            startPoint,
            callback,
            (int)IIC.Get<IUnitsControl>().Orientation,
            isStart: saved == null,
            isRestore: saved != null,
            saved?.Position ?? 0);
    }

    private static void EnableControls(bool enable)
    {
        IIC.Get<IUnitsControl>().EnableControl(enable);
        IIC.Get<IUIController>().Enable(enable);
    }

    private void RegisterWithLogic(IViewProviders logic)
    {
        var battle = IIC.Get<IBattleController>();
        var environment = IIC.Get<IEnviromentControl>();
        var interaction = IIC.Get<IInteractionControl>();

        var checker = (IConditionChecker<IUnitConditionMove>)battle;
        logic.RegisterCondition(checker);
        _withdrawals.Add(() => logic.UnregisterCondition(checker.Id));

        Register<IImpactChangeMusic>(new ChangeMusicExecutor());
        Register<IImpactSoundControl>(new SoundControlExecutor());
        Register<IImpactCompleteStage>(this);
        Register<IImpactActivateInteractiveObject>(interaction);
        Register<IImpactBubbleIntObject>(interaction);
        Register<IImpactMoveTeamData>(environment);
        Register<IImpactBubble>(environment);
        Register<IImpactShake>(environment);
        RegisterForTarget<IUnitImpactBubble>();
        RegisterForTarget<IUnitImpactColorFilter>();
        RegisterForTarget<IUnitImpactAnimState>();
        RegisterForTarget<IIUnitmpactInit>();

        var formula = new SampleFormula();
        logic.RegisterFormula(formula);
        _withdrawals.Add(() => logic.UnregisterFormula(formula.Id));

        void Register<T>(object controller)
            where T : class, IImpact
        {
            // One controller can serve several impacts, as the environment does for three, so the
            // cast selects the executor for T and the withdrawal reads Id through that same
            // interface. A controller that lacks the interface throws here, during Entry.
            var executor = (IImpactExecutor<T>)controller;
            logic.RegisterImpact(executor);
            _withdrawals.Add(() => logic.UnregisterImpact(executor.Id));
        }

        void RegisterForTarget<T>()
            where T : class, IImpact
        {
            var executor = (IContextImpactExecutor<T>)battle;
            logic.RegisterImpact(executor);
            _withdrawals.Add(() => logic.UnregisterImpact(executor.Id));
        }
    }

    private void OnNullStamina() => ExitAfterBattle(LeaveCode.NullStamina);

    private void OnDeathExlorer() => ExitAfterBattle(LeaveCode.AllDead);

    private void ExitAfterBattle(LeaveCode code)
    {
        // Stored even when no battle runs, because DefferedExit takes the code from this field.
        _heldLeaveCode = code;
        if (IIC.Get<IBattleController>().State == BattleStateType.NonActive)
        {
            DefferedExit();
        }
    }

    /// <summary>Calculates the initiative formula as 1 for every target.</summary>
    private sealed class SampleFormula : IContextFormulaCalculator<IUnitFormulaInitialive>
    {
        public FormulaType Id => FormulaType.UnitInitiative;

        public float Calculate(ContextTargetData context, IUnitFormulaInitialive data) => 1;
    }
}
