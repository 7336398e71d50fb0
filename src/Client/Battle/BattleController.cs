using System.Numerics;
using Base;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Engine.Animation;
using Engine.Loop;
using Systems.Common;

namespace Client.Battle;

/// <summary>
/// Runs the battles of a stage scene. This file holds a battle's start and end; the turn loop, the playback of results and the client's
/// impacts are in the files beside it. All visible steps run in order on one task queue.
/// </summary>
public sealed partial class BattleController : IBattleController, ICutSceneListener, IDisposable
{
    private const float MaxSpeed = 3;
    private const float ClosedCurtainSeconds = 0.2f;
    private const float CheerSeconds = 1.1f;
    private const string VictoryTrigger = "victory";
    private const string ReliefLabelPrefix = "explore_relief_";
    private const string RestLabelPrefix = "explore_rest_";

    // Ties in the turn order need no real randomness, and a fixed seed lets a battle be replayed.
    public const int TieSeed = 1;

    // A margin for the camera's zoom and shake, which must not show the end of the room.
    private const float RoomEndMargin = 60;

    private readonly CoroutineTaskManager _tasks = new();
    private readonly DisposableList _battleSubscriptions = [];
    private readonly List<AbstractMob> _arrivingMobs = [];
    private List<AbstractUnit> _startTeam = [];
    private IDisposable? _waveSubscription;
    private IExplorerAPI _api = null!;
    private IBattleData? _battle;
    private BattleStateType _phase = BattleStateType.NonActive;
    private bool _isPaused;

    public float CurrentSpeed { get; private set; } = 1;

    /// <summary>The phase keeps changing during a pause; <c>Paused</c> replaces only <c>Active</c>.</summary>
    public BattleStateType State => _isPaused && _phase == BattleStateType.Active ? BattleStateType.Paused : _phase;

    public IInitiativeController Initiative { get; private set; } = null!;

    public IUnitBattleData? AssistUnit => _battle?.UnitAssist;

    public bool CanCutsceneRun { get; private set; } = true;

    public bool CanLessonRun => _phase == BattleStateType.NonActive || _turn == TurnStep.Choosing;

    private static IUIController UI => IIC.Get<IUIController>();

    private static IUnitsControl Units => IIC.Get<IUnitsControl>();

    private static IEnemyControl Enemies => IIC.Get<IEnemyControl>();

    private static GameTime Time => LogicController.I.Loop.Time;

    /// <summary>A new list of the units, then the mobs.</summary>
    private static List<AbstractPersonage> Members => [.. Units.CurrentTeam, .. Enemies.CurrentTeam];

    public void Initialize()
    {
        Initiative = new InitiativeController(() => _phase == BattleStateType.Active, InitiativeUpdated, TieSeed);
        _api = IIC.Get<IExplorerAPI>();
        _api.BattleDataGenerated += OnBattleBegin;
        _api.BattleEnded += EndBattle;
        _api.DeathExplorer += OnTeamBeaten;
        _api.CutSceneProvider.RegisterListener(this);
        LogicController.I.RegisterIDisposable(this);
        IIC.Get<IRuntimeDataStorage>().Get<StageCamera>().Resized += PlaceSides;
    }

    public void PauseBattle(bool value)
    {
        if (_phase == BattleStateType.NonActive)
        {
            // A battle may be lost while the question that paused it is still open.
            _isPaused = false;
            return;
        }

        _isPaused = value;
        SetPhase(_phase);
        MarkBattleMembers();
    }

    public void ChangeBattleSpeed()
    {
        CurrentSpeed = (CurrentSpeed % MaxSpeed) + 1;
        if (_phase is BattleStateType.Preparing or BattleStateType.Active)
        {
            Time.Scale = CurrentSpeed;
        }
    }

    public (int live, int all) GetBattleMobs() => (_battle?.LiveEnemies ?? 0, _battle?.CountEnemies ?? 0);

    public int GetWaitingMobs() => _battle?.WaitingEnemies ?? 0;

    public string? GetAbilityActionInfo(int id, bool isBuff)
    {
        try
        {
            return isBuff ? _battle?.GetBuffInfo(id).OrvanId : _battle?.GetAbilityActionInfo(id).OrvanId;
        }
        catch (KeyNotFoundException)
        {
            return null;
        }
    }

