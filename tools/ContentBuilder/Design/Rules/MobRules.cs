using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class MobRules
{
    public static void Check(DesignRules rules)
    {
        var data = rules.Data;
        foreach (var (id, mob) in data.ExplorerStatic.Mobs)
        {
            var check = rules.Of("mobs", id);
            check.Must(id >= UnitRules.LowestId, "id", $"must be {UnitRules.LowestId} or more");
            check.Must(!data.UnitsStatic.Units.ContainsKey(id), "id", "is already used by a unit");
            check.MustHave(mob.HpMax, "hp_max");
            foreach (var (field, formula) in new[] { ("strength", mob.Strength), ("hp_max", mob.HpMax), ("initiative", mob.Initiative) })
            {
                var asksForUnit = data.Formulas(formula).Any(part => part.TemplateLabel == FormulaType.FormulaUnitParam);
                check.Must(!asksForUnit, field, "cannot use parameters: the mob is not in the battle yet");
            }

            foreach (var call in data.Impacts(mob.Impact).Where(impact => impact.TemplateLabel == ImpactType.UnitImpAbility).Cast<IUnitImpactAbility>())
            {
                var owner = data.UnitsStatic.Abilities.GetValueOrDefault(call.AbilityId)?.Params?.MobId;
                check.Must(owner == id, "ai", $"uses the ability {call.AbilityId}, which belongs to another owner");
            }
        }
    }
}
