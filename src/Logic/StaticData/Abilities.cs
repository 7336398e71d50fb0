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

    /// <summary>Its icon and its row in <c>art/abilities.csv</c>.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Whether the owner uses the ability or events fire it, and on whom.</summary>
    [SerializableId("activation")] IActivationEvent? Activation { get; }

    /// <summary>What the ability does. It starts with its owner as the target, too.</summary>
    [SerializableId("impact_unit")] IImpact? Impact { get; }

    /// <summary>What a use adds to the team's mana; a negative number is its price. Mobs have none.</summary>
    [SerializableId("mana")] IFormula? Mana { get; }

    /// <summary>How often one battle allows it; 0 means no limit.</summary>
    [SerializableId("limit_battle")] int LimitBattle { get; }

    /// <summary>How often one turn allows it; 0 means no limit.</summary>
    [SerializableId("limit_turn")] int LimitTurn { get; }

    /// <summary>
    /// What it does to its targets. <c>Attack</c> makes the owner run to its target; <c>TriggerInfluence</c> reacts to attacks and
    /// healing.
    /// </summary>
    [SerializableId("influence_type")] IReadOnlyDictionary<int, InfluenceType> Influence { get; }
    [SerializableId("params")] IAbilityParam? Params { get; }

    /// <summary>The lines in its description, each with a number. The build compares them with what the ability does.</summary>
    [SerializableId("action_info")] IReadOnlyDictionary<int, IAbilityAction> Actions { get; }

    /// <summary>Keeps the ability out of the owner's windows. It works in a battle all the same.</summary>
    [SerializableId("hidden")] bool IsHidden { get; }

    /// <summary>The familiar comes when the ability is chosen, and joins in.</summary>
    [SerializableId("has_familiar")] bool HasFamiliar { get; }

    /// <summary>The owner can use the ability only while this holds; omitted, always. Also checked outside battles.</summary>
    [SerializableId("actable")] ICondition? Actable { get; }

    /// <summary>
    /// While this doesn't hold, the windows show the ability as locked, or the next one of its <c>mode</c> instead. Omitted, always open.
    /// </summary>
    [SerializableId("visibility")] ICondition? Visibility { get; }

    /// <summary>Hides the owner's health and buffs while the ability plays. Needed if the owner runs to its target.</summary>
    [SerializableId("hide_bar")] bool HideBar { get; }
}

/// <summary>An ability's owner and its slot on that owner.</summary>
[StaticRecord]
public interface IAbilityParam
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("mob_id")] int MobId { get; }

    /// <summary>The button or the kind: the base attack, the familiar's attack, the ultimate, or a passive ability.</summary>
    [SerializableId("mode")] AbilityType Mode { get; }
}

/// <summary>When an ability fires.</summary>
[StaticRecord]
public interface IActivationEvent
{
    /// <summary>Whom the player can choose, or whose events fire the ability.</summary>
    [SerializableId("target")] TargetActivationType Target { get; }

    /// <summary>Any of these fires the ability.</summary>
    [SerializableId("events")] IReadOnlyDictionary<int, IActivationEventTypes> Events { get; }

    /// <summary><c>TriggerManual</c>, <c>TriggerStartBattle</c> or <c>TriggerEvent</c>.</summary>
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

    /// <summary>The line is only shown for units for which this holds.</summary>
    [SerializableId("condition")] ICondition? Condition { get; }
}

/// <summary>What a line of an ability shows.</summary>
[StaticRecord]
public interface IAblityActionBlock
{
    /// <summary><c>Action</c> shows a text and a number, <c>Buff</c> a buff. <c>Charge</c> lines are not shown.</summary>
    [SerializableId("template_id")] AbilityActionType Template { get; }

    /// <summary>For <c>Buff</c> lines.</summary>
    [SerializableId("buff_id")] int BuffId { get; }

    /// <summary>The text and icon of an <c>Action</c> line.</summary>
    [SerializableId("type")] int ActionInfoId { get; }

    /// <summary>The shown number, without its fraction. Of an <c>Action</c> line it is shown without its sign.</summary>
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

    /// <summary>The level that the ability has before the upgrade.</summary>
    [SerializableId("level")] int Level { get; }
    [SerializableId("base_attack_price")] IReadOnlyDictionary<int, IPrice> BaseAttackPrice { get; }

    /// <summary>For the ability with the familiar.</summary>
    [SerializableId("alter_attack_price")] IReadOnlyDictionary<int, IPrice> UpgradeAttackPrice { get; }
    [SerializableId("ultimate_attack_price")] IReadOnlyDictionary<int, IPrice> UltAttackPrice { get; }
}