    public void InitiativeUpdated(InitiativeQueueUpdateType updateType)
    {
        Trace($"InitiativeUpdated [{State}, {updateType}, {Initiative.Current.id}/{Initiative.Current.isUnit}]");
        UI.UpdateForInitiative();
        if (updateType == InitiativeQueueUpdateType.UpdateQueue)
        {
            MarkBattleMembers();
        }
    }

    public void Dispose()
    {
        _tasks.Cancel();
        _api.BattleDataGenerated -= OnBattleBegin;
        _api.BattleEnded -= EndBattle;
        _api.DeathExplorer -= OnTeamBeaten;
        _api.CutSceneProvider.UnregisteListener(this);
        Unsubscribe();
    }

    private static void Trace(string message) => LogUtility.Trace(message, LogSystemType.BattleController);

    private static void SetExploring(bool isEnabled)
    {
        IIC.Get<IInteractionControl>().Enable(isEnabled);
        Units.EnableControl(isEnabled);
    }

    // The camera stays within the room; the two sides then stand at the same distance from the edges of its view.
    private static void PlaceSides()
    {
        if (Enemies.Container is not { } enemies)
        {
            return;
        }

        var storage = IIC.Get<IRuntimeDataStorage>();
        var camera = storage.Get<StageCamera>();
        var environment = IIC.Get<IEnviromentControl>();
        var team = Units.UnitsContainer;
        var fromCentre = camera.RestWidth * (0.5f - storage.Get<CommonSceneData>().UnitsRelativePosition);
        var centre = camera.ClampX(team.Position.X + fromCentre, environment.CurrentRoom.CameraBoard, RoomEndMargin);

        // A zoom in progress would return to the old position.
        environment.CameraEffector.Reset();
        camera.Position = camera.Position with { X = centre };
        team.Position = team.Position with { X = centre - fromCentre };
        enemies.Position = new Vector3(centre + fromCentre, team.Position.Y, enemies.Position.Z);
    }

    private void SetPhase(BattleStateType phase)
    {
        _phase = phase;
        UI.UpdateForBattleState();
        IIC.Get<IEnviromentControl>().UpdateForBattleState();
        IIC.Get<IInteractionControl>().UpdateForBattleState();
    }

    private void OnBattleBegin(IBattleData battle)
    {
        _battle = battle;
        _startTeam = Units.CurrentTeam;
        TurnCount = 0;
        SetExploring(false);
        SetPhase(BattleStateType.Begin);

        _tasks.AddTask(() => UI.AudioEvent(UIAudioEventTypeEnum.CloseCurtain));
        _tasks.AddTask(UI.Switch(true), () =>
        {
            SetPhase(BattleStateType.Preparing);
            UI.BattleMode();
            Enemies.Initialize(battle.Mobs.Value.Mobs, battle.Formation);
        });
        _tasks.AddTask(PrepareBattle(battle));
        _tasks.AddTask(Wait.Seconds(ClosedCurtainSeconds));
        _tasks.AddTask(UI.Switch(false), StartBattle);
    }

    private IEnumerator<Wait?> PrepareBattle(IBattleData battle)
    {
        if (Enemies.Container == null)
        {
            throw new ClientException("[Battle Controller]: it is impossible to start the battle, the formation of mobs is not installed");
        }

        // Must come first: it snaps the team and the camera to the path.
        Units.BattleMode(true);
        Units.UnitsContainer.Position += Vector3.UnitY * IIC.Get<IEnviromentControl>().CurrentRoom.BattleDeltaPosition;
        PlaceSides();

        var wave = battle.Mobs.Value;
        List<IUnitBattleData> units = [.. battle.Units.Append(battle.UnitAssist).OfType<IUnitBattleData>()];
        Initiative.Initialize(GetUnitsInitiative(units), GetMobsInitiative(wave.Mobs));
        units.ForEach(AddUnit);
        foreach (var mob in wave.Mobs)
        {
            Enemies.CurrentTeam.WithId(mob.Id)!.ChangeState(PersonageState.Battle, mob);
        }

        _battleSubscriptions.Add(battle.Mobs.SubscribeToChanges(NextMobsWave));
        _battleSubscriptions.Add(battle.Units.Changes.Subscribe(change =>
        {
            if (change.Kind == CollectionChangeKind.Add)
            {
                OnUnitAdded(change.Value);
            }

            OfferTurnAgain();
        }));
        FollowWave(wave);
        yield return Wait.EndOfFrame;

        // The first time also reads the effects' templates, which takes a moment.
        foreach (var member in Members)
        {
            member.GetModule<IEffectModule>()?.Prepare();
            yield return null;
        }
    }

