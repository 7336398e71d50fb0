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

    [Kind(ConditionType.Conditions, ConditionType.ConditionsUnit, ConditionType.CondCheck)]
    public interface IConditionBase : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }
    }

    [Kind(ConditionType.CondConjunction, ConditionType.CondUnitConjunction)]
    public interface IConditionConjunction : ICondition
    {
        [SerializableId("and")] IReadOnlyDictionary<int, ICondition> RestrictionsAnd { get; }
    }

    [Kind(ConditionType.CondDisjunction, ConditionType.CondUnitDisjunction)]
    public interface IConditionDisjunction : ICondition
    {
        [SerializableId("or")] IReadOnlyDictionary<int, ICondition> RestrictionsOr { get; }
    }

    [Kind(ConditionType.CondNegation, ConditionType.CondUnitNegation)]
    public interface IConditionNegation : ICondition
    {
        [SerializableId("cond")] ICondition? ConditionNot { get; }
    }

    [Kind(Data.ConditionType.ConditionUnitCheck)]
    public interface IUnitConditionCheck : ICondition
    {
        [SerializableId("type")] ICondition? Condition { get; }
        [SerializableId("condition_type")] ContextConditionType ConditionType { get; }
        [SerializableId("context_target")] ContextTargetType ContextTarget { get; }
    }

    [Kind(ConditionType.CondAchievement)]
    public interface IConditionAchievement : ICondition
    {
        [SerializableId("achievement_id")] int AchievementId { get; }
    }

    [Kind(ConditionType.CondItemAvailability)]
    public interface IConditionAvailability : ICondition
    {
        [SerializableId("item_id")] int ItemId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("inventory")] bool Inventory { get; }
    }

    [Kind(ConditionType.CondFamiliar)]
    public interface IConditionFamiliar : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
    }

    [Kind(ConditionType.CondFormula)]
    public interface IConditionFormula : ICondition
    {
        [SerializableId("formula_1")] IFormula? FormulaValue1 { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("formula_2")] IFormula? FormulaValue2 { get; }
    }

    [Kind(ConditionType.CondAvailability)]
    public interface IConditionInteractiveObject : ICondition
    {
        [SerializableId("io_id")] int InteractiveId { get; }
        [SerializableId("availibility")] AvailibilityType Availibility { get; }
    }

    [Kind(ConditionType.CondPlayerLevel)]
    public interface IConditionPlayerLevel : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondRand)]
    public interface IConditionRand : ICondition
    {
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondScorer)]
    public interface IConditionScorer : ICondition
    {
        [SerializableId("scorer")] int Scorer { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("stage_id")] int StageId { get; }
    }

    [Kind(ConditionType.CondPlatform)]
    public interface IConditionServer : ICondition
    {
        [SerializableId("platform_type")] IReadOnlyDictionary<int, ServerType> Servers { get; }
    }

    [Kind(ConditionType.CondRarityUnit)]
    public interface IConditionUnit : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("in_party")] bool InExplorer { get; }
        [SerializableId("is_active")] bool InActive { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    [Kind(ConditionType.CondUnitBuff)]
    public interface IUnitConditionBuff : ICondition
    {
        [SerializableId("buff_id")] int BuffId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondUnitBuffType)]
    public interface IUnitConditionBuffType : ICondition
    {
        [SerializableId("buff_type_id")] int BuffTypeId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondUnitFamiliar)]
    public interface IUnitConditionFamiliar : ICondition;

    [Kind(ConditionType.CondUnitRarity)]
    public interface IUnitConditionHave : ICondition
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("rarity")] IFormula? RarityValue { get; }
    }

    [Kind(ConditionType.CondUnitHp)]
    public interface IUnitConditionHp : ICondition
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondUnitMob)]
    public interface IUnitConditionMob : ICondition
    {
        [SerializableId("mob_id")] int MobId { get; }
    }

    [Kind(ConditionType.CondUnitMostHp)]
    public interface IUnitConditionMostHp : ICondition
    {
        [SerializableId("hp_type")] HpType HpType { get; }
    }

    [Kind(ConditionType.CondUnitMove)]
    public interface IUnitConditionMove : ICondition
    {
        [SerializableId("value")] IFormula? Value { get; }
        [SerializableId("move_type")] MoveType MoveType { get; }
    }

    [Kind(ConditionType.CondUnitSlot)]
    public interface IUnitConditionSlots : ICondition
    {
        [SerializableId("target")] TargetType Target { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(ConditionType.CondUnitTarget)]
    public interface IUnitConditionTarget : ICondition;

    [Kind(ConditionType.CondUnitClass)]
    public interface IUnitConditionUnitClass : ICondition
    {
        [SerializableId("class_id")] int ClassId { get; }
    }

    [Kind(ConditionType.CondUnitWorld)]
    public interface IUnitConditionWorld : ICondition
    {
        [SerializableId("world_id")] int WorldId { get; }
    }
}

namespace RiziVuder.Logic.Static.Conditions
{
    [Kind(ConditionType.CondStage)]
    public interface IConditionStage : ICondition
    {
        [SerializableId("stage_id")] int StageId { get; }
    }

    [Kind(ConditionType.CondZone)]
    public interface IConditionZone : ICondition
    {
        [SerializableId("zone_id")] int ZoneId { get; }
    }
}
