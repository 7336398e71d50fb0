/*
 * Upgrades one unit at a time, for a price. The level, ability and perk commands follow the same
 * order: check the limits, spend the price, raise the value, then run the unit's ImpactUpdrade.
 * Checks throw before anything is spent, and the price is spent before the value changes, so an
 * exception from either leaves the value as it was. The star command leaves the upgrade itself to
 * UnitsAccessor and only adds the impact.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for upgrading a unit's level, stars, abilities and perks.</summary>
[LogicElement(ElementType.Module)]
public sealed class UnitProgressModule(
    UnitsAccessor units, ScorersAccessor scorers, PlayerAccessor player, FormulaController formula, ImpactController impact)
{
    public static UnitProgressModule CreateClient(
        UnitsAccessor units, ScorersAccessor scorers, BattleAccessor battle, PlayerAccessor player, FormulaController formula, ImpactController impact) =>
        new(units, scorers, player, formula, impact);

    /// <summary>Buys a level, up to the player's level. Experience collected towards it is lost.</summary>
    [Command]
    public void UnitUpgrateLevel(int unitId)
    {
        var (data, unit) = units.GetUnit(unitId);
        // With a player at level 10, a unit at 9 may rise to 10, but a unit at 10 is refused.
        if (data.Level >= player.State.Level)
        {
            throw new InvalidOperationException(
                $"Unable to level up unit. Unit id = {unitId} unit level = {data.Level} current player level = {player.State.Level}");
        }

        // The price comes from the entry of the level being bought, so a unit at level 4 pays the
        // prices of level 5.
        scorers.SpendAll(units.GetLevel(data.Level + 1)?.Prices.Values ?? [], formula);
        data.Exp = 0;
        data.Level++;
        // The impact runs last, so its conditions and effects see the new level.
        impact.ExecuteContextImpact(unit.ImpactUpdrade, unitId, checkCondition: true);
    }

    [Command]
    public void UnitUpgrateRarity(int unitId)
    {
        units.UpgradeRarity(unitId);
        impact.ExecuteContextImpact(units.Units[unitId].ImpactUpdrade, unitId, checkCondition: true);
    }

    /// <summary>An ability's level never exceeds its unit's.</summary>
    [Command]
    public void UnitUpgrateAbility(int unitId, AbilityType abilityType)
    {
        var (data, unit) = units.GetUnit(unitId);
        if (!data.Abilities.TryGetValue(abilityType, out var level))
        {
            throw new InvalidOperationException($"Ability missing. Unit id = {unitId} ability id =  {abilityType}");
        }

        // An ability at level 4 on a level 5 unit can rise to 5; after that the unit has to level
        // up first.
        if (level >= data.Level)
        {
            throw new InvalidOperationException($"Impossible to upgrade the ability. Unit id = {unitId} current level = {data.Level}");
        }

        // The price is looked up by the level before the upgrade, so this has to stay ahead of the
        // increase.
        scorers.SpendAll(units.GetAbilityPrices(level, abilityType), formula);
        data.Abilities[abilityType] = level + 1;
        LogicLog.UpgradeAbilityLevel(unitId, abilityType, level + 1);
        impact.ExecuteContextImpact(unit.ImpactUpdrade, unitId, checkCondition: true);
    }

    /// <summary>The price of the next star is stored on the perk's current star.</summary>
    [Command]
    public void PerkUpgrateRarity(int unitId, int perkId)
    {
        var (data, unit) = units.GetUnit(unitId);
        var perk = units.Static.Perks[perkId];
        if (!data.PerkStars.TryGetValue(perkId, out var stars))
        {
            throw new InvalidOperationException($"Perk missing. Unit id = {unitId} perk id =  {perkId}");
        }

        // A perk at 2 stars pays the prices of its entry for 2 stars and goes to 3. Without an
        // entry for the current stars the command stops before spending.
        var step = perk.Rarities.Values.FirstOrDefault(rarity => rarity.Stars == stars)
            ?? throw new InvalidOperationException($"Perk {perkId} of unit {unitId} has no step for {stars} stars");
        scorers.SpendAll(step.Prices.Values, formula);
        data.PerkStars[perkId] = stars + 1;
        LogicLog.UpgradePerkLevel(unitId, perkId, stars + 1);
        impact.ExecuteContextImpact(unit.ImpactUpdrade, unitId, checkCondition: true);
    }
}