    private void StartBattle()
    {
        Time.Scale = CurrentSpeed;
        var opening = new SplitResult(_api.BattleCommands.StartBattle());
        _tasks.AddTask(HandleStartTurnResult(opening.StartTurn));
        _tasks.AddTask(HandlePassiveAbilityResult(opening.PassivesBeforeEnd));
        _tasks.AddTask(HandleEnds(opening.Ends));
        _tasks.AddTask(WaitForAllUnitAndMobsActionComplete(), () =>
        {
            // Otherwise the opening has decided the battle.
            if (_phase == BattleStateType.Preparing)
            {
                RestorePersonagesUI();
                SetPhase(BattleStateType.Active);
                UI.UpdateForInitiative();
                MarkBattleMembers();
            }
        });
    }

    private void OnUnitAdded(IUnitBattleData data)
    {
        if (Units.AllUnits.WithId(data.Id) == null)
        {
            Units.Add(_api.ExplorerData.AddUnit(data.Id), data);
            return;
        }

        if (Units.ReserveUnits.WithId(data.Id) == null)
        {
            AddUnit(data);
            return;
        }

        // A unit from the reserve gets its team slot later in the same command.
        CoroutineTaskManager.Task.Create(Wait.EndOfFrame).Subscribe(() => AddUnit(data)).Start();
    }

    private static IEnumerable<(int, Func<int>)> GetUnitsInitiative(IEnumerable<IUnitBattleData> units) =>
        units.Select(unit => (unit.Id, (Func<int>)(() => unit.Initiative)));

    private static IEnumerable<(int, Func<int>)> GetMobsInitiative(IEnumerable<IMobBattleData> mobs) =>
        mobs.Select(mob => (mob.Id, (Func<int>)(() => mob.Initiative)));

    private static void AddUnit(IUnitBattleData data)
    {
        if (Units.CurrentTeam.WithId(data.Id) is { } unit)
        {
            unit.ChangeState(PersonageState.Battle, data);
        }
        else
        {
            ErrorUtility.Error($"[BattleController]: addd new unit failed, unit [{data.Id}] not found in current team", LogSystemType.Default);
        }
    }

    private void NextMobsWave(CurrentWave wave)
    {
        UI.UpdateForNewMobOrWave();
        FollowWave(wave);
        foreach (var mob in wave.Mobs)
        {
            AddMobToCurrentWave(mob);
        }
    }

    private void FollowWave(CurrentWave wave)
    {
        Enemies.Prepare(_battle!.NextWave);
        _waveSubscription?.Dispose();
        _waveSubscription = wave.Mobs.Changes.Subscribe(change =>
        {
            if (change.Kind == CollectionChangeKind.Add)
            {
                AddMobToCurrentWave(change.Value);
                UI.UpdateForNewMobOrWave();
            }
            else if (change.Kind == CollectionChangeKind.Remove)
            {
                RemoveMobFromCurrentWave(change.Value);
            }

            OfferTurnAgain();
        });
    }

    private void AddMobToCurrentWave(IMobBattleData data)
    {
        var mob = Enemies.Add(data, setBattleMode: true);
        _arrivingMobs.Add(mob);
        mob.RequireModule<IMotionModule>().MoveToPosition(() => _arrivingMobs.Remove(mob));
    }

    private static void RemoveMobFromCurrentWave(IMobBattleData data) =>
        Enemies.CurrentTeam.WithId(data.Id)?.GetModule<IBattleModule>()?.Exit(false);

    // Also gives the last foe's letter time to fly off before the curtain hides it.
    private static IEnumerator<Wait?> Cheer()
    {
        Units.CurrentTeam.ForEach(unit => unit.GetModule<IUnitAnimator>()?.Action(VictoryTrigger));
        yield return Wait.Seconds(CheerSeconds);
    }

    // A guest may still stand, but without a team the run is lost.
    private void OnTeamBeaten()
    {
        if (_phase is BattleStateType.Preparing or BattleStateType.Active)
        {
            EndBattle(false);
        }
    }

