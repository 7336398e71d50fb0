/*
 * Plays random battles through a Battlefield, which tracks whose turn it is and lists the possible
 * moves. Play prepares a team, starts the field and lets foes act by the rules and units by a
 * random choice, until the battle is decided or the turn limit is reached. Commands of the real
 * field pass through Send, which also calls Show. Preview tries one turn in an optional sandbox
 * with its own field and random numbers, then rolls it back.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Simulation.Fighters;

namespace Simulation.Battles;

/// <summary>
/// Plays battles from the project's content through commands. Teams, fights and moves are random; the same seed plays the same battles.
/// </summary>
public sealed class BattlePlayer : ContentHost
{
    private const int MaxLevel = 20;
    private const int TeamSlots = 3;

    // Two healers can stall forever, so the random player eventually leaves.
    private const int MaxTurns = 300;

    private static readonly ImpactType[] BetweenBattles = [ImpactType.ImpMoveTeam, ImpactType.ImpCutScene, ImpactType.ImpCompleteStage];

    private readonly Random _random;

    // Separate, so that previews don't change which battles and moves are played.
    private readonly Random _previewRandom;
    /// <summary>
    /// Shares _random with the choice of fights, teams and moves, so an extra draw for a tie in the
    /// turn order changes what is played afterwards.
    /// </summary>
    private readonly Battlefield _field;
    private readonly EmulateContext? _sandbox;
    /// <summary>
    /// Never started, so it has no turn order and no acting member. It only serves FindMoves, which
    /// needs neither.
    /// </summary>
    private readonly Battlefield? _sandboxField;
    /// <summary>
    /// The objects with a mob or boss icon, from which Play draws.
    /// </summary>
    private readonly IInteractiveObject[] _fights;

    public BattlePlayer(byte[] content, int seed, bool hasSandbox)
        : base(content, seed, BetweenBattles)
    {
        _random = new(seed);
        _previewRandom = new(seed);
        _field = new(Rules, Game.Logics, Send, _random);
        if (hasSandbox)
        {
            _sandbox = CreateSandbox(Environment, BetweenBattles);
            // Sends straight to the sandbox's commands instead of through Send, so a preview
            // doesn't call Show.
            _sandboxField = new(_sandbox.Accessors, _sandbox.Logics, command => command(_sandbox.Commands), _previewRandom);
        }

        _fights = [.. Game.Static.ExplorerStatic.Objects.Values.Where(item => item.IconType is IconType.Mob or IconType.Boss)];
        // Adds the units that Prepare later draws from, so it must run before the first Play.
        Change(CreateRoster);
    }

    public IStateData State => Game.State;

    public IEmulateStateData Sandbox => _sandbox!.State;

    /// <summary>All turns so far, of units and of mobs.</summary>
    public int Turns { get; private set; }

    private BattleAccessor Battle => Rules.BattleAccessor;

    private UnitsAccessor Units => Rules.UnitsAccessor;

    private ExplorerAccessor Explorer => Rules.ExplorerAccessor;

    /// <summary>Plays one battle and returns its final status.</summary>
    public BattleStatus Play(Action? betweenTurns = null)
    {
        var fight = _fights[_random.Next(_fights.Length)];
        Change(() => Prepare(fight));
        // Must come before the field starts: the turn order reads the members from the battle's
        // data as soon as it is created.
        Game.Logic.ExecuteImpact(fight.Activations.Values.First().Impact, null, checkCondition: true);
        _field.Start();
        // Start has already chosen the first acting member, and PlayFoe and Play each choose the
        // next, so the loop never advances the order itself.
        for (var turn = 0; _field.IsRunning && turn < MaxTurns; turn++)
        {
            betweenTurns?.Invoke();
            if (_field.IsFoesTurn)
            {
                _field.PlayFoe();
            }
            else
            {
                // A stunned unit is offered only the pass, so it needs no case of its own here.
                _field.Play(RandomFighter.Choose(_field.FindMoves(_field.Acting), _random));
            }

            Turns++;
        }

        // Read before FinishBattle, because the field looks up the battle in the current state on
        // each access. Running means that the turn limit was reached.
        var result = _field.Battle.Status;
        Game.Commands.FinishBattle();
        LogicLog.IsClear = true;
        return result;
    }

    /// <summary>Previews a turn of any member and rolls it back.</summary>
    public void Preview()
    {
        // Picks the side first and then one of its living members, whoever's turn it is. The side
        // must have one, as an empty list has nothing to pick.
        var isFoe = _previewRandom.Next(2) == 0;
        var ids = isFoe ? Battle.LiveEnemies : Battle.LiveAllies;
        var id = ids[_previewRandom.Next(ids.Length)];
        // Set before the command, so that the previewed turn stays out of the log.
        _sandbox!.Accessors.LogAccessor.State.IsBlock = true;
        if (isFoe)
        {
            _sandbox.Commands.ExecuteMobAbility(id);
        }
        else
        {
            var move = RandomFighter.Choose(_sandboxField!.FindMoves(id), _previewRandom);
            // Sent directly and not by the field's Play, which would act for its own acting member
            // and then advance a turn order it doesn't have. A pass has no ability and becomes
            // target -1 with ability 0.
            _sandbox.Commands.ExecuteUnitAbility(id, move.TargetId, move.Ability?.Id ?? 0);
        }

        _sandbox.BackState();
    }

    /// <summary>
    /// Given to the field as its way to send, so Show follows the opening and each turn. Play sends
    /// FinishBattle without it.
    /// </summary>
    private void Send(Action<ICommands> command)
    {
        command(Game.Commands);
        Show();
    }

    private void CreateRoster()
    {
        Rules.PlayerAccessor.State.Level = MaxLevel;
        foreach (var taskId in Rules.TaskAccessor.Static.Tasks.Keys)
        {
            // The first victory begins a new day, which opens the daily tasks.
            Rules.TaskAccessor.CreateAchievementData(taskId);
        }

        foreach (var id in Units.Units.Keys)
        {
            Units.AddUnitShard(id, 1000);
            // The last unit is the one for this id only as long as AddUnitShard appends it to the
            // list.
            Units.UpgradeNullRatity(Units.State.Units[Units.State.Units.Count - 1]);
        }
    }

    /// <summary>Puts a fully healed team at the start of the stage.</summary>
    private void Prepare(IInteractiveObject fight)
    {
        if (Explorer.State.IsRun)
        {
            // A stage left running by the previous battle is closed before the next one is set.
            Explorer.ClearCurrentStage();
        }

        var stage = Explorer.Rooms[fight.RoomId].StageId;
        Explorer.SetCurrentStage(stage);
        Explorer.GetStage(stage).Values.Clear();
        // The start room's impact comes first and the position is written after it, so the team
        // stands at the drawn fight.
        Game.Logics.ImpactLogic.ExecuteImpact(Explorer.Rooms[Explorer.Stages[stage].StartRoomId].Impact, null, checkCondition: true);
        (Explorer.State.RoomId, Explorer.State.LastInteractiveId) = (fight.RoomId, fight.Id);

        foreach (var unit in Units.State.Units)
        {
            unit.ExplorerPosition = -1;
            unit.Reserve = false;
        }

        for (var slot = 1; slot <= TeamSlots; slot++)
        {
            // The same unit may be drawn again; it then moves to the later slot and the team is
            // smaller. The familiar is unlocked for three of four draws on average.
            var unit = Units.State.Units[_random.Next(Units.State.Units.Count)];
            (unit.ExplorerPosition, unit.Level, unit.Exp, unit.FamiliarUnlock) = (slot, _random.Next(1, 8), 0, _random.Next(4) > 0);
            // Calculated after the level is set, so that the unit starts with the full health of
            // its new level.
            unit.CurrentHp = (float)Units.CalculateMaxHp(unit, Rules.FormulaController, new FormulaContext { TargetData = new(unit.Id) }).Value;
        }
    }
}
