using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Modules;

/// <summary>
/// Runs a battle turn by turn. The client decides whose turn it is; each turn has the phases of <see cref="BattleTurnResultType"/>,
/// and what a phase changes goes into the frames that show it.
/// </summary>
[LogicElement(ElementType.Module)]
public sealed class BattleModule(
    BattleAccessor battle,
    ExplorerAccessor explorer,
    UnitsAccessor units,
    ContextLogic context,
    ImpactController impacts,
    TriggerLogic triggers,
    BattleLogic battles,
    BuffLogic buffs)
{
    // Far more than abilities with use limits can reach; abilities without limits could trigger each other forever.
    private const int MaxPassivePasses = 100;

    // The caster of the buff that killed each enemy this turn, who gets the reward.
    private readonly Dictionary<int, int> _buffKillers = [];

    // Members whose abilities fired in this pass of the passive phase, and in the previous pass.
    private HashSet<int> _fired = [];
    private HashSet<int> _resting = [];

    public static BattleModule CreateClient(
        BattleAccessor battle,
        ExplorerAccessor explorer,
        UnitsAccessor units,
        ContextLogic context,
        ImpactController impacts,
        TriggerLogic triggers,
        BattleLogic battles,
        BuffLogic buffs) =>
        new(battle, explorer, units, context, impacts, triggers, battles, buffs);

    private IBattleStateData Data => battle.State.Data!;

    /// <summary>Starts the battle that a script has set up.</summary>
    [Command]
    public void StartBattle(ExplorerPositionData? position)
    {
        BeginTurn();
        battles.StartBattle();
        impacts.ExecuteImpact(context.ImpactInit, impacts.Empty, checkCondition: true);
        battles.BatchEventBattle();

        foreach (var ally in battle.LiveAllies)
        {
            if (BattleAccessor.IsLive(Data.Allies, ally))
            {
                ExecuteStartAbility(ally, isEnemy: false);
            }
        }

        foreach (var enemy in battle.LiveEnemies)
        {
            if (BattleAccessor.IsLive(Data.Enemies, enemy))
            {
                ExecuteStartAbility(enemy, isEnemy: true);

                // As with later waves, the script's changes go into the end-of-turn frames.
                context.TurnType = BattleTurnResultType.EndTurn;
                battles.SetApplyMode(ApplyMode.Manual);
                ExecuteMobImpact(enemy);
            }
        }

        explorer.State.Position = position;
        FinishTurn(battle.LiveAllies, battle.LiveEnemies);
        Log(LogBattleType.Start);
    }

    /// <summary>Runs the turn of one of the player's units. A target of -1 means no target.</summary>
    [Command]
    public void ExecuteUnitAbility(int unitId, int targetId, int ablilityId)
    {
        var (allies, enemies) = (battle.LiveAllies, battle.LiveEnemies);
        if (!allies.Contains(unitId))
        {
            Logger.Error($"unit id = {unitId} dead.", this);
            return;
        }

        var isStunned = battle.HasStan(unitId);
        var isActable = isStunned || battles.HasExecuteAbility(unitId, ablilityId);
        if (!isStunned && isActable)
        {
            battles.CheckMana(unitId, ablilityId);
        }

        int? target = targetId == -1 ? null : targetId;
        BeginTurn();
        battles.StartTurn(unitId, target, isEnemy: false);
        if (!isActable)
        {
            Logger.Error($"No actable ability unitId = {unitId} ablilityId = {ablilityId}", this);
            return;
        }

        if (isStunned)
        {
            context.SetAbilityContext(unitId, target, isEnemy: false);
        }
        else
        {
            context.TurnType = BattleTurnResultType.ActiveAbility;
            Logger.Trace($"----------------------------------- start execute impact unit active ability unitId = {unitId} abilityId = {ablilityId}");
            ExecuteAbility(unitId, target, units.Static.Abilities[ablilityId], isEnemy: false);
            Logger.Trace($"----------------------------------- finish execute impact unit active ability");
        }

        EndTurn(allies, enemies);
        LogicLog.ExecuteAbility(ablilityId);
    }

    /// <summary>Runs a mob's turn; its script decides what it does.</summary>
    [Command]
    public void ExecuteMobAbility(int mobId)
    {
        var (allies, enemies) = (battle.LiveAllies, battle.LiveEnemies);
        if (!enemies.Contains(mobId))
        {
            Logger.Error($"mob id = {mobId} dead.", this);
            return;
        }

        BeginTurn();
        battles.StartTurn(mobId, targetId: null, isEnemy: true);
        context.SetAbilityContext(mobId, target: null, isEnemy: true);
        if (!battle.HasStan(mobId))
        {
            Logger.Trace($"----------------------------------- start execute impact mob mobId = {mobId}");
            impacts.ExecuteContextImpact(battles.GetMobImpact(mobId), mobId, checkCondition: true);
            Logger.Trace($"----------------------------------- finish execute impact mob");
            UpdateDrop();
            if (context.InternalAbility == 0)
            {
                battles.FinishStart();
            }
            else
            {
                battles.UpdateAbility(mobId, context.InternalAbility);
                context.InternalAbility = 0;
            }
        }

        EndTurn(allies, enemies);
    }

    /// <summary>Leaves the battle; an undecided battle counts as lost.</summary>
    [Command]
    public void FinishBattle()
    {
        if (battle.State.Data is not { } data)
        {
            Logger.Error("There is no battle to finish", this);
            return;
        }

        if (data.Status == BattleStatus.Running)
        {
            data.Status = BattleStatus.Leave;
            Log(LogBattleType.Leave);
        }

        var isWon = data.Status == BattleStatus.Win;
        battles.ClearBattle();
        impacts.ExecuteImpact(isWon ? context.ImpactWin : context.ImpactLose, impacts.Empty, checkCondition: true);
        Log(isWon ? LogBattleType.Win : LogBattleType.Lose);
    }

    [Command]
    public void SetActiveUnit(int unitId, int slotId) => battles.SetSlotUnit(unitId, slotId);

    [Command]
    public void SetReserveUnit(int unitId) => battles.SetReserveUnit(unitId);

    private void BeginTurn()
    {
        _buffKillers.Clear();
        context.TurnType = BattleTurnResultType.StartTurn;

        // A failed turn may have left these set.
        context.CurrentAbility = 0;
        context.InternalAbility = 0;
    }

    /// <summary>Runs the phases that follow the member's action.</summary>
    private void EndTurn(int[] allies, int[] enemies)
    {
        context.TurnType = BattleTurnResultType.Buff;
        UpdateBuffs();
        context.TurnType = BattleTurnResultType.PassiveAbility;
        ExecutePassiveAbility();
        FinishTurn(allies, enemies);
    }

    /// <summary>
    /// Ends the turn and lets the newcomers act: those who are not in the given lists. If that leaves a side without members, the turn
    /// ends once more, because nobody could take the next one.
    /// </summary>
    private void FinishTurn(int[] allies, int[] enemies)
    {
        do
        {
            context.TurnType = BattleTurnResultType.EndTurn;
            battles.SetApplyMode(ApplyMode.Manual);
            UpdateDrop();
            battles.UpdateMobs();
            var newEnemies = FindArrivals(enemies, battle.LiveEnemies);
            foreach (var enemy in newEnemies)
            {
                ExecuteMobImpact(enemy);
            }

            battles.FinishTurn();
            ExecuteStartAbilities(FindArrivals(allies, battle.LiveAllies), newEnemies);
            (allies, enemies) = (battle.LiveAllies, battle.LiveEnemies);
        }
        while (Data.Status == BattleStatus.Running && (allies.Length == 0 || enemies.Length == 0));
    }

    private void ExecuteStartAbilities(int[] allies, int[] enemies)
    {
        if (Data.Status != BattleStatus.Running)
        {
            return;
        }

        foreach (var ally in allies.Where(ally => BattleAccessor.IsLive(Data.Allies, ally)))
        {
            ExecuteStartAbility(ally, isEnemy: false);
        }

        foreach (var enemy in enemies.Where(enemy => BattleAccessor.IsLive(Data.Enemies, enemy)))
        {
            ExecuteStartAbility(enemy, isEnemy: true);
        }
    }

    private void ExecuteAbility(int ownerId, int? target, IAbility ability, bool isEnemy)
    {
        context.SetAbilityContext(ownerId, target, isEnemy);
        context.CurrentAbility = ability.Id;
        impacts.ExecuteContextImpact(ability.Impact, ownerId, checkCondition: true);
        context.CurrentAbility = 0;
        UpdateDrop();
        battles.UpdateAbility(ownerId, ability.Id);
    }

    private void ExecuteStartAbility(int memberId, bool isEnemy)
    {
        context.TurnType = BattleTurnResultType.PassiveAbility;

        // Manual, so that client impacts wait for their frame: a new member is not in the views until the frames have been played.
        battles.SetApplyMode(ApplyMode.Manual);
        ExecutePassives(battles.GetAbilities(memberId), new() { OwnerId = memberId, TargetId = memberId }, ActivationType.StartBattle, isEnemy);
        battles.SetApplyMode(ApplyMode.Auto);
    }

    /// <summary>Runs the impact that this battle's definition assigns to the mob.</summary>
    private void ExecuteMobImpact(int enemy)
    {
        if (context.MobImpacts.GetValueOrDefault(enemy) is { } impact)
        {
            context.SetAbilityContext(enemy, target: null, isEnemy: true);
            impacts.ExecuteContextImpact(impact, enemy, checkCondition: true);
        }
    }

    /// <summary>
    /// Runs abilities triggered by the turn's events, and by each other, until none fires. A member whose ability fired skips the next
    /// pass. An enemy and an ally may share an id, in which case both skip it.
    /// </summary>
    private void ExecutePassiveAbility()
    {
        _resting.Clear();
        for (var pass = 0; pass < MaxPassivePasses; pass++)
        {
            // A dying enemy still reacts, but a dead ally doesn't. An ally that skips this pass can't trigger others; an enemy can.
            var allies = _resting.Count == 0 ? battle.LiveAllies : Array.FindAll(battle.LiveAllies, id => !_resting.Contains(id));
            var enemies = battle.EnemiesOfTurn;
            int[] targets = [.. allies, .. enemies];
            _fired.Clear();
            Answer(enemies, targets, isEnemy: true);
            Answer(allies, targets, isEnemy: false);
            if (_fired.Count == 0)
            {
                return;
            }

            (_resting, _fired) = (_fired, _resting);
        }

        Logger.Error($"Passive abilities trigger each other endlessly. member ids = {string.Join(',', _resting)}", this);
    }

    private void Answer(int[] owners, int[] targets, bool isEnemy)
    {
        foreach (var owner in owners)
        {
            var abilities = battles.GetAnswers(owner);
            if (abilities.Length == 0 || _resting.Contains(owner) || _fired.Contains(owner))
            {
                continue;
            }

            var data = new TriggerUnitData { OwnerId = owner };
            foreach (var target in targets)
            {
                data.TargetId = target;
                if (ExecutePassives(abilities, data, ActivationType.Events, isEnemy))
                {
                    _fired.Add(owner);
                }
            }
        }
    }

    /// <summary>Runs the event owner's abilities that the event triggers and returns whether any ran.</summary>
    private bool ExecutePassives(IAbility[] abilities, TriggerUnitData data, ActivationType type, bool isEnemy)
    {
        var owner = data.OwnerId;
        var hasFired = false;
        foreach (var ability in abilities)
        {
            // An earlier ability may have removed either member from the battle.
            if ((hasFired || _fired.Count > 0) && (battle.GetMember(owner) == null || battle.GetMember(data.TargetId) == null))
            {
                break;
            }

            if (!triggers.CheckTrigger(data, ability.Activation, type) || !battles.HasExecuteAbility(owner, ability.Id) || !battles.CanPay(owner, ability.Id))
            {
                continue;
            }

            Logger.Trace($"----------------------------------- start execute impact passive ability memberId = {owner} abilityId = {ability.Id}");
            ExecuteAbility(owner, target: null, ability, isEnemy);
            Logger.Trace($"----------------------------------- finish execute impact ability");
            hasFired = true;
        }

        return hasFired;
    }

    /// <summary>Runs the active member's buffs, then reduces their charges.</summary>
    private void UpdateBuffs()
    {
        var owner = context.ContextTurn.OwnerId;
        var acting = battle.GetMember(owner)?.Buffs.ToArray() ?? [];
        foreach (var (id, buff) in acting)
        {
            if (battle.Static.Buffs[id].Impact is { } impact)
            {
                ExecuteBuff(impact, buff.OwnerId, new(buff.OwnerId, owner));
            }
        }

        var removed = buffs.UpdateBuff();
        foreach (var id in removed)
        {
            ExecuteBuff(battle.Static.Buffs[id].ImpactTakeOff, Array.Find(acting, buff => buff.Key == id).Value?.OwnerId ?? owner, new(owner));
        }
    }

    private void ExecuteBuff(IImpact? impact, int buffOwner, ContextTargetData target)
    {
        impacts.ExecuteImpact(impact, new ImpactContext { TargetData = target }, checkCondition: true);
        foreach (var (id, enemy) in Data.Enemies)
        {
            if (enemy.Status == UnitBattleStatus.DeadInTernNoDropped)
            {
                _buffKillers.TryAdd(id, buffOwner);
            }
        }
    }

    /// <summary>Grants the reward for each death since the last call, once, including deaths caused by those deaths.</summary>
    private void UpdateDrop()
    {
        while (HasFallen(Data.Enemies) || HasFallen(Data.Allies))
        {
            foreach (var (id, enemy) in Data.Enemies.ToArray())
            {
                if (enemy.Status == UnitBattleStatus.DeadInTernNoDropped)
                {
                    RewardEnemy(id, enemy);
                }
            }

            foreach (var (id, ally) in Data.Allies.ToArray())
            {
                if (ally.Status == UnitBattleStatus.DeadInTernNoDropped)
                {
                    ally.Status = UnitBattleStatus.DeadInTern;
                    ExecuteDeath(ally, new() { TargetData = new(context.ContextTurn.OwnerId, id) });
                    LogicLog.DeathUnit(ally.StaticId);
                }
            }
        }
    }

    private static bool HasFallen(ILogicDictionary<int, IMemberBattleData> members)
    {
        foreach (var (_, member) in members)
        {
            if (member.Status == UnitBattleStatus.DeadInTernNoDropped)
            {
                return true;
            }
        }

        return false;
    }

    private void RewardEnemy(int id, IMemberBattleData enemy)
    {
        var killer = _buffKillers.GetValueOrDefault(id, context.ContextTurn.OwnerId);
        var target = new ImpactContext { TargetData = new(killer, id) };
        impacts.ExecuteImpact(explorer.GetMob(enemy.StaticId).ImpactWin, target, checkCondition: true);
        enemy.Status = UnitBattleStatus.DeadInTern;
        ExecuteDeath(enemy, target);
        LogicLog.MobDeath(enemy.StaticId, Data.CurrentWave, position: 0);
    }

    private void ExecuteDeath(IMemberBattleData member, ImpactContext target)
    {
        foreach (var (id, _) in member.Buffs.ToArray())
        {
            impacts.ExecuteImpact(battle.Static.Buffs[id].ImpactDie, target, checkCondition: true);
        }
    }

    private static int[] FindArrivals(int[] before, int[] now) => now.AsSpan().ContainsAnyExcept(before) ? [.. now.Except(before)] : [];

    private void Log(LogBattleType type) => LogicLog.SetBattle(type, explorer.State.LastInteractiveId, explorer.State.RoomId, explorer.CurrentStage);
}
