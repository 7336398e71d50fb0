/*
 * Simulates random battles on one game and can preview turns on a sandbox beside it. The
 * constructor builds a roster once; each Play then picks a fight, prepares a team, opens the
 * battle and sends turns as commands until it is decided or the turn limit is reached. Preview may
 * run between turns, because it draws from its own random numbers and rolls the sandbox back. Play
 * and Preview share PlayTurn, which takes the commands to send to.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace Simulation;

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
    /// Null unless the constructor was asked for a sandbox; Sandbox and Preview may only be used
    /// when it was.
    /// </summary>
    private readonly EmulateContext? _sandbox;
    private readonly IInteractiveObject[] _fights;

    public BattlePlayer(byte[] content, int seed, bool hasSandbox)
        : base(content, seed, BetweenBattles)
    {
        _random = new(seed);
        _previewRandom = new(seed);
        if (hasSandbox)
        {
            _sandbox = (EmulateContext)ClientLogicCreator.CreateEmulate(
                LogicInitData.Builder.CreateEmulate(this).SetController(this).SetEnvironment(Environment).Build());
            _sandbox.RefreshState(Game.State);
            AddScreens(_sandbox.Logics.ImpactController, BetweenBattles);
        }

        // Keeps the order of the content, so that the same random index means the same fight in
        // every run with that content.
        _fights = [.. Game.Static.ExplorerStatic.Objects.Values.Where(item => item.IconType is IconType.Mob or IconType.Boss)];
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
        // Comes after Prepare has been applied, because the condition is checked against the state
        // that Prepare leaves.
        Game.Logic.ExecuteImpact(fight.Activations.Values.First().Impact, null, checkCondition: true);
        Game.Commands.StartBattle(null);
        Show();

        var battle = Battle.State.Data!;
        var order = new TurnOrder(battle);
        for (var turn = 0; battle.Status == BattleStatus.Running && turn < MaxTurns; turn++)
        {
            // Runs before the first turn too, but not after the last, so the callback only sees a
            // running battle.
            betweenTurns?.Invoke();
            PlayTurn(Game.Commands, order.FindNext(), _random);
            Show();
            Turns++;
        }

        // Read before FinishBattle closes the battle. It is still Running if the loop stopped at
        // the turn limit.
        var result = battle.Status;
        Game.Commands.FinishBattle();
        LogicLog.IsClear = true;
        return result;
    }

    /// <summary>Previews a turn and rolls it back.</summary>
    public void Preview()
    {
        // Both lists come from the real battle. The chosen side needs a living member, as an empty
        // list has nothing to pick.
        var (isEnemy, ids) = _previewRandom.Next(2) == 0 ? (true, Battle.LiveEnemies) : (false, Battle.LiveAllies);
        _sandbox!.Accessors.LogAccessor.State.IsBlock = true;
        // Only the command goes to the sandbox; PlayTurn still reads stuns, abilities and targets
        // from the real game.
        PlayTurn(_sandbox.Commands, (ids[_previewRandom.Next(ids.Length)], isEnemy), _previewRandom);
        _sandbox.BackState();
    }

    /// <summary>
    /// Direct edits of the state go through here: the rule runs as one batch, and the collected
    /// changes are then applied and cleared.
    /// </summary>
    private void Change(Action rule)
    {
        Game.Logic.BatchAction(rule);
        Game.ChangesApplier.ApplyAndClear();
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
            // Taking the last unit relies on AddUnitShard having just appended the one for this
            // id.
            Units.UpgradeNullRatity(Units.State.Units[Units.State.Units.Count - 1]);
        }
    }

    /// <summary>Puts a fully healed team at the start of the stage.</summary>
    private void Prepare(IInteractiveObject fight)
    {
        if (Explorer.State.IsRun)
        {
            Explorer.ClearCurrentStage();
        }

        var stage = Explorer.Rooms[fight.RoomId].StageId;
        Explorer.SetCurrentStage(stage);
        // Drops what earlier battles stored for this stage, since the same stage can be drawn
        // again.
        Explorer.GetStage(stage).Values.Clear();
        // Runs before the room and the last object are set, so that the team ends up at the fight
        // and not in the start room.
        Game.Logics.ImpactLogic.ExecuteImpact(Explorer.Rooms[Explorer.Stages[stage].StartRoomId].Impact, null, checkCondition: true);
        (Explorer.State.RoomId, Explorer.State.LastInteractiveId) = (fight.RoomId, fight.Id);

        // Takes the previous team out of its slots, as the loop below only touches the units it
        // draws.
        foreach (var unit in Units.State.Units)
        {
            unit.ExplorerPosition = -1;
            unit.Reserve = false;
        }

        for (var slot = 1; slot <= TeamSlots; slot++)
        {
            // Units are drawn with replacement. One drawn for slots 1 and 3 ends in slot 3, and
            // the team then has at most two units. Levels run from 1 to 7.
            var unit = Units.State.Units[_random.Next(Units.State.Units.Count)];
            (unit.ExplorerPosition, unit.Level, unit.Exp, unit.FamiliarUnlock) = (slot, _random.Next(1, 8), 0, _random.Next(4) > 0);
            // Has to follow the new level, because the maximum is calculated from the unit as it
            // is now.
            unit.CurrentHp = (float)Units.CalculateMaxHp(unit, Rules.FormulaController, new FormulaContext { TargetData = new(unit.Id) }).Value;
        }
    }

    private void PlayTurn(ICommands commands, (int Id, bool IsEnemy) member, Random random)
    {
        if (member.IsEnemy)
        {
            commands.ExecuteMobAbility(member.Id);
            return;
        }

        if (Battle.HasStan(member.Id))
        {
            // A stunned unit still has to use up its turn, so it sends no target (-1) and ability
            // 0.
            commands.ExecuteUnitAbility(member.Id, -1, 0);
            return;
        }

        var rules = Game.Logics.BattleLogic;
        // Keeps abilities that are triggered by hand, can be executed now and can be paid for. At
        // least one must remain, or the pick below throws.
        var abilities = rules.GetAbilities(member.Id)
            .Where(ability => ability.Activation!.Type == TriggerType.TriggerManual && rules.HasExecuteAbility(member.Id, ability.Id) && rules.CanPay(member.Id, ability.Id))
            .ToList();
        var ability = abilities[random.Next(abilities.Count)];
        // Any other kind of target gets the single entry -1, so the random pick below can only
        // return -1.
        var targets = ability.Activation!.Target switch
        {
            TargetActivationType.Enemy => Battle.LiveEnemies,
            TargetActivationType.Ally => Battle.LiveAllies,
            _ => [-1],
        };
        commands.ExecuteUnitAbility(member.Id, targets[random.Next(targets.Length)], ability.Id);
    }
}
