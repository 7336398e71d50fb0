/*
 * Wraps a List and publishes a ListChange after each mutation, so a subscriber that reads the list
 * during the callback sees its new state. Add goes through Insert and Remove through RemoveAt,
 * which keeps one publishing place for each kind of change. Reads go straight to the inner list.
 */
using System.Collections;

namespace Base;

/// <summary><see cref="Value"/> is the new value, or the removed one.</summary>
public readonly record struct ListChange<T>(CollectionChangeKind Kind, int Index, T Value, T OldValue);

public interface IObservableList<T> : IReadOnlyList<T>
{
    /// <summary>Future changes only; existing elements are not replayed.</summary>
    IObservable<ListChange<T>> Changes { get; }
}

/// <summary>An observable list.</summary>
public sealed class ObservableList<T> : IObservableList<T>
{
    private readonly List<T> _items = [];
    private readonly ObservableEvent<ListChange<T>> _changes = new();

    public IObservable<ListChange<T>> Changes => _changes;

    public int Count => _items.Count;

    public T this[int index]
    {
        get => _items[index];
        set
        {
            // Read before the overwrite, since the change reports both values. An invalid index
            // throws here, before anything is published.
            var old = _items[index];
            _items[index] = value;
            _changes.Publish(new(CollectionChangeKind.Replace, index, value, old));
        }
    }

    public void Add(T item) => Insert(_items.Count, item);

    public void Insert(int index, T item)
    {
        _items.Insert(index, item);
        _changes.Publish(new(CollectionChangeKind.Add, index, item, default!));
    }

    public bool Remove(T item)
    {
        // Finds the first equal element only; without a match nothing is published.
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
        _changes.Publish(new(CollectionChangeKind.Remove, index, item, item));
    }

    public void Clear()
    {
        _items.Clear();
        // Index -1 marks a change that belongs to no single element. It is published even if the
        // list was already empty.
        _changes.Publish(new(CollectionChangeKind.Reset, -1, default!, default!));
    }

    public List<T>.Enumerator GetEnumerator() => _items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
