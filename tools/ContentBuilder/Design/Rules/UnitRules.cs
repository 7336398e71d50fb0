/*
 * Checks the units, their perks and the unit levels of the design data. `Check` walks the records
 * and reports each broken rule to the checker that `rules.Of` returns for the record, under the
 * field concerned. It gathers the obtainable items once, before the loop, because `CheckEquipment`
 * needs them for every unit. The helpers share no state and get what they need as arguments.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class UnitRules
{
    /// <summary>Lower ids belong to a battle's enemies, and the game keeps all three kinds in the same lists.</summary>
    public const int LowestId = 100;

    public static void Check(DesignRules rules)
    {
        var units = rules.Data.UnitsStatic;
        var given = ItemsThatCanBeHad(rules);
        foreach (var (id, unit) in units.Units)
        {
            var check = rules.Of("units", id);
            check.Must(id >= LowestId, "id", $"must be {LowestId} or more");
            check.MustHave(unit.Strength, "strength");
            check.MustHave(unit.HpMax, "hp_max");
            check.MustHave(unit.Initiative, "initiative");
            // `IsCounted` accepts an empty list, so a unit without steps passes here; the perks
            // below need a count check of their own.
            check.Must(IsCounted(unit.Rarities.Values.Select(step => step.Stars)), "rarities", "needs one step per star, starting at 1");
            // Missions count from 0 and `IsCounted` from 1, hence the shift: 0, 1, 2 becomes 1, 2,
            // 3.
            check.Must(IsCounted(unit.Missions.Values.Select(mission => mission.Number + 1)), "missions", "the numbers must be 0, 1, 2 and so on");
            check.Must(units.Abilities.Values.Any(ability => ability.Params is { Mode: AbilityType.BaseAttack } owner && owner.UnitId == id), "", "has no base attack");
            CheckEquipment(check, unit, given);
        }

        foreach (var (id, perk) in units.Perks)
        {
            var check = rules.Of("perks", id);
            check.MustHave(perk.UnitId, "unit_id");
            check.MustHave(perk.ClassId, "class_id");
            check.Must(perk.Rarities.Count > 0 && IsCounted(perk.Rarities.Values.Select(step => step.Stars)), "rarity", "needs one step per star, starting at 1");
            check.Must(perk.Rarities.Values.All(step => step.Prices.Count > 0), "rarity", "every step needs a price, including the last");
            // Charges add up over the steps: 1, 1 and 2 give 4 at the last star, so some stage
            // must have at least 4 matching things.
            var (charges, uses) = (perk.Rarities.Values.Sum(step => step.Charges), CountUses(rules, perk.ClassId));
            check.Must(charges <= uses, "rarity", $"the last star gives {charges} charges, but no stage has more than {uses} things for them");
        }

        PlayerRules.CheckLevels(rules, "unit_levels", units.UnitLevels.Select(level => (level.Key, level.Value.Level, level.Value.ExpMin)));
    }

    /// <summary>Returns how many things of one stage react to a kind of perk, at most.</summary>
    private static int CountUses(DesignRules rules, int perkClass)
    {
        var world = rules.Data.ExplorerStatic;
        // A thing counts once however many of its activations match. Things in an unknown room
        // count together as stage 0, and `DefaultIfEmpty` yields 0 when nothing matches, where
        // `Max` alone would throw.
        return world.Objects.Values
            .Where(thing => thing.Activations.Values.Any(activation => activation.Source?.PerkClassId == perkClass))
            .CountBy(thing => world.Rooms.GetValueOrDefault(thing.RoomId)?.StageId ?? 0)
            .Select(stage => stage.Value)
            .DefaultIfEmpty()
            .Max();
    }

    private static void CheckEquipment(DesignRules.RecordCheck check, IUnit unit, HashSet<int> given)
    {
        var steps = unit.EquipmentRarities;
        check.Must(steps.Count > 0 && steps.All(step => step.Key == step.Value.Stars - 1), "equipment_rarity", "the step for n stars must have the key n - 1");
        foreach (var stars in steps.Values.Select(step => step.Stars))
        {
            check.Must(unit.Equipment.Values.Any(piece => piece.Stars == stars), "equipment", $"has no piece for {stars} stars, so that set would count as full");
        }

        foreach (var step in steps.Values)
        {
            check.Must(!string.IsNullOrEmpty(step.Title), "equipment_rarity", $"the step of {step.Stars} stars has no title");
            // Keys are one less than the stars, so the step before 3 stars has the key 1. For 1
            // star the key would be -1, which no valid step has, so nothing is compared.
            if (steps.TryGetValue(step.Stars - 2, out var before))
            {
                check.Must(Improves(unit, before, step), "equipment_rarity", $"the step of {step.Stars} stars must be better than the full set before it");
            }
        }

        // A full last set could be raised for nothing, and its bonus would be gone.
        check.Must(
            unit.Equipment.Values.Any(piece => piece.Stars == steps.Count && !given.Contains(piece.ItemId)), "equipment",
            $"the set of {steps.Count} stars is the last, so one of its pieces must be an item that cannot be obtained");
    }

    // Raising the equipment empties its slots, so the new step must replace their pieces too. A lower initiative is better.
    private static bool Improves(IUnit unit, IRarity before, IRarity step)
    {
        var pieces = unit.Equipment.Values.Where(piece => piece.Stars == before.Stars).ToList();
        // With strength 10 before and pieces of 2 and 3, a new strength of 15 gains 0. Initiative
        // is subtracted the other way round, so that a positive number is a gain there too: 20
        // before, pieces of -2 in all and 17 after gain 1.
        int[] gains =
        [
            step.Strength - before.Strength - pieces.Sum(piece => piece.Strength),
            step.HpMax - before.HpMax - pieces.Sum(piece => piece.HpMax),
            before.Initiative + pieces.Sum(piece => piece.Initiative) - step.Initiative,
        ];
        return gains.Min() >= 0 && gains.Max() > 0;
    }

    /// <summary>
    /// Joins the items that scripts change with the rewards of shop goods and tasks. A reward
    /// without an item adds the id 0.
    /// </summary>
    private static HashSet<int> ItemsThatCanBeHad(DesignRules rules)
    {
        var data = rules.Data;
        var scripts = data.AllImpacts().Where(impact => impact.TemplateLabel == ImpactType.ImpChangeItem).Select(impact => ((IImpactChangeInventory)impact).InventoryId);
        var rewards = data.ShopStatic.Goods.Values.SelectMany(good => good.Items.Values)
            .Concat(data.TasksStatic.Tasks.Values.SelectMany(task => task.Items.Values))
            .Select(reward => reward.Item?.InventoryId ?? 0);
        return [.. scripts, .. rewards];
    }

    /// <summary>
    /// Sorting makes the order of the records irrelevant: 2, 1, 3 passes, while 1, 1, 2 fails at
    /// its second number.
    /// </summary>
    private static bool IsCounted(IEnumerable<int> numbers) => numbers.Order().Select((number, index) => number == index + 1).All(isNext => isNext);
}
