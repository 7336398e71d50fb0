using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A unit that the player can own.</summary>
[StaticRecord]
public interface IUnit
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("world_id")] int WorldId { get; }
    [SerializableId("class_id")] int ClassId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>One step for each star, from 1.</summary>
    [SerializableId("rarities")] IReadOnlyDictionary<int, IRarity> Rarities { get; }

    /// <summary>One step for each set of equipment, from 1.</summary>
    [SerializableId("equipment_rarity")] IReadOnlyDictionary<int, IRarity> EquipmentRarities { get; }
    [SerializableId("familiar_title")] string? FamiliarTitle { get; }
    [SerializableId("familiar_description")] string? FamiliarDescription { get; }

    /// <summary>The pieces of each set.</summary>
    [SerializableId("equipment")] IReadOnlyDictionary<int, IEquipment> Equipment { get; }

    /// <summary>Has one mission after the other; the window shows the current one.</summary>
    [SerializableId("missions")] IReadOnlyDictionary<int, IMission> Missions { get; }

    /// <summary>Usually made of <c>str_base</c> and <c>str_equip</c>; fractions are cut off.</summary>
    [SerializableId("strength")] IFormula? Strength { get; }

    /// <summary>Usually made of <c>hp_base</c> and <c>hp_equip</c>; fractions are cut off.</summary>
    [SerializableId("hp_max")] IFormula? HpMax { get; }

    /// <summary>The count between its turns: the smaller, the more often it acts. Fractions are cut off.</summary>
    [SerializableId("initiative")] IFormula? Initiative { get; }

    /// <summary>What it says on its page.</summary>
    [SerializableId("intro")] string? Intro { get; }

    /// <summary>Whether it can have a familiar at all. <c>ImpFamiliarUnlock</c> gives it.</summary>
    [SerializableId("has_familiar")] bool HasFamiliar { get; }

    /// <summary>Runs when the player gets the unit.</summary>
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }

    /// <summary>Runs after each upgrade of the unit, its abilities, perks and equipment, and after each new level.</summary>
    [SerializableId("impact_upgrade")] IImpact? ImpactUpdrade { get; }
}

/// <summary>One star level of a unit, a perk or a unit's equipment (where star s has key s − 1).</summary>
[StaticRecord]
public interface IRarity
{
    /// <summary>Has no effect.</summary>
    [SerializableId("id")] int Id { get; }

    /// <summary>The star, or the number of the set. Counts from 1.</summary>
    [SerializableId("stars")] int Stars { get; }

    /// <summary>For units: the shards that this star costs.</summary>
    [SerializableId("shards")] int Shards { get; }

    /// <summary>For perks and equipment: the price of the step after this one.</summary>
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }

    /// <summary>For perks: how often this star adds to the uses in one run.</summary>
    [SerializableId("charges")] int Charges { get; }

    /// <summary>For perks: the stars that the unit needs to go beyond this step.</summary>
    [SerializableId("upgrade_condition")] int UpgradeRestriction { get; }

    /// <summary>For units: what this star adds to the energy that the unit brings to a run.</summary>
    [SerializableId("stamina")] int Stamina { get; }

    /// <summary>The whole bonus at this step; lower steps don't count.</summary>
    [SerializableId("strength")] int Strength { get; }

    /// <summary>The whole bonus at this step; lower steps don't count.</summary>
    [SerializableId("hp_max")] int HpMax { get; }

    /// <summary>The whole bonus at this step; lower steps don't count. A negative number makes the unit faster.</summary>
    [SerializableId("initiative")] int Initiative { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>What this step changes in the one before. No screen shows it yet.</summary>
    [SerializableId("prev_diff_description")] string? ChangesDescription { get; }

    /// <summary>For equipment: the number of the picture of its metal, from 0.</summary>
    [SerializableId("color")] int Color { get; }

    /// <summary>For equipment: the name of the set.</summary>
    [SerializableId("title")] string? Title { get; }
}

/// <summary>The item for one of a unit's slots at one equipment star level.</summary>
[StaticRecord]
public interface IEquipment
{
    /// <summary>The set to which the piece belongs.</summary>
    [SerializableId("stars")] int Stars { get; }

    /// <summary>The place on the unit, from 1.</summary>
    [SerializableId("slot")] int Slot { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("strength")] int Strength { get; }
    [SerializableId("hp_max")] int HpMax { get; }

    /// <summary>A negative number makes the unit faster.</summary>
    [SerializableId("initiative")] int Initiative { get; }
}

/// <summary>A mission of a unit.</summary>
[StaticRecord]
public interface IMission
{
    /// <summary>Counts from 0, without gaps.</summary>
    [SerializableId("number")] int Number { get; }

    /// <summary>Where the button of the mission leads.</summary>
    [SerializableId("stage_id")] int StageId { get; }
    [SerializableId("description")] string? Description { get; }
}

/// <summary>A class of units and mobs.</summary>
[StaticRecord]
public interface IUnitClass
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? IconOrvanId { get; }
    [SerializableId("description")] string? Description { get; }
}

/// <summary>A level of units.</summary>
[StaticRecord]
public interface IUnitLevel
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("level")] int Level { get; }

    /// <summary>
    /// The experience at which a unit reaches this level. Its experience starts again at 0 when it buys a level or has reached the
    /// player's.
    /// </summary>
    [SerializableId("exp_min")] int ExpMin { get; }

    /// <summary>What it costs to buy this level instead.</summary>
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }

    /// <summary>Runs for a unit that reaches this level by experience.</summary>
    [SerializableId("impact_init")] IImpact? Impact { get; }
}

/// <summary>A perk of a unit.</summary>
[StaticRecord]
public interface IPerk
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>What the perk can be used for: things ask for a class.</summary>
    [SerializableId("class_id")] int ClassId { get; }

    /// <summary>One step for each star, from 1.</summary>
    [SerializableId("rarity")] IReadOnlyDictionary<int, IRarity> Rarities { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("owner")] string? Owner { get; }

    /// <summary>Lets it be used without limit.</summary>
    [SerializableId("endless")] bool OnlyActive { get; }

    /// <summary>While this doesn't hold, the windows show the perk as locked. Omitted, always open.</summary>
    [SerializableId("actable")] ICondition? Actable { get; }
}

/// <summary>A class of perks; an activation may require one.</summary>
[StaticRecord]
public interface IPerkClass
{
    [SerializableId("id")] int Id { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("stage_id")] int StateId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("impact_init")] IImpact? Impact { get; }
}

/// <summary>A familiar. No rule and no screen reads these records: a familiar's art and texts belong to its unit.</summary>
[StaticRecord]
public interface IFamiliar
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("pipup_orvan_id")] string? PipupOrvanId { get; }
    [SerializableId("base_strength")] IReadOnlyDictionary<int, int> BaseStrength { get; }
}
