using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Simulation;

namespace Bench.Depth;

/// <summary>Something that players buy for a traveller step by step.</summary>
/// <param name="Steps">How many steps are measured at once: a single one may change less than chance does.</param>
/// <param name="Add">Adds these steps.</param>
/// <param name="FindPrices">Returns the price of the next step, without shards and pieces.</param>
internal sealed record Upgrade(string Name, int Steps, Action<IUnitData> Add, Func<ContentGame, IUnitData, IEnumerable<IPrice>> FindPrices)
{
    private const int Levels = 3;
    private const int AbilitySteps = 8;

    // The rules only ask whether a slot is filled.
    private const int AnyItem = 1;

    /// <summary>All kinds, after one that changes nothing.</summary>
    public static readonly IReadOnlyList<Upgrade> All =
    [
        new("nothing", 1, _ => { }, (_, _) => []),
        new("level", Levels, unit => unit.Level += Levels, (game, unit) => game.Rules.UnitsAccessor.GetLevel(unit.Level + 1)!.Prices.Values),
        RaiseAbility("base move", AbilityType.BaseAttack),
        RaiseAbility("familiar move", AbilityType.UpgradeAttack),
        RaiseAbility("ultimate", AbilityType.Ultimate),
        new("star (shards)", 1, unit => unit.Stars++, (_, _) => []),
        new("equipment (three pieces)", 1, unit => unit.EquipmentStars++, FindEquipmentPrices),
        AddPiece("piece of strength", 1),
        AddPiece("piece of health", 2),
        AddPiece("piece of speed", 3),
    ];

    private static Upgrade RaiseAbility(string name, AbilityType kind) =>
        new(name, AbilitySteps, unit => unit.Abilities[kind] += AbilitySteps, (game, unit) => game.Rules.UnitsAccessor.GetAbilityPrices(unit.Abilities[kind], kind));

    private static Upgrade AddPiece(string name, int slot) => new(name, 1, unit => unit.Equipment[slot] = AnyItem, (_, _) => []);

    private static IEnumerable<IPrice> FindEquipmentPrices(ContentGame game, IUnitData unit) =>
        game.Rules.UnitsAccessor.Units[unit.Id].EquipmentRarities[unit.EquipmentStars - 1].Prices.Values;
}
