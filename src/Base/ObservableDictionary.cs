using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Base;

public enum CollectionChangeKind
{
    Add,
    Replace,
    Remove,

    /// <summary>All entries were removed at once; no per-entry changes are raised.</summary>
    Reset,
}

/// <summary><see cref="Value"/> is the new value, or the removed one.</summary>
public readonly record struct DictionaryChange<TKey, TValue>(CollectionChangeKind Kind, TKey Key, TValue Value, TValue OldValue);

public interface IObservableDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    /// <summary>Future changes only; existing entries are not replayed.</summary>
    IObservable<DictionaryChange<TKey, TValue>> Changes { get; }
}

/// <summary>An observable map that enumerates in the same order as <see cref="SlotMap{TKey,TValue}"/>.</summary>
public sealed class ObservableDictionary<TKey, TValue> : IObservableDictionary<TKey, TValue>
    where TKey : notnull
{
    private readonly SlotMap<TKey, TValue> _entries = new();
    private readonly ObservableEvent<DictionaryChange<TKey, TValue>> _changes = new();

    public IObservable<DictionaryChange<TKey, TValue>> Changes => _changes;

    public int Count => _entries.Count;

    public IEnumerable<TKey> Keys => _entries.Keys;

    public IEnumerable<TValue> Values => _entries.Values;

    /// <summary>Setting an existing key raises a replacement, even if the value is equal.</summary>
    public TValue this[TKey key]
    {
        get => _entries[key];
        set
        {
            var isPresent = _entries.TryGetValue(key, out var old);
            _entries[key] = value;
            _changes.Publish(new(isPresent ? CollectionChangeKind.Replace : CollectionChangeKind.Add, key, value, old!));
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

        _changes.Publish(new(CollectionChangeKind.Remove, key, value, value));
        return true;
    }

    public void Clear()
    {
        _entries.Clear();
        _changes.Publish(new(CollectionChangeKind.Reset, default!, default!, default!));
    }

    public SlotMap<TKey, TValue>.Enumerator GetEnumerator() => _entries.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
