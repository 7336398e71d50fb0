namespace TurnBasedLogic.Contracts;

/// <summary>When the views learn of a command's changes.</summary>
public enum ApplyMode
{
    /// <summary>As soon as the command has ended.</summary>
    Auto = 0,

    /// <summary>In batches, each run by the client at a time of its own.</summary>
    Manual = 1,
}

/// <summary>Lets the rules cut the view updates of a command into batches.</summary>
public interface IApplyManager
{
    void SetMode(ApplyMode mode);

    /// <summary>Takes the updates queued so far; they run, once, when the returned action does.</summary>
    Action Batch(Func<string> descripition);

    bool IsManual { get; }
}

/// <summary>The journal as the client sees it.</summary>
public interface IChangesApplier
{
    void ApplyAndClear();

    /// <summary>Drops the batches that were never run.</summary>
    void ClearAllNoApplyChanges();

    /// <summary>Runs the batches that are still waiting, oldest first. Playing their frames later changes nothing more.</summary>
    void ApplyWaitingBatches();
}