    // Raised by a frame of the last turn, so the end is queued behind the rest of that turn.
    private void EndBattle(bool isWon)
    {
        if (_phase == BattleStateType.PrepareForNonActive)
        {
            return;
        }

        CanCutsceneRun = false;
        ClearMarks();
        SetPhase(BattleStateType.PrepareForNonActive);

        // Some of them may take the places of the fallen when the curtain is closed.
        foreach (var figure in Units.ReserveUnits.SelectMany(unit => unit.Object.GetAllInChildren<PuppetRenderer>(includeInactive: true)))
        {
            figure.Puppet?.Prepare();
        }

        _tasks.AddTask(WaitForAbilitiesToEnd());
        _tasks.AddTask(() =>
        {
            Unsubscribe();
            Time.Scale = 1;
            Trace($"EndBattle [{isWon}]");
            UI.AudioEvent(isWon ? UIAudioEventTypeEnum.CloseCurtainWin : UIAudioEventTypeEnum.CloseCurtainLose);
        });
        if (isWon)
        {
            _tasks.AddTask(Cheer());

            // The victory's script may start a talk or a battle, which would displace the leave question or the windows that follow it.
            _tasks.AddTask(Wait.Until(() => !_isPaused));
        }

        List<AbstractUnit> reliefs = [];
        _tasks.AddTask(UI.Switch(true), () =>
        {
            var fighters = Units.CurrentTeam;
            ClearField(isWon);
            reliefs = [.. Units.CurrentTeam.Except(fighters)];
        });
        _tasks.AddTask(Wait.Seconds(ClosedCurtainSeconds), () =>
        {
            // The script of the victory may have started the next battle, for which all stand in their places.
            if (_phase == BattleStateType.NonActive)
            {
                reliefs.ForEach(Units.RunIn);
            }
        });
        _tasks.AddTask(UI.Switch(false), () =>
        {
            CanCutsceneRun = true;
            CoroutineTaskManager.Task.Create(ExplainTeam(reliefs)).Start();

            // The script of the victory may have started the next battle.
            if (isWon && _phase == BattleStateType.NonActive)
            {
                SetExploring(true);
                IIC.Get<IEntryPoint>().DefferedExit();
            }
        });
    }

    private void ClearField(bool isWon)
    {
        _api.BattleCommands.FinishBattle();
        _turn = TurnStep.None;
        _arrivingMobs.Clear();
        SetPhase(BattleStateType.NonActive);

        // Behind the curtain, and before the walking view is restored: a zoom that is still running would move the camera again.
        IIC.Get<IEnviromentControl>().CameraEffector.Reset();
        if (isWon)
        {
            Units.CurrentTeam.ForEach(unit => unit.ChangeState(PersonageState.Explorer, null));
            Units.BattleMode(false);
            UI.StageMode();
            Units.RebuildFormation();
        }

        Enemies.RemoveAll();
        if (!isWon)
        {
            IIC.Get<IEntryPoint>().Exit(LeaveCode.AllDead);
        }
    }

    // The reliefs introduce themselves. Without any, somebody says why the team is smaller now.
    private IEnumerator<Wait?> ExplainTeam(List<AbstractUnit> reliefs)
    {
        var speaker = Units.CurrentTeam.LastOrDefault();
        var fallen = reliefs.Count == 0 && speaker != null ? Units.ReserveUnits.Intersect(_startTeam).FirstOrDefault() : null;

        // The victory's script may have started a talk, which hides the stage or even ends the run.
        yield return Wait.Until(() => !_api.CutSceneProvider.HasCutScene);
        reliefs.ForEach(relief => Say(relief, ReliefLabelPrefix, relief));
        if (fallen != null)
        {
            Say(speaker!, RestLabelPrefix, fallen);
        }
    }

    private static void Say(AbstractUnit speaker, string labelPrefix, AbstractUnit subject)
    {
        var phrase = IIC.Get<IUXData>().GetText(labelPrefix + subject.Parameters().OrvanId).text;
        speaker.GetModule<IPersonageUIModel>()?.ShowBubble(phrase ?? "");
    }

    private void Unsubscribe()
    {
        _battleSubscriptions.Dispose();
        _waveSubscription?.Dispose();
    }
}
