using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>
/// The client's queries between commands, and registration of evaluators for kinds that only the client can evaluate. A call that fails
/// in the sandbox returns false, 0 or null.
/// </summary>
public interface ILogicAPI
{
    /// <summary>Returns the impacts for the battle's start, win and loss; each may be null.</summary>
    IImpact?[] GetBattleImpacts();

    /// <summary>Throws if the kind already has a checker.</summary>
    void RegisterTrigger<T>(ITriggerChecker<T> checker)
        where T : class, ITrigger;

    void UnregisterTrigger(TriggerType id);

    /// <summary>Runs the callback with the rules' current changes: immediately, or when their frame is played.</summary>
    void BatchAction(Action callback);

    /// <summary>Returns the frames produced since the last call.</summary>
    CutSceneResult[] GetCutSceneResults();

    /// <inheritdoc cref="GetCutSceneResults"/>
    BattleTurnResult[] GetCallbacks();

    bool CheckUnit(ICondition? condition, int unit);

    /// <inheritdoc cref="RegisterTrigger"/>
    void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition;

    void UnregisterCondition(ConditionType id);

    IFormulaLogic GetStateFormula();

    double Calculate(IFormula? data, int unit);

    IFormulaLogic CreateClientFormula();

    /// <inheritdoc cref="RegisterTrigger"/>
    void RegisterImpact<T, TContext>(IBaseImpactExecutor<T, TContext> executor)
        where T : class, IImpact
        where TContext : class, IImpactContext;

    void UnregisterImpact(ImpactType id);

    /// <summary>Replaces the kind's previous calculator.</summary>
    void RegisterFormula<T, TContext>(IBaseFormulaCalculator<T, TContext> calculator)
        where T : class, IFormula
        where TContext : class, IFormulaContext;

    void UnregisterFormula(FormulaType id);

    /// <summary>The impact's changes are included in the next command.</summary>
    bool ExecuteImpact(IImpact? impact, IImpactContext? context, bool checkCondition);
}

/// <summary>Calculates formulas for the client.</summary>
public interface IFormulaLogic
{
    double Calculate(IFormula? data);

    double Calculate(IFormula? data, int unit);

    /// <summary>False for a member that has fallen in the live state, though its death may not have been shown yet.</summary>
    bool CanCalculateFor(int unit);
}
