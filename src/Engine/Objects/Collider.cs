using System.Numerics;
using Engine.Canvas;

namespace Engine.Objects;

/// <summary>A trigger area that detects other colliders and the pointer; it does not block movement.</summary>
public abstract class Collider : Component
{
    private Vector2[] _corners = [];
    private Vector2 _min;
    private Vector2 _max;

    /// <summary>The box around it in the world.</summary>
    public Box Bounds
    {
        get
        {
            Settle();
            return new Box(_min, _max - _min);
        }
    }

    /// <summary>Its corners around the object, one after another.</summary>
    protected abstract ReadOnlySpan<Vector2> Shape { get; }

    /// <summary>Whether a point of the world lies inside.</summary>
    public bool Contains(Vector2 point)
    {
        Settle();
        return Contains(_corners, point);
    }

    /// <summary>Tests for overlap using both colliders' last computed world positions.</summary>
    internal bool Touches(Collider other) =>
        _min.X <= other._max.X && _min.Y <= other._max.Y && other._min.X <= _max.X && other._min.Y <= _max.Y
        && (Cross(_corners, other._corners) || Contains(_corners, other._corners[0]) || Contains(other._corners, _corners[0]));

    /// <summary>Updates its world position.</summary>
    internal void Settle()
    {
        var shape = Shape;
        if (_corners.Length != shape.Length)
        {
            _corners = new Vector2[shape.Length];
        }

        var world = Transform.WorldMatrix;
        (_min, _max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        for (var index = 0; index < shape.Length; index++)
        {
            var corner = Vector3.Transform(new Vector3(shape[index], 0), world);
            _corners[index] = new Vector2(corner.X, corner.Y);
            (_min, _max) = (Vector2.Min(_min, _corners[index]), Vector2.Max(_max, _corners[index]));
        }
    }

    protected internal override void OnEnabled() => Object.Loop.Contacts.Add(this);

    protected internal override void OnDisabled() => Object.Loop.Contacts.Remove(this);

    // A point is inside when a line from it to the right leaves the shape an odd number of times.
    private static bool Contains(Vector2[] corners, Vector2 point)
    {
        var isInside = false;
        var last = corners[^1];
        foreach (var next in corners)
        {
            if (next.Y > point.Y != last.Y > point.Y && point.X < next.X + ((last.X - next.X) * (point.Y - next.Y) / (last.Y - next.Y)))
            {
                isInside = !isInside;
            }

            last = next;
        }

        return isInside;
    }

    private static bool Cross(Vector2[] one, Vector2[] other)
    {
        var last = one[^1];
        foreach (var next in one)
        {
            var otherLast = other[^1];
            foreach (var otherNext in other)
            {
                if (Cross(last, next, otherLast, otherNext))
                {
                    return true;
                }

                otherLast = otherNext;
            }

            last = next;
        }

        return false;
    }

    private static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Side(a, b, c) * Side(a, b, d) <= 0 && Side(c, d, a) * Side(c, d, b) <= 0 && (Side(a, b, c) != 0 || Side(a, b, d) != 0);

    private static float Side(Vector2 from, Vector2 to, Vector2 point) => ((to.X - from.X) * (point.Y - from.Y)) - ((to.Y - from.Y) * (point.X - from.X));
}

public sealed class BoxCollider : Collider
{
    private readonly Vector2[] _shape = new Vector2[4];

    /// <summary>The place of its centre, from the object.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Size { get; set; } = new(100, 100);

    protected override ReadOnlySpan<Vector2> Shape
    {
        get
        {
            var half = Size / 2;
            _shape[0] = Offset - half;
            _shape[1] = Offset + new Vector2(half.X, -half.Y);
            _shape[2] = Offset + half;
            _shape[3] = Offset + new Vector2(-half.X, half.Y);
            return _shape;
        }
    }
}
