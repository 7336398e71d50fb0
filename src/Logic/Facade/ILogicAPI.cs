using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>
/// What the client asks a context between commands, and the evaluators that it adds for kinds which only it can decide. A call
/// that fails in the sandbox answers false, 0 or nothing.
/// </summary>
public interface ILogicAPI
{
    /// <summary>What runs when the battle starts, is won and is lost; each may be missing.</summary>
    IImpact?[] GetBattleImpacts();

    /// <summary>Fails for a kind that has a checker already.</summary>
    void RegisterTrigger<T>(ITriggerChecker<T> checker)
        where T : class, ITrigger;

    void UnregisterTrigger(TriggerType id);

    /// <summary>Runs with the changes that the rules are making now: at once, or when their frame is played.</summary>
    void BatchAction(Action callback);

    /// <summary>The frames since the last call.</summary>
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

    /// <summary>Takes the place of the calculator that the kind had before.</summary>
    void RegisterFormula<T, TContext>(IBaseFormulaCalculator<T, TContext> calculator)
        where T : class, IFormula
        where TContext : class, IFormulaContext;

    void UnregisterFormula(FormulaType id);

    /// <summary>What it changes goes with the next command.</summary>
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
