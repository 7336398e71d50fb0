using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Positions the visible part of a created list.</summary>
public interface IBaseScroller
{
    void SetData(IReadOnlyList<IItemView> items, int startIndex);

    void SetStartItem(int index);

    /// <param name="action">Gets the item that was scrolled to.</param>
    void ScrollTo(int indexOf, Action<IItemView>? action);
}

/// <summary>The scroller of a list that does not scroll.</summary>
public sealed class SimpleListView : Component, IBaseScroller
{
    public void SetData(IReadOnlyList<IItemView> items, int startIndex)
    {
    }

    public void SetStartItem(int index)
    {
    }

    public void ScrollTo(int indexOf, Action<IItemView>? action)
    {
    }
}
