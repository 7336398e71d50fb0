using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

[StateData(typeof(UnitsAccessor))]
public interface IUnitsState
{
    /// <summary>All units of which the player has at least a shard.</summary>
    [SerializableId("units")] ILogicList<IUnitData> Units { get; }

    /// <summary>A guest unit that joins for one run.</summary>
    [SerializableId("assist")] IUnitData? Assist { get; set; }

    /// <summary>The slots of the last team by unit id.</summary>
    [SerializableId("last_team")] ILogicDictionary<int, int> LastTeam { get; }
}

[StateRecord]
public interface IUnitData
{
    [SerializableId("unit_id")] int Id { get; }
    [SerializableId("shards")] int Shards { get; set; }
    [SerializableId("stars")] int Stars { get; set; }
    [SerializableId("exp")] int Exp { get; set; }

    /// <summary>Below 1, the player has shards but has not unlocked the unit.</summary>
    [SerializableId("level")] int Level { get; set; }

    /// <summary>Levels by ability id, as old versions stored them.</summary>
    [SerializableId("abilities")] ILogicDictionary<int, int> OldAbilities { get; }
    [SerializableId("new_abilities")] ILogicDictionary<AbilityType, int> Abilities { get; }
    [SerializableId("perks")] ILogicDictionary<int, int> PerkStars { get; }
    [SerializableId("perk_charges")] ILogicDictionary<int, int> PerkCharges { get; }

    /// <summary>The item in each slot.</summary>
    [SerializableId("equipment")] ILogicDictionary<int, int> Equipment { get; }
    [SerializableId("equipment_level")] int EquipmentStars { get; set; }
    [SerializableId("buffs")] ILogicDictionary<int, int> Buffs { get; }

    /// <summary>The slot in the team; 0 or less means no slot.</summary>
    [SerializableId("position")] int ExplorerPosition { get; set; }
    [SerializableId("reserve")] bool Reserve { get; set; }
    [SerializableId("hp_current")] float CurrentHp { get; set; }
    [SerializableId("has_familiar")] bool FamiliarUnlock { get; set; }
    [SerializableId("mission_counter")] int MissionCounter { get; set; }
}
