using Base;
using Client.Battle;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Explorer;
using Client.Startup;
using Client.Story;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Statistic;
using Systems.Common;
using Systems.Transitions;

namespace Client.Explorer;

/// <summary>
/// The gateway between a stage scene and the logic: it turns requests into commands, and watches the state for battles, empty stamina
/// and a beaten team. One instance serves all stages.
/// </summary>
public sealed partial class ExplorerFacade : IExplorerAPI, IExplorerCommands, IBattleCommands, IUXCommands
{
    private readonly IClientLogicContext _context;
    private readonly ITransactionService _transaction;
    private readonly IGuiService _gui;
    private readonly SelectionService _selection;
    private readonly GameLoop _loop;
    private readonly PositionProvider _position = new();
    private readonly ExplorerData _explorerData;
    private readonly EmulateExploreCalculator _calculator;
    private readonly DebugView _view = new();
    private readonly DisposableList _battleSubscriptions = [];
    private readonly DisposableList _unitSubscriptions = [];
    private IDisposable? _staminaSubscription;
    private Routine? _staminaCheck;
    private BattleData? _battleData;
    private double _battleStartSeconds;

    // Null until the first stage.
    private ExplorerModel? _model;

    public ExplorerFacade(
        IClientLogicContext context,
        ITransactionService transaction,
        IResourceService resource,
        IGuiService gui,
        SelectionService selection,
        IEmulateLogicContext emulate,
        UXData uxData,
        GameLoop loop)
    {
        _context = context;
        _transaction = transaction;
        _gui = gui;
        _selection = selection;
        _loop = loop;
        Resource = resource;
        UXData = uxData;
        RegisterProvider = new ViewProviders(context.Logic, emulate.Logic, loop);
        _explorerData = new ExplorerData(context, loop);
        _calculator = new EmulateExploreCalculator(context, emulate);
        _view.SetExplorerData(_explorerData);
        context.State.BattleState.Data.Subscribe(battle => loop.Start(CreateBattleData(battle)));
    }

    public event Action<bool>? BattleEnded;

    public event Action? NullStamina;

    public event Action? DeathExplorer;

    public event Action<IBattleData>? BattleDataGenerated;

    public event Action<string, Action>? StartActionScene;

    public ActivationController Controller { get; } = new();

    /// <summary>The running battle, or null.</summary>
    public IBattleData? BattleData => _battleData;

    public IResourceService Resource { get; }

    public IViewProviders RegisterProvider { get; }

    public IActivationProvider ActivationProvider => Controller;

    public ICutSceneProvider CutSceneProvider => Controller;

    public IPositionProvider PositionProvider => _position;

    public IExplorerData ExplorerData => _explorerData;

    public IExplorerCommands ExplorerCommands => this;

    public IBattleCommands BattleCommands => this;

    public IFormulaLogic Calculator => _context.Logic.GetStateFormula();

    public IUXData UXData { get; }

    public IUXCommands UXCommands => this;

    private ExplorerPositionData? TeamPosition => _position.Getter?.Position;

    /// <summary>Binds the facade to the current stage, before its scene is entered.</summary>
    /// <param name="scenario">Runs after the windows at the end of the run.</param>
    public void Init(IBaseYieldScenario scenario)
    {
        StopWatching();
        _afterRun = scenario;
        var window = _gui.GetData<ExplorerModel>();
        _model = window.Model;
        window.Show();

        _explorerData.Update(_context.State.ExplorerState.StageId.Value);
        _staminaSubscription = _explorerData.Stamina.Subscribe(_ => CheckStamina());
        foreach (var unit in _explorerData.Units)
        {
            _unitSubscriptions.Add(unit.StateData.Subscribe(_ => UpdateDeath()));
        }
    }

    public void SetPoint(string? dataPoint) => _explorerData.Point = dataPoint;

    public void ClosePopup() => _model?.HideTooltip();

    /// <summary>Stops watching for a beaten team.</summary>
    public void Clear() => _unitSubscriptions.Dispose();

    public void ExecuteImpact(ExplorerImpactType type, int id)
    {
        if (type != ExplorerImpactType.StageFinish)
        {
            _context.Commands.Activation(type, id, TeamPosition);
        }
    }

    public void SetUnitReserve(int unitId) => _context.Commands.SetReserveUnit(unitId);

    public void SetUnitActive(int unitId, int slotNumber) => _context.Commands.SetActiveUnit(unitId, slotNumber);

    public void RestoreRoomData()
    {
    }

    public void SetTutorialControls(IEnumerable<IControlId> controls) => _selection.SetRoomControls(controls);

    public BattleTurnResult[] ExecuteUnitAbility(int unitId, int abilityId, int targetId)
    {
        _context.Commands.ExecuteUnitAbility(unitId, targetId, abilityId);
        return _context.Logic.GetCallbacks();
    }

    public BattleTurnResult[] ExecuteMobAttack(int mobId)
    {
        _context.Commands.ExecuteMobAbility(mobId);
        return _context.Logic.GetCallbacks();
    }

