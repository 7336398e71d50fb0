using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class UnitRules
{
    // Below stand the numbers of a battle's enemies, and both share one queue.
    private const int LowestId = 100;

    public static void Check(DesignRules rules)
    {
        var units = rules.Data.UnitsStatic;
        foreach (var (id, unit) in units.Units)
        {
            CheckUnit(rules, id, unit);
        }

        PlayerRules.CheckLevels(rules, "unit_levels", units.UnitLevels.Select(level => (level.Key, level.Value.Level, level.Value.ExpMin)));
        CheckPerks(rules);
        CheckMobs(rules);
    }

    private static void CheckUnit(DesignRules rules, int id, IUnit unit)
    {
        const string units = "units";
        rules.FaultIf(id < LowestId, units, id, "id", $"must be {LowestId} or more");
        rules.FaultIf(unit.Strength == null, units, id, "strength", "must be given");
        rules.FaultIf(unit.HpMax == null, units, id, "hp_max", "must be given");
        rules.FaultIf(unit.Initiative == null, units, id, "initiative", "must be given");
        rules.FaultIf(!IsCounted(unit.Rarities.Values.Select(step => step.Stars)), units, id, "rarities", "needs one step for each star, from 1 on");
        rules.FaultIf(
            unit.EquipmentRarities.Count == 0 || unit.EquipmentRarities.Any(step => step.Key != step.Value.Stars - 1), units, id, "equipment_rarity", "the step of s stars stands under the key s - 1");
        foreach (var step in unit.EquipmentRarities.Values)
        {
            // An empty set counts as full and could be raised for nothing.
            rules.FaultIf(unit.Equipment.Values.All(piece => piece.Stars != step.Stars), units, id, "equipment", $"has no piece for {step.Stars} stars");
        }

        rules.FaultIf(!IsCounted(unit.Missions.Values.Select(mission => mission.Number + 1)), units, id, "missions", "the numbers must be 0, 1, 2 and so on");
        rules.FaultIf(
            !rules.Data.UnitsStatic.Abilities.Values.Any(ability => ability.Params?.UnitId == id && ability.Params.Mode == AbilityType.BaseAttack), units, id, "", "has no base attack among the abilities");
    }

    private static void CheckPerks(DesignRules rules)
    {
        foreach (var (id, perk) in rules.Data.UnitsStatic.Perks)
        {
            rules.FaultIf(perk.UnitId == 0, "perks", id, "unit_id", "must be given");
            rules.FaultIf(perk.ClassId == 0, "perks", id, "class_id", "must be given");
            rules.FaultIf(perk.Rarities.Count == 0 || !IsCounted(perk.Rarities.Values.Select(step => step.Stars)), "perks", id, "rarity", "needs one step for each star, from 1 on");
            rules.FaultIf(perk.Rarities.Values.Any(step => step.Prices.Count == 0), "perks", id, "rarity", "every step needs a price, the last one too");
        }
    }

    private static void CheckMobs(DesignRules rules)
    {
        foreach (var (id, mob) in rules.Data.ExplorerStatic.Mobs)
        {
            rules.FaultIf(rules.Data.UnitsStatic.Units.ContainsKey(id), "mobs", id, "id", "is that of a unit, too");
            rules.FaultIf(mob.HpMax == null, "mobs", id, "hp_max", "must be given");
            foreach (var (field, formula) in new[] { ("strength", mob.Strength), ("hp_max", mob.HpMax), ("initiative", mob.Initiative) })
            {
                rules.FaultIf(
                    rules.Data.Formulas(formula).Any(part => part.TemplateLabel == FormulaType.FormulaUnitParam), "mobs", id, field, "cannot use parameters: the mob is not in the battle yet");
            }

            foreach (var call in rules.Data.Impacts(mob.Impact).Where(impact => impact.TemplateLabel == ImpactType.UnitImpAbility).Cast<IUnitImpactAbility>())
            {
                var owner = rules.Data.UnitsStatic.Abilities.GetValueOrDefault(call.AbilityId)?.Params?.MobId;
                rules.FaultIf(owner != id, "mobs", id, "ai", $"uses the ability {call.AbilityId}, which is not its own");
            }
        }
    }

    private static bool IsCounted(IEnumerable<int> numbers) => numbers.Order().Select((number, index) => number == index + 1).All(isNext => isNext);
}
