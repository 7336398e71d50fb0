using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>An ability of a unit or a mob.</summary>
[StaticRecord]
public interface IAbility
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("activation")] IActivationEvent? Activation { get; }
    [SerializableId("impact_unit")] IImpact? Impact { get; }
    [SerializableId("mana")] IFormula? Mana { get; }
    [SerializableId("limit_battle")] int LimitBattle { get; }
    [SerializableId("limit_turn")] int LimitTurn { get; }
    [SerializableId("influence_type")] IReadOnlyDictionary<int, InfluenceType> Influence { get; }
    [SerializableId("params")] IAbilityParam? Params { get; }
    [SerializableId("action_info")] IReadOnlyDictionary<int, IAbilityAction> Actions { get; }
    [SerializableId("hidden")] bool IsHidden { get; }
    [SerializableId("has_familiar")] bool HasFamiliar { get; }
    [SerializableId("actable")] ICondition? Actable { get; }
    [SerializableId("visibility")] ICondition? Visibility { get; }
    [SerializableId("hide_bar")] bool HideBar { get; }
}

/// <summary>An ability's owner and its slot on that owner.</summary>
[StaticRecord]
public interface IAbilityParam
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("mob_id")] int MobId { get; }
    [SerializableId("mode")] AbilityType Mode { get; }
}

/// <summary>When an ability fires.</summary>
[StaticRecord]
public interface IActivationEvent
{
    [SerializableId("target")] TargetActivationType Target { get; }
    [SerializableId("events")] IReadOnlyDictionary<int, IActivationEventTypes> Events { get; }
    [SerializableId("template_id")] TriggerType Type { get; }
}

/// <summary>One of the triggers that fire an ability.</summary>
[StaticRecord]
public interface IActivationEventTypes
{
    [SerializableId("type")] ITrigger? Activation { get; }
}

/// <summary>A line that describes an ability.</summary>
[StaticRecord]
public interface IAbilityAction
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("block")] IAblityActionBlock? Block { get; }
    [SerializableId("condition")] ICondition? Condition { get; }
}

/// <summary>What a line of an ability shows.</summary>
[StaticRecord]
public interface IAblityActionBlock
{
    [SerializableId("template_id")] AbilityActionType Template { get; }
    [SerializableId("buff_id")] int BuffId { get; }
    [SerializableId("type")] int ActionInfoId { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Texts and icon that lines of abilities share.</summary>
[StaticRecord]
public interface IAbilityActionInfo
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>The cost of upgrading an ability from one level.</summary>
[StaticRecord]
public interface IAbilityLevel
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("level")] int Level { get; }
    [SerializableId("base_attack_price")] IReadOnlyDictionary<int, IPrice> BaseAttackPrice { get; }
    [SerializableId("alter_attack_price")] IReadOnlyDictionary<int, IPrice> UpgradeAttackPrice { get; }
    [SerializableId("ultimate_attack_price")] IReadOnlyDictionary<int, IPrice> UltAttackPrice { get; }
}
