/*
 * Registers the impacts that act on single members of a battle and, for targeting and health, on
 * roster units outside it. RunForTargets picks the members and runs the nested impact once for
 * each, with a context that names that member; the other executors mostly take their member from
 * this context. Deaths and escapes are also carried over to the roster unit behind a member, if it
 * is still in the team. Health changes leave marks that depend on the ability currently set in the
 * battle context.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts on battle members: targeting, damage, healing, buffs, summoning and leaving.</summary>
internal sealed class MemberImpacts(
    ImpactController impacts,
    ConditionController conditions,
    FormulaController formulas,
    ContextLogic context,
    BattleLogic battles,
    BuffLogic buffs,
    BattleAccessor battle,
    UnitsAccessor units)
{
    public void Register()
    {
        impacts.RegisterImpact<IUnitImpactExecute>(ImpactType.UnitImpExecute, RunForTargets);
        impacts.RegisterImpact<IUnitImpactHp>(ImpactType.UnitImpHp, ChangeHp);
        impacts.RegisterImpact<IUnitImpactBuff>(ImpactType.UnitImpBuff, ChangeBuff);
        impacts.RegisterImpact<IUnitImpactBuffType>(ImpactType.UnitImpBuffType, RemoveBuffs);
        impacts.RegisterImpact<IUnitImpactSummon>(ImpactType.UnitImpSummon, (impact, _) => Summon(impact));
        impacts.RegisterImpact<IUnitImpactLeave>(ImpactType.UnitImpactEscape, (_, target) => Leave(target));
    }

    /// <summary>Selects targets, filters them by the nested impact's condition and runs that impact on each.</summary>
    private void RunForTargets(IUnitImpactExecute impact, ImpactContext? target)
    {
        var found = context.BattleMode
            ? context.FindContextTarget(impact.Target, target?.TargetData)
            : context.FindExplorerTarget(impact.Target, target?.TargetData);
        // Outside a battle an empty selection is an error, while in a battle it is normal and
        // simply runs nothing.
        if (found.Length == 0 && !context.BattleMode)
        {
            Logger.Error("No find explorer target", this);
            return;
        }

        var (content, count) = (impact.ImpactUnit, 0);
        // Filters in place: ids that pass move to the front of the array, and count never gets
        // ahead of the element being read. If 7 fails in [4, 7, 9], the array becomes [4, 9, 9]
        // with a count of 2, so 4 and 9 remain. The conditions are checked for all targets before
        // the impact runs on any, so an effect on the first target can't change who else is
        // selected.
        foreach (var id in found)
        {
            if (content?.Condition == null || conditions.Check(content.Condition, new ConditionContext { TargetData = new(id, target) }))
            {
                found[count++] = id;
            }
        }

        foreach (var id in context.GetContextList(found.AsSpan(0, count), impact.ConditionType))
        {
            // The condition was checked in the filter above. Checking it again here could drop a
            // target because of what the impact did to an earlier one.
            impacts.ExecuteImpact(content, new ImpactContext { TargetData = new(id, target) }, checkCondition: false);
        }
    }

    private void ChangeHp(IUnitImpactHp impact, ImpactContext? target)
    {
        if (target?.TargetData is not { } data)
        {
            Logger.Error("No context target.", this);
            return;
        }

        // The same formula context serves both the amount and, outside a battle, the maximum
        // health that limits a heal.
        var formulaContext = FormulaContext.Create(target);
        var change = (float)formulas.Calculate(impact.Value, formulaContext);
        if (!context.BattleMode)
        {
            ChangeUnitHp(data.TargetId, change, formulaContext);
        }
        else if (battle.GetMember(data.TargetId) is { } member)
        {
            ChangeMemberHp(member, change);
        }
        else
        {
            ReportNoMember(data);
        }
    }

    private void ChangeUnitHp(int unitId, float change, FormulaContext target)
    {
        var (unit, _) = units.GetUnit(unitId);
        // A heal stops at the calculated maximum: 90 + 20 with a maximum of 100 gives 100. Unlike
        // a battle member, a unit with no health left can be healed here.
        if (change >= 0)
        {
            unit.CurrentHp = (float)Math.Min(unit.CurrentHp + change, units.CalculateMaxHp(unit, formulas, target).Value);
            return;
        }

        unit.CurrentHp = Math.Max(0, unit.CurrentHp + change);
        // Only a unit that holds a position in the explorer team is moved to the reserve as dead;
        // others just stay at 0.
        if (unit is { CurrentHp: <= 0, ExplorerPosition: > 0 })
        {
            units.SetUnitReserve(unitId, isDeath: true);
        }
    }

    private void ChangeMemberHp(IMemberBattleData member, float change)
    {
        // Status and health are remembered before the change, because the checks below need the
        // old values: whether this hit is the deadly one, and whether the health really moved.
        var isLive = member.Status == UnitBattleStatus.Live;
        var old = member.CurrentHp;
        if (change < 0)
        {
            member.CurrentHp = Math.Max(0, old + change);

            // A member dies only once: later hits in the same turn don't change its status.
            if (isLive && member.CurrentHp <= 0)
            {
                Kill(member);
            }
        }
        else if (isLive)
        {
            // The heal is limited to the missing health, so 30 points on 90 of 100 add only 10. A
            // member that isn't live gets nothing.
            member.CurrentHp = (float)(old + Math.Min(change, member.HpMax!.Value - old));
        }

        // No mark is left if the health stayed the same, as with a heal at full health or a hit on
        // a member already at 0, or if the current ability is unknown.
        if (units.Static.Abilities.TryGetValue(context.CurrentAbility, out var ability) && member.CurrentHp != old)
        {
            MarkInfluence(member, ability, isHurt: member.CurrentHp < old);
        }
    }

    private void Kill(IMemberBattleData member)
    {
        // The battle status changes for mobs and units alike, but only a unit that is still in the
        // team has a roster entry to move.
        member.Status = UnitBattleStatus.DeadInTernNoDropped;
        if (FindInTeam(member) is { } unit)
        {
            units.SetUnitReserve(unit.Id, isDeath: true);
        }
    }

    // The unit may have left the team or the roster since the battle began.
    private IUnitData? FindInTeam(IMemberBattleData member) =>
        member.MemberType == BattleMemberType.Unit && units.TryGetUnit(member.StaticId, assist: true, out var unit) && unit.ExplorerPosition > 0 ? unit : null;

    /// <summary>Abilities triggered by events read these marks.</summary>
    private static void MarkInfluence(IMemberBattleData member, IAbility ability, bool isHurt)
    {
        // The direction of the change decides which marks are possible, and the ability's own
        // influence list decides which are set. An ability that lists both Attack and
        // AttackDistance leaves both marks.
        var kinds = ability.Influence.InContentOrder();
        if (!isHurt)
        {
            Mark(InfluenceType.Heal, InfluenceTargetType.Heal);
            return;
        }

        Mark(InfluenceType.Attack, InfluenceTargetType.Attack);
        Mark(InfluenceType.AttackDistance, InfluenceTargetType.AttackDistance);

        void Mark(InfluenceType kind, InfluenceTargetType mark)
        {
            if (kinds.Contains(kind))
            {
                member.TurnInfluence.Add(mark);
            }
        }
    }

    private void ChangeBuff(IUnitImpactBuff impact, ImpactContext? target)
    {
        if (target?.TargetData is not { } data)
        {
            Logger.Error("no context target", this);
            return;
        }

        var stacks = formulas.CalculateWhole(impact.Value, target);
        if (battle.GetMember(data.TargetId) is not { } member)
        {
            return;
        }

        var design = battle.Static.Buffs[impact.BuffId];
        if (member.Buffs.TryGetValue(impact.BuffId, out var held))
        {
            // A false result is treated as the end of the buff, and its take-off impact then runs
            // on the same target.
            if (!buffs.ChangeBuff(member, held, impact.BuffId, stacks))
            {
                impacts.ExecuteImpact(design.ImpactTakeOff, target, checkCondition: true);
            }

            return;
        }

        // Taking stacks from a buff that the member doesn't hold has no effect, and neither of the
        // buff's impacts runs.
        if (stacks < 0)
        {
            return;
        }

        // The init impact runs before the buff is stored, so a formula in it that reads this
        // buff's stacks on the member still gets 0.
        impacts.ExecuteImpact(design.ImpactInit, target, checkCondition: true);

        // A buff that a member applies to itself skips that turn's countdown.
        var isOwnTurn = data.OwnerId == data.TargetId && context.TurnType is BattleTurnResultType.ActiveAbility or BattleTurnResultType.StartTurn;
        var buff = battle.Factory.CreateBuff(data.OwnerId, neededRemove: isOwnTurn);
        // The stacks are set first and the buff is stored afterwards, so it enters the member's
        // collection already filled.
        buffs.ChangeBuff(member, buff, impact.BuffId, stacks);
        member.Buffs[impact.BuffId] = buff;
    }

    /// <summary>Removes buffs of the given types; the negative value gives how many.</summary>
    private void RemoveBuffs(IUnitImpactBuffType impact, ImpactContext? target)
    {
        if (target?.TargetData is not { } data)
        {
            Logger.Error("Context is null", this);
            return;
        }

        if (battle.GetMember(data.TargetId) is not { } member)
        {
            ReportNoMember(data);
            return;
        }

        var value = formulas.CalculateWhole(impact.Value, target);
        if (value >= 0)
        {
            Logger.Error($"behavior is undefined for value = {value} ", this);
            return;
        }

        var types = impact.BuffTypeIds.InContentOrder();
        // Loops over a copy, because removing a buff and running its take-off impact can change
        // the member's collection. The value counts up towards 0, one step for each buff: with -2
        // the first two matching buffs go and the loop then stops.
        foreach (var (id, _) in member.Buffs.ToArray())
        {
            if (value == 0)
            {
                return;
            }

            // Another buff's removal impact may already have removed this one.
            var design = battle.Static.Buffs[id];
            if (!design.BuffType.InContentOrder().AsSpan().ContainsAny(types) || !member.Buffs.TryGetValue(id, out var buff))
            {
                continue;
            }

            // All stacks are taken at once, so a buff with 5 stacks counts as one removal, just
            // like a buff with 1.
            if (!buffs.ChangeBuff(member, buff, id, -buff.CountStack))
            {
                impacts.ExecuteImpact(design.ImpactTakeOff, target, checkCondition: true);
            }

            value++;
        }
    }

    private void Summon(IUnitImpactSummon impact)
    {
        if (battle.LiveEnemies.Length >= HardCodeIds.MaxBattleSlots)
        {
            return;
        }

        var data = battle.State.Data!;
        var position = impact.SlotId;
        // Slot numbers start at 1, so 0 can mean both "no slot requested" and "no free slot
        // found". If slots 1 and 2 are taken and slot 2 is requested, the mob gets slot 3. Without
        // a free slot nothing is summoned.
        if (position == 0 || IsTaken(position))
        {
            position = Enumerable.Range(1, HardCodeIds.TeamSlots).FirstOrDefault(slot => !IsTaken(slot));
            if (position == 0)
            {
                return;
            }
        }

        // The counter is raised before use, so the mob gets the next id as its key.
        data.CurrentId++;
        data.Enemies[data.CurrentId] = battles.CreateBattleMob(impact.MobId, position, isAssist: true);

        // Only live enemies block a slot, so the place of a dead one can be used again.
        bool IsTaken(int slot) => data.Enemies.Any(enemy => enemy.Value.Status == UnitBattleStatus.Live && enemy.Value.Position == slot);
    }

    /// <summary>A member that escapes counts as dead in this battle and drops its loot. A unit goes to the reserve with the health that it has.</summary>
    private void Leave(ImpactContext? target)
    {
        if (!context.BattleMode)
        {
            Logger.Error("No leave unit in no battle", this);
        }
        else if (target?.TargetData is not { } data)
        {
            Logger.Error("No context target.", this);
        }
        else if (battle.GetMember(data.TargetId) is not { } member)
        {
            ReportNoMember(data);
        }
        else if (member.Status == UnitBattleStatus.Live)
        {
            // The health has to be copied before the member's is set to 0 below, or the unit would
            // reach the reserve without any. A member that is no longer live can't leave, so a
            // second escape does nothing.
            if (FindInTeam(member) is { } unit)
            {
                unit.CurrentHp = member.CurrentHp;
                units.SetUnitReserve(unit.Id, isDeath: false);
            }

            // The views see the Leave status before the member counts as dead.
            member.Status = UnitBattleStatus.Leave;
            member.CurrentHp = 0;
            member.Status = UnitBattleStatus.DeadInTernNoDropped;
        }
    }

    private void ReportNoMember(ContextTargetData target) => Logger.Error($"No member in battle CurrentTarget = {target.TargetId} ", this);
}
