using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Lookups of units, their growth steps and their perks in the design data.</summary>
public static class UnitExtensions
{
    /// <summary>The player's unit records, without saved ones that the design data no longer have.</summary>
    public static IEnumerable<IUnitDataClient> Roster(this IUnitsStateClient state) => state.Units.Where(unit => state.UnitsStatic.ContainsKey(unit.Id));

    /// <summary>The order in which windows show the roster: more stars first, then the higher level.</summary>
    public static List<int> OrderedRoster(this IUnitsStateClient state) =>
        [.. state.Roster().OrderByDescending(unit => unit.Stars.Value).ThenByDescending(unit => unit.Level.Value).Select(unit => unit.Id)];

    /// <summary>The first step with exactly these stars.</summary>
    public static IRarity? WithStars(this IReadOnlyDictionary<int, IRarity> steps, int stars) => steps.Values.FirstOrDefault(step => step.Stars == stars);

    public static int HighestStars(this IReadOnlyDictionary<int, IRarity> steps) => steps.Values.Select(step => step.Stars).DefaultIfEmpty().Max();

    /// <summary>The highest star count of a perk: the number of its steps that have a price.</summary>
    public static int MaxLevel(this IPerk perk) => perk.Rarities.Values.Count(step => step.Prices.Count > 0);

    /// <summary>An equipment step without a price, or one beyond the table, cannot be raised.</summary>
    public static bool IsLastEquipmentStep(this IUnit unit, int stars) => stars > 0 && unit.EquipmentRarities.WithStars(stars) is not { Prices.Count: > 0 };
}
