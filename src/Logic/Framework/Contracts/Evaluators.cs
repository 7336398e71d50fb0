namespace TurnBasedLogic.Contracts;

/// <summary>What travels with the check of a condition.</summary>
public interface IConditionContext;

/// <summary>What travels with the calculation of a formula.</summary>
public interface IFormulaContext;

/// <summary>What travels with the run of an impact.</summary>
public interface IImpactContext;

/// <summary>
/// Checks the conditions of one kind: <typeparamref name="T"/> shows their fields, and a context that isn't a
/// <typeparamref name="TContext"/> comes as null.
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
