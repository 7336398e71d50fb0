using System.Collections;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core.Collections;

/// <summary>
/// A journaled list of state records: <typeparamref name="TV"/> is the record's class, <typeparamref name="TM"/> its interface for the
/// rules and <typeparamref name="TC"/> its interface for the client. A record's data id is derived from its insertion index and does not
/// change when elements shift.
/// </summary>
public sealed class InternalLogicList<TV, TM, TC> : BaseLogicList<TV, TC>, ILogicList<TM>
    where TV : class, TM, TC
    where TM : class
    where TC : class
{
    public TM this[int index]
    {
        get => _source[index];
        set
        {
            CheckIndex(index, Count - 1);
            var record = Store(value, index);
            SetElement(index, record, record);
        }
    }

    /// <inheritdoc cref="ValueLogicList{T}.Init"/>
    public void Init(string root, ChangeStorage storage, List<TV> json)
    {
        Bind(root, storage, json);
        for (var index = 0; index < json.Count; index++)
        {
            (json[index] as IInitStateData)?.InitData($"{_dataId}.{index}", storage);
        }

        Interface = [.. json];
    }

    public void Insert(int index, TM item)
    {
        CheckIndex(index, Count);
        var record = Store(item, index);
        InsertElement(index, record, record);
    }

    public void Add(TM item)
    {
        var record = Store(item, Count);
        AddElement(record, record);
    }

    public bool Remove(TM item) => RemoveElement(IndexOf(item), item as TV);

    public bool Contains(TM item) => IndexOf(item) >= 0;

    public int IndexOf(TM item) => item is TV record ? _source.IndexOf(record) : -1;

    // The dot is omitted on purpose: the server computes the same string.
    public void Clear() => ClearElements("clear");

    public IEnumerator<TM> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private TV Store(TM item, int index)
    {
        var record = (TV)item;
        if (record is IInitStateData data)
        {
            data.PreSave();
            data.InitData($"{_dataId}.{index}", _storage);
        }

        return record;
    }
}
