/*
 * Answers questions about one battle member or unit, such as its health, buffs, class and stars.
 * Register hands the checkers to the controller, which calls them later with a condition and a
 * context that may lack a target. In a battle the target id names a member and outside one a unit,
 * so BattleMode often decides which accessor is read. Amounts to compare with are formulas,
 * calculated in the same context. CheckHp, the buff checks and CheckMob report a missing target
 * through Refuse and return false.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Restrictions;

/// <summary>Conditions on the target: a battle member or, outside a battle, a unit.</summary>
internal sealed class MemberConditions(
    ConditionController conditions,
    FormulaController formulas,
    ContextLogic context,
    BattleAccessor battle,
    UnitsAccessor units,
    ExplorerAccessor explorer)
{
    public void Register()
    {
        conditions.RegisterCondition<IUnitConditionHp>(ConditionType.CondUnitHp, CheckHp);
        conditions.RegisterCondition<IUnitConditionMostHp>(ConditionType.CondUnitMostHp, CheckMostHp);
        conditions.RegisterCondition<IUnitConditionBuff>(ConditionType.CondUnitBuff, CheckBuff);
        conditions.RegisterCondition<IUnitConditionBuffType>(ConditionType.CondUnitBuffType, CheckBuffType);
        conditions.RegisterCondition<IUnitConditionMob>(ConditionType.CondUnitMob, CheckMob);
        conditions.RegisterCondition<IUnitConditionHave>(ConditionType.CondUnitRarity, CheckUnit);
        // In a battle, a target whose owner is a mob is turned down before its id is looked up
        // among the units. Outside a battle the owner test is skipped, because IsEnemy logs an
        // error for an id that has no member.
        conditions.RegisterCondition<IUnitConditionFamiliar>(ConditionType.CondUnitFamiliar, (_, target) =>
            !(context.BattleMode && context.IsEnemy(target!.TargetData!.OwnerId))
            && units.TryGetUnit(target?.TargetData?.TargetId ?? 0, assist: true, out var unit)
            && unit.FamiliarUnlock);
        conditions.RegisterCondition<IUnitConditionUnitClass>(ConditionType.CondUnitClass, (condition, target) =>
            FindClass(target?.TargetData?.TargetId ?? -1) == condition.ClassId);
        conditions.RegisterCondition<IUnitConditionWorld>(ConditionType.CondUnitWorld, (condition, target) =>
            target?.TargetData is { } data && !context.IsEnemy(data.OwnerId) && units.GetUnit(data.TargetId).Static.WorldId == condition.WorldId);
        conditions.RegisterCondition<IUnitConditionSlots>(ConditionType.CondUnitSlot, (condition, target) =>
        {
            // Owner means the side whose turn it is, so on an enemy turn it selects the living
            // enemies.
            var isOwnSide = condition.Target == TargetType.Owner && !context.ContextTurn.IsEnemy;
            var taken = (isOwnSide ? battle.LiveAllies : battle.LiveEnemies).Length;
            // Only living members take up a slot, so a fallen one frees its place: with three
            // alive, the left operand is the maximum less 3.
            return LogicUtility.Check(condition.Operator, HardCodeIds.MaxBattleSlots - taken, formulas.CalculateWhole(condition.Value, target));
        });

        // Always false in a battle; content relies on this.
        conditions.RegisterCondition<IUnitConditionTarget>(ConditionType.CondUnitTarget, (_, target) =>
            !context.BattleMode && target?.TargetData is { } data && context.ContextTurn.InterfaceTargetId == data.TargetId);
    }

    private bool CheckHp(IUnitConditionHp condition, ConditionContext? target)
    {
        if (target?.TargetData == null)
        {
            return Refuse("No condition context");
        }

        var id = target.TargetData.TargetId;
        // The percentage keeps its fraction, while the amount it is compared with is whole: 30 of
        // 120 gives 25, but 1 of 3 gives about 33.33.
        var percent = context.GetCurrentHp(id) * 100 / context.GetMaxHp(id);
        return LogicUtility.Check(condition.Operator, percent, formulas.CalculateWhole(condition.Value, target));
    }

    /// <summary>On a tie, the first counts as the healthiest and the last as the most wounded.</summary>
    private bool CheckMostHp(IUnitConditionMostHp condition, ConditionContext? target)
    {
        if (condition.HpType is not (HpType.Healthy or HpType.Wounded))
        {
            throw new ArgumentOutOfRangeException(nameof(condition), condition.HpType, null);
        }

        if (target?.TargetData is not { } data)
        {
            return false;
        }

        var isBattle = context.BattleMode;
        // The target competes with its own side: the living enemies for a mob, the living allies
        // for a unit, or the explorer units outside a battle. The scan starts from the first
        // candidate, so the list must not be empty.
        var candidates = !isBattle ? units.ExplorerUnits : context.IsEnemy(data.TargetId) ? battle.LiveEnemies : battle.LiveAllies;
        var picked = candidates[0];
        var most = GetHealth(picked);
        foreach (var id in candidates.AsSpan(1))
        {
            var health = GetHealth(id);
            // The strict and the loose comparison produce the tie rule: among 0.8, 0.5 and 0.5 the
            // wounded pick moves on to the third, while among 0.8 and 0.8 the healthy pick stays
            // on the first.
            if (condition.HpType == HpType.Healthy ? health > most : health <= most)
            {
                (picked, most) = (id, health);
            }
        }

        return picked == data.TargetId;

        // Health is a share of the maximum, so 90 of 100 (0.9) counts as healthier than 500 of
        // 1000 (0.5).
        double GetHealth(int id)
        {
            if (isBattle)
            {
                var member = battle.GetMember(id)!;
                return member.CurrentHp / member.HpMax!.Value;
            }

            var unit = units.GetUnit(id).Data;
            return unit.CurrentHp / units.CalculateMaxHp(unit, formulas, FormulaContext.Create(target)).Value;
        }
    }

    private bool CheckBuff(IUnitConditionBuff condition, ConditionContext? target)
    {
        if (!context.BattleMode)
        {
            return false;
        }

        if (target?.TargetData == null)
        {
            return Refuse("Context is null");
        }

        // A missing member or buff counts as 0 stacks and is still compared, so a condition that
        // asks for 0 can hold in a battle.
        var stacks = battle.GetMember(target.TargetData.TargetId) is { } member && member.Buffs.TryGetValue(condition.BuffId, out var buff)
            ? buff.CountStack
            : 0;
        return LogicUtility.Check(condition.Operator, stacks, formulas.CalculateWhole(condition.Value, target));
    }

    private bool CheckBuffType(IUnitConditionBuffType condition, ConditionContext? target)
    {
        if (target?.TargetData == null)
        {
            return Refuse("Context is null");
        }

        // Counts buffs, not stacks: one buff of the type with five stacks and another with one
        // stack give 2. A target without buffs gives 0, which is still compared.
        var count = 0;
        if (battle.GetMember(target.TargetData.TargetId) is { Buffs.Count: > 0 } member)
        {
            foreach (var (id, _) in member.Buffs)
            {
                count += battle.Static.Buffs[id].BuffType.InContentOrder().Contains(condition.BuffTypeId) ? 1 : 0;
            }
        }

        return LogicUtility.Check(condition.Operator, count, formulas.CalculateWhole(condition.Value, target));
    }

    /// <summary>A target that is not in a battle matches any mob.</summary>
    private bool CheckMob(IUnitConditionMob condition, ConditionContext? target)
    {
        if (!context.BattleMode)
        {
            throw new InvalidOperationException($"It is impossible to check the presence of a mob not in combat. mobId = {condition.MobId}");
        }

        if (target?.TargetData == null)
        {
            return Refuse("Context is null");
        }

        return battle.GetMember(target.TargetData.TargetId) is not { } member || member.StaticId == condition.MobId;
    }

    /// <summary>Checks that the target is the given unit and has the required stars.</summary>
    private bool CheckUnit(IUnitConditionHave condition, ConditionContext? target)
    {
        var stars = formulas.CalculateWhole(condition.RarityValue, target);
        var id = condition.UnitId;
        if (target?.TargetData?.TargetId != id)
        {
            return false;
        }

        if (context.BattleMode)
        {
            // The unit must be alive on the allied side, so a fallen one fails whatever the
            // operator is.
            return battle.LiveAllies.Contains(id) && LogicUtility.Check(condition.Operator, units.GetUnit(id).Data.Stars, stars);
        }

        return units.TryGetUnit(id, assist: false, out var unit) && LogicUtility.Check(condition.Operator, unit.Stars, stars);
    }

    /// <summary>If a mob and a unit share an id, the mob takes precedence.</summary>
    private int? FindClass(int id)
    {
        // A battle id names a member, so it is exchanged for the StaticId that the tables below
        // use as their key. Outside a battle the id is used as it is, but a unit must also be one
        // that TryGetUnit finds; an entry in the static table is not enough.
        if (context.BattleMode)
        {
            if (battle.GetMember(id) is not { } member)
            {
                return null;
            }

            id = member.StaticId;
        }
        else if (!explorer.Static.Mobs.ContainsKey(id) && !units.TryGetUnit(id, assist: true, out _))
        {
            return null;
        }

        return explorer.Static.Mobs.TryGetValue(id, out var mob) ? mob.ClassId
            : units.Static.Units.TryGetValue(id, out var unit) ? unit.ClassId
            : null;
    }

    private bool Refuse(string message)
    {
        Logger.Error(message, this);
        return false;
    }
}
