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

    /// <summary>Fires when the member has received a buff in this turn.</summary>
    [Kind(TriggerType.TriggerBuff)]
    public interface ITriggerBuff : ITrigger
    {
        [SerializableId("buff_id")] int BuffId { get; }
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>How often it must have received the buff this turn, compared by <c>operator</c>.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Fires when the member has received buffs of a type in this turn.</summary>
    [Kind(TriggerType.TriggerBuffType)]
    public interface ITriggerBuffType : ITrigger
    {
        [SerializableId("buff_type")] int BuffType { get; }
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>How many it must have received this turn, compared by <c>operator</c>.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Never fires: no rule reports yet that a familiar appeared.</summary>
    [Kind(TriggerType.TriggerFamiliarSummon)]
    public interface ITriggerFamiliarSummon : ITrigger;

    /// <summary>
    /// Fires after an action while the member's health compares as wanted. Nothing uses it up, so give the ability a <c>limit_turn</c>.
    /// </summary>
    [Kind(TriggerType.TriggerHp)]
    public interface ITriggerHp : ITrigger
    {
        [SerializableId("operator")] OperatorType Operator { get; }

        /// <summary>In percent of the maximum.</summary>
        [SerializableId("value")] IFormula? Value { get; }
    }

    /// <summary>Fires when an ability has hurt or healed the member in this turn.</summary>
    [Kind(TriggerType.TriggerInfluence)]
    public interface ITriggerInfluence : ITrigger
    {
        /// <summary>What happened: a blow, a shot or a healing, as the ability's <c>influence_type</c> says.</summary>
        [SerializableId("influence_type")] InfluenceTargetType InfluenceType { get; }
    }
}
