using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class AbilityRules
{
    public static void Check(DesignRules rules)
    {
        foreach (var (id, ability) in rules.Data.UnitsStatic.Abilities)
        {
            if (ability.Params == null || ability.Activation == null)
            {
                rules.Fault("abilities", id, "", "needs params and activation: the rules read both");
                continue;
            }

            Check(rules, id, ability, ability.Params, ability.Activation);
        }

        CheckLevels(rules);
    }

    private static void Check(DesignRules rules, int id, IAbility ability, IAbilityParam owner, IActivationEvent activation)
    {
        const string abilities = "abilities";
        var isMob = owner.MobId != 0;
        rules.FaultIf(isMob == (owner.UnitId != 0), abilities, id, "params", "must name one unit or one mob");
        rules.FaultIf(owner.Mode == AbilityType.None, abilities, id, "params.mode", "must be given");
        rules.FaultIf(isMob && ability.Mana != null, abilities, id, "mana", "would be taken from the player: mobs have none");
        rules.FaultIf(
            owner.Mode == AbilityType.BaseAttack && ability.Mana is IFormulaFloat { TemplateLabel: FormulaType.FormulaFloat, ConstValue: < 0 }, abilities, id, "mana", "a base attack costs nothing: nobody tests it");
        rules.FaultIf(
            owner.Mode == AbilityType.Passive && activation.Type is not TriggerType.TriggerManual and not TriggerType.TriggerStartBattle && ability.LimitTurn < 1,
            abilities, id, "limit_turn", "must be 1 or more, or the ability could set itself off without end");
        rules.FaultIf(
            !isMob && Scripts.Conditions(ability.Actable).Any(condition => condition.TemplateLabel == ConditionType.CondUnitMob), abilities, id, "actable", "is first tested outside battles, where nobody is a mob");

        // Whoever strikes from near runs to the marked target. One that the player chose is marked already.
        var marksNobody = rules.Data.Impacts(ability.Impact).All(impact => impact.TemplateLabel != ImpactType.ImpSetTarget);
        rules.FaultIf(isMob && ability.Influence.Values.Contains(InfluenceType.Attack) && marksNobody, abilities, id, "impact_unit", "an attack of a mob must mark its target with ImpSetTarget");
    }

    private static void CheckLevels(DesignRules rules)
    {
        var units = rules.Data.UnitsStatic;
        var levels = units.AbilityLevels.Values.Select(level => level.Level).ToHashSet();
        foreach (var level in Enumerable.Range(1, Math.Max(units.UnitLevels.Count - 1, 0)).Where(level => !levels.Contains(level)))
        {
            rules.Missing("ability_levels", $"has no prices for raising an ability from level {level}");
        }

        foreach (var (id, level) in units.AbilityLevels)
        {
            rules.FaultIf(
                level.BaseAttackPrice.Count == 0 || level.UpgradeAttackPrice.Count == 0 || level.UltAttackPrice.Count == 0, "ability_levels", id, "", "needs all three prices");
        }
    }
}
