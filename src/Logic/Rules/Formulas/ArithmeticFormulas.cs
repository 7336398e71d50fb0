/*
 * Calculates the formulas that are built from other formulas, along with constants, random numbers
 * and the current time. Register ties each kind to a calculator, and a calculator passes its
 * arguments back to the FormulaController with the same context, so a formula tree is worked out
 * recursively. FormulaIf also goes through the ConditionController, whose checkers may calculate
 * formulas in turn. The calculators keep no state of their own, but a random draw advances the
 * shared generator, so the order in which arguments are calculated matters.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Formula;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Formula;

/// <summary>Formulas that combine other formulas. Steps done in single precision match the server's.</summary>
internal sealed class ArithmeticFormulas(FormulaController formulas, ConditionController conditions, ScorersAccessor scorers, LogicData data)
{
    /// <summary>The fixed-point scale for remainders, which are calculated with integers.</summary>
    private const long Val = 1_000_000;

    public void Register()
    {
        formulas.RegisterCalculator<IFormulaFloat>(FormulaType.FormulaFloat, (formula, _) => formula.ConstValue);
        formulas.RegisterCalculator<IFormulaBase>(FormulaType.Formula, (formula, context) => formulas.Calculate(formula.Formula, context));
        formulas.RegisterCalculator<IFormulaConst>(FormulaType.FormulaConst, (formula, context) =>
            formulas.Calculate(scorers.Static.Consts[formula.ConstId].Formula, context));
        // Only the chosen branch is calculated, so a random draw in the other one does not happen.
        formulas.RegisterCalculator<IFormulaIf>(FormulaType.FormulaIf, (formula, context) =>
            formulas.Calculate(conditions.Check(formula.If, ConditionContext.Create(context)) ? formula.Than : formula.Else, context));

        formulas.RegisterCalculator<IFormulaSum>(FormulaType.FormulaSum, Sum);
        formulas.RegisterCalculator<IFormulaMult>(FormulaType.FormulaMult, Multiply);
        formulas.RegisterCalculator<IFormulaMin>(FormulaType.FormulaMin, (formula, context) => FindMost(formula.ArgsMin, context, Math.Min));
        formulas.RegisterCalculator<IFormulaMax>(FormulaType.FormulaMax, (formula, context) => FindMost(formula.ArgsMax, context, Math.Max));

        // These index their arguments from 0; the first is the left operand.
        formulas.RegisterCalculator<IFormulaDiff>(FormulaType.FormulaDiff, Subtract);
        formulas.RegisterCalculator<IFormulaDiv>(FormulaType.FormulaDiv, Divide);
        formulas.RegisterCalculator<IFormulaModObjects>(FormulaType.FormulaModObjects, Remainder);

        // A missing root gives 0 whatever the power is. The root is narrowed to single precision
        // first, so whole numbers above 16,777,216 may lose their last digits.
        formulas.RegisterCalculator<IFormulaPow>(FormulaType.FormulaPow, (formula, context) =>
            formula.Root == null ? 0 : MathF.Pow((float)formulas.Calculate(formula.Root, context), formula.Power));
        formulas.RegisterCalculator<IFormulaRound>(FormulaType.FormulaRound, (formula, context) =>
            Round(formulas.Calculate(formula.Value, context), formula.FractionDigits, formula.DigitType));
        formulas.RegisterCalculator<IFormulaRand>(FormulaType.FormulaRand, Draw);
        formulas.RegisterCalculator<IFormulaUtime>(FormulaType.FormulaUtime, (_, _) => data.Environment.Now);
    }

    private double Sum(IFormulaSum formula, FormulaContext? context)
    {
        var sum = 0.0;
        // A fixed order keeps the result repeatable, because floating-point sums depend on it: 0.1
        // + 0.2 + 0.3 gives 0.6000000000000001, but 0.3 + 0.2 + 0.1 gives 0.6.
        foreach (var argument in formula.ArgsSum.InContentOrder())
        {
            sum += formulas.Calculate(argument, context);
        }

        return sum;
    }

    private double Multiply(IFormulaMult formula, FormulaContext? context)
    {
        var product = 1.0;
        foreach (var argument in formula.ArgsMult.InContentOrder())
        {
            product *= formulas.Calculate(argument, context);
        }

        return product;
    }

    /// <summary>Throws if there are no arguments.</summary>
    private double FindMost(IReadOnlyDictionary<int, IFormula> arguments, FormulaContext? context, Func<double, double, double> choose)
    {
        var all = arguments.InContentOrder();
        // Starts from the first argument instead of 0, which would win wrongly: the maximum of -5
        // and -3 has to be -3.
        var most = formulas.Calculate(all[0], context);
        foreach (var argument in all.AsSpan(1))
        {
            most = choose(most, formulas.Calculate(argument, context));
        }

        return most;
    }

    private double Subtract(IFormulaDiff formula, FormulaContext? context)
    {
        var arguments = formula.ArgsDiff;
        // The keys must run from 0 without gaps. Arguments 10, 3 and 2 give 5, a single argument
        // is returned as it is, and none gives 0.
        var rest = arguments.Count == 0 ? 0 : formulas.Calculate(arguments[0], context);
        for (var index = 1; index < arguments.Count; index++)
        {
            rest -= formulas.Calculate(arguments[index], context);
        }

        return rest;
    }

    private double Divide(IFormulaDiv formula, FormulaContext? context)
    {
        var arguments = formula.ArgsDiv;
        // Divides from left to right, so 100, 5 and 2 give 10. A zero divisor does not throw,
        // since these are doubles, but gives infinity or NaN.
        var quotient = arguments.Count == 0 ? 0 : formulas.Calculate(arguments[0], context);
        for (var index = 1; index < arguments.Count; index++)
        {
            quotient /= formulas.Calculate(arguments[index], context);
        }

        return quotient;
    }

    private double Remainder(IFormulaModObjects formula, FormulaContext? context)
    {
        var arguments = formula.ArgsMod;
        if (arguments.Count == 0)
        {
            return 0;
        }

        // The cast drops what lies beyond six decimals. For 7.5 and 2, the loop takes 7,500,000 %
        // 2,000,000 = 1,500,000, which is scaled back to 1.5.
        var rest = (long)(formulas.Calculate(arguments[0], context) * Val);
        if (arguments.Count == 1)
        {
            // Not scaled back; content relies on this.
            return rest;
        }

        for (var index = 1; index < arguments.Count; index++)
        {
            // A zero divisor leaves the value unchanged.
            var divisor = (long)(formulas.Calculate(arguments[index], context) * Val);
            // Divisors apply in turn: 17, 10 and 4 give 7 and then 3. The sign follows the left
            // operand.
            rest = divisor == 0 ? rest : rest % divisor;
        }

        return (float)rest / Val;
    }

    private double Draw(IFormulaRand formula, FormulaContext? context)
    {
        // Max is calculated before min, which fixes the order of any draws inside the bounds. With
        // bounds 10 and 20, a draw of 0.25 gives 12.5.
        var max = formulas.Calculate(formula.Max, context);
        var min = formulas.Calculate(formula.Min, context);
        return data.IsRandom ? min + ((max - min) * (float)data.Environment.Random.NextDouble()) : min;
    }

    private static double Round(double value, int digits, DigitType type)
    {
        if (digits < 0)
        {
            // Negative digits clear places left of the decimal point, toward zero and whatever the
            // type is: 1278 with -2 gives 1278 - 78 = 1200. The value has to fit an int.
            var whole = (int)value;
            return whole - (whole % (int)MathF.Pow(10, -digits));
        }

        switch (type)
        {
            case DigitType.Less:
                // Cuts toward zero: 2.789 with 2 digits becomes 278 / 100, a single-precision
                // 2.78.
                var scale = MathF.Pow(10, digits);
                return (int)(value * scale) / scale;
            // Zero leaves early because the sign below would be 0 / 0, which is NaN.
            case DigitType.More when value == 0:
                return 0;
            case DigitType.More when digits == 0:
                // The sign's magnitude is 1 except for single-precision error: for 0.1 it is 0.99999998.
                var sign = value / (float)Math.Abs(value);
                // A positive value rounds up, and the small subtraction keeps a whole number where
                // it is: 2.3 gives 1 + 2 = 3, while 2 gives 1 + 1 = 2.
                return sign > 0 ? sign + (int)(value - 0.00001) : (int)(value + 0.00001);
            case DigitType.More or DigitType.Normal:
                // With one or more digits, More rounds to the nearest like Normal, so 2.31 with 1
                // digit gives 2.3. Halves move away from zero.
                return Math.Round(value, digits, MidpointRounding.AwayFromZero);
            default:
                throw new ArgumentOutOfRangeException(nameof(type), type, null);
        }
    }
}
