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

    /// <summary>The number of the formula in <c>type</c>.</summary>
    [Kind(FormulaType.Formula)]
    public interface IFormulaBase : IFormula
    {
        [SerializableId("type")] IFormula? Formula { get; }
    }

    /// <summary>A shared number. Its title in place of a formula means the same.</summary>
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

    /// <summary>The first number minus all others.</summary>
    [Kind(FormulaType.FormulaDiff)]
    public interface IFormulaDiff : IFormula
    {
        [SerializableId("diff")] IReadOnlyDictionary<int, IFormula> ArgsDiff { get; }
    }

    /// <summary>The first number divided by all others.</summary>
    [Kind(FormulaType.FormulaDiv)]
    public interface IFormulaDiv : IFormula
    {
        [SerializableId("div")] IReadOnlyDictionary<int, IFormula> ArgsDiv { get; }
    }

    /// <summary>A fixed number. The number alone in place of a formula means the same.</summary>
    [Kind(FormulaType.FormulaFloat)]
    public interface IFormulaFloat : IFormula
    {
        [SerializableId("value")] float ConstValue { get; }
    }

    /// <summary>The id of the player's language in <c>ui_locale</c>.</summary>
    [Kind(FormulaType.FormulaLocale)]
    public interface IFormulaLocale : IFormula;

    /// <summary>The largest of several numbers.</summary>
    [Kind(FormulaType.FormulaMax)]
    public interface IFormulaMax : IFormula
    {
        [SerializableId("max")] IReadOnlyDictionary<int, IFormula> ArgsMax { get; }
    }

    /// <summary>The smallest of several numbers.</summary>
    [Kind(FormulaType.FormulaMin)]
    public interface IFormulaMin : IFormula
    {
        [SerializableId("min")] IReadOnlyDictionary<int, IFormula> ArgsMin { get; }
    }

    /// <summary>
    /// What the buffs of a member make of a modifier. Without such buffs it is 1 for a relative modifier and 0 for an absolute one.
    /// Outside battles the buffs of the whole team count.
    /// </summary>
    [Kind(FormulaType.FormulaMod)]
    public interface IFormulaMod : IFormula
    {
        /// <summary>Has no effect.</summary>
        [SerializableId("id")] int Id { get; }

        /// <summary>Whose buffs count in a battle.</summary>
        [SerializableId("owner")] TargetType Owner { get; }
        [SerializableId("mod")] int ModId { get; }
    }

    /// <summary>The remainder of the first number divided by the others, one after the other.</summary>
    [Kind(FormulaType.FormulaModObjects)]
    public interface IFormulaModObjects : IFormula
    {
        /// <summary>With a single number the result is that number times 1,000,000. A divisor of 0 is skipped.</summary>
        [SerializableId("mod_objects")] IReadOnlyDictionary<int, IFormula> ArgsMod { get; }
    }

    /// <summary>The product of several numbers.</summary>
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

    /// <summary>The most stars that a member of the team has for a perk; 0 if none has it.</summary>
    [Kind(FormulaType.FormulaPerkRarity)]
    public interface IFormulaPerkRarity : IFormula
    {
        [SerializableId("perk_id")] int PerkId { get; }
    }

    /// <summary>A number to a fixed power.</summary>
    [Kind(FormulaType.FormulaPow)]
    public interface IFormulaPow : IFormula
    {
        [SerializableId("power")] float Power { get; }

        /// <summary>The number that is raised.</summary>
        [SerializableId("root")] IFormula? Root { get; }
    }

    /// <summary>A number drawn at random. In previews it is the smallest.</summary>
    [Kind(FormulaType.FormulaRand)]
    public interface IFormulaRand : IFormula
    {
        /// <summary>Is never reached: to draw 1, 2 or 3 as a whole number, set 1 and 4.</summary>
        [SerializableId("rand_max")] IFormula? Max { get; }
        [SerializableId("rand_min")] IFormula? Min { get; }
    }

    /// <summary>A number, rounded.</summary>
    [Kind(FormulaType.FormulaRound)]
    public interface IFormulaRound : IFormula
    {
        /// <summary>The digits to keep after the point. A negative number rounds down to tens, hundreds and so on.</summary>
        [SerializableId("fraction_digits")] int FractionDigits { get; }

        /// <summary>Whether to round to the nearest number, up or down; required.</summary>
        [SerializableId("digit_type")] DigitType DigitType { get; }
        [SerializableId("round_value")] IFormula? Value { get; }
    }

    /// <summary>The value of a counter.</summary>
    [Kind(FormulaType.FormulaScorer)]
    public interface IFormulaScorer : IFormula
    {
        [SerializableId("scorer")] int Scorer { get; }

        /// <summary>Whose value to read, if each stage has its own; 0 means the current stage.</summary>
        [SerializableId("stage_id")] int StageId { get; }
    }

    /// <summary>The shards that the player has of a unit.</summary>
    [Kind(FormulaType.FormulaShards)]
    public interface IFormulaShards : IFormula
    {
        [SerializableId("unit_id")] int UnitId { get; }

        /// <summary>Adds the price of its stars, from the second up to the next one that it doesn't have yet.</summary>
        [SerializableId("full")] bool Full { get; }
    }

    /// <summary>The sum of several numbers.</summary>
    [Kind(FormulaType.FormulaSum)]
    public interface IFormulaSum : IFormula
    {
        [SerializableId("sum")] IReadOnlyDictionary<int, IFormula> ArgsSum { get; }
    }

    /// <summary>A quantity of a unit or mob, such as its strength.</summary>
    [Kind(FormulaType.FormulaUnitParam)]
    public interface IFormulaUnitsParam : IFormula
    {
        /// <summary>Whose quantity it is, in a battle. Elsewhere it is always the target's.</summary>
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("param")] int Param { get; }
    }

    /// <summary>The current time in Unix seconds.</summary>
    [Kind(FormulaType.FormulaUtime)]
    public interface IFormulaUtime : IFormula;
}

namespace RiziVuder.Logic.Static.Formula
{
    /// <summary>How many stacks of a buff a member has. Only for battles.</summary>
    [Kind(FormulaType.FormulaBuff)]
    public interface IFormulaBuff : IFormula
    {
        [SerializableId("target")] TargetType TargetType { get; }
        [SerializableId("buff_id")] int BuffId { get; }
    }

    /// <summary>One of two numbers, depending on a condition.</summary>
    [Kind(FormulaType.FormulaIf)]
    public interface IFormulaIf : IFormula
    {
        [SerializableId("if_label")] ICondition? If { get; }

        /// <summary>The number if the condition holds.</summary>
        [SerializableId("than_label")] IFormula? Than { get; }

        /// <summary>The number if it doesn't hold.</summary>
        [SerializableId("else_label")] IFormula? Else { get; }
    }

    /// <summary>Is always 1.</summary>
    [Kind(FormulaType.UnitInitiative)]
    public interface IUnitFormulaInitialive : IFormula;
}
