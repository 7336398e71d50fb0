using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first exposes one kind's fields. The record holds the fields of all kinds, in order of first declaration.
namespace RiziVuder.Logic.Static
{
    /// <summary>A condition that the rules check; a null condition is true.</summary>
    [StaticRecord, BaseContainer("template_label")]
    public interface ICondition
    {
        [SerializableId("template_id")] ConditionType TemplateLabel { get; }
    }

    /// <summary>Holds if the condition in <c>type</c> holds.</summary>
    [Kind(ConditionType.Conditions, ConditionType.ConditionsUnit, ConditionType.CondCheck)]
    public interface IConditionBase : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }
    }

    /// <summary>Holds if all conditions of a list hold. An empty list holds.</summary>
    [Kind(ConditionType.CondConjunction, ConditionType.CondUnitConjunction)]
    public interface IConditionConjunction : ICondition
    {
        [SerializableId("and")] IReadOnlyDictionary<int, ICondition> RestrictionsAnd { get; }
    }

    /// <summary>Holds if at least one condition of a list holds. An empty list doesn't hold.</summary>
    [Kind(ConditionType.CondDisjunction, ConditionType.CondUnitDisjunction)]
    public interface IConditionDisjunction : ICondition
    {
        [SerializableId("or")] IReadOnlyDictionary<int, ICondition> RestrictionsOr { get; }
    }

    /// <summary>Holds if another condition doesn't.</summary>
    [Kind(ConditionType.CondNegation, ConditionType.CondUnitNegation)]
    public interface IConditionNegation : ICondition
    {
        [SerializableId("cond")] ICondition? ConditionNot { get; }
    }

    /// <summary>Selects units or mobs and checks a condition on them. Without any it doesn't hold.</summary>
    [Kind(Data.ConditionType.ConditionUnitCheck)]
    public interface IUnitConditionCheck : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }

        /// <summary>How many of them must satisfy it. Omitted, one is enough.</summary>
        [SerializableId("condition_type")] ContextConditionType ConditionType { get; }

        /// <summary>Whom to select; required.</summary>
        [SerializableId("context_target")] ContextTargetType ContextTarget { get; }
    }

    /// <summary>Holds if the reward of a task has been collected.</summary>
    [Kind(ConditionType.CondAchievement)]
    public interface IConditionAchievement : ICondition
    {
        [SerializableId("achievement_id")] int AchievementId { get; }
    }

    /// <summary>Compares how many pieces of an item the player owns.</summary>
    [Kind(ConditionType.CondItemAvailability)]
    public interface IConditionAvailability : ICondition
    {
        [SerializableId("item_id")] int ItemId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }

        /// <summary>Has no effect: what the team carries in a run never counts.</summary>
        [SerializableId("inventory")] bool Inventory { get; }
    }

    /// <summary>Holds if the player, or the guest, has that unit's familiar.</summary>
    [Kind(ConditionType.CondFamiliar)]
    public interface IConditionFamiliar : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
    }

    /// <summary>Compares two numbers.</summary>
    [Kind(ConditionType.CondFormula)]
    public interface IConditionFormula : ICondition
    {
        /// <summary>The left side: <c>More</c> holds if it is the larger one.</summary>
        [SerializableId("formula_1")] IFormula? FormulaValue1 { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("formula_2")] IFormula? FormulaValue2 { get; }
    }

    /// <summary>Holds if a thing has exactly this state.</summary>
    [Kind(ConditionType.CondAvailability)]
    public interface IConditionInteractiveObject : ICondition
    {
        [SerializableId("io_id")] int InteractiveId { get; }
        [SerializableId("availibility")] AvailibilityType Availibility { get; }
    }

    /// <summary>Compares the player's level.</summary>
    [Kind(ConditionType.CondPlayerLevel)]
    public interface IConditionPlayerLevel : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Holds at random. In previews it never holds.</summary>
    [Kind(ConditionType.CondRand)]
    public interface IConditionRand : ICondition
    {
        /// <summary>The chance in percent.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Compares a counter.</summary>
    [Kind(ConditionType.CondScorer)]
    public interface IConditionScorer : ICondition
    {
        [SerializableId("scorer")] int Scorer { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }

        /// <summary>Whose value to read, if each stage has its own; 0 means the current stage.</summary>
        [SerializableId("stage_id")] int StageId { get; }
    }

    /// <summary>Holds if the game is connected to one of these kinds of server.</summary>
    [Kind(ConditionType.CondPlatform)]
    public interface IConditionServer : ICondition
    {
        [SerializableId("platform_type")] IReadOnlyDictionary<int, ServerType> Servers { get; }
    }

    /// <summary>Compares the stars of a unit; one that the player lacks has 0.</summary>
    [Kind(ConditionType.CondRarityUnit)]
    public interface IConditionUnit : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }

        /// <summary>Only holds while the unit is in the team.</summary>
        [SerializableId("in_party")] bool InExplorer { get; }

        /// <summary>Only holds while the unit isn't in the reserve or at home.</summary>
        [SerializableId("is_active")] bool InActive { get; }
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>The stars to compare with.</summary>
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    /// <summary>Compares how many stacks of a buff the target has. Never holds outside battles.</summary>
    [Kind(ConditionType.CondUnitBuff)]
    public interface IUnitConditionBuff : ICondition
    {
        [SerializableId("buff_id")] int BuffId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>Omitted, 0: with <c>More</c> it asks for at least one stack.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Compares how many buffs of a type the target has, whatever their stacks.</summary>
    [Kind(ConditionType.CondUnitBuffType)]
    public interface IUnitConditionBuffType : ICondition
    {
        [SerializableId("buff_type_id")] int BuffTypeId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Holds if the target has its familiar.</summary>
    [Kind(ConditionType.CondUnitFamiliar)]
    public interface IUnitConditionFamiliar : ICondition;

    /// <summary>Holds if the target is a certain unit and its stars compare as wanted.</summary>
    [Kind(ConditionType.CondUnitRarity)]
    public interface IUnitConditionHave : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>The stars to compare with.</summary>
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    /// <summary>Compares the target's health.</summary>
    [Kind(ConditionType.CondUnitHp)]
    public interface IUnitConditionHp : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>In percent of its maximum.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Holds if the target is a certain mob. Only for battles.</summary>
    [Kind(ConditionType.CondUnitMob)]
    public interface IUnitConditionMob : ICondition
    {
        [SerializableId("mob_id")] int MobId { get; }
    }

    /// <summary>Holds if the target has the largest or the smallest part of its health left on its side.</summary>
    [Kind(ConditionType.CondUnitMostHp)]
    public interface IUnitConditionMostHp : ICondition
    {
        [SerializableId("hp_type")] HpType HpType { get; }
    }

    /// <summary>Holds if the script's owner moved last or moves next. Never holds for a mob.</summary>
    [Kind(ConditionType.CondUnitMove)]
    public interface IUnitConditionMove : ICondition
    {
        /// <summary>Has no effect.</summary>
        [SerializableId("value")] IFormula? Value { get; }

        /// <summary><c>Current</c> asks for the member that moved last, <c>Next</c> for the one that moves next.</summary>
        [SerializableId("move_type")] MoveType MoveType { get; }
    }

    /// <summary>Compares how many of the four places on a side of the battle are free.</summary>
    [Kind(ConditionType.CondUnitSlot)]
    public interface IUnitConditionSlots : ICondition
    {
        /// <summary><c>Owner</c> means the player's side while one of the player's units acts; all else means the foes' side.</summary>
        [SerializableId("target")] TargetType Target { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Holds outside battles if the target is the member that the player chose. Never holds in a battle.</summary>
    [Kind(ConditionType.CondUnitTarget)]
    public interface IUnitConditionTarget : ICondition;

    /// <summary>Holds if the target belongs to a class.</summary>
    [Kind(ConditionType.CondUnitClass)]
    public interface IUnitConditionUnitClass : ICondition
    {
        [SerializableId("class_id")] int ClassId { get; }
    }

    /// <summary>Holds if the target is a unit from a world.</summary>
    [Kind(ConditionType.CondUnitWorld)]
    public interface IUnitConditionWorld : ICondition
    {
        [SerializableId("world_id")] int WorldId { get; }
    }
}

namespace RiziVuder.Logic.Static.Conditions
{
    /// <summary>Holds in a stage.</summary>
    [Kind(ConditionType.CondStage)]
    public interface IConditionStage : ICondition
    {
        [SerializableId("stage_id")] int StageId { get; }
    }

    /// <summary>Holds in the stages of a zone. Only for runs.</summary>
    [Kind(ConditionType.CondZone)]
    public interface IConditionZone : ICondition
    {
        [SerializableId("zone_id")] int ZoneId { get; }
    }
}
