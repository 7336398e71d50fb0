/*
 * Runs the game's logic without a client and plays randomly drawn battles on it, acting as storage
 * and log for the logic itself. Play prepares a team at a drawn fight, starts it and then repeats
 * three steps until the battle is over or too long: find the next member, let it act, execute the
 * resulting frames. Preview plays a turn on an optional sandbox context instead and takes it back.
 * All choices come from one seeded random source, so the order of calls decides what is drawn. An
 * error that the logic logs is thrown and so ends the battle.
 */
using System.Buffers.Binary;
using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace Content.Tests.Battles;

/// <summary>
/// Fights its way through the project's content by commands alone. Teams, fights and moves are drawn; the same seed plays the
/// same battles.
/// </summary>
public sealed class BattlePlayer : ICommandStorage, ILogicStorage, ILogController
{
    /// <summary>
    /// The level of the player, not of the units, which get theirs in Prepare.
    /// </summary>
    private const int MaxLevel = 20;
    private const int TeamSlots = 3;

    // Two healers can outlast each other for ever, so whoever plays at random leaves at last.
    private const int MaxTurns = 300;

    private readonly byte[] _content;
    private readonly Random _random;
    private readonly InternalContext _game;
    /// <summary>
    /// Null unless asked for in the constructor; Preview and Sandbox may be used only if it is
    /// there.
    /// </summary>
    private readonly EmulateContext? _sandbox;
    private readonly IInteractiveObject[] _fights;
    /// <summary>
    /// When each member last acted. The side is part of the key because a unit and a mob may have
    /// the same id.
    /// </summary>
    private readonly Dictionary<(int Id, bool IsEnemy), double> _lastTurns = [];
    /// <summary>
    /// The time of the latest turn. It runs on from battle to battle, which does no harm to the
    /// order, as only differences count.
    /// </summary>
    private double _now;

    public BattlePlayer(byte[] content, int seed, bool hasSandbox)
    {
        _content = content;
        _random = new(seed);
        // The game draws from a random source of its own with the same seed, apart from the
        // choices made here. Clock and source are shared with the sandbox.
        var environment = new HostEnvironment { Clock = new StoppedClock(), Random = new Random(seed) };
        _game = (InternalContext)ClientLogicCreator.Create(
            LogicInitData.Builder.CreateClient(this).SetController(this).SetEnvironment(environment).Build());
        AddScreens(_game.Logics);
        if (hasSandbox)
        {
            _sandbox = (EmulateContext)ClientLogicCreator.CreateEmulate(
                LogicInitData.Builder.CreateEmulate(this).SetController(this).SetEnvironment(environment).Build());
            _sandbox.RefreshState(_game.State);
            AddScreens(_sandbox.Logics);
        }

        _fights = [.. _game.Static.ExplorerStatic.Objects.Values.Where(item => item.IconType is IconType.Mob or IconType.Boss)];
        // Needs the game but no fight, so it is done once and all battles draw from the same
        // units.
        Change(CreateRoster);
    }

    public IStateData State => _game.State;

    public IEmulateStateData Sandbox => _sandbox!.State;

    /// <summary>All turns so far, of units and of mobs.</summary>
    public int Turns { get; private set; }

    /// <summary>Over the hashes of all commands so far.</summary>
    public ulong Checksum { get; private set; }

    public ILogicStorage Storage => this;

    public long Now => 0;

    public LogLogicType LogType => LogLogicType.Error;

    private BattleAccessor Battle => _game.Accessors.BattleAccessor;

    private UnitsAccessor Units => _game.Accessors.UnitsAccessor;

    private ExplorerAccessor Explorer => _game.Accessors.ExplorerAccessor;

    /// <summary>Plays one battle and tells how it stood at its end.</summary>
    public BattleStatus Play(Action? betweenTurns = null)
    {
        var fight = _fights[_random.Next(_fights.Length)];
        // The team and the room must be set before the fight's impact runs, as the battle is
        // started from them.
        Change(() => Prepare(fight));
        _game.Logic.ExecuteImpact(fight.Activations.Values.First().Impact, null, checkCondition: true);
        _game.Commands.StartBattle(null);
        Show();

        // Times of the previous battle would otherwise count for members with the same ids.
        _lastTurns.Clear();
        var battle = Battle.State.Data!;
        for (var turn = 0; battle.Status == BattleStatus.Running && turn < MaxTurns; turn++)
        {
            betweenTurns?.Invoke();
            PlayTurn(_game.Commands, FindNext());
            Show();
            Turns++;
        }

        // Read before the battle is finished. It is still Running if the limit of turns has cut
        // the battle off.
        var result = battle.Status;
        _game.Commands.FinishBattle();
        LogicLog.IsClear = true;
        return result;
    }

