using RiziVuder.Data;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>The context of a condition on a unit or battle member.</summary>
public interface IConditionUnitContext : IConditionContext
{
    ContextTargetData? TargetData { get; }
}

/// <summary>The context of a formula for a unit or battle member.</summary>
public interface IFormulaUnitContext : IFormulaContext
{
    ContextTargetData? TargetData { get; }
}

/// <summary>The context of an impact on a unit or battle member.</summary>
public interface IImpactUnitContext : IImpactContext
{
    ContextTargetData? TargetData { get; }
}

public interface IRandomImpactContext : IImpactContext
{
    /// <summary>Runs every alternative instead of a random one, so that a preview shows all possible outcomes.</summary>
    bool IsAllRandom { get; set; }

    /// <summary>Runs no alternative where there are several, so that a preview shows what is certain.</summary>
    bool SkipsRandom { get; set; }
}

public interface IImpactEmbedContext : IImpactContext
{
    /// <summary>Prevents an embedded impact from running twice.</summary>
    bool NoDublicate { get; }

    /// <summary>Collects the ids of the embedded impacts that ran; null if they are not needed.</summary>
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

    public bool SkipsRandom { get; set; }

    public bool NoDublicate { get; set; }

    public HashSet<int>? ExecutedIds { get; set; }

    public ContextTargetData? TargetData { get; set; }

    public bool IsEnemy { get; set; }
}
