using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Base;
using TurnBasedLogic.Contracts.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The sandbox's copy of a map: it follows the live one, and every write to it leaves a way back.</summary>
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
        if (!_source.TryGetValue(key, out var value))
        {
            return false;
        }

        _storage.AddBackAction(this, (key, value), static (map, old) => map._source[old.key] = old.value);
        return _source.Remove(key);
    }

    public void Clear()
    {
        if (Count == 0)
        {
            return;
        }

        // The old map is put aside whole: its entries come back in the same slots.
        _storage.AddBackAction(this, _source, static (map, old) => map._source = old);
        _source = new();
    }

    /// <summary>The copy stays and follows nothing any more.</summary>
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

    // Live changes are no writes of the sandbox: nothing takes them back.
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

/// <summary>The sandbox's copy of a map of plain values.</summary>
public sealed class ValueEmulateDictionary<TK, TV> : BaseEmulateDictionary<TK, TV>, ILogicDictionary<TK, TV>, IEmulateClientDictionary<TK, TV>
    where TK : notnull
{
    public TV this[TK key]
    {
        get => _source[key];
        set
        {
            AddBackAction(key);
            _source[key] = value;
        }
    }

    /// <summary>Copies the live map and follows it from now on.</summary>
    public void Init(IObservableDictionary<TK, TV> client, ChangeStorage storage)
    {
        _storage = storage;
        _source.Clear();
        Follow(client, (key, value) => _source[key] = value);
        foreach (var (key, value) in client)
        {
            _source[key] = value;
        }
    }

    /// <summary>Copies the entries once.</summary>
    public void Init(ILogicDictionary<TK, TV> dataDictElement, ChangeStorage storage)
    {
        _storage = storage;
        _source = new();
        foreach (var (key, value) in dataDictElement)
        {
            _source[key] = value;
        }
    }

    public bool TryGetValue(TK key, [MaybeNullWhen(false)] out TV value) => _source.TryGetValue(key, out value);

    ILogicDictionary<TK, TV>.Enumerator ILogicDictionary<TK, TV>.GetEnumerator() => new(this);

    public bool MoveNext(ref SlotPlace place, out KeyValuePair<TK, TV> entry) => _source.MoveNext(ref place, out entry);

    public IEnumerator<KeyValuePair<TK, TV>> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
