using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the player's units.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class UnitsAccessor
{
    [Query]
    public IUnitsStatic Static { get; set; } = null!;

    public IUnitsState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IUnit> Units => Static.Units;

    /// <summary>The team, in the order of the roster.</summary>
    [Query]
    public int[] ExplorerUnits =>
        [.. State.Units.Where(unit => unit.Level >= 1 && unit.ExplorerPosition > 0).Select(unit => unit.Id)];

    public bool IsAssist(int unitId) => State.Assist is { Id: > 0 } assist && assist.Id == unitId;

    /// <summary>The assist unit comes before one of the roster; mere shards are no unit.</summary>
    public (IUnitData Data, IUnit Static) GetUnit(int unitId)
    {
        var data = IsAssist(unitId) ? State.Assist : State.Units.FirstOrDefault(unit => unit.Id == unitId) is { Level: >= 1 } owned ? owned : null;
        return data == null ? throw new InvalidOperationException($"Unit id {unitId} missing") : (data, Units[unitId]);
    }

    /// <summary>What the next level of an ability costs.</summary>
    [Query]
    public IPrice[] GetAbilityPrices(int countLevel, AbilityType type)
    {
        var level = Static.AbilityLevels.Values.FirstOrDefault(level => level.Level == countLevel)
            ?? throw new InvalidOperationException($"There is no data for the selected skill level. levelId = {countLevel}");
        var prices = type switch
        {
            AbilityType.Ultimate => level.UltAttackPrice,
            AbilityType.UpgradeAttack => level.UpgradeAttackPrice,
            AbilityType.BaseAttack => level.BaseAttackPrice,
            _ => throw new ArgumentOutOfRangeException(type.ToString()),
        };
        return [.. prices.Values];
    }

    [Query]
    public IRarity? GetNextRarity(int unitId, int countStars)
    {
        var next = Units[unitId].Rarities.Values.OrderBy(rarity => rarity.Stars).FirstOrDefault(rarity => rarity.Stars > countStars);
        if (next == null)
        {
            Logger.Error($" Unit id = {unitId} no rarity for stars = {countStars}", this);
        }

        return next;
    }

    [Query]
    public int CalculateMaxStamina(int unitId)
    {
        var (data, unit) = GetUnit(unitId);
        return unit.Rarities.Values.Where(rarity => rarity.Stars <= data.Stars).Sum(rarity => rarity.Stamina);
    }

    /// <summary>-1 is no limit.</summary>
    [Query]
    public int CalculatePerkCharges(int unitId, int perkId)
    {
        var (data, _) = GetUnit(unitId);
        var perk = Static.Perks[perkId];
        return perk.OnlyActive ? -1 : perk.Rarities.Values.Where(rarity => rarity.Stars <= data.PerkStars[perkId]).Sum(rarity => rarity.Charges);
    }
}
