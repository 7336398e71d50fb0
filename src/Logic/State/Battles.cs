using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

/// <summary>The battle that is being fought, if there is one.</summary>
// The key's leading space is part of the saved format.
[StateData(typeof(BattleAccessor), Id = " battleState")]
public interface IBattleState
{
    IBattleStateData? Data { get; set; }
}

[StateRecord]
public interface IBattleStateData
{
    /// <summary>The object in the room's scene that holds both sides' positions.</summary>
    [SerializableId("formation")] string? Formation { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>The current wave and the mobs summoned into it, by enemy number.</summary>
    [SerializableId("current_mobs")] ILogicDictionary<int, IMemberBattleData> Enemies { get; }

    /// <summary>By unit id.</summary>
    [SerializableId("current_units")] ILogicDictionary<int, IMemberBattleData> Allies { get; }
    [SerializableId("researve_units")] ILogicDictionary<int, IMemberBattleData> ReserveAllies { get; }

    /// <summary>All waves by their number, from 1.</summary>
    [SerializableId("stack_mobs")] ILogicDictionary<int, IMobWave> StackMobs { get; }
    [SerializableId("is_victory")] BattleStatus Status { get; set; }
    [SerializableId("current_wave")] int CurrentWave { get; set; }

    /// <summary>The last enemy number that was assigned.</summary>
    [SerializableId("current_id")] int CurrentId { get; set; }
}

[StateRecord]
public interface IMobWave
{
    /// <summary>By the number that each mob will have as an enemy.</summary>
    [SerializableId("mobs")] ILogicDictionary<int, IMobWaveData> MobData { get; }
}

[StateRecord]
public interface IMobWaveData
{
    int Id { get; }
    int Position { get; }
}

/// <summary>A battle member: a team unit, an assist or a mob.</summary>
[StateRecord]
public interface IMemberBattleData
{
    /// <summary>The id of the unit or mob in the design data.</summary>
    [SerializableId("id")] int StaticId { get; }
    [SerializableId("position")] int Position { get; }

    /// <summary>Published on every write, so a hit that does no damage is shown too.</summary>
    [SerializableId("current_hp"), ForceEventState] float CurrentHp { get; set; }
    [SerializableId("status")] UnitBattleStatus Status { get; set; }

    /// <summary>This and the next two lists record what happened to the member this turn.</summary>
    [SerializableId("turn_influence")] ILogicList<InfluenceTargetType> TurnInfluence { get; }
    [SerializableId("turn_buff_types")] ILogicList<int> TurnBuffTypes { get; }
    [SerializableId("turn_buffs")] ILogicList<int> TurnBuffs { get; }

    /// <summary>Shares its key with <see cref="FamiliarSummoned"/>; stored states have both.</summary>
    [SerializableId("familiar_summoned")] bool TurnFamiliarSummoned { get; set; }
    [SerializableId("buffs")] ILogicDictionary<int, IBuffBattleData> Buffs { get; }
    [SerializableId("abilities")] ILogicDictionary<int, IAbilityBattleData> Abilities { get; }
    [SerializableId("max_hp")] BattleParamData? HpMax { get; set; }
    [SerializableId("strength")] BattleParamData? Strength { get; set; }
    [SerializableId("initiative")] BattleParamData? Initiative { get; set; }
    [SerializableId("member_type")] BattleMemberType MemberType { get; set; }
    [SerializableId("familiar_summoned")] bool FamiliarSummoned { get; set; }
    [SerializableId("assist")] bool Assist { get; set; }
}

/// <summary>How often a member has used one of its abilities.</summary>
[StateRecord]
public interface IAbilityBattleData
{
    int CountBattle { get; set; }
    int CountTurn { get; set; }
    bool SpendMana { get; }
}

[StateRecord]
public interface IBuffBattleData
{
    [SerializableId("count_stack")] int CountStack { get; set; }
    [SerializableId("needed_remove")] bool NeededRemove { get; set; }

    /// <summary>The member that applied the buff.</summary>
    [SerializableId("owner_id")] int OwnerId { get; }
}
