using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first shows the fields that one kind reads; the record holds the fields of all kinds,
// in the order in which they first stand here.
namespace RiziVuder.Logic.Static
{
    /// <summary>A test that the rules make; an absent one holds.</summary>
    [StaticRecord, BaseContainer("template_label")]
    public interface ICondition
    {
        [SerializableId("template_id")] ConditionType TemplateLabel { get; }
    }

    public interface IConditionBase : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }
    }

    public interface IConditionConjunction : ICondition
    {
        [SerializableId("and")] IReadOnlyDictionary<int, ICondition> RestrictionsAnd { get; }
    }

    public interface IConditionDisjunction : ICondition
    {
        [SerializableId("or")] IReadOnlyDictionary<int, ICondition> RestrictionsOr { get; }
    }

    public interface IConditionNegation : ICondition
    {
        [SerializableId("cond")] ICondition? ConditionNot { get; }
    }

    public interface IUnitConditionCheck : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }
        [SerializableId("condition_type")] ContextConditionType ConditionType { get; }
        [SerializableId("context_target")] ContextTargetType ContextTarget { get; }
    }

    public interface IConditionAchievement : ICondition
    {
        [SerializableId("achievement_id")] int AchievementId { get; }
    }

    public interface IConditionAvailability : ICondition
    {
        [SerializableId("item_id")] int ItemId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("inventory")] bool Inventory { get; }
    }

    public interface IConditionFamiliar : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
    }

    public interface IConditionFormula : ICondition
    {
        [SerializableId("formula_1")] IFormula? FormulaValue1 { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("formula_2")] IFormula? FormulaValue2 { get; }
    }

    public interface IConditionInteractiveObject : ICondition
    {
        [SerializableId("io_id")] int InteractiveId { get; }
        [SerializableId("availibility")] AvailibilityType Availibility { get; }
    }

    public interface IConditionPlayerLevel : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IConditionRand : ICondition
    {
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IConditionScorer : ICondition
    {
        [SerializableId("scorer")] int Scorer { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("stage_id")] int StageId { get; }
    }

    public interface IConditionServer : ICondition
    {
        [SerializableId("platform_type")] IReadOnlyDictionary<int, ServerType> Servers { get; }
    }

    public interface IConditionUnit : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("in_party")] bool InExplorer { get; }
        [SerializableId("is_active")] bool InActive { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    public interface IUnitConditionBuff : ICondition
    {
        [SerializableId("buff_id")] int BuffId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IUnitConditionBuffType : ICondition
    {
        [SerializableId("buff_type_id")] int BuffTypeId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IUnitConditionFamiliar : ICondition;

    public interface IUnitConditionHave : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    public interface IUnitConditionHp : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IUnitConditionMob : ICondition
    {
        [SerializableId("mob_id")] int MobId { get; }
    }

    public interface IUnitConditionMostHp : ICondition
    {
        [SerializableId("hp_type")] HpType HpType { get; }
    }

    public interface IUnitConditionMove : ICondition
    {
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("move_type")] MoveType MoveType { get; }
    }

    public interface IUnitConditionSlots : ICondition
    {
        [SerializableId("target")] TargetType Target { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    public interface IUnitConditionTarget : ICondition;

    public interface IUnitConditionUnitClass : ICondition
    {
        [SerializableId("class_id")] int ClassId { get; }
    }

    public interface IUnitConditionWorld : ICondition
    {
        [SerializableId("world_id")] int WorldId { get; }
    }
}

namespace RiziVuder.Logic.Static.Conditions
{
    public interface IConditionStage : ICondition
    {
        [SerializableId("stage_id")] int StageId { get; }
    }

    public interface IConditionZone : ICondition
    {
        [SerializableId("zone_id")] int ZoneId { get; }
    }
}
