using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Base;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Contracts.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>
/// The sandbox's copy of a map of records: <typeparamref name="TV"/> is the sandbox record's class, <typeparamref name="TM"/> its
/// interface for the rules and <typeparamref name="TC"/> its interface for the client. Storing a record stores a copy, so read it back
/// before modifying it.
/// </summary>
public sealed class InternalEmulateDictionary<TK, TV, TM, TC> : BaseEmulateDictionary<TK, TV>, ILogicDictionary<TK, TM>, IEmulateClientDictionary<TK, TC>
    where TK : notnull
    where TV : class, TM, TC, new()
    where TM : class
    where TC : class
{
    public TM this[TK key]
    {
        get => _source[key];
        set
        {
            AddBackAction(key);
            _source[key] = Fill(new TV(), value);
        }
    }

    // The client's value is also a sandbox record, so it can be copied the same way as for the rules.
    TC IEmulateClientDictionary<TK, TC>.this[TK key]
    {
        get => _source[key];
        set => this[key] = (TM)(object)value;
    }

    /// <summary>Copies the live records and follows them from now on.</summary>
    public void Init<TCC>(IObservableDictionary<TK, TCC> client, ChangeStorage storage)
    {
        _storage = storage;
        Follow(client, (key, view) => Fill(_source[key] = new TV(), view));
        foreach (var (key, view) in client)
        {
            _source[key] = Fill(new TV(), view);
        }
    }

    /// <summary>Copies the records once.</summary>
    public void Init(ILogicDictionary<TK, TM> data, ChangeStorage storage)
    {
        _storage = storage;
        _source = new();
        foreach (var (key, record) in data)
        {
            _source[key] = Fill(new TV(), record);
        }
    }

    public bool TryGetValue(TK key, [MaybeNullWhen(false)] out TM value)
    {
        var isPresent = _source.TryGetValue(key, out var record);
        value = record;
        return isPresent;
    }

    bool IEmulateClientDictionary<TK, TC>.TryGetValue(TK key, [MaybeNullWhen(false)] out TC value)
    {
        var isPresent = _source.TryGetValue(key, out var record);
        value = record;
        return isPresent;
    }

    ILogicDictionary<TK, TM>.Enumerator ILogicDictionary<TK, TM>.GetEnumerator() => new(this);

    public bool MoveNext(ref SlotPlace place, out KeyValuePair<TK, TM> entry)
    {
        var isPresent = _source.MoveNext(ref place, out var own);
        entry = new(own.Key, own.Value);
        return isPresent;
    }

    public IEnumerator<KeyValuePair<TK, TM>> GetEnumerator()
    {
        foreach (var (key, record) in _source)
        {
            yield return new(key, record);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private TV Fill<TSource>(TV record, TSource source)
    {
        (record as IInitStateData<TSource>)?.InitData(source, _storage);
        return record;
    }
}
