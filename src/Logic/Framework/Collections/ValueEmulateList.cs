/*
 * Keeps the sandbox's elements in _source, filled by one of two Init overloads: one also passes
 * Follow callbacks for live inserts and replacements, the other takes a snapshot. Edits made by
 * the rules go through the inherited element methods instead of touching _source directly.
 */
using System.Collections;
using Base;
using TurnBasedLogic.Contracts.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The sandbox's copy of a list of plain values.</summary>
public sealed class ValueEmulateList<T> : BaseEmulateList<T>, ILogicList<T>, IEmulateClientList<T>
{
    public T this[int index]
    {
        get => _source[index];
        set => SetElement(index, value);
    }

    /// <summary>Copies the live list and follows it from now on.</summary>
    public void Init(IObservableList<T> client, ChangeStorage storage)
    {
        _storage = storage;
        Follow(client, InsertLive, (index, value) => _source[index] = value);
        _source.AddRange(client);
    }

    /// <summary>Copies the elements once.</summary>
    public void Init(ILogicList<T> data, ChangeStorage storage)
    {
        _storage = storage;
        _source = [.. data];
    }

    public void Insert(int index, T item) => InsertElement(index, item);

    public void Add(T item) => AddElement(item);

    /// <summary>
    /// With duplicates, only the first match's index is passed on; for a missing item it is -1.
    /// </summary>
    public bool Remove(T item) => RemoveElement(IndexOf(item));

    public bool Contains(T item) => _source.Contains(item);

    public int IndexOf(T item) => _source.IndexOf(item);

    public T? FirstOrDefault(Func<T, bool> predicate) => _source.FirstOrDefault(predicate);

    public IEnumerator<T> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void InsertLive(int index, T value)
    {
        // Sandbox edits can leave this copy shorter than the live list. With two elements here, a
        // live insert at 3 is out of range: it is logged and skipped, and the exception goes no
        // further.
        try
        {
            _source.Insert(index, value);
        }
        catch (ArgumentOutOfRangeException failure)
        {
            Logger.ErrorEmulate(failure);
        }
    }
}
