using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The sandbox's copy of a list: it follows the live list, and every write records an undo action.</summary>
public abstract class BaseEmulateList<TV> : IDisposable
{
    private protected List<TV> _source = [];
    private protected ChangeStorage _storage = null!;
    private IDisposable? _following;

    private protected BaseEmulateList()
    {
    }

    public int Count => _source.Count;

    public void Clear()
    {
        if (Count == 0)
        {
            return;
        }

        _storage.AddBackAction(this, _source, static (list, old) => list._source = old);
        _source = [];
    }

    /// <summary>Unsubscribes from the live list; the copy keeps its elements.</summary>
    public void Dispose()
    {
        _following?.Dispose();
        _following = null;
    }

    public override string ToString() => string.Join(',', _source.Select(ChangeText.Of));

    /// <summary>Undo removes the first equal element, so a list with equal values can end up in a different order.</summary>
    private protected void AddElement(TV element)
    {
        _storage.AddBackAction(this, element, static (list, element) => list._source.Remove(element));
        _source.Add(element);
    }

    private protected void InsertElement(int index, TV element)
    {
        _source.Insert(index, element);
        _storage.AddBackAction(this, index, static (list, index) => list._source.RemoveAt(index));
    }

    private protected void SetElement(int index, TV element)
    {
        var old = _source[index];
        _source[index] = element;
        _storage.AddBackAction(this, (index, old), static (list, set) => list._source[set.index] = set.old);
    }

    private protected bool RemoveElement(int index)
    {
        if (index < 0)
        {
            return false;
        }

        _storage.AddBackAction(this, (index, _source[index]), static (list, old) => list._source.Insert(old.index, old.Item2));
        _source.RemoveAt(index);
        return true;
    }

    // Live changes are not sandbox writes and are never rolled back. They are applied by index, so the sandbox must be rolled back before
    // the live list changes.
    private protected void Follow<TLive>(IObservableList<TLive> live, Action<int, TLive> insert, Action<int, TLive> replace) =>
        _following = live.Changes.Subscribe(change =>
        {
            switch (change.Kind)
            {
                case CollectionChangeKind.Add:
                    insert(change.Index, change.Value);
                    break;
                case CollectionChangeKind.Replace:
                    replace(change.Index, change.Value);
                    break;
                case CollectionChangeKind.Remove:
                    _source.RemoveAt(change.Index);
                    break;
                case CollectionChangeKind.Reset:
                    _source.Clear();
                    break;
            }
        });
}