    /// <summary>Tries a turn out and takes it back.</summary>
    public void Preview()
    {
        // Either side may be tried out, whoever's turn it really is. The draws use the battle's
        // own random source, so each preview also changes which moves are drawn afterwards.
        var (isEnemy, ids) = _random.Next(2) == 0 ? (true, Battle.LiveEnemies) : (false, Battle.LiveAllies);
        _sandbox!.Accessors.LogAccessor.State.IsBlock = true;
        PlayTurn(_sandbox.Commands, (ids[_random.Next(ids.Length)], isEnemy));
        _sandbox.BackState();
    }

    public T GetStatic<T>() => Json.Read<T>(_content)!;

    /// <summary>
    /// An empty object makes every run begin as a new player, and as SaveState keeps nothing, no
    /// run sees another's progress.
    /// </summary>
    public T GetState<T>() => Json.Read<T>("{}")!;

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState)
    {
    }

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
        if (data.StateHash is { } hash)
        {
            // Multiplying before adding makes the order of commands count: from 2, a hash of 5
            // gives 2 * 31 + 5 = 67. Only the first eight bytes of a hash enter, and commands
            // without one are passed over.
            Checksum = (Checksum * 31) + BinaryPrimitives.ReadUInt64LittleEndian(hash);
        }
    }

    public void ChangeServerState()
    {
    }

    public void PreCommand()
    {
    }

    public void Log(string message, bool hasError)
    {
        // Throwing stops the play at the command that caused the error, not at some later check.
        if (hasError)
        {
            throw new InvalidOperationException(message);
        }
    }

    public void LogChanges(string[] mes)
    {
    }

    /// <summary>
    /// Keeps the exception as the inner one and adds the command with its arguments, which is
    /// needed to find the failing turn.
    /// </summary>
    public void Exeption(Exception exception, string nameCommand, object[] args) =>
        throw new InvalidOperationException($"Error command = {nameCommand}({string.Join(',', args)})", exception);

    public void LogImmediately(string message, LogLogicType type) => Log(message, type == LogLogicType.Error);

    public bool TakesImmediately(LogLogicType type) => type == LogLogicType.Error;

    /// <summary>What only a client can show happens without it, too.</summary>
    private static void AddScreens(InternalAdditionalLogics logics)
    {
        ImpactType[] shown =
        [
            ImpactType.ImpMoveTeam, ImpactType.ImpCutScene, ImpactType.ImpBubble, ImpactType.ImpChangeMusic, ImpactType.ImpSoundControl, ImpactType.ImpCompleteStage,
            ImpactType.ImpBubbleIntObject, ImpactType.UnitImpBubble, ImpactType.UnitImpColorFilter, ImpactType.ImpShake, ImpactType.UnitImpAnimState, ImpactType.ImpUnitInit,
        ];
        // Empty handlers stand in for the screens. The sandbox has its own controller, so it has
        // to be given them as well.
        Array.ForEach(shown, type => logics.ImpactController.RegisterImpact<IImpact>(type, (_, _) => { }));
    }

    /// <summary>
    /// For changes made directly to the state instead of by a command: they run as one batch and
    /// are applied before the method returns.
    /// </summary>
    private void Change(Action rule)
    {
        _game.Logic.BatchAction(rule);
        _game.ChangesApplier.ApplyAndClear();
    }

    private void CreateRoster()
    {
        _game.Accessors.PlayerAccessor.State.Level = MaxLevel;
        foreach (var id in Units.Units.Keys)
        {
            Units.AddUnitShard(id, 1000);
            // Takes the last unit of the list, so it relies on the shards having just added the
            // unit there.
            Units.UpgradeNullRatity(Units.State.Units[Units.State.Units.Count - 1]);
        }
    }

    /// <summary>A rested team at the door of the stage.</summary>
    private void Prepare(IInteractiveObject fight)
    {
        // The battle before may have left its stage open, and it has to be closed before another
        // is set.
        if (Explorer.State.IsRun)
        {
            Explorer.ClearCurrentStage();
        }

        var stage = Explorer.Rooms[fight.RoomId].StageId;
        Explorer.SetCurrentStage(stage);
        // Forgets what earlier battles left in this stage, so the same fight can be drawn again.
        Explorer.GetStage(stage).Values.Clear();
        // The start room's impact still runs as if the team had come in by the door. Only then is
        // the team put straight into the room of the fight, without walking there.
        _game.Logics.ImpactLogic.ExecuteImpact(Explorer.Rooms[Explorer.Stages[stage].StartRoomId].Impact, null, checkCondition: true);
        (Explorer.State.RoomId, Explorer.State.LastInteractiveId) = (fight.RoomId, fight.Id);

        // Empties the whole team first; otherwise units of the last battle would keep their slots.
        foreach (var unit in Units.State.Units)
        {
            unit.ExplorerPosition = -1;
            unit.Reserve = false;
        }

        for (var slot = 1; slot <= TeamSlots; slot++)
        {
            // The same unit can be drawn again and then moves to the later slot. Drawing A, B, A
            // leaves slot 1 empty, B in 2 and A in 3, so a team has one to three members.
            var unit = Units.State.Units[_random.Next(Units.State.Units.Count)];
            (unit.ExplorerPosition, unit.Level, unit.Exp, unit.FamiliarUnlock) = (slot, _random.Next(1, 8), 0, _random.Next(4) > 0);
            // Comes last, because the maximum is calculated from the unit with its newly drawn
            // level.
            unit.CurrentHp = (float)Units.CalculateMaxHp(unit, _game.Accessors.FormulaController, new FormulaContext { TargetData = new(unit.Id) }).Value;
        }
    }

    /// <summary>The lower a member's initiative, the sooner it comes again.</summary>
    private (int Id, bool IsEnemy) FindNext()
    {
        var (next, time) = ((Id: 0, IsEnemy: false), double.MaxValue);
        Look(Battle.State.Data!.Allies, isEnemy: false);
        Look(Battle.State.Data!.Enemies, isEnemy: true);
        // The chosen turn becomes both the member's last turn and the present time. With
        // initiative 30 after a turn at 60 and a foe's 40 after one at 40, the foe comes next, at
        // 80. At least one member must be alive.
        _lastTurns[next] = _now = time;
        return next;

        void Look(ILogicDictionary<int, IMemberBattleData> members, bool isEnemy)
        {
            foreach (var (id, member) in members)
            {
                // Whoever has just come waits as long as after a turn.
                var turn = member.Initiative!.Value + (_lastTurns.TryGetValue((id, isEnemy), out var last) ? last : _lastTurns[(id, isEnemy)] = _now);
                // The comparison is strict and allies are looked at first, so an ally goes before
                // an enemy that is due at the same time. Initiative is read anew each time, so a
                // change to it shifts a turn already awaited.
                if (member.Status == UnitBattleStatus.Live && turn < time)
                {
                    (next, time) = ((id, isEnemy), turn);
                }
            }
        }
    }

    private void PlayTurn(ICommands commands, (int Id, bool IsEnemy) member)
    {
        if (member.IsEnemy)
        {
            // Only the mob is named here; its ability and target are left to the command.
            commands.ExecuteMobAbility(member.Id);
            return;
        }

        if (Battle.HasStan(member.Id))
        {
            // A stunned unit still has to use up its turn, so it sends a command with no target
            // and ability 0.
            commands.ExecuteUnitAbility(member.Id, -1, 0);
            return;
        }

        // The rules are asked of the real game even when the commands go to the sandbox, which
        // starts each preview from the same state.
        var rules = _game.Logics.BattleLogic;
        var abilities = rules.GetAbilities(member.Id)
            .Where(ability => ability.Activation!.Type == TriggerType.TriggerManual && rules.HasExecuteAbility(member.Id, ability.Id) && rules.CanPay(member.Id, ability.Id))
            .ToList();
        // At least one ability must have passed the filter, or the index is out of range.
        var ability = abilities[_random.Next(abilities.Count)];
        // Abilities aimed at neither side get the single target -1, so the draw below works for
        // them too.
        var targets = ability.Activation!.Target switch
        {
            TargetActivationType.Enemy => Battle.LiveEnemies,
            TargetActivationType.Ally => Battle.LiveAllies,
            _ => [-1],
        };
        commands.ExecuteUnitAbility(member.Id, targets[_random.Next(targets.Length)], ability.Id);
    }

    /// <summary>
    /// Executes the waiting frames at once, where a client would spread them over time. For each
    /// result the ability's own frames go before those of the other turn, and either may be
    /// missing.
    /// </summary>
    private void Show()
    {
        foreach (var result in _game.Logic.GetCallbacks())
        {
            foreach (var frame in result.AbilityResult?.Frames ?? [])
            {
                frame.Execute();
            }

            foreach (var frame in result.OtherTurnResult?.Frames ?? [])
            {
                frame.Execute();
            }
        }
    }

    private sealed class StoppedClock : TimeProvider
    {
        /// <summary>
        /// A fixed moment, so that nothing in the game depends on when the battles are played.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(1700000000);
    }
}
