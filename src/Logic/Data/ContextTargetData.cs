using RiziVuder.Logic;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Data;

/// <summary>The unit or battle member that a rule acts on, and the one on whose behalf it acts.</summary>
public sealed class ContextTargetData
{
    public int TargetId;
    public int OwnerId;

    public ContextTargetData(int targetId)
        : this(targetId, targetId)
    {
    }

    public ContextTargetData(int ownerId, int targetId)
    {
        TargetId = targetId;
        OwnerId = ownerId;
    }

    /// <summary>Creates a new target with the owner of <paramref name="old"/>; if there is none, the target is its own owner.</summary>
    public ContextTargetData(int targetId, IImpactContext? old)
        : this((old as IImpactUnitContext)?.TargetData?.OwnerId ?? targetId, targetId)
    {
    }

    /// <inheritdoc cref="ContextTargetData(int, IImpactContext)"/>
    public ContextTargetData(int targetId, IConditionContext? old)
        : this((old as IConditionUnitContext)?.TargetData?.OwnerId ?? targetId, targetId)
    {
    }

    /// <inheritdoc cref="ContextTargetData(int, IImpactContext)"/>
    public ContextTargetData(int targetId, IFormulaContext? old)
        : this((old as IFormulaUnitContext)?.TargetData?.OwnerId ?? targetId, targetId)
    {
    }

    /// <summary>Swapped on purpose: a triggered ability acts on the member that triggered it.</summary>
    public ContextTargetData(TriggerUnitData trigger)
        : this(ownerId: trigger.TargetId, targetId: trigger.OwnerId)
    {
    }
}
