using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>Shows an impact that has no rule. It runs when the result frame that carries it is played.</summary>
public interface IImpactExecutor<in T>
{
    void Execute(T data);

    ImpactType Id { get; }
}

/// <summary>Shows an impact on a unit or battle member. It runs two frames after the result frame that carries it.</summary>
public interface IContextImpactExecutor<in T>
{
    void Execute(ContextTargetData context, T data);

    ImpactType Id { get; }
}

/// <summary>Calculates a formula that only the client can evaluate.</summary>
public interface IContextFormulaCalculator<in T>
{
    float Calculate(ContextTargetData context, T data);

    FormulaType Id { get; }
}

/// <summary>
/// Registers the client's evaluators with the logic. A second impact or condition of one kind throws, a second formula replaces
/// the first; so owners unregister what they registered.
/// </summary>
public interface IViewProviders
{
    void RegisterImpact<T>(IContextImpactExecutor<T> executor)
        where T : class, IImpact;

    void RegisterImpact<T>(IImpactExecutor<T> executor)
        where T : class, IImpact;

    void UnregisterImpact(ImpactType impactShakeId);

    void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition;

    void UnregisterCondition(ConditionType checkerId);

    void RegisterFormula<T>(IContextFormulaCalculator<T> calculator)
        where T : class, IFormula;

    void UnregisterFormula(FormulaType checkerId);
}
