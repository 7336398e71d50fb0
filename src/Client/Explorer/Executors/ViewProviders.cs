/*
 * Adapts the client's executors and calculators to the interfaces that the logic calls. Impacts
 * are wrapped in accessors built on ClientImpactExecutor or ClientContextImpactExecutor, which
 * decide when the visual work runs. They are registered with the main logic only, whereas
 * conditions and formulas must be added to and removed from both logics together. Each accessor
 * takes its id from the wrapped object, so that id is also the key for unregistering.
 */
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace Client.Explorer;

/// <summary>Registers the client's evaluators. Conditions and formulas go to the sandbox too, so previews get the same results.</summary>
public sealed class ViewProviders(ILogicAPI logic, ILogicAPI sandbox, GameLoop loop) : IViewProviders
{
    public void RegisterImpact<T>(IContextImpactExecutor<T> executor)
        where T : class, IImpact =>
        logic.RegisterImpact(new ViewContextImpactAccessor<T>(executor, logic, loop));

    public void RegisterImpact<T>(IImpactExecutor<T> executor)
        where T : class, IImpact =>
        logic.RegisterImpact(new ViewImpactAccessor<T>(executor, logic));

    public void UnregisterImpact(ImpactType impactShakeId) => logic.UnregisterImpact(impactShakeId);

    public void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition
    {
        // One checker instance serves both logics, so any state it keeps is shared between real
        // play and previews.
        logic.RegisterCondition(checker);
        sandbox.RegisterCondition(checker);
    }

    public void UnregisterCondition(ConditionType checkerId)
    {
        logic.UnregisterCondition(checkerId);
        sandbox.UnregisterCondition(checkerId);
    }

    public void RegisterFormula<T>(IContextFormulaCalculator<T> calculator)
        where T : class, IFormula
    {
        // A single accessor is enough for both logics, because the target comes from the context
        // passed with each call.
        var accessor = new ViewFomulaCalclulator<T>(calculator);
        logic.RegisterFormula(accessor);
        sandbox.RegisterFormula(accessor);
    }

    public void UnregisterFormula(FormulaType checkerId)
    {
        logic.UnregisterFormula(checkerId);
        sandbox.UnregisterFormula(checkerId);
    }

    /// <summary>
    /// Turns a missing context or target into an error that names the impact or formula, so
    /// executors and calculators can rely on a target that is not null.
    /// </summary>
    private static ContextTargetData RequireTarget(ContextTargetData? target, Enum kind) =>
        target ?? throw new InvalidOperationException($"{kind} needs a unit or battle member as its target");

    private sealed class ViewImpactAccessor<T>(IImpactExecutor<T> executor, ILogicAPI api) : ClientImpactExecutor<T>(api)
    {
        public override ImpactType Id => executor.Id;

        protected override void OnExecuted(T data) => executor.Execute(data);
    }

    private sealed class ViewContextImpactAccessor<T>(IContextImpactExecutor<T> executor, ILogicAPI api, GameLoop loop)
        : ClientContextImpactExecutor<T, IImpactUnitContext>(api, loop)
    {
        public override ImpactType Id => executor.Id;

        /// <summary>
        /// The target is checked here, after the two frames of waiting, so a missing one throws
        /// from the loop's routine and not from the command that caused the impact.
        /// </summary>
        protected override void OnExecuted(T data, IImpactUnitContext? context) => executor.Execute(RequireTarget(context?.TargetData, Id), data);
    }

    private sealed class ViewFomulaCalclulator<T>(IContextFormulaCalculator<T> calculator) : IBaseFormulaCalculator<T, IFormulaUnitContext>
    {
        public int TemplateId => (int)calculator.Id;

        /// <summary>
        /// The calculator's float result is widened to the double that the logic expects.
        /// </summary>
        public double Calculate(T formulaData, IFormulaUnitContext? context) =>
            calculator.Calculate(RequireTarget(context?.TargetData, calculator.Id), formulaData);
    }
}
