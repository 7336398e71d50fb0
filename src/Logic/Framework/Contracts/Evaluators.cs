namespace TurnBasedLogic.Contracts;

/// <summary>The context passed to a condition check.</summary>
public interface IConditionContext;

/// <summary>The context passed to a formula calculation.</summary>
public interface IFormulaContext;

/// <summary>The context passed to an impact.</summary>
public interface IImpactContext;

/// <summary>
/// Checks conditions of one kind. <typeparamref name="T"/> exposes their fields; a context that is not a <typeparamref name="TContext"/>
/// is passed as null.
/// </summary>
public interface IBaseConditionChecker<in T, in TContext>
{
    bool Check(T data, TContext? context);

    int TemplateId { get; }
}

/// <summary>Calculates the formulas of one kind; see <see cref="IBaseConditionChecker{T,TContext}"/>.</summary>
public interface IBaseFormulaCalculator<in T, in TContext>
{
    double Calculate(T formulaData, TContext? context);

    int TemplateId { get; }
}

/// <summary>Runs the impacts of one kind; see <see cref="IBaseConditionChecker{T,TContext}"/>.</summary>
public interface IBaseImpactExecutor<in T, in TContext>
{
    void Execute(T data, TContext? context);

    int TemplateId { get; }
}
