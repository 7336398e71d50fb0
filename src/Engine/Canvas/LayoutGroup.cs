using System.Numerics;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>Places the children of its rectangle and requests the space that they need together.</summary>
public abstract class LayoutGroup : Component, ILayoutSource
{
    private readonly List<RectTransform> _children = [];

    public Edges Padding { get; set => Set(ref field, value); }

    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>The alignment of children that do not fill the group.</summary>
    public Align Align { get; set => Set(ref field, value); } = Align.Top;

    protected RectTransform Rect => (RectTransform)Transform;

    public abstract Room Measure(int axis);

    internal abstract void Place(int axis);

    /// <summary>Returns the children that take part in layout, in order. The list is valid until the next call.</summary>
    private protected List<RectTransform> Children()
    {
        _children.Clear();
        foreach (var child in Object.Children)
        {
            if (Layout.IsPlaced(child))
            {
                _children.Add((RectTransform)child.Transform);
            }
        }

        return _children;
    }

    private protected float Before(int axis) => axis == 0 ? Padding.Left : Padding.Top;

    private protected float Around(int axis) => axis == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;

    private protected float Inside(int axis) => (axis == 0 ? Rect.Width : Rect.Height) - Around(axis);

    /// <summary>The place counts from the left, or from the top.</summary>
    private protected void Put(RectTransform child, int axis, float place, float size)
    {
        if (axis == 0)
        {
            child.AnchorMin = child.AnchorMin with { X = 0 };
            child.AnchorMax = child.AnchorMax with { X = 0 };
            child.SizeDelta = child.SizeDelta with { X = size };
            child.AnchoredPosition = child.AnchoredPosition with { X = place + (size * child.Pivot.X) };
        }
        else
        {
            child.AnchorMin = child.AnchorMin with { Y = 1 };
            child.AnchorMax = child.AnchorMax with { Y = 1 };
            child.SizeDelta = child.SizeDelta with { Y = size };
            child.AnchoredPosition = child.AnchoredPosition with { Y = -place - (size * (1 - child.Pivot.Y)) };
        }
    }

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        if (Object != null)
        {
            UiCanvas.MarkLayout(Rect);
        }
    }
}

/// <summary>Children beside each other, or one below the other.</summary>
public abstract class LineGroup(int main) : LayoutGroup
{
    /// <summary>Children without a size of their own fill the line's whole width: the height of a row, the width of a column.</summary>
    public bool Stretches { get; set => Set(ref field, value); } = main == 1;

    /// <summary>The last child comes first.</summary>
    public bool IsReversed { get; set => Set(ref field, value); }

    public override Room Measure(int axis)
    {
        var (min, preferred, flexible) = (0f, 0f, 0f);
        var children = Children();
        foreach (var child in children)
        {
            var room = child.Layout[axis];
            (min, preferred, flexible) = axis == main
                ? (min + room.Min, preferred + room.Preferred, flexible + room.Flexible)
                : (Math.Max(min, room.Min), Math.Max(preferred, room.Preferred), Math.Max(flexible, room.Flexible));
        }

        var extra = Around(axis) + (axis == main ? Spacing * Math.Max(0, children.Count - 1) : 0);
        return new Room(min + extra, preferred + extra, flexible);
    }

    internal override void Place(int axis)
    {
        if (axis == main)
        {
            PlaceAlong(axis);
        }
        else
        {
            PlaceAcross(axis);
        }
    }

    private void PlaceAcross(int axis)
    {
        var inside = Inside(axis);
        foreach (var child in Children())
        {
            var room = child.Layout[axis];
            var fills = room.Flexible > 0 || (Stretches && child.Object.Get<LayoutElement>()?.HasSize(axis) != true && child.Object.Get<Image>() is not { HasOwnSize: true });
            var size = fills ? Math.Max(inside, room.Min) : Math.Min(Math.Max(inside, room.Min), room.Preferred);
            Put(child, axis, Before(axis) + ((inside - size) * Align.Part(axis)), size);
        }
    }

