/*
 * Shows long id lists with a constant number of views by giving the views other ids instead of
 * moving them. The generic SetData stores a delegate that maps a position to an id, and
 * SetStartItem and ScrollTo run it again over the existing items.
 */
namespace Client.Framework.Widgets;

/// <summary>A fixed number of created items that show a moving window of the ids.</summary>
public sealed class SimpleStaticContainerHandler : ScrollContainerHandler
{
    private const string WrongForm = "Use SetData with EmptyItemCallback or SimpleContainerHandler instead this component";

    private readonly int _staticCount = 0;
    private int _idCount;

    /// <summary>Fills an item with the id at a position, or empties it.</summary>
    private Action<int, IInitItemView>? _fillAt;

    /// <summary>
    /// Counts the ids and not the views, so that a scroller can work out how far the window may
    /// move.
    /// </summary>
    public override int Count => _idCount;

    public override void SetData(IEnumerable<int> items, Action<int, IInitItemView> callback, int startIndex = 0) =>
        throw new NotImplementedException(WrongForm);

    public override void SetData(IEnumerable<string> items, Action<string, IInitItemView> callback, int startIndex = 0) =>
        throw new NotImplementedException(WrongForm);

    public void SetData<TId>(IEnumerable<TId> items, Action<TId, IInitItemView> callback, Action<IInitItemView> emptyItemCallback, int startIndex = 0)
    {
        TId[] ids = [.. items];
        _idCount = ids.Length;
        _fillAt = (position, item) =>
        {
            // Positions past the end are emptied: 10 ids, 4 views and a start of 8 show the ids at
            // 8 and 9 and leave two views empty.
            if (position < ids.Length)
            {
                callback(ids[position], item);
            }
            else
            {
                emptyItemCallback(item);
            }
        };
        Fill(Enumerable.Range(startIndex, _staticCount), _fillAt, 0);
    }

    public override void SetStartItem(int index)
    {
        Rebind(index);
        // The ids have already moved, so the base class stays at its first item; passing the index
        // on would shift the window twice.
        base.SetStartItem(0);
    }

    public override void ScrollTo(int indexOf, Action<IItemView>? action = null)
    {
        Rebind(indexOf);
        base.ScrollTo(0, action);
    }

    public override void Clear()
    {
        base.Clear();
        ClearData();
    }

    public void ClearData()
    {
        _idCount = 0;
        _fillAt = null;
    }

    private void Rebind(int startIndex)
    {
        foreach (var (index, item) in Items.Index())
        {
            // A fill that is still deferred would bring the old id back.
            item.GetItemComponent<ItemView>().Clear();
            // After ClearData there is no delegate, so the items just stay cleared.
            _fillAt?.Invoke(startIndex + index, item);
        }
    }
}
