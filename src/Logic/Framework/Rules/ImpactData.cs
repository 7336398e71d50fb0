using RiziVuder.Logic.Static;
using TurnBasedLogic.Core.Condition;
using TurnBasedLogic.Core.Formula;

namespace RiziVuder.Logic;

/// <summary>An impact and its kind number, which is 0 for a null impact.</summary>
public readonly record struct ImpactData(IImpact? Data, bool CheckCondition)
{
    public int TemplateId => (int)(Data?.TemplateLabel ?? 0);

    public static implicit operator BaseImpactData<IImpact>(ImpactData data) => new(data.TemplateId, data.Data, data.CheckCondition);
}

/// <summary>A condition and its kind number, which is 0 for a null condition.</summary>
public readonly record struct ConditionData(ICondition? Data)
{
    public int TemplateId => (int)(Data?.TemplateLabel ?? 0);

    public static implicit operator BaseConditionData<ICondition>(ConditionData data) => new(data.TemplateId, data.Data);
}

/// <summary>A formula and its kind number, which is 0 for a null formula.</summary>
public readonly record struct FormulaData(IFormula? Data)
{
    public int TemplateId => (int)(Data?.TemplateLabel ?? 0);

    public static implicit operator BaseFormulaData<IFormula>(FormulaData data) => new(data.TemplateId, data.Data);
}