    private void PlaceAlong(int axis)
    {
        var children = Children();
        if (children.Count == 0)
        {
            return;
        }

        var (min, preferred, flexible) = (0f, 0f, 0f);
        foreach (var child in children)
        {
            var room = child.Layout[axis];
            (min, preferred, flexible) = (min + room.Min, preferred + room.Preferred, flexible + room.Flexible);
        }

        var inside = Inside(axis) - (Spacing * (children.Count - 1));
        // When space is short, interpolate between the minimum and preferred sizes.
        var shrink = inside < preferred && preferred > min ? Math.Clamp((inside - min) / (preferred - min), 0, 1) : 1;
        var left = Math.Max(0, inside - preferred);
        var place = Before(axis) + (flexible > 0 ? 0 : left * Align.Part(axis));
        for (var index = 0; index < children.Count; index++)
        {
            var child = children[IsReversed ? children.Count - 1 - index : index];
            var room = child.Layout[axis];
            var size = room.Min + ((room.Preferred - room.Min) * shrink) + (flexible > 0 ? left * room.Flexible / flexible : 0);
            Put(child, axis, place, size);
            place += size + Spacing;
        }
    }
}

public sealed class Row : LineGroup
{
    public Row()
        : base(0) => Align = Align.Middle;
}


public sealed class Column() : LineGroup(1);

/// <summary>Children on top of each other, each as large as the group; the largest decides.</summary>
public sealed class Stack : LayoutGroup
{
    public override Room Measure(int axis)
    {
        var (min, preferred) = (0f, 0f);
        foreach (var child in Children())
        {
            (min, preferred) = (Math.Max(min, child.Layout[axis].Min), Math.Max(preferred, child.Layout[axis].Preferred));
        }

        return new Room(min + Around(axis), preferred + Around(axis));
    }

    internal override void Place(int axis) => Children().ForEach(child => Put(child, axis, Before(axis), Inside(axis)));
}

/// <summary>Children of one size, line after line.</summary>
public sealed class Grid : LayoutGroup
{
    public Vector2 Cell { get; set => Set(ref field, value); } = new(100, 100);

    /// <summary>The most columns; 0 fits as many columns as possible.</summary>
    public int Columns { get; set => Set(ref field, value); }

    /// <summary>The spacing between rows, if it differs from the spacing between columns.</summary>
    public float? LineSpacing { get; set => Set(ref field, value); }

    private float Between(int axis) => axis == 0 ? Spacing : LineSpacing ?? Spacing;

    public override Room Measure(int axis)
    {
        var count = Children().Count;
        if (axis == 0)
        {
            var most = Extent(0, Math.Clamp(count, 1, Columns > 0 ? Columns : int.MaxValue));
            return new Room(Columns > 0 ? most : Extent(0, 1), most);
        }

        var height = Extent(1, (count + PerLine - 1) / PerLine);
        return new Room(height, height);
    }

    internal override void Place(int axis)
    {
        var children = Children();
        var size = axis == 0 ? Cell.X : Cell.Y;
        for (var index = 0; index < children.Count; index++)
        {
            // A last line that is not full is aligned by itself.
            var first = index - (index % PerLine);
            var (place, count) = axis == 0
                ? (index - first, Math.Min(PerLine, children.Count - first))
                : (index / PerLine, (children.Count + PerLine - 1) / PerLine);
            var start = Before(axis) + ((Inside(axis) - Extent(axis, count) + Around(axis)) * Align.Part(axis));
            Put(children[index], axis, start + (place * (size + Between(axis))), size);
        }
    }

    private int PerLine => Columns > 0 ? Columns : Math.Max(1, (int)((Inside(0) + Spacing + 0.01f) / (Cell.X + Spacing)));

    private float Extent(int axis, int count) => Around(axis) + (count * (axis == 0 ? Cell.X : Cell.Y)) + (Math.Max(0, count - 1) * Between(axis));
}
