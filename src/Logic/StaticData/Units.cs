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
    [SerializableId("rarities")] IReadOnlyDictionary<int, IRarity> Rarities { get; }
    [SerializableId("equipment_rarity")] IReadOnlyDictionary<int, IRarity> EquipmentRarities { get; }
    [SerializableId("familiar_title")] string? FamiliarTitle { get; }
    [SerializableId("familiar_description")] string? FamiliarDescription { get; }
    [SerializableId("equipment")] IReadOnlyDictionary<int, IEquipment> Equipment { get; }
    [SerializableId("missions")] IReadOnlyDictionary<int, IMission> Missions { get; }
    [SerializableId("strength")] IFormula? Strength { get; }
    [SerializableId("hp_max")] IFormula? HpMax { get; }
    [SerializableId("initiative")] IFormula? Initiative { get; }
    [SerializableId("intro")] string? Intro { get; }
    [SerializableId("has_familiar")] bool HasFamiliar { get; }
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }
    [SerializableId("impact_upgrade")] IImpact? ImpactUpdrade { get; }
}

/// <summary>One star level of a unit, a perk or a unit's equipment (where star s has key s − 1).</summary>
[StaticRecord]
public interface IRarity
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("stars")] int Stars { get; }
    [SerializableId("shards")] int Shards { get; }
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }
    [SerializableId("charges")] int Charges { get; }
    [SerializableId("upgrade_condition")] int UpgradeRestriction { get; }
    [SerializableId("stamina")] int Stamina { get; }
    [SerializableId("strength")] int Strength { get; }
    [SerializableId("hp_max")] int HpMax { get; }
    [SerializableId("initiative")] int Initiative { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("prev_diff_description")] string? ChangesDescription { get; }
    [SerializableId("color")] int Color { get; }
    [SerializableId("title")] string? Title { get; }
}

/// <summary>The item for one of a unit's slots at one equipment star level.</summary>
[StaticRecord]
public interface IEquipment
{
    [SerializableId("stars")] int Stars { get; }
    [SerializableId("slot")] int Slot { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("strength")] int Strength { get; }
    [SerializableId("hp_max")] int HpMax { get; }
    [SerializableId("initiative")] int Initiative { get; }
}

/// <summary>A mission of a unit.</summary>
[StaticRecord]
public interface IMission
{
    [SerializableId("number")] int Number { get; }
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
    [SerializableId("exp_min")] int ExpMin { get; }
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }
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
    [SerializableId("class_id")] int ClassId { get; }
    [SerializableId("rarity")] IReadOnlyDictionary<int, IRarity> Rarities { get; }
    [SerializableId("owner")] string? Owner { get; }
    [SerializableId("endless")] bool OnlyActive { get; }
    [SerializableId("actable")] ICondition? Actable { get; }
}

/// <summary>A class of perks; an activation may require one.</summary>
[StaticRecord]
public interface IPerkClass
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("stage_id")] int StateId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("impact_init")] IImpact? Impact { get; }
}

/// <summary>A familiar.</summary>
[StaticRecord]
public interface IFamiliar
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("pipup_orvan_id")] string? PipupOrvanId { get; }
    [SerializableId("base_strength")] IReadOnlyDictionary<int, int> BaseStrength { get; }
}
