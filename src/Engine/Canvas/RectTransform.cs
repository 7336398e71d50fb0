using System.Numerics;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>
/// A rectangle on a canvas. Its anchors are fractions of the parent, counted from the lower left corner; the pivot is the point of the
/// rectangle that is placed, turned about and scaled.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    private Vector2 _anchorMin = Middle;
    private Vector2 _anchorMax = Middle;
    private Vector2 _pivot = Middle;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100, 100);
    private float _depth;
    private Vector2 _size;
    private bool _isSizeStale = true;

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition != value)
            {
                _anchoredPosition = value;
                MarkMoved();
            }
        }
    }

    /// <summary>The size beyond that of the anchors' rectangle; the whole size where the anchors are one point.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - (_sizeDelta * _pivot);
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + (_sizeDelta * (Vector2.One - _pivot));
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    public Vector2 Size
    {
        get
        {
            if (_isSizeStale)
            {
                _size = (ParentSize * (_anchorMax - _anchorMin)) + _sizeDelta;
                _isSizeStale = false;
            }

            return _size;
        }

        // The anchors are unchanged, so the size keeps following the parent.
        set => SizeDelta = value - (ParentSize * (_anchorMax - _anchorMin));
    }

    public float Width
    {
        get => Size.X;
        set => Size = new Vector2(value, Size.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new Vector2(Size.X, value);
    }

    /// <summary>Around the pivot.</summary>
    public Box Box => new(Size * -_pivot, Size);

    public RectTransform? ParentRect => Parent as RectTransform;

    public override Vector3 LocalPosition
    {
        get => new(Anchor + _anchoredPosition, _depth);
        set
        {
            _depth = value.Z;
            AnchoredPosition = new Vector2(value.X, value.Y) - Anchor;
            MarkMoved();
        }
    }

    internal LayoutState Layout;

    private Vector2 ParentSize => ParentRect?.Size ?? default;

    // The point between the anchors that the pivot is placed from, around the parent's pivot.
    private Vector2 Anchor => ParentRect is { } parent
        ? parent.Size * (_anchorMin + ((_anchorMax - _anchorMin) * _pivot) - parent._pivot)
        : default;

    /// <summary>Lies within the parent, this far from its edges.</summary>
    public void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SizeDelta = -new Vector2(left + right, top + bottom);
        AnchoredPosition = new Vector2(left, bottom) + (SizeDelta * _pivot);
    }

    /// <summary>Puts the lower left corner at a place counted from the parent's lower left corner.</summary>
    internal void Place(Vector2 corner, Vector2 size)
    {
        AnchorMin = AnchorMax = Vector2.Zero;
        SizeDelta = size;
        AnchoredPosition = corner + (size * _pivot);
    }

    /// <summary>Whether a point of the world lies on the rectangle, or at most <paramref name="beyond"/> its edges.</summary>
    public bool Contains(Vector2 worldPoint, Edges beyond = default)
    {
        var local = ToLocal(new Vector3(worldPoint, Position.Z));
        var area = new Box(Box.Min - new Vector2(beyond.Left, beyond.Bottom), Box.Size + new Vector2(beyond.Left + beyond.Right, beyond.Bottom + beyond.Top));
        return area.Contains(new Vector2(local.X, local.Y));
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field != value)
        {
            field = value;
            MarkMoved();
            MarkResized();
            UiCanvas.MarkLayout(this);
        }
    }

    protected internal override void OnRearranged()
    {
        MarkResized();
        UiCanvas.MarkLayout(this);
    }

    // Descendants of a dirty rectangle are already dirty, as with positions.
    internal void MarkResized()
    {
        if (_isSizeStale)
        {
            return;
        }

        _isSizeStale = true;
        foreach (var child in Object.Children)
        {
            (child.Transform as RectTransform)?.MarkResized();
        }
    }
}

/// <summary>A rectangle whose y grows upwards.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Size)
{
    public Vector2 Max => Min + Size;

    public Vector2 Center => Min + (Size / 2);

    public bool Contains(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X < Max.X && point.Y < Max.Y;
}
