using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first exposes one kind's fields. The record holds the fields of all kinds, in order of first declaration.
namespace RiziVuder.Logic.Static
{
    /// <summary>A number that the rules calculate.</summary>
    [StaticRecord, BaseContainer("template_id")]
    public interface IFormula
    {
        [SerializableId("template_id")] FormulaType TemplateLabel { get; }
    }

    [Kind(FormulaType.Formula)]
    public interface IFormulaBase : IFormula
    {
        [SerializableId("type")] IFormula? Formula { get; }
    }

    [Kind(FormulaType.FormulaConst)]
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

    [Kind(FormulaType.FormulaDiff)]
    public interface IFormulaDiff : IFormula
    {
        [SerializableId("diff")] IReadOnlyDictionary<int, IFormula> ArgsDiff { get; }
    }

    [Kind(FormulaType.FormulaDiv)]
    public interface IFormulaDiv : IFormula
    {
        [SerializableId("div")] IReadOnlyDictionary<int, IFormula> ArgsDiv { get; }
    }

    [Kind(FormulaType.FormulaFloat)]
    public interface IFormulaFloat : IFormula
    {
        [SerializableId("value")] float ConstValue { get; }
    }

    [Kind(FormulaType.FormulaLocale)]
    public interface IFormulaLocale : IFormula;

    [Kind(FormulaType.FormulaMax)]
    public interface IFormulaMax : IFormula
    {
        [SerializableId("max")] IReadOnlyDictionary<int, IFormula> ArgsMax { get; }
    }

    [Kind(FormulaType.FormulaMin)]
    public interface IFormulaMin : IFormula
    {
        [SerializableId("min")] IReadOnlyDictionary<int, IFormula> ArgsMin { get; }
    }

    [Kind(FormulaType.FormulaMod)]
    public interface IFormulaMod : IFormula
    {
        [SerializableId("id")] int Id { get; }
        [SerializableId("owner")] TargetType Owner { get; }
        [SerializableId("mod")] int ModId { get; }
    }

    [Kind(FormulaType.FormulaModObjects)]
    public interface IFormulaModObjects : IFormula
    {
        [SerializableId("mod_objects")] IReadOnlyDictionary<int, IFormula> ArgsMod { get; }
    }

    [Kind(FormulaType.FormulaMult)]
    public interface IFormulaMult : IFormula
    {
        [SerializableId("mult")] IReadOnlyDictionary<int, IFormula> ArgsMult { get; }
    }

    public interface IFormulaParam : IFormula
    {
        [SerializableId("param")] int ParamId { get; }
        [SerializableId("target")] TargetType Target { get; }
    }

    [Kind(FormulaType.FormulaPerkRarity)]
    public interface IFormulaPerkRarity : IFormula
    {
        [SerializableId("perk_id")] int PerkId { get; }
    }

    [Kind(FormulaType.FormulaPow)]
    public interface IFormulaPow : IFormula
    {
        [SerializableId("power")] float Power { get; }
        [SerializableId("root")] IFormula? Root { get; }
    }

    [Kind(FormulaType.FormulaRand)]
    public interface IFormulaRand : IFormula
    {
        [SerializableId("rand_max")] IFormula? Max { get; }
        [SerializableId("rand_min")] IFormula? Min { get; }
    }

    [Kind(FormulaType.FormulaRound)]
    public interface IFormulaRound : IFormula
    {
        [SerializableId("fraction_digits")] int FractionDigits { get; }
        [SerializableId("digit_type")] DigitType DigitType { get; }
        [SerializableId("round_value")] IFormula? Value { get; }
    }

    [Kind(FormulaType.FormulaScorer)]
    public interface IFormulaScorer : IFormula
    {
        [SerializableId("scorer")] int Scorer { get; }
        [SerializableId("stage_id")] int StageId { get; }
    }

    [Kind(FormulaType.FormulaShards)]
    public interface IFormulaShards : IFormula
    {
        [SerializableId("unit_id")] int UnitId { get; }
        [SerializableId("full")] bool Full { get; }
    }

    [Kind(FormulaType.FormulaSum)]
    public interface IFormulaSum : IFormula
    {
        [SerializableId("sum")] IReadOnlyDictionary<int, IFormula> ArgsSum { get; }
    }

    [Kind(FormulaType.FormulaUnitParam)]
    public interface IFormulaUnitsParam : IFormula
    {
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("param")] int Param { get; }
    }

    [Kind(FormulaType.FormulaUtime)]
    public interface IFormulaUtime : IFormula;
}

namespace RiziVuder.Logic.Static.Formula
{
    [Kind(FormulaType.FormulaBuff)]
    public interface IFormulaBuff : IFormula
    {
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("buff_id")] int BuffId { get; }
    }

    [Kind(FormulaType.FormulaIf)]
    public interface IFormulaIf : IFormula
    {
        [SerializableId("if_label")] ICondition? If { get; }
        [SerializableId("than_label")] IFormula? Than { get; }
        [SerializableId("else_label")] IFormula? Else { get; }
    }

    [Kind(FormulaType.UnitInitiative)]
    public interface IUnitFormulaInitialive : IFormula;
}
