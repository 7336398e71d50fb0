using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A buff or debuff, applied to a battle member with a stack count.</summary>
[StaticRecord]
public interface IBuff
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("indelible")] bool Indelible { get; }
    [SerializableId("limit_charges")] int LimitCharges { get; }
    [SerializableId("impact_unit")] IImpact? Impact { get; }
    [SerializableId("impact_takeoff")] IImpact? ImpactTakeOff { get; }
    [SerializableId("mods")] IReadOnlyDictionary<int, IBuffModifier> Mods { get; }
    [SerializableId("withdraw_turn")] int WithdrawTurn { get; }
    [SerializableId("withdraw_death")] int WithdrawDeath { get; }
    [SerializableId("withdraw_finish")] int WithdrawFinish { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("orvan_fx_status")] IReadOnlyDictionary<int, FxStatusType> FxStatuses { get; }
    [SerializableId("buff_type_id")] IReadOnlyDictionary<int, int> BuffType { get; }
    [SerializableId("cond_buff")] ICondition? Condition { get; }
    [SerializableId("hidden")] bool Hidden { get; }
    [SerializableId("anim_loop")] bool AnimLoop { get; }
    [SerializableId("hidden_number")] bool HiddenNumber { get; }
    [SerializableId("influence_type")] InfluenceBuffType Influence { get; }
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }
    [SerializableId("impact_die")] IImpact? ImpactDie { get; }
}

/// <summary>A type that buffs share.</summary>
[StaticRecord]
public interface IBuffType
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
}

/// <summary>A quantity that buffs raise or scale.</summary>
[StaticRecord]
public interface IModifier
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("title")] string? Title { get; }
    [SerializableId("type")] ModifierType Type { get; }
}

/// <summary>What a buff adds to a modifier.</summary>
[StaticRecord]
public interface IBuffModifier
{
    [SerializableId("mod")] int ModId { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>A named quantity of units and mobs.</summary>
[StaticRecord]
public interface IBattleParam
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("label")] string? Label { get; }
    [SerializableId("owner")] OwnerType Owner { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("icon_orvan_id")] string? OrvanId { get; }
}

/// <summary>An enemy.</summary>
[StaticRecord]
public interface IMob
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("boss")] bool Boss { get; }
    [SerializableId("strength")] IFormula? Strength { get; }
    [SerializableId("hp_max")] IFormula? HpMax { get; }
    [SerializableId("initiative")] IFormula? Initiative { get; }
    [SerializableId("ai")] IImpact? Impact { get; }
    [SerializableId("impact_win")] IImpact? ImpactWin { get; }
    [SerializableId("class_id")] int ClassId { get; }
}
