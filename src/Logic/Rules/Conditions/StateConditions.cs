/*
 * Answers questions about the player's progress, items, units and place in the explorer. Register
 * gives the controller one checker per kind, and each reads the accessors anew when it is called,
 * so nothing here is cached. The context serves only to calculate the formulas that a condition
 * contains, which means that a threshold can still depend on the target.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Conditions;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Restrictions;

/// <summary>Conditions on the player's possessions and location, independent of the target.</summary>
internal sealed class StateConditions(
    ConditionController conditions,
    FormulaController formulas,
    ScorersLogic scorers,
    InventoryAccessor inventory,
    UnitsAccessor units,
    PlayerAccessor player,
    ExplorerAccessor explorer,
    SettingsAccessor settings,
    TaskAccessor tasks,
    LogicData data)
{
    public void Register()
    {
        // Both sides are formulas and neither is made whole, so fractions count here, unlike in
        // the checks that use CalculateWhole.
        conditions.RegisterCondition<IConditionFormula>(ConditionType.CondFormula, (condition, context) =>
        {
            var target = FormulaContext.Create(context);
            return LogicUtility.Check(
                condition.Operator, formulas.Calculate(condition.FormulaValue1, target), formulas.Calculate(condition.FormulaValue2, target));
        });
        // The value is a chance in percent: 25 passes when the draw is at most 0.25, and 100
        // passes every time because NextDouble stays below 1. Without randomness the answer is
        // false and no number is drawn. The formula is calculated before the draw, so random
        // numbers that it uses come first in the sequence.
        conditions.RegisterCondition<IConditionRand>(ConditionType.CondRand, (condition, context) =>
            data.IsRandom && formulas.Calculate(condition.Value, FormulaContext.Create(context)) / 100 >= data.Environment.Random.NextDouble());

        conditions.RegisterCondition<IConditionScorer>(ConditionType.CondScorer, (condition, context) =>
            LogicUtility.Check(condition.Operator, scorers.GetScorer(condition.Scorer, condition.StageId), formulas.CalculateWhole(condition.Value, context)));
        conditions.RegisterCondition<IConditionAvailability>(ConditionType.CondItemAvailability, (condition, context) =>
        {
            // The result of the lookup is ignored on purpose: an item that is not in the inventory
            // leaves the count at 0, which is then compared like any other.
            inventory.State.Inventories.TryGetValue(condition.ItemId, out var count);
            return LogicUtility.Check(condition.Operator, count, formulas.CalculateWhole(condition.Value, context));
        });
        conditions.RegisterCondition<IConditionPlayerLevel>(ConditionType.CondPlayerLevel, (condition, context) =>
            LogicUtility.Check(condition.Operator, player.State.Level, formulas.CalculateWhole(condition.Value, context)));
        conditions.RegisterCondition<IConditionUnit>(ConditionType.CondRarityUnit, CheckUnit);
        conditions.RegisterCondition<IConditionFamiliar>(ConditionType.CondFamiliar, (condition, _) =>
            units.TryGetUnit(condition.UnitId, assist: true, out var unit) && unit.FamiliarUnlock);

        conditions.RegisterCondition<IConditionZone>(ConditionType.CondZone, (condition, _) =>
            explorer.Stages[explorer.CurrentStage].ZoneId == condition.ZoneId);
        conditions.RegisterCondition<IConditionStage>(ConditionType.CondStage, (condition, _) => explorer.CurrentStage == condition.StageId);
        conditions.RegisterCondition<IConditionInteractiveObject>(ConditionType.CondAvailability, (condition, _) =>
            explorer.GetInteractiveData(condition.InteractiveId).Availibility == condition.Availibility);
        conditions.RegisterCondition<IConditionServer>(ConditionType.CondPlatform, (condition, _) =>
            condition.Servers.InContentOrder().Contains(settings.State.Server));
        conditions.RegisterCondition<IConditionAchievement>(ConditionType.CondAchievement, (condition, _) =>
            tasks.State.Tasks[condition.AchievementId].Complete);
    }

    /// <summary>A unit that the player lacks has no stars.</summary>
    private bool CheckUnit(IConditionUnit condition, ConditionContext? context)
    {
        var stars = formulas.CalculateWhole(condition.RarityValue, context);
        if (!units.TryGetUnit(condition.UnitId, assist: true, out var unit))
        {
            // This comes before the two position filters, so they do not apply to a missing unit:
            // a test for fewer than 1 star holds for it even with InExplorer set.
            return LogicUtility.Check(condition.Operator, 0, stars);
        }

        // Each flag adds a demand only when it is set, and failing one gives false whatever the
        // operator is. Position 0 still counts as active, as only negative positions are turned
        // down.
        if ((condition.InExplorer && !units.ExplorerUnits.Contains(condition.UnitId)) || (condition.InActive && unit.ExplorerPosition < 0))
        {
            return false;
        }

        return LogicUtility.Check(condition.Operator, unit.Stars, stars);
    }
}
