/*
 * Keeps the rules' values in _source and mirrors them for the client in two forms: the Interface
 * map and one observable per key. The indexer filters out unchanged and null values and passes the
 * rest to the inherited Store. The Apply overrides carry a write, removal or clear over to both
 * client forms, and the two sealed classes supply the per-key part through KeyProperties. Init
 * loads the entries and sets the storage and data id.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A journaled map of plain values.</summary>
public abstract class ValueLogicDictionary<TK, TM>(bool saveChanges) : BaseLogicDictionary<TK, TM>, ILogicDictionary<TK, TM>
    where TK : notnull
{
    /// <summary>The entries as the client sees them.</summary>
    public ObservableDictionary<TK, TM> Interface { get; } = new();

    /// <summary>Writing a key's current value is not journaled.</summary>
    public TM this[TK key]
    {
        get => _source[key];
        set
        {
            // Only an existing key can count as unchanged: writing 5 over 5 stops here, but
            // writing 0 to a missing key goes on and creates the entry.
            if (_source.TryGetValue(key, out var old) && EqualityComparer<TM>.Default.Equals(old, value))
            {
                return;
            }

            // Null is what a key's observable shows for a missing entry, so a stored null could
            // not be told apart from a removed key.
            if (value is null)
            {
                throw new ArgumentNullException(nameof(value), $"{_dataId} does not accept null values (key {key})");
            }

            Store(key, value);
        }
    }

    /// <summary>
    /// With saveChanges false the map is not journaled, whatever the base class answers; with true,
    /// the base class decides.
    /// </summary>
    private protected override bool IsJournaled => saveChanges && base.IsJournaled;

    /// <summary>Called again whenever the owner gets a new data id; each call prepends another root to the map's id.</summary>
    public void Init(string root, ChangeStorage storage, IReadOnlyDictionary<string, TM> internalDict)
    {
        _isClient = storage.IsClient;
        foreach (var (text, value) in internalDict)
        {
            var key = GetKey<TK>(text);
            // Writes to _source directly, so loading skips the indexer's equality and null checks
            // and Store. Keys absent from internalDict are not removed when Init runs again.
            _source[key] = value;
            if (_isClient)
            {
                Interface[key] = value;
            }
        }

        _storage = storage;
        _dataId = $"{root}.{_dataId}";
    }

    public bool TryGetValue(TK key, [MaybeNullWhen(false)] out TM value) => _source.TryGetValue(key, out value);

    ILogicDictionary<TK, TM>.Enumerator ILogicDictionary<TK, TM>.GetEnumerator() => new(this);

    public bool MoveNext(ref SlotPlace place, out KeyValuePair<TK, TM> entry) => _source.MoveNext(ref place, out entry);

    public IEnumerator<KeyValuePair<TK, TM>> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private protected abstract void SetInternalProperty(TK id, TM value);

    private protected abstract void RemoveInternalProperty(TK id);

    private protected abstract void ClearInternalProperties();

    private protected override void ApplyWrite(TK key, TM value, string change)
    {
        // The key's observable changes before the map. The finally block updates Interface even if
        // that first step throws; the exception then continues to the caller and the log call is
        // skipped.
        try
        {
            SetInternalProperty(key, value);
        }
        finally
        {
            Interface[key] = value;
        }

        Logger.ApplyImmediately(change);
    }

    private protected override void ApplyRemoval(TK key, string change)
    {
        try
        {
            RemoveInternalProperty(key);
        }
        finally
        {
            Interface.Remove(key);
        }

        Logger.ApplyImmediately(change);
    }

    private protected override void ApplyClear(string change)
    {
        // Here Interface goes first, and the per-key observables are dropped even if clearing it
        // throws.
        try
        {
            Interface.Clear();
        }
        finally
        {
            ClearInternalProperties();
        }

        Logger.ApplyImmediately(change + " + .clear");
    }
}

/// <summary>A journaled map of numbers, bools or enum members.</summary>
public sealed class StructLogicDictionary<TK, TM> : ValueLogicDictionary<TK, TM>
    where TK : notnull
    where TM : struct
{
    /// <summary>
    /// TM? is a nullable struct here, so null means that the key has no entry, while 0 or false is
    /// a real value.
    /// </summary>
    private readonly KeyProperties<TK, TM?> _properties;

    public StructLogicDictionary(bool saveChanges)
        : base(saveChanges) =>
        _properties = new(id => _source.TryGetValue(id, out var value) ? value : null);

    /// <summary>
    /// Returns an observable for one key. If created during a command, it starts with a value that other views don't have yet.
    /// </summary>
    public ObservableValue<TM?> GetProperty(TK id) => _properties[id];

    /// <summary>
    /// The lookup creates the key's observable if GetProperty was never called for it.
    /// </summary>
    private protected override void SetInternalProperty(TK id, TM value) => _properties[id].Value = value;

    /// <summary>
    /// Unlike a clear, a removal keeps the observable and sets it to null, so a holder sees the
    /// entry disappear and also a later write to the same key.
    /// </summary>
    private protected override void RemoveInternalProperty(TK id) => _properties[id].Value = null;

    /// <summary>
    /// After this, GetProperty creates a new observable, so callers that keep one must fetch it
    /// again.
    /// </summary>
    private protected override void ClearInternalProperties() => _properties.Clear();
}

/// <summary>A journaled map of small data objects, which are never changed once they are stored.</summary>
public sealed class ReferenceLogicDictionary<TK, TM> : ValueLogicDictionary<TK, TM>
    where TK : notnull
    where TM : class
{
    private readonly KeyProperties<TK, TM?> _properties;

    /// <summary>
    /// The lambda runs only when a key's observable is first created; later values arrive through
    /// SetInternalProperty and RemoveInternalProperty.
    /// </summary>
    public ReferenceLogicDictionary()
        : base(saveChanges: true) =>
        _properties = new(id => _source.TryGetValue(id, out var value) ? value : null);

    /// <inheritdoc cref="StructLogicDictionary{TK,TM}.GetProperty"/>
    public ObservableValue<TM?> GetProperty(TK id) => _properties[id];

    private protected override void SetInternalProperty(TK id, TM value) => _properties[id].Value = value;

    private protected override void RemoveInternalProperty(TK id) => _properties[id].Value = null;

    private protected override void ClearInternalProperties() => _properties.Clear();
}
