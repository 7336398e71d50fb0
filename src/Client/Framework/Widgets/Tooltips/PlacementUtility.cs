using System.Numerics;
using Engine.Canvas;

namespace Client.Framework.Widgets;

/// <summary>The position of a bubble: beside its anchor, or extending from the anchor's centre.</summary>
public enum Place
{
    Top = 0,
    Right = 1,
    Bottom = 2,
    Left = 3,
    CenterBelow = 4,
    CenterAbove = 5,
    CenterLeft = 6,
    CenterRight = 7,

    /// <summary>Below the anchor if there is room, else above.</summary>
    Auto = 8,
}

/// <param name="Mirrored">The caller has already chosen the side: no overflow test.</param>
public readonly record struct UpdatePlacementData(Vector2 Offset, Place Place, bool Mirrored = false, float MinRequiredVerticalSpace = 0);

/// <summary>Places a floating rectangle next to an anchor. Positions are canvas units from the canvas's lower left corner.</summary>
public static class PlacementUtility
{
    public static Vector2 GetPosition(RectTransform transform, UiCanvas rootCanvas) => GetBox(transform, rootCanvas).Min;

    /// <summary>The box that a rectangle covers on a canvas, with its scale applied.</summary>
    public static Box GetBox(RectTransform transform, UiCanvas rootCanvas)
    {
        var (one, other) = (OnCanvas(transform.Box.Min), OnCanvas(transform.Box.Max));
        return new Box(Vector2.Min(one, other), Vector2.Abs(other - one));

        Vector2 OnCanvas(Vector2 point) => UiCanvas.ToLocal(rootCanvas.Rect, UiCanvas.ToScreen(transform, point)) - rootCanvas.Rect.Box.Min;
    }

    public static Place GetNormalizePlace(Place sourcePlace, RectTransform pivot, UiCanvas canvas, float minRequiredVerticalSpace)
    {
        if (sourcePlace != Place.Auto)
        {
            return sourcePlace;
        }

        return GetPosition(pivot, canvas).Y >= minRequiredVerticalSpace ? Place.Bottom : Place.Top;
    }

    public static Place GetTailPlace(Place place) => place switch
    {
        Place.CenterBelow => Place.Bottom,
        Place.CenterAbove => Place.Top,
        Place.CenterLeft => Place.Left,
        Place.CenterRight => Place.Right,
        _ => place,
    };

    public static Place GetMirror(Place place) => place switch
    {
        Place.Top => Place.Bottom,
        Place.Bottom => Place.Top,
        Place.Right => Place.Left,
        Place.Left => Place.Right,
        Place.CenterBelow => Place.CenterAbove,
        Place.CenterAbove => Place.CenterBelow,
        Place.CenterLeft => Place.CenterRight,
        Place.CenterRight => Place.CenterLeft,
        _ => place,
    };

    /// <summary>The pivot of a floating rectangle at a place.</summary>
    public static Vector2 GetPivot(Place place) => place switch
    {
        Place.Top => new Vector2(0.5f, 0),
        Place.Right => new Vector2(0, 0.5f),
        Place.Bottom => new Vector2(0.5f, 1),
        Place.Left => new Vector2(1, 0.5f),
        _ => new Vector2(0.5f),
    };

    /// <summary>Places the rectangle. If it does not fit on its side and the opposite side has more room, it goes there instead.</summary>
    /// <param name="updatePlace">Gets the opposite place when the rectangle was moved there.</param>
    /// <param name="clearance">Room that is needed beyond the rectangle, such as that of its tail.</param>
    public static void SetPosition(
        RectTransform tooltipTransform, RectTransform pivot, UiCanvas? container, UpdatePlacementData data, Action<Place>? updatePlace, float clearance = 0)
    {
        if (container == null)
        {
            return;
        }

        var anchor = GetBox(pivot, container);
        var place = GetNormalizePlace(data.Place, pivot, container, data.MinRequiredVerticalSpace);
        var offset = data.Place == Place.Auto && place == Place.Top ? data.Offset with { Y = -data.Offset.Y } : data.Offset;
        var spare = Put(place, offset);
        if (data.Mirrored || spare >= clearance)
        {
            return;
        }

        var mirror = GetMirror(place);
        if (Put(mirror, offset - (2 * offset * Vector2.Abs(DirectionOf(place)))) > spare)
        {
            updatePlace?.Invoke(mirror);
        }
        else
        {
            Put(place, offset);
        }

        // Returns the room that is left between the rectangle and the edge of the container.
        float Put(Place side, Vector2 shift)
        {
            var point = anchor.Min + (anchor.Size * (Vector2.One - GetPivot(side))) + shift;
            tooltipTransform.AnchorMin = tooltipTransform.AnchorMax = Vector2.Zero;
            tooltipTransform.Pivot = GetPivot(GetTailPlace(side));
            tooltipTransform.AnchoredPosition = point;
            var direction = DirectionOf(side);
            var room = direction.X + direction.Y > 0 ? container.Rect.Size - point : point;
            return Vector2.Dot(room - tooltipTransform.Size, Vector2.Abs(direction));
        }
    }

    /// <summary>Makes room for the tail, pushes the rectangle inside the container and shifts the tail so that it still points at the anchor.</summary>
    /// <param name="margin">The distance to keep from the container's edges.</param>
    public static void CorrectPosition(RectTransform tooltipTransform, UiCanvas container, Place place, RectTransform? tail, float margin = 0)
    {
        var direction = DirectionOf(place);
        if (tail != null && place == GetTailPlace(place))
        {
            // The tails are one picture, turned: its height is always the way from the bubble to the tip.
            tooltipTransform.AnchoredPosition += direction * tail.Height;
        }

        var corner = tooltipTransform.AnchoredPosition + tooltipTransform.Box.Min;
        var inside = Vector2.Max(new Vector2(margin), Vector2.Min(corner, container.Rect.Size - tooltipTransform.Size - new Vector2(margin)));
        tooltipTransform.AnchoredPosition += inside - corner;
        tail?.AnchoredPosition -= (inside - corner) * (Vector2.One - Vector2.Abs(direction));
    }

    private static Vector2 DirectionOf(Place place) => Vector2.One - (2 * GetPivot(GetTailPlace(place)));
}
