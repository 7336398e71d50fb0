namespace TurnBasedLogic.Core;

/// <summary>
/// The evaluators for one family of design records, by kind number. Conditions, formulas and impacts differ in their result type and
/// trace wording.
/// </summary>
public abstract class RuleRegistry<TData, TContext, TResult>
    where TData : class
    where TContext : class
{
    // Indexed by kind number, which is faster than a map: a battle does about a hundred lookups per turn.
    private Func<TData, TContext?, TResult>?[] _evaluators = [];

    /// <summary>Kinds that only contain other records of the family. The trace skips them, and the first one also handles kind 0.</summary>
    public abstract int[] ContainersTemplateId { get; }

    /// <summary>What the trace calls an evaluation, for example "check condition".</summary>
    private protected abstract string Doing { get; }

    /// <summary>What the trace calls an evaluator, for example "condition checker".</summary>
    private protected abstract string Evaluator { get; }

    public abstract string GetStrTemplate(int templateId);

    private protected void Add(int templateId, Func<TData, TContext?, TResult> evaluate)
    {
        if (Find(templateId) != null)
        {
            throw new ArgumentException($"Duplicate {Evaluator} for {GetStrTemplate(templateId)}");
        }

        Replace(templateId, evaluate);
    }

    private protected void Replace(int templateId, Func<TData, TContext?, TResult> evaluate)
    {
        if (templateId >= _evaluators.Length)
        {
            Array.Resize(ref _evaluators, templateId + 1);
        }

        _evaluators[templateId] = evaluate;
    }

    private protected void Remove(int templateId)
    {
        if (Find(templateId) != null)
        {
            _evaluators[templateId] = null;
        }
    }

    /// <summary>Reports an unknown kind and returns <paramref name="unknown"/> for it.</summary>
    private protected TResult Evaluate(int templateId, TData data, TContext? context, TResult unknown)
    {
        if (templateId == 0)
        {
            var container = Find(ContainersTemplateId[0]) ?? throw new KeyNotFoundException($"There is no {Evaluator} for records without a kind");
            return container(data, context);
        }

        if (Find(templateId) is not { } evaluate)
        {
            ReportUnknown($"no register {Evaluator} type = {GetStrTemplate(templateId)}");
            return unknown;
        }

        if (!Logger.IsTracing || ContainersTemplateId.Contains(templateId))
        {
            return evaluate(data, context);
        }

        Logger.Trace($"start {Doing} id = {GetStrTemplate(templateId)}", TraceSymbol.Plus);
        var result = evaluate(data, context);
        Logger.Trace($"finish {Doing} id = {GetStrTemplate(templateId)}{DescribeResult(result)}", TraceSymbol.Minus);
        return result;
    }

    private Func<TData, TContext?, TResult>? Find(int templateId) => (uint)templateId < (uint)_evaluators.Length ? _evaluators[templateId] : null;

    private protected virtual void ReportUnknown(string message) => Logger.Error(message, this);

    private protected abstract string DescribeResult(TResult result);
}
