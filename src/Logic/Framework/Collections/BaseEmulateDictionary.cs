using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The sandbox's copy of a map: it follows the live map, and every write records an undo action.</summary>
public abstract class BaseEmulateDictionary<TK, TV> : IDisposable
    where TK : notnull
{
    private protected SlotMap<TK, TV> _source = new();
    private protected ChangeStorage _storage = null!;
    private IDisposable? _following;

    private protected BaseEmulateDictionary()
    {
    }

    public int Count => _source.Count;

    public IReadOnlyCollection<TK> Keys => [.. _source.Keys];

    public bool ContainsKey(TK key) => _source.ContainsKey(key);

    public bool Remove(TK key)
    {
        if (!ContainsKey(key))
        {
            return false;
        }

        AddBackAction(key);
        return _source.Remove(key);
    }

    public void Clear()
    {
        if (Count == 0)
        {
            return;
        }

        // Keep the whole old map, so that undo restores its entries to the same slots.
        _storage.AddBackAction(this, _source, static (map, old) => map._source = old);
        _source = new();
    }

    /// <summary>Unsubscribes from the live map; the copy keeps its entries.</summary>
    public void Dispose()
    {
        _following?.Dispose();
        _following = null;
    }

    private protected void AddBackAction(TK key)
    {
        if (_source.TryGetValue(key, out var value))
        {
            _storage.AddBackAction(this, (key, value), static (map, old) => map._source[old.key] = old.value);
        }
        else
        {
            _storage.AddBackAction(this, key, static (map, key) => map._source.Remove(key));
        }
    }

    // Live changes are not sandbox writes and are never rolled back.
    private protected void Follow<TLive>(IObservableDictionary<TK, TLive> live, Action<TK, TLive> store) =>
        _following = live.Changes.Subscribe(change =>
        {
            switch (change.Kind)
            {
                case CollectionChangeKind.Add or CollectionChangeKind.Replace:
                    store(change.Key, change.Value);
                    break;
                case CollectionChangeKind.Remove:
                    _source.Remove(change.Key);
                    break;
                case CollectionChangeKind.Reset:
                    _source.Clear();
                    break;
            }
        });
}
