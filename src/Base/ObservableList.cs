using System.Collections;

namespace Base;

/// <summary><see cref="Value"/> is the new value, or the removed one.</summary>
public readonly record struct ListChange<T>(CollectionChangeKind Kind, int Index, T Value, T OldValue);

public interface IObservableList<T> : IReadOnlyList<T>
{
    /// <summary>What comes later; the elements of now are listed, not told.</summary>
    IObservable<ListChange<T>> Changes { get; }

    IObservableValue<int> ObservableCount { get; }
}

/// <summary>A list whose changes can be watched.</summary>
public sealed class ObservableList<T> : IObservableList<T>, IList<T>
{
    private readonly List<T> _items = [];
    private readonly ObservableEvent<ListChange<T>> _changes = new();
    private readonly ObservableValue<int> _count = new(0);

    public IObservable<ListChange<T>> Changes => _changes;

    public IObservableValue<int> ObservableCount => _count;

    public int Count => _items.Count;

    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _items[index];
        set
        {
            var old = _items[index];
            _items[index] = value;
            Tell(new(CollectionChangeKind.Replace, index, value, old));
        }
    }

    public void Add(T item) => Insert(_items.Count, item);

    public void Insert(int index, T item)
    {
        _items.Insert(index, item);
        Tell(new(CollectionChangeKind.Add, index, item, default!));
    }

    public bool Remove(T item)
    {
        var index = _items.IndexOf(item);
        if (index < 0)
        {
            return false;
        }

        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        var item = _items[index];
        _items.RemoveAt(index);
        Tell(new(CollectionChangeKind.Remove, index, item, item));
    }

    public void Clear()
    {
        _items.Clear();
        Tell(new(CollectionChangeKind.Reset, -1, default!, default!));
    }

    public int IndexOf(T item) => _items.IndexOf(item);

    public bool Contains(T item) => _items.Contains(item);

    public void CopyTo(T[] array, int arrayIndex) => _items.CopyTo(array, arrayIndex);

    public List<T>.Enumerator GetEnumerator() => _items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Tell(ListChange<T> change)
    {
        _changes.Queue(change);
        if (_count.Value != Count)
        {
            _count.Queue(Count);
        }

        Announcements.Tell(_changes, _count);
    }
}
