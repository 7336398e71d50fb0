using System.Numerics;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>The space a rectangle requests along one axis. Leftover space goes to flexible rectangles.</summary>
public readonly record struct Room(float Min, float Preferred, float Flexible = 0);

/// <summary>A component that knows how much space its rectangle needs.</summary>
public interface ILayoutSource
{
    /// <summary>Widths are already final when heights are measured.</summary>
    Room Measure(int axis);
}

internal struct LayoutState
{
    public Room Wide;
    public Room Tall;

    public readonly Room this[int axis] => axis == 0 ? Wide : Tall;
}

/// <summary>Explicit layout sizes for a rectangle. They override the sizes measured from its content.</summary>
public sealed class LayoutElement : Component
{
    public float? MinWidth { get; set => Set(ref field, value); }

    public float? MinHeight { get; set => Set(ref field, value); }

    public float? PreferredWidth { get; set => Set(ref field, value); }

    public float? PreferredHeight { get; set => Set(ref field, value); }

    public float? MaxWidth { get; set => Set(ref field, value); }

    public float? FlexibleWidth { get; set => Set(ref field, value); }

    public float? FlexibleHeight { get; set => Set(ref field, value); }

    /// <summary>Excludes the rectangle from its parent's layout group.</summary>
    public bool IgnoresLayout { get; set => Set(ref field, value); }

    internal bool HasSize(int axis) => (axis == 0 ? PreferredWidth : PreferredHeight) != null;

    internal Room Apply(int axis, Room room)
    {
        var (min, preferred, flexible) = axis == 0 ? (MinWidth, PreferredWidth, FlexibleWidth) : (MinHeight, PreferredHeight, FlexibleHeight);
        var least = min ?? Math.Min(room.Min, preferred ?? float.MaxValue);
        var most = axis == 0 ? MaxWidth ?? float.MaxValue : float.MaxValue;
        return new Room(Math.Min(least, most), Math.Max(least, Math.Min(preferred ?? room.Preferred, most)), flexible ?? room.Flexible);
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        if (Object != null)
        {
            UiCanvas.MarkLayout(Transform as RectTransform);
        }
    }
}

/// <summary>Sizes a rectangle to fit its content. Inside a layout group, the group decides.</summary>
public sealed class SizeFitter : Component
{
    public bool FitsWidth { get; set; } = true;

    public bool FitsHeight { get; set; } = true;

    internal bool Fits(int axis) => axis == 0 ? FitsWidth : FitsHeight;
}

/// <summary>Measures from the leaves up and places from the root down, first widths, then heights: a text's height follows from its width.</summary>
internal static class Layout
{
    [ThreadStatic]
    private static bool _isPlacing;

    /// <summary>Size changes made by the layout pass itself must not trigger another pass.</summary>
    public static bool IsPlacing => _isPlacing;

    public static void Rebuild(RectTransform root)
    {
        var outer = _isPlacing;
        _isPlacing = true;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(root, axis);
                Place(root, axis, isDriven: false);
            }
        }
        finally
        {
            _isPlacing = outer;
        }
    }

    private static void Measure(RectTransform rect, int axis)
    {
        foreach (var child in rect.Object.Children)
        {
            if (child is { IsActive: true, Transform: RectTransform inner })
            {
                Measure(inner, axis);
            }
        }

        Room? wanted = null;
        LayoutElement? element = null;
        foreach (var component in rect.Object.Components)
        {
            if (component is ILayoutSource source && component.IsEnabled)
            {
                var room = source.Measure(axis);
                wanted = wanted is { } other
                    ? new Room(Math.Max(other.Min, room.Min), Math.Max(other.Preferred, room.Preferred), Math.Max(other.Flexible, room.Flexible))
                    : room;
            }

            element ??= component as LayoutElement;
        }

        // A rectangle that requests no size keeps its current one.
        var result = wanted ?? new Room(0, axis == 0 ? rect.Width : rect.Height);
        result = element?.Apply(axis, result) ?? result;
        if (axis == 0)
        {
            rect.Layout.Wide = result;
        }
        else
        {
            rect.Layout.Tall = result;
        }
    }

    private static void Place(RectTransform rect, int axis, bool isDriven)
    {
        LayoutGroup? group = null;
        foreach (var component in rect.Object.Components)
        {
            if (component is SizeFitter { IsEnabled: true } fitter && !isDriven && fitter.Fits(axis))
            {
                rect.Size = Along(axis, rect.Layout[axis].Preferred, rect.Size);
            }

            group ??= component as LayoutGroup;
        }

        if (group is { IsEnabled: true })
        {
            group.Place(axis);
        }

        foreach (var child in rect.Object.Children)
        {
            if (child is { IsActive: true, Transform: RectTransform inner })
            {
                Place(inner, axis, group is { IsEnabled: true } && IsPlaced(child));
            }
        }
    }

    public static bool IsPlaced(SceneObject child) =>
        child is { IsActive: true, Transform: RectTransform } && child.Get<LayoutElement>() is not { IgnoresLayout: true };

    public static Vector2 Along(int axis, float value, Vector2 other) => axis == 0 ? new Vector2(value, other.Y) : new Vector2(other.X, value);
}
