using System.Collections;
using Base;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Contracts.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>
/// The sandbox's copy of a list of records: <typeparamref name="TV"/> is the sandbox record's class, <typeparamref name="TM"/> its
/// interface for the rules and <typeparamref name="TC"/> its interface for the client. Storing a record stores a copy, so read it back
/// before modifying it.
/// </summary>
public sealed class InternalEmulateList<TV, TM, TC> : BaseEmulateList<TV>, ILogicList<TM>, IEmulateClientList<TC>
    where TV : class, TM, TC, new()
    where TM : class
    where TC : class
{
    /// <summary>Returns a new list of the current records.</summary>
    public List<TC> Interface => [.. _source];

    public TM this[int index]
    {
        get => _source[index];
        set => SetElement(index, Copy(value));
    }

    /// <summary>Copies the live records and follows them from now on.</summary>
    public void Init<TCC>(IObservableList<TCC> client, ChangeStorage storage)
    {
        _storage = storage;
        Follow(client, (index, view) => _source.Insert(index, Copy(view)), (index, view) => _source[index] = Copy(view));
        foreach (var view in client)
        {
            _source.Add(Copy(view));
        }
    }

    /// <summary>Takes over the records of another sandbox list.</summary>
    public void Init(ILogicList<TM> data, ChangeStorage storage)
    {
        _storage = storage;
        _source = [.. data.Cast<TV>()];
    }

    public void Insert(int index, TM item) => InsertElement(index, Copy(item));

    public void Add(TM item) => AddElement(Copy(item));

    public bool Remove(TM item) => RemoveElement(IndexOf(item));

    public bool Contains(TM item) => IndexOf(item) >= 0;

    public int IndexOf(TM item) => item is TV record ? _source.IndexOf(record) : -1;

    public TC? FirstOrDefault(Func<TC, bool> predicate) => _source.FirstOrDefault(predicate);

    public IEnumerator<TM> GetEnumerator() => _source.GetEnumerator();

    IEnumerator<TC> IEmulateClientList<TC>.GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private TV Copy<TSource>(TSource source)
    {
        var record = new TV();
        (record as IInitStateData<TSource>)?.InitData(source, _storage);
        return record;
    }
}
