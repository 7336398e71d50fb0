namespace RiziVuder.Data;

/// <summary>The perk that a unit uses on an interactive object.</summary>
public sealed class PerkExecuteData
{
    public int UnitId;
    public int PerkId;

    public override string ToString() => $"UnitId:{UnitId}|PerkId:{PerkId}";
}

/// <summary>The two battle members of an event that may trigger abilities.</summary>
public sealed class TriggerUnitData
{
    public int OwnerId;
    public int TargetId;
}

/// <summary>Whose turn it is.</summary>
public sealed class ContextTurnData
{
    public bool IsEnemy;
    public int OwnerId;

    /// <summary>The target that the player picked.</summary>
    public int? InterfaceTargetId;
}

/// <summary>Which battle member's ability runs, and on whom.</summary>
public sealed class ContextAbilityData
{
    public int OwnerId;
    public int CurrentTarget;
    public bool IsEnemy;

    public ContextAbilityData Copy() => new() { OwnerId = OwnerId, CurrentTarget = CurrentTarget, IsEnemy = IsEnemy };
}
