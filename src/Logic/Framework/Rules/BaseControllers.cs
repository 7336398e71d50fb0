using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core.Formula;

namespace TurnBasedLogic.Core.Condition
{
    /// <summary>Checks conditions. A null condition is true, and so is one without a registered checker.</summary>
    public abstract class BaseConditionController<TData, TContext> : RuleRegistry<TData, TContext, bool>
        where TData : class
        where TContext : class, IConditionContext
    {
        private protected override string Doing => "check condition";

        private protected override string Evaluator => "condition checker";

        /// <summary>Throws if the kind already has a checker.</summary>
        public void RegisterCondition<T1, TConcrectContext>(IBaseConditionChecker<T1, TConcrectContext> checker)
            where T1 : TData
            where TConcrectContext : class, TContext =>
            Add(checker.TemplateId, (data, context) => checker.Check((T1)data, context as TConcrectContext));

        public void UnregisterCondition(int id) => Remove(id);

        protected bool Check(BaseConditionData<TData> condition, TContext? context) =>
            condition.Data == null || Evaluate(condition.TemplateId, condition.Data, context, unknown: true);

        private protected override string DescribeResult(bool result) => $" result = {result}";
    }
}

namespace TurnBasedLogic.Core.Formula
{
    /// <summary>Calculates formulas. A null formula is 0, and one without a registered calculator is 1.</summary>
    public abstract class BaseFormulaController<TData, TContext> : RuleRegistry<TData, TContext, double>
        where TData : class
        where TContext : class, IFormulaContext
    {
        private protected override string Doing => "calculate formula";

        private protected override string Evaluator => "formula calculator";

        /// <summary>Replaces the kind's previous calculator.</summary>
        public void RegisterCalculator<T1, TConcrectContext>(IBaseFormulaCalculator<T1, TConcrectContext> calculator)
            where T1 : TData
            where TConcrectContext : class, TContext =>
            Replace(calculator.TemplateId, (data, context) => calculator.Calculate((T1)data, context as TConcrectContext));

        public void UnregisterCalculator(int id) => Remove(id);

        protected double Calculate(BaseFormulaData<TData> formula, TContext? context) =>
            formula.Data == null ? 0 : Evaluate(formula.TemplateId, formula.Data, context, unknown: 1);

        private protected override string DescribeResult(double result) => $" value = {result}";
    }
}

namespace TurnBasedLogic.Core.Impacts
{
    /// <summary>Runs impacts and returns whether they ran; a null impact counts as run.</summary>
    public abstract class BaseImpactController<TData, TContext>(bool isEmulate) : RuleRegistry<TData, TContext, bool>
        where TData : class
        where TContext : class, IImpactContext
    {
        private protected override string Doing => "execute impact";

        private protected override string Evaluator => "impact executor";

        /// <summary>Throws if the kind already has an executor.</summary>
        public void RegisterImpact<T1, TConcrectContext>(IBaseImpactExecutor<T1, TConcrectContext> executor)
            where T1 : TData
            where TConcrectContext : class, TContext =>
            Add(executor.TemplateId, (data, context) =>
            {
                executor.Execute((T1)data, context as TConcrectContext);
                return true;
            });

        public void UnregisterImpact(int id) => Remove(id);

        protected bool ExecuteImpact(BaseImpactData<TData> impact, TContext? context)
        {
            if (impact.Data == null)
            {
                return true;
            }

            if (!CheckRun(impact, context))
            {
                Logger.Trace($"skip execute impact id = {GetStrTemplate(impact.TemplateId)}");
                return false;
            }

            return Evaluate(impact.TemplateId, impact.Data, context, unknown: false);
        }

        /// <summary>Whether a non-null impact may run.</summary>
        protected virtual bool CheckRun(BaseImpactData<TData> impact, TContext? context) => true;

        private protected override string DescribeResult(bool result) => "";

        // The client registers the executors for its own kinds only in the real context.
        private protected override void ReportUnknown(string message)
        {
            if (!isEmulate)
            {
                base.ReportUnknown(message);
            }
        }
    }
}
