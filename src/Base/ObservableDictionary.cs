using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Base;

public enum CollectionChangeKind
{
    Add,
    Replace,
    Remove,

    /// <summary>All entries went at once; there is no notice for each.</summary>
    Reset,
}

/// <summary><see cref="Value"/> is the new value, or the removed one.</summary>
public readonly record struct DictionaryChange<TKey, TValue>(CollectionChangeKind Kind, TKey Key, TValue Value, TValue OldValue);

/// <summary>The value under one key, or the fact that there is none.</summary>
public readonly record struct Entry<TValue>(bool Exists, TValue? Value);

public interface IObservableDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    /// <summary>What comes later; the entries of now are listed, not told.</summary>
    IObservable<DictionaryChange<TKey, TValue>> Changes { get; }

    IObservableValue<int> ObservableCount { get; }

    /// <summary>Follows one key and may be asked for before the key exists.</summary>
    IObservableValue<Entry<TValue>> Observe(TKey key);
}

/// <summary>A map whose changes can be watched; it lists its entries as <see cref="SlotMap{TKey,TValue}"/> does.</summary>
public sealed class ObservableDictionary<TKey, TValue> : IObservableDictionary<TKey, TValue>
    where TKey : notnull
{
    private readonly SlotMap<TKey, TValue> _entries = new();
    private readonly ObservableEvent<DictionaryChange<TKey, TValue>> _changes = new();
    private readonly ObservableValue<int> _count = new(0);
    private Dictionary<TKey, ObservableValue<Entry<TValue>>>? _observed;

    public IObservable<DictionaryChange<TKey, TValue>> Changes => _changes;

    public IObservableValue<int> ObservableCount => _count;

    public int Count => _entries.Count;

    public IEnumerable<TKey> Keys => _entries.Keys;

    public IEnumerable<TValue> Values => _entries.Values;

    /// <summary>Setting a present key is a replacement, also with an equal value.</summary>
    public TValue this[TKey key]
    {
        get => _entries[key];
        set
        {
            var isPresent = _entries.TryGetValue(key, out var old);
            _entries[key] = value;
            Tell(new(isPresent ? CollectionChangeKind.Replace : CollectionChangeKind.Add, key, value, old!), new(true, value));
        }
    }

    public bool ContainsKey(TKey key) => _entries.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _entries.TryGetValue(key, out value);

    public bool Remove(TKey key)
    {
        if (!_entries.Remove(key, out var value))
        {
            return false;
        }

        Tell(new(CollectionChangeKind.Remove, key, value, value), default);
        return true;
    }

    public void Clear()
    {
        var observed = _observed?.Where(one => one.Value.Value.Exists).Select(one => one.Value).ToArray() ?? [];
        _entries.Clear();
        _changes.Queue(new(CollectionChangeKind.Reset, default!, default!, default!));
        foreach (var one in observed)
        {
            one.Queue(default);
        }

        QueueCount();
        Announcements.Tell([_changes, .. observed, _count]);
    }

    public IObservableValue<Entry<TValue>> Observe(TKey key)
    {
        _observed ??= [];
        if (!_observed.TryGetValue(key, out var observed))
        {
            observed = new(_entries.TryGetValue(key, out var value) ? new(true, value) : default);
            _observed[key] = observed;
        }

        return observed;
    }

    public SlotMap<TKey, TValue>.Enumerator GetEnumerator() => _entries.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Tell(DictionaryChange<TKey, TValue> change, Entry<TValue> entry)
    {
        _changes.Queue(change);
        var observed = _observed?.GetValueOrDefault(change.Key);
        observed?.Queue(entry);
        QueueCount();
        Announcements.Tell(_changes, observed, _count);
    }

    private void QueueCount()
    {
        if (_count.Value != Count)
        {
            _count.Queue(Count);
        }
    }
}
