/*
 * Registers the calculators for a buff's stack count, a modifier's total and a unit parameter with
 * the formula controller, which calls them with a formula and a target. The modifier and parameter
 * calculators choose their source by battle mode: the battle member's own state, or the explorer's
 * buffs and the roster unit. Both can evaluate nested formulas through the same controller with
 * the same target, so one request may enter these methods again. Several kinds of missing data are
 * answered with a plain number, often with a logged error, and the calculation goes on.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Formula;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Formula;

/// <summary>Formulas that read a battle member or, outside a battle, a unit.</summary>
internal sealed class MemberFormulas(
    FormulaController formulas,
    ContextLogic context,
    BattleAccessor battle,
    ExplorerAccessor explorer,
    UnitsAccessor units,
    PlayerAccessor player)
{
    public void Register()
    {
        // The target must lead to a battle member here, because neither is checked for null. A
        // member without the buff counts as 0 stacks.
        formulas.RegisterCalculator<IFormulaBuff>(FormulaType.FormulaBuff, (formula, target) =>
            context.GetMember(target!.TargetData!, formula.TargetType)!.Buffs.TryGetValue(formula.BuffId, out var buff) ? buff.CountStack : 0);
        formulas.RegisterCalculator<IFormulaMod>(FormulaType.FormulaMod, GetModifier);
        formulas.RegisterCalculator<IFormulaUnitsParam>(FormulaType.FormulaUnitParam, GetParameter);
    }

    /// <summary>Returns a modifier's value from the buffs of a battle member or, outside a battle, of the team.</summary>
    private double GetModifier(IFormulaMod formula, FormulaContext? target)
    {
        // An unknown modifier id gives 0 without an error in the log.
        if (!battle.Static.Modifiers.TryGetValue(formula.ModId, out var modifier))
        {
            return 0;
        }

        if (target?.TargetData == null)
        {
            return AnswerWithoutTarget();
        }

        // Relative modifiers multiply from 1 and the others add from 0, so the result is neutral
        // when no buff matches. Relative changes of 1.5 and 1.2 give 1 * 1.5 * 1.2 = 1.8, while
        // additive changes of 5 and 3 give 0 + 5 + 3 = 8.
        var isRelative = modifier.Type == ModifierType.Relative;
        var value = isRelative ? 1.0 : 0;
        if (!context.BattleMode)
        {
            foreach (var (buffId, _) in explorer.State.PlayerBuffs)
            {
                Apply(buffId);
            }
        }
        else if (context.GetMember(target.TargetData, formula.Owner) is { Buffs.Count: > 0 } member)
        {
            foreach (var (buffId, _) in member.Buffs)
            {
                Apply(buffId);
            }
        }

        return value;

        void Apply(int buffId)
        {
            // A buff is applied once, whatever its stack count, so a mod whose strength depends on
            // the stacks has to read them in its own formula. If one buff holds several mods with
            // the wanted id, all of them count.
            foreach (var mod in battle.Static.Buffs[buffId].Mods.InContentOrder())
            {
                if (mod.ModId == formula.ModId)
                {
                    var change = formulas.Calculate(mod.Value, target);
                    value = isRelative ? value * change : value + change;
                }
            }
        }
    }

    private double GetParameter(IFormulaUnitsParam formula, FormulaContext? target)
    {
        if (!battle.Static.BattleParams.TryGetValue(formula.Param, out var parameter))
        {
            Logger.Error($"FormulaUnitParam no param id = {formula.Param}. return 1", this);
            return 1;
        }

        // The energy limit comes from the player's level and not from a unit, so it is answered
        // before a target is required.
        if (parameter.Label == ParamType.EnergyMax)
        {
            return formulas.Calculate(player.GetLevel(player.State.Level)!.EnergyMax, target);
        }

        if (target?.TargetData == null)
        {
            return AnswerWithoutTarget();
        }

        // GetMemberParameter has no case for the two star labels and would throw, so stars come
        // from the roster unit even in a battle. NeedExploreParam sends the other parameters the
        // same way.
        if (parameter.Label is ParamType.UnitEquipStars or ParamType.UnitStars || context.NeedExploreParam || !context.BattleMode)
        {
            return GetUnitParameter(formula.Param, parameter.Label, target);
        }

        if (context.GetMember(target.TargetData, formula.TargetType) is { } member)
        {
            return GetMemberParameter(formula.Param, parameter.Label, member);
        }

        Logger.Error($"FormulaUnitParam no param id = {formula.Param} return 1", this);
        return 1;
    }

    /// <summary>
    /// Reads stored values straight from the roster unit, computes totals with the design's
    /// formulas, and gets the star and equipment shares from the units accessor. Truncation drops
    /// the fraction, so a strength of 12.9 is reported as 12. An unknown label gives 1.
    /// </summary>
    private double GetUnitParameter(int parameter, string? label, FormulaContext target)
    {
        var id = target.TargetData!.TargetId;
        if (!units.TryGetUnit(id, assist: true, out var unit))
        {
            Logger.Error($"in player units no unit for id = {id}. return 1", this);
            return 1;
        }

        var design = units.Static.Units[id];
        return label switch
        {
            ParamType.UnitEquipStars => unit.EquipmentStars,
            ParamType.UnitStars => unit.Stars,
            ParamType.UserLevel => unit.Level,
            ParamType.UnitHp => unit.CurrentHp,

            // Whole numbers, as in a battle: a move shows the same damage everywhere.
            ParamType.UnitStrength => Math.Truncate(formulas.Calculate(design.Strength, target)),
            ParamType.UnitHpMax => Math.Truncate(formulas.Calculate(design.HpMax, target)),
            ParamType.UnitInitiative => Math.Truncate(formulas.Calculate(design.Initiative, target)),
            ParamType.UnitStrBase => units.SumOfStars(unit, static step => step.Strength),
            ParamType.UnitHpBase => units.SumOfStars(unit, static step => step.HpMax),
            ParamType.UnitInitBase => units.SumOfStars(unit, static step => step.Initiative),
            ParamType.UnitStamina => units.SumOfStars(unit, static step => step.Stamina),
            ParamType.UnitStrEquip => units.CalculateEquipStrength(id),
            ParamType.UnitHpEquip => units.CalculateEquipHp(id),
            ParamType.UnitInitEquip => units.CalculateEquipInit(id),
            ParamType.UnitAblBase => GetAbilityLevel(parameter, id, AbilityType.BaseAttack),
            ParamType.UnitAblFamiliar => GetAbilityLevel(parameter, id, AbilityType.UpgradeAttack),
            ParamType.UnitAblUlta => GetAbilityLevel(parameter, id, AbilityType.Ultimate),
            _ => 1,
        };
    }

    /// <summary>
    /// Reads numbers that the member already holds instead of evaluating the design's formulas.
    /// UserLevel is 1 here, whereas the roster path gives the unit's level. A label without a case
    /// throws, so a new parameter that can be asked for in a battle needs a case here too.
    /// </summary>
    private double GetMemberParameter(int parameter, string? label, IMemberBattleData member) => label switch
    {
        ParamType.UserLevel => 1,
        ParamType.UnitHp => member.CurrentHp,
        ParamType.UnitStrength => member.Strength!.Value,
        ParamType.UnitHpMax => member.HpMax!.Value,
        ParamType.UnitInitiative => member.Initiative!.Value,
        ParamType.UnitStrBase => member.Strength!.Base,
        ParamType.UnitHpBase => member.HpMax!.Base,
        ParamType.UnitInitBase => member.Initiative!.Base,
        ParamType.UnitStrEquip => member.Strength!.Equip,
        ParamType.UnitHpEquip => member.HpMax!.Equip,
        ParamType.UnitInitEquip => member.Initiative!.Equip,
        ParamType.UnitAblBase => GetAbilityLevel(parameter, member.StaticId, AbilityType.BaseAttack),
        ParamType.UnitAblFamiliar => GetAbilityLevel(parameter, member.StaticId, AbilityType.UpgradeAttack),
        ParamType.UnitAblUlta => GetAbilityLevel(parameter, member.StaticId, AbilityType.Ultimate),
        _ => throw new ArgumentOutOfRangeException(nameof(label), label, null),
    };

    /// <summary>
    /// The level comes from the roster for battle members as well, with their StaticId as the unit
    /// id. The parameter id serves only the error message.
    /// </summary>
    private double GetAbilityLevel(int parameter, int unitId, AbilityType type)
    {
        if (units.GetUnit(unitId).Data.Abilities.TryGetValue(type, out var level))
        {
            return level;
        }

        Logger.Error($"FormulaUnitParam param id = {parameter}. userId = {unitId} abilityType = {type} no ability. return 1", this);
        return 1;
    }

    private double AnswerWithoutTarget()
    {
        Logger.Error("context.TargetData = null. return 1", this);
        return 1;
    }
}
