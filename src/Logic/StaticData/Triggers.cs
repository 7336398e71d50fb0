using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first exposes one kind's fields. The record holds the fields of all kinds, in order of first declaration.
namespace RiziVuder.Logic.Static
{
    /// <summary>A test of what just happened to a battle member; it triggers an ability.</summary>
    [StaticRecord, BaseContainer("template_id")]
    public interface ITrigger
    {
        [SerializableId("template_id")] TriggerType Type { get; }
    }
}

namespace RiziVuder.Logic.Static.Activations
{
    public interface IActivationManual : ITrigger
    {
        [SerializableId("target")] TargetActivationType Target { get; }
    }

    public interface IActivationStartBattle : ITrigger;

    [Kind(TriggerType.TriggerBuff)]
    public interface ITriggerBuff : ITrigger
    {
        [SerializableId("buff_id")] int BuffId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(TriggerType.TriggerBuffType)]
    public interface ITriggerBuffType : ITrigger
    {
        [SerializableId("buff_type")] int BuffType { get; }
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(TriggerType.TriggerFamiliarSummon)]
    public interface ITriggerFamiliarSummon : ITrigger;

    [Kind(TriggerType.TriggerHp)]
    public interface ITriggerHp : ITrigger
    {
        [SerializableId("operator")] OperatorType Operator { get; }
        [SerializableId("value")] IFormula? Value { get; }
    }

    [Kind(TriggerType.TriggerInfluence)]
    public interface ITriggerInfluence : ITrigger
    {
        [SerializableId("influence_type")] InfluenceTargetType InfluenceType { get; }
    }
}
