using RiziVuder.Data;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>A check that concerns a unit or battle member.</summary>
public interface IConditionUnitContext : IConditionContext
{
    ContextTargetData? TargetData { get; }
}

/// <summary>A calculation that concerns a unit or battle member.</summary>
public interface IFormulaUnitContext : IFormulaContext
{
    ContextTargetData? TargetData { get; }
}

/// <summary>A run that concerns a unit or battle member.</summary>
public interface IImpactUnitContext : IImpactContext
{
    ContextTargetData? TargetData { get; }
}

public interface IRandomImpactContext : IImpactContext
{
    /// <summary>Every alternative runs instead of one that is drawn: a preview shows all that may come.</summary>
    bool IsAllRandom { get; set; }
}

public interface IImpactEmbedContext : IImpactContext
{
    /// <summary>No embedded impact runs twice.</summary>
    bool NoDublicate { get; }

    /// <summary>The ids of the embedded impacts that ran, when somebody wants to know them.</summary>
    HashSet<int>? ExecutedIds { get; }
}

public sealed class ConditionContext : IConditionUnitContext
{
    public ContextTargetData? TargetData { get; set; }

    public static ConditionContext Create(IImpactContext? context) => new() { TargetData = ((ImpactContext?)context)?.TargetData };

    public static ConditionContext Create(IFormulaContext? context) => new() { TargetData = ((FormulaContext?)context)?.TargetData };
}

public sealed class FormulaContext : IFormulaUnitContext
{
    public ContextTargetData? TargetData { get; set; }

    public static FormulaContext Create(IConditionContext? context) => new() { TargetData = ((ConditionContext?)context)?.TargetData };

    public static FormulaContext Create(IImpactContext? context) => new() { TargetData = ((ImpactContext?)context)?.TargetData };
}

public sealed class ImpactContext : IRandomImpactContext, IImpactEmbedContext, IImpactUnitContext
{
    public bool IsAllRandom { get; set; }

    public bool NoDublicate { get; set; }

    public HashSet<int>? ExecutedIds { get; set; }

    public ContextTargetData? TargetData { get; set; }

    public bool IsEnemy { get; set; }
}
