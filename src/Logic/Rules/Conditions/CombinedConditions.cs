/*
 * Evaluates conditions whose result depends on other conditions. Register binds condition types to
 * handlers on the shared controller, and must run before the controller can route those types
 * here. A handler passes its operands back to the same controller, so nested conditions resolve by
 * recursion, each level handing down the incoming context or one built around another unit. The
 * class keeps no results between checks; battle mode and the random setting are read at each
 * check.
 */
using RiziVuder.Data;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Restrictions;

/// <summary>
/// Conditions that combine other conditions. There is no short-circuiting: some operands have side effects, and an error in any of them
/// must surface.
/// </summary>
internal sealed class CombinedConditions(ConditionController conditions, ContextLogic context, LogicData data)
{
    public void Register()
    {
        conditions.RegisterCondition<IConditionBase>(ConditionType.Conditions, CheckContent);
        conditions.RegisterCondition<IConditionBase>(ConditionType.ConditionsUnit, CheckContent);
        conditions.RegisterCondition<IConditionConjunction>(ConditionType.CondConjunction, CheckAll);
        conditions.RegisterCondition<IConditionConjunction>(ConditionType.CondUnitConjunction, CheckAll);
        conditions.RegisterCondition<IConditionDisjunction>(ConditionType.CondDisjunction, CheckAny);
        conditions.RegisterCondition<IConditionDisjunction>(ConditionType.CondUnitDisjunction, CheckAny);
        conditions.RegisterCondition<IConditionNegation>(ConditionType.CondNegation, CheckNot);
        conditions.RegisterCondition<IConditionNegation>(ConditionType.CondUnitNegation, CheckNot);
        conditions.RegisterCondition<IConditionBase>(ConditionType.CondCheck, CheckFirstAlly);
        conditions.RegisterCondition<IUnitConditionCheck>(ConditionType.ConditionUnitCheck, CheckTargets);
    }

    private bool CheckContent(IConditionBase condition, ConditionContext? target) => conditions.Check(condition.Condition, target);

    private bool CheckNot(IConditionNegation condition, ConditionContext? target) => !conditions.Check(condition.ConditionNot, target);

    /// <summary>
    /// With no operands the result is true, the starting value of the conjunction.
    /// </summary>
    private bool CheckAll(IConditionConjunction condition, ConditionContext? target)
    {
        var holds = true;
        foreach (var operand in condition.RestrictionsAnd.InContentOrder())
        {
            // The &= operator evaluates its right side even when holds is already false; && would
            // skip the remaining operands.
            holds &= conditions.Check(operand, target);
        }

        return holds;
    }

    /// <summary>
    /// With no operands the result is false, the opposite of CheckAll.
    /// </summary>
    private bool CheckAny(IConditionDisjunction condition, ConditionContext? target)
    {
        var holds = false;
        foreach (var operand in condition.RestrictionsOr.InContentOrder())
        {
            holds |= conditions.Check(operand, target);
        }

        return holds;
    }

    /// <summary>
    /// In battle mode the operand is checked against the first ally, with the incoming context
    /// passed along; otherwise the context goes through unchanged.
    /// </summary>
    private bool CheckFirstAlly(IConditionBase condition, ConditionContext? target) =>
        conditions.Check(condition.Condition, context.BattleMode ? new ConditionContext { TargetData = new(context.FindFirstAlly(), target) } : target);

    private bool CheckTargets(IUnitConditionCheck condition, ConditionContext? target)
    {
        var units = context.BattleMode
            ? context.FindContextTarget(condition.ContextTarget, target?.TargetData)
            : context.FindExplorerTarget(condition.ContextTarget, target?.TargetData);
        // Must come before the switch: with no units, AllTargets would end as true and
        // RandomTarget would index an empty array.
        if (units.Length == 0)
        {
            return false;
        }

        switch (condition.ConditionType)
        {
            case ContextConditionType.AllTargets:
                var holds = true;
                foreach (var unit in units)
                {
                    holds &= Check(unit);
                }

                return holds;
            case ContextConditionType.FirstTarget:
                // Passes if any unit does, and stops there, so later units are not checked. If
                // units 4 and 7 are found and 4 fails, 7 still decides.
                foreach (var unit in units)
                {
                    if (Check(unit))
                    {
                        return true;
                    }
                }

                return false;
            case ContextConditionType.RandomTarget:
                // Without IsRandom the first unit is checked and no random number is drawn.
                return Check(units[data.IsRandom ? data.Environment.Random.Next(units.Length) : 0]);
            default:
                throw new ArgumentOutOfRangeException(nameof(condition), condition.ConditionType, null);
        }

        bool Check(int unit) => conditions.Check(condition.Condition, new ConditionContext { TargetData = new(unit, target) });
    }
}