    public BattleTurnResult[] StartBattle()
    {
        _context.Commands.StartBattle(TeamPosition);
        return _context.Logic.GetCallbacks();
    }

    public void FinishBattle()
    {
        // A player who leaves in the winning turn may end the run, and with it the battle, before the curtain has closed.
        if (_explorerData.HasBattle)
        {
            _context.Commands.FinishBattle();
            SyncStateController.ForceUpdate();
        }
    }

    public IReadOnlyDictionary<int, int> CalculateResultAbility(int unitId, int abilityId, int targetId) =>
        _calculator.CalculateResultAbility(unitId, abilityId, targetId);

    private void StopWatching()
    {
        _staminaSubscription?.Dispose();
        _staminaSubscription = null;
        _staminaCheck?.Stop();
        Clear();
    }

    private void CheckStamina()
    {
        _staminaCheck?.Stop();
        if (_staminaSubscription != null)
        {
            _staminaCheck = _loop.Start(RaiseNullStamina());
        }
    }

    private IEnumerator<Wait?> RaiseNullStamina()
    {
        // The action that used the last stamina finishes first: a room change, a talk, a battle, or the end of the stage. One may
        // start the next, so the stage must be idle for two frames in a row.
        for (var quietFrames = 0; quietFrames < 2 && _explorerData.Stamina.Value is { Value: <= 0 };)
        {
            yield return Wait.EndOfFrame;
            quietFrames = _runningActivations == 0 && !Controller.HasCutScene && Controller.CanCutsceneRun ? quietFrames + 1 : 0;
        }

        if (_explorerData.Stamina.Value is { Value: <= 0 } && !_explorerData.HasBattle && _leaving == null && _explorerData.IsExplorerRun.Value)
        {
            NullStamina?.Invoke();
        }
    }

    private void UpdateDeath()
    {
        if (IsTeamBeaten())
        {
            _loop.Start(RaiseDeath());
        }
    }

    private bool IsTeamBeaten() => _explorerData.Units.All(unit => unit.StateData.Value.State != UnitState.Live);

    private IEnumerator<Wait?> RaiseDeath()
    {
        // The same command may bring a new unit.
        yield return Wait.EndOfFrame;
        if (_explorerData.IsExplorerRun.Value && IsTeamBeaten())
        {
            DeathExplorer?.Invoke();
        }
    }

    private IEnumerator<Wait?> CreateBattleData(IBattleStateDataClient? battle)
    {
        // The logic stores an empty battle first and fills it afterwards.
        yield return Wait.EndOfFrame;
        _battleSubscriptions.Dispose();
        _battleData = null;
        if (battle == null)
        {
            CheckStamina();
            yield break;
        }

        // Outside a stage there is no scene to show the battle; it may also have been removed during the wait.
        if (_model == null || battle != _context.State.BattleState.Data.Value)
        {
            yield break;
        }

        StatisticHandler.Send(CreateRoomEvent("start_battle"));
        _battleData = new BattleData(_context.State, _context.Logic);
        _view.SetData(_battleData);
        _battleSubscriptions.Add(_battleData);
        _model.SetBattle(_battleData);
        BattleDataGenerated?.Invoke(_battleData);
        _battleStartSeconds = _loop.Time.RealSeconds;
        _battleSubscriptions.Add(battle.Status.Subscribe(CheckFinishBattle));
    }

    private void CheckFinishBattle(BattleStatus status)
    {
        if (status is BattleStatus.None or BattleStatus.Running)
        {
            return;
        }

        _victor = status == BattleStatus.Lose ? FindVictor() : null;
        _view.SetData(null);
        ClosePopup();
        if (status != BattleStatus.Leave)
        {
            BattleEnded?.Invoke(status == BattleStatus.Win);
        }

        StatisticHandler.Send(CreateRoomEvent("complete_battle")
            .AddParam("win", status == BattleStatus.Win)
            .AddParam("time", (long)(_loop.Time.RealSeconds - _battleStartSeconds)));
    }

    /// <summary>A master, else a foe that heals or calls others, because the battle lasted as long as it stood, else the strongest.</summary>
    private IMob? FindVictor()
    {
        var foes = _battleData?.Mobs.Value.Members.Where(mob => mob.CurrentHp.Value > 0) ?? [];
        return foes.MaxBy(mob => (mob.StaticData.Boss, HelpsOthers(mob.StaticData), mob.Stregth))?.StaticData;
    }

    private bool HelpsOthers(IMob mob) => _context.State.UnitsState.StaticStatic.Abilities.Values.Any(ability =>
        ability.Params?.MobId == mob.Id && ability.Influence.Values.Any(type => type is InfluenceType.Heal or InfluenceType.SummonAlly));

    private StatEvent CreateRoomEvent(string eventId) => new StatEvent(eventId).AddParam("room_id", _explorerData.RoomData.CurrentRoom.Id);
}
