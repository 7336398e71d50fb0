using System.Security.Cryptography;
using System.Text;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>
/// The journal of the running command in one context. Writes are recorded after they have been made: the real context records a change
/// string and a view update, the sandbox only an undo action.
/// </summary>
public sealed class ChangeStorage : IApplyManager, IChangesApplier
{
    private static readonly Action _nothing = () => { };

    private readonly List<string> _changes = [];
    private readonly SortedList<int, Batched> _noAutoBatches = [];
    private readonly ICommandStorage? _storage;
    private readonly bool _isEmulate;
    private readonly Func<string[]> _getDescription;

    private StepQueue _appliers;
    private StepQueue _running;
    private Step? _backActions;
    private byte[] _hashed = new byte[1024];
    private bool _isNeedUpdateStorage;
    private ApplyMode _mode = ApplyMode.Auto;

    public ChangeStorage(LogicData data, ICommandStorage? storage)
    {
        _storage = storage;
        _isEmulate = data.IsEmulate;
        _getDescription = GetChangesDescription;
        IsClient = !data.IsServer;
    }

    /// <summary>Whether there are views to update.</summary>
    public bool IsClient { get; }

    public bool IsManual => _mode == ApplyMode.Manual;

    public bool HasChanges => _changes.Count > 0;

    public void AddChange(object obj, string? changeStr, Action? apply, Action? back)
    {
        if (changeStr != null)
        {
            _changes.Add(changeStr);
        }

        if (apply != null)
        {
            _appliers.Add(Step<Action, int>.Create(apply, 0, static (action, _) => action()));
        }

        if (back != null)
        {
            AddBackAction(back);
        }
    }

    /// <summary>Does not allocate if <paramref name="apply"/> is static; it receives the object and the value.</summary>
    public void AddChange<TOwner, TValue>(TOwner obj, string changeStr, TValue value, Action<TOwner, TValue> apply)
    {
        _changes.Add(changeStr);
        _appliers.Add(Step<TOwner, TValue>.Create(obj, value, apply));
    }

    public void AddBackAction(Action backAction) => AddBackAction(backAction, 0, static (action, _) => action());

    /// <summary>Does not allocate if <paramref name="back"/> is static; it receives the object and the old value.</summary>
    public void AddBackAction<TOwner, TValue>(TOwner obj, TValue oldValue, Action<TOwner, TValue> back)
    {
        var step = Step<TOwner, TValue>.Create(obj, oldValue, back);
        step.Next = _backActions;
        _backActions = step;
    }

    /// <summary>The host refreshes its server state once the command's changes are applied.</summary>
    public void AddServerChange() => _isNeedUpdateStorage = true;

    public string[] GetChangesDescription() => [.. _changes];

    /// <summary>Returns the MD5 of the concatenated change strings; the server computes the same hash.</summary>
    public byte[] GetHashChanges()
    {
        var length = 0;
        foreach (var change in _changes)
        {
            var needed = length + Encoding.UTF8.GetMaxByteCount(change.Length);
            if (needed > _hashed.Length)
            {
                Array.Resize(ref _hashed, needed * 2);
            }

            length += Encoding.UTF8.GetBytes(change, _hashed.AsSpan(length));
        }

        return MD5.HashData(_hashed.AsSpan(0, length));
    }

    /// <summary>
    /// Ends a command. The journal is cleared before any view is updated, because a subscriber may start the next command.
    /// </summary>
    public void ApplyChanges()
    {
        Logger.WriteLog();
        if (_mode != ApplyMode.Auto)
        {
            Logger.Error("Apppy Mode need Auto", this);
            _mode = ApplyMode.Auto;
        }

        Logger.WriteChanges(_getDescription);
        var appliers = _appliers;
        Clear();
        Run(appliers);
        if (_isNeedUpdateStorage)
        {
            _isNeedUpdateStorage = false;
            _storage?.ChangeServerState();
        }
    }

    public void Clear()
    {
        _changes.Clear();
        _appliers = default;
    }

    public void ApplyAndClear() => ApplyChanges();

    public void SetMode(ApplyMode mode)
    {
        if (!_isEmulate)
        {
            _mode = mode;
        }
    }

    public Action Batch(Func<string> descripition)
    {
        if (_isEmulate)
        {
            return _nothing;
        }

        var index = _noAutoBatches.Count == 0 ? 0 : _noAutoBatches.Keys[^1] + 1;
        Logger.Info($"batch change: {descripition()}");
        var batch = new Batched(this, index, descripition, _appliers);
        _appliers.Mark(index);
        _appliers = default;
        _noAutoBatches[index] = batch;
        return batch.Run;
    }

    public void ClearAllNoApplyChanges()
    {
        foreach (var batch in _noAutoBatches.Values)
        {
            Logger.InfoImmediately($"No apply batch description {batch.Description()}");
        }

        _noAutoBatches.Clear();
    }

    public void ApplyWaitingBatches()
    {
        while (_noAutoBatches.Count > 0)
        {
            var batch = _noAutoBatches.Values[0];
            Run(batch);
            batch.WasAppliedEarly = true;
        }
    }

    /// <summary>Undoes the sandbox's writes, the newest first.</summary>
    public void BackState()
    {
        while (_backActions is { } step)
        {
            _backActions = step.Next;
            step.Run();
        }
    }

    public void ClearBackActions() => _backActions = null;

    private void Run(Batched batch)
    {
        if (batch.WasAppliedEarly)
        {
            return;
        }

        // Indices are reused, so the index alone doesn't show whether this batch is still pending.
        if (!_noAutoBatches.TryGetValue(batch.Index, out var waiting) || waiting != batch)
        {
            Logger.Error($"Calling an already applied change index = {batch.Index}", this);
            return;
        }

        _noAutoBatches.Remove(batch.Index);
        Run(batch.Appliers);
    }

    // Views are updated in write order: a command started by a subscriber first finishes the outer command's updates.
    private void Run(StepQueue appliers)
    {
        _running.AddAll(appliers);
        while (_running.Take() is { } step)
        {
            var batch = step.Batch;
            try
            {
                step.Run();
            }
            catch (Exception failure)
            {
                Logger.ErrorImmediately(batch < 0
                    ? $"Error apply change {failure.Message}. stackTrace: \n {failure.StackTrace}"
                    : $"Error apply change in batch index: {batch} message: {failure.Message}. stackTrace: \n {failure.StackTrace}");
            }
        }
    }

    private sealed class Batched(ChangeStorage storage, int index, Func<string> description, StepQueue appliers)
    {
        public int Index => index;

        public Func<string> Description => description;

        public StepQueue Appliers => appliers;

        public bool WasAppliedEarly { get; set; }

        public void Run() => storage.Run(this);
    }
}
