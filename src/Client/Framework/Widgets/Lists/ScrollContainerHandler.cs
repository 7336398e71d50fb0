using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A list that creates one item per id. Its pool, container and scroller default to those on its own object.</summary>
public abstract class ScrollContainerHandler : Component
{
    private readonly SceneObject? _scrollerObject = null;
    private readonly RectTransform? _container = null;
    private readonly SimplePool? _pool = null;
    private readonly List<IBaseItemView> _items = [];
    private readonly Queue<Action> _rest = new();

    public virtual int Count => Items.Count;

    /// <summary>The created items in list order, including those whose fill is still deferred.</summary>
    public IReadOnlyList<IBaseItemView> Items
    {
        get
        {
            while (CreateNext())
            {
            }

            return _items;
        }
    }

    /// <summary>
    /// Set while the list is prepared out of sight: then only <see cref="CreateNext"/> creates its items, or whoever asks for them.
    /// </summary>
    public bool IsPrepared
    {
        get;
        set
        {
            field = value;
            _rest.Clear();
        }
    }

    /// <summary>A list without a scroller only lays itself out.</summary>
    protected IBaseScroller? Scroller => (_scrollerObject ?? Object).Get<IBaseScroller>();

    public virtual void SetData(IEnumerable<int> items, Action<int, IInitItemView> callback, int startIndex = 0) => Fill(items, callback, startIndex);

    public virtual void SetData(IEnumerable<string> items, Action<string, IInitItemView> callback, int startIndex = 0) =>
        Fill(items, callback, startIndex);

    /// <summary>The callback gets the index of each element.</summary>
    public void SetArrayData<T>(IReadOnlyCollection<T> items, Action<int, IInitItemView> callback, int startIndex = 0) =>
        SetData(Enumerable.Range(0, items.Count), callback, startIndex);

    public virtual void SetStartItem(int index)
    {
        _ = Items;
        Scroller?.SetStartItem(index);
    }

    public virtual void ScrollTo(int indexOf, Action<IItemView>? action = null)
    {
        _ = Items;
        Scroller?.ScrollTo(indexOf, action);
    }

    public virtual void Clear() => ReleaseItems();

    /// <summary>Creates one more item; returns false when the list is complete.</summary>
    public bool CreateNext()
    {
        if (!_rest.TryDequeue(out var create))
        {
            return false;
        }

        create();
        return true;
    }

    protected void Fill<TId>(IEnumerable<TId> ids, Action<TId, IInitItemView> callback, int startIndex)
    {
        var pool = _pool ?? Object.Get<SimplePool>() ?? throw new InvalidOperationException($"The list '{Object}' has no {nameof(SimplePool)}");
        ReleaseItems();
        foreach (var id in ids.ToArray())
        {
            _rest.Enqueue(() => _items.Add(pool.CreateInstance(id, callback, _container?.Object ?? Object)));
        }

        _rest.Enqueue(() => Scroller?.SetData(_items, startIndex));
        if (!IsPrepared)
        {
            _ = Items;
        }
    }

    protected override void OnDestroyed() => Clear();

    private void ReleaseItems()
    {
        _rest.Clear();
        _items.ForEach(item => item.Release());
        _items.Clear();
    }
}

public sealed class SimpleContainerHandler : ScrollContainerHandler;
