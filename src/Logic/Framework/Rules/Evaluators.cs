/*
 * Lets conditions, formulas and impacts be written as typed classes that the controllers register
 * by kind number. A controller reads TemplateId once, at registration, and stores a delegate that
 * casts the record to T and the context to TContext. The context-free forms seal the two-argument
 * method and forward to a one-argument one, so the registry calls both forms alike.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

// Base types for the rules' evaluators: one form for kinds that need no context, one for those that do.
namespace RiziVuder.Logic
{
    public abstract class ConditionContextChecker<T, TContext> : IBaseConditionChecker<T, TContext>
        where T : class, ICondition
        where TContext : class, IConditionContext
    {
        /// <summary>
        /// Indexes the registry's array, so Id must not be negative. Kind 0 goes to the first
        /// container's checker, so a checker registered under 0 is not reached.
        /// </summary>
        public int TemplateId => (int)Id;

        /// <summary>
        /// The context is null if the caller passed none or one that is not a TContext, because
        /// registration converts it with "as".
        /// </summary>
        public abstract bool Check(T data, TContext? context);

        public abstract ConditionType Id { get; }
    }

    public abstract class ConditionChecker<T> : ConditionContextChecker<T, IConditionContext>
        where T : class, ICondition
    {
        public sealed override bool Check(T data, IConditionContext? context) => Check(data);

        public abstract bool Check(T data);
    }

    public abstract class FormulaContextCalculator<T, TContext> : IBaseFormulaCalculator<T, TContext>
        where T : class, IFormula
        where TContext : class, IFormulaContext
    {
        public int TemplateId => (int)Id;

        /// <summary>
        /// Keeps its fraction here; CalculateWhole later truncates toward zero, so 2.9 becomes 2.
        /// </summary>
        public abstract double Calculate(T formulaData, TContext? context);

        public abstract FormulaType Id { get; }
    }

    public abstract class FormulaCalculator<T> : FormulaContextCalculator<T, IFormulaContext>
        where T : class, IFormula
    {
        public sealed override double Calculate(T formulaData, IFormulaContext? context) => Calculate(formulaData);

        public abstract double Calculate(T formulaData);
    }

    public abstract class ImpactContextExecutor<T, TContext> : IBaseImpactExecutor<T, TContext>
        where T : class, IImpact
        where TContext : class, IImpactContext
    {
        public int TemplateId => (int)Id;

        /// <summary>
        /// Returns no result: the controller counts the impact as run once this returns without
        /// throwing.
        /// </summary>
        public abstract void Execute(T data, TContext? context);

        public abstract ImpactType Id { get; }
    }

    public abstract class ImpactExecutor<T> : ImpactContextExecutor<T, IImpactContext>
        where T : class, IImpact
    {
        public sealed override void Execute(T data, IImpactContext? context) => Execute(data);

        public abstract void Execute(T data);
    }

    public static class LogicUtility
    {
        /// <summary>
        /// Compares exactly, without a tolerance: for 0.1 + 0.2 against 0.3, Equal is false and
        /// More is true.
        /// </summary>
        public static bool Check(OperatorType type, double current, double value) => type switch
        {
            OperatorType.More => current > value,
            OperatorType.Less => current < value,
            OperatorType.Equal => current == value,
            OperatorType.MoreEqual => current >= value,
            OperatorType.LessEqual => current <= value,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
    }
}

namespace RiziVuder.Data
{
    /// <summary>A checker supplied by the client, for conditions that only the client can evaluate.</summary>
    public interface IConditionChecker<in T>
    {
        bool Check(T data, IConditionContext? context);

        ConditionType Id { get; }
    }

    /// <summary>
    /// Supplies the TemplateId that registration needs, taken from the client checker's Id.
    /// </summary>
    public sealed class ClientConditionChecker<T>(IConditionChecker<T> checker) : IBaseConditionChecker<T, IConditionContext>
    {
        public int TemplateId => (int)checker.Id;

        public bool Check(T data, IConditionContext? context) => checker.Check(data, context);
    }
}
