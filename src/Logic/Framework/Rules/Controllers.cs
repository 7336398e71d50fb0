using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Condition;
using TurnBasedLogic.Core.Formula;
using TurnBasedLogic.Core.Impacts;

namespace RiziVuder.Logic;

/// <summary>The conditions that one logic context can check.</summary>
public sealed class ConditionController : BaseConditionController<ICondition, IConditionContext>
{
    /// <summary>The context for checks that have no unit.</summary>
    public readonly ConditionContext EmptyContext = new();

    public override int[] ContainersTemplateId { get; } = [(int)ConditionType.Conditions, (int)ConditionType.ConditionsUnit];

    public override string GetStrTemplate(int templateId) => ((ConditionType)templateId).ToString();

    public bool Check(ICondition? condition, IConditionContext? context) => Check(new ConditionData(condition), context);

    /// <summary>Registers a function as a checker.</summary>
    public void RegisterCondition<T>(ConditionType type, Func<T, ConditionContext?, bool> check)
        where T : class, ICondition => Add((int)type, (data, context) => check((T)data, context as ConditionContext));
}

/// <summary>The formulas that one logic context can calculate.</summary>
public sealed class FormulaController : BaseFormulaController<IFormula, IFormulaContext>
{
    /// <inheritdoc cref="ConditionController.EmptyContext"/>
    public readonly FormulaContext EmptyContext = new();

    public override int[] ContainersTemplateId { get; } = [(int)FormulaType.Formula];

    public override string GetStrTemplate(int templateId) => ((FormulaType)templateId).ToString();

    public double Calculate(IFormula? formula, IFormulaContext? context) => Calculate(new FormulaData(formula), context);

    /// <summary>Calculates a count or an amount, truncating the fraction.</summary>
    public int CalculateWhole(IFormula? formula, IConditionContext? context) => (int)Calculate(formula, FormulaContext.Create(context));

    /// <inheritdoc cref="CalculateWhole(IFormula, IConditionContext)"/>
    public int CalculateWhole(IFormula? formula, IImpactContext? context) => (int)Calculate(formula, FormulaContext.Create(context));

    /// <summary>Registers a function as a calculator.</summary>
    public void RegisterCalculator<T>(FormulaType type, Func<T, FormulaContext?, double> calculate)
        where T : class, IFormula => Replace((int)type, (data, context) => calculate((T)data, context as FormulaContext));

    public void UnregisterCalculator(FormulaType type) => UnregisterCalculator((int)type);
}

/// <summary>The impacts that one logic context can run.</summary>
public sealed class ImpactController(LogicData data) : BaseImpactController<IImpact, IImpactContext>(data.IsEmulate)
{
    /// <inheritdoc cref="ConditionController.EmptyContext"/>
    public readonly ImpactContext Empty = new();

    private ConditionController? _condition;
    private Action? _postExecuteAction;
    private int _depth;

    public override int[] ContainersTemplateId { get; } = [(int)ImpactType.Impacts, (int)ImpactType.UnitImpacts];

    public override string GetStrTemplate(int templateId) => ((ImpactType)templateId).ToString();

    /// <summary>Call once before the first impact. <paramref name="postExecuteAction"/> runs after every outermost impact.</summary>
    public void Init(ConditionController condition, Action? postExecuteAction)
    {
        _condition = condition;
        _postExecuteAction = postExecuteAction;
    }

    /// <summary>
    /// Returns whether the impact ran. If <paramref name="checkCondition"/> is set, the impact's own condition can prevent it.
    /// </summary>
    public bool ExecuteImpact(IImpact? impact, IImpactContext? context, bool checkCondition)
    {
        _depth++;
        try
        {
            return ExecuteImpact(new ImpactData(impact, checkCondition), context);
        }
        finally
        {
            _depth--;
            if (_depth == 0)
            {
                _postExecuteAction?.Invoke();
            }
        }
    }

    /// <summary>Runs the impact with one unit as both owner and target.</summary>
    public bool ExecuteContextImpact(IImpact? impact, int unitId, bool checkCondition) =>
        ExecuteImpact(impact, new ImpactContext { TargetData = new(unitId) }, checkCondition);

    /// <summary>Registers a function as an executor.</summary>
    public void RegisterImpact<T>(ImpactType type, Action<T, ImpactContext?> execute)
        where T : class, IImpact => Add((int)type, (data, context) =>
        {
            execute((T)data, context as ImpactContext);
            return true;
        });

    public void UnregisterImpact(ImpactType type) => UnregisterImpact((int)type);

    protected override bool CheckRun(BaseImpactData<IImpact> impact, IImpactContext? context) =>
        !impact.CheckCondition || impact.Data!.Condition is not { } condition || _condition!.Check(condition, ConditionContext.Create(context));
}
