/*
 * Holds the sandbox's entries in _source, apart from the map they were copied from, so writes here
 * leave that map alone. One Init overload hands Follow a callback that puts live values into
 * _source, while the other takes a snapshot. Writes through the indexer register a back action
 * first.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Base;
using TurnBasedLogic.Contracts.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The sandbox's copy of a map of plain values.</summary>
public sealed class ValueEmulateDictionary<TK, TV> : BaseEmulateDictionary<TK, TV>, ILogicDictionary<TK, TV>, IEmulateClientDictionary<TK, TV>
    where TK : notnull
{
    public TV this[TK key]
    {
        get => _source[key];
        set
        {
            // Must come before the assignment, while _source still holds the key's old value or
            // lacks the key.
            AddBackAction(key);
            _source[key] = value;
        }
    }

    /// <summary>Copies the live map and follows it from now on.</summary>
    public void Init(IObservableDictionary<TK, TV> client, ChangeStorage storage)
    {
        _storage = storage;
        // Drops entries left by an earlier Init, because the loop below only overwrites keys that
        // the live map has.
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
