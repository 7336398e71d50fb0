using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Opens a scroll view at an item of its list.</summary>
public sealed class SimpleScrollView : Component, IBaseScroller
{
    private readonly ScrollView _scrollView = null!;

    /// <summary>The number of items in view at one time.</summary>
    private readonly float _offset = 0;
    private IReadOnlyList<IItemView> _items = [];
    private float? _pendingPart;

    public void SetData(IReadOnlyList<IItemView> items, int startIndex)
    {
        _items = items;
        SetStartItem(startIndex);
    }

    public void SetStartItem(int index)
    {
        var scrollable = _items.Count - _offset;
        _pendingPart = scrollable > 0 ? Math.Clamp(index / scrollable, 0, 1) : 0;
        if (IsLive)
        {
            ApplyPending();
        }
    }

    public void ScrollTo(int indexOf, Action<IItemView>? action)
    {
        _scrollView.ScrollTo((RectTransform)_items[indexOf].gameObject.Transform);
        action?.Invoke(_items[indexOf]);
    }

    // A hidden list has no sizes yet, and its items are not filled.
    protected override void OnLateUpdate() => ApplyPending();

    private void ApplyPending()
    {
        if (_pendingPart is { } part)
        {
            _pendingPart = null;
            UiCanvas.RebuildLayout(_scrollView.Object.GetInParents<UiCanvas>()?.Rect ?? _scrollView.Rect);
            _scrollView.NormalizedPosition = _scrollView.IsHorizontal ? new Vector2(part, 0.5f) : new Vector2(0.5f, 1 - part);
        }
    }
}
