namespace TurnBasedLogic.Contracts;

/// <summary>When a command's changes are applied to the views.</summary>
public enum ApplyMode
{
    /// <summary>As soon as the command has ended.</summary>
    Auto = 0,

    /// <summary>In batches, each run when the client chooses.</summary>
    Manual = 1,
}

/// <summary>Lets the rules split a command's view updates into batches.</summary>
public interface IApplyManager
{
    void SetMode(ApplyMode mode);

    /// <summary>Moves the queued updates into a batch and returns an action that applies them once.</summary>
    Action Batch(Func<string> descripition);

    bool IsManual { get; }
}

/// <summary>The journal as the client sees it.</summary>
public interface IChangesApplier
{
    void ApplyAndClear();

    /// <summary>Drops the batches that were never run.</summary>
    void ClearAllNoApplyChanges();

    /// <summary>Runs the pending batches, oldest first. Playing their frames later has no further effect.</summary>
    void ApplyWaitingBatches();
}
