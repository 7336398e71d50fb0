using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first shows the fields that one kind reads; the record holds the fields of all kinds,
// in the order in which they first stand here.
namespace RiziVuder.Logic.Static
{
    /// <summary>A number that the rules work out.</summary>
    [StaticRecord, BaseContainer("template_id")]
    public interface IFormula
    {
        [SerializableId("template_id")] FormulaType TemplateLabel { get; }
    }

    public interface IFormulaBase : IFormula
    {
        [SerializableId("type")] IFormula? Formula { get; }
    }

    public interface IFormulaConst : IFormula
    {
        [SerializableId("const_id")] int ConstId { get; }
    }

    public interface IFormulaCurrentInit : IFormula
    {
        [SerializableId("fraction_digits")] int FractionDigits { get; }
        [SerializableId("digit_type")] DigitType DigitType { get; }
        [SerializableId("round_value")] IFormula? Value { get; }
    }

    public interface IFormulaDiff : IFormula
    {
        [SerializableId("diff")] IReadOnlyDictionary<int, IFormula> ArgsDiff { get; }
    }

    public interface IFormulaDiv : IFormula
    {
        [SerializableId("div")] IReadOnlyDictionary<int, IFormula> ArgsDiv { get; }
    }

    public interface IFormulaFloat : IFormula
    {
        [SerializableId("value")] float ConstValue { get; }
    }

    public interface IFormulaLocale : IFormula;

    public interface IFormulaMax : IFormula
    {
        [SerializableId("max")] IReadOnlyDictionary<int, IFormula> ArgsMax { get; }
    }

    public interface IFormulaMin : IFormula
    {
        [SerializableId("min")] IReadOnlyDictionary<int, IFormula> ArgsMin { get; }
    }

    public interface IFormulaMod : IFormula
    {
        [SerializableId("id")] int Id { get; }
        [SerializableId("owner")] TargetType Owner { get; }
        [SerializableId("mod")] int ModId { get; }
    }

    public interface IFormulaModObjects : IFormula
    {
        [SerializableId("mod_objects")] IReadOnlyDictionary<int, IFormula> ArgsMod { get; }
    }

    public interface IFormulaMult : IFormula
    {
        [SerializableId("mult")] IReadOnlyDictionary<int, IFormula> ArgsMult { get; }
    }

    public interface IFormulaParam : IFormula
    {
        [SerializableId("param")] int ParamId { get; }
        [SerializableId("target")] TargetType Target { get; }
    }

    public interface IFormulaPerkRarity : IFormula
    {
        [SerializableId("perk_id")] int PerkId { get; }
    }

    public interface IFormulaPow : IFormula
    {
        [SerializableId("power")] float Power { get; }
        [SerializableId("root")] IFormula? Root { get; }
    }

    public interface IFormulaRand : IFormula
    {
        [SerializableId("rand_max")] IFormula? Max { get; }
        [SerializableId("rand_min")] IFormula? Min { get; }
    }

    public interface IFormulaRound : IFormula
    {
        [SerializableId("fraction_digits")] int FractionDigits { get; }
        [SerializableId("digit_type")] DigitType DigitType { get; }
        [SerializableId("round_value")] IFormula? Value { get; }
    }

    public interface IFormulaScorer : IFormula
    {
        [SerializableId("scorer")] int Scorer { get; }
        [SerializableId("stage_id")] int StageId { get; }
    }

    public interface IFormulaShards : IFormula
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("full")] bool Full { get; }
    }

    public interface IFormulaSum : IFormula
    {
        [SerializableId("sum")] IReadOnlyDictionary<int, IFormula> ArgsSum { get; }
    }

    public interface IFormulaUnitsParam : IFormula
    {
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("param")] int Param { get; }
    }

    public interface IFormulaUtime : IFormula;
}

namespace RiziVuder.Logic.Static.Formula
{
    public interface IFormulaBuff : IFormula
    {
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("buff_id")] int BuffId { get; }
    }

    public interface IFormulaIf : IFormula
    {
        [SerializableId("if_label")] ICondition? If { get; }
        [SerializableId("than_label")] IFormula? Than { get; }
        [SerializableId("else_label")] IFormula? Else { get; }
    }

    public interface IUnitFormulaInitialive : IFormula;
}
