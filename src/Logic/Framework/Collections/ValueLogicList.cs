using System.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A journaled list of numbers or enum members.</summary>
public sealed class ValueLogicList<T> : BaseLogicList<T, T>, ILogicList<T>
    where T : struct
{
    public List<T> Source => _source;

    public T this[int index]
    {
        get => _source[index];
        set
        {
            CheckIndex(index, Count - 1);
            SetElement(index, value, value);
        }
    }

    /// <summary>Called again whenever the owner gets a new data id; each call prepends another root to the list's id.</summary>
    public void Init(string root, ChangeStorage storage, List<T> json)
    {
        Bind(root, storage, json);
        Interface = [.. json];
    }

    public void Insert(int index, T item)
    {
        CheckIndex(index, Count);
        InsertElement(index, item, item);
    }

    public void Add(T item) => AddElement(item, item);

    public bool Remove(T item) => RemoveElement(IndexOf(item), item);

    public bool Contains(T item) => _source.Contains(item);

    public int IndexOf(T item) => _source.IndexOf(item);

    public void Clear() => ClearElements(".clear");

    public IEnumerator<T> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
