// Records paired with their kind numbers for the registries. They are structs because a battle evaluates hundreds per turn.
namespace TurnBasedLogic.Core.Condition
{
    public readonly record struct BaseConditionData<T>(int TemplateId, T? Data);
}

namespace TurnBasedLogic.Core.Formula
{
    public readonly record struct BaseFormulaData<T>(int TemplateId, T? Data);

    /// <param name="CheckCondition">Whether the impact's own condition decides if it runs.</param>
    public readonly record struct BaseImpactData<T>(int TemplateId, T? Data, bool CheckCondition);
}
