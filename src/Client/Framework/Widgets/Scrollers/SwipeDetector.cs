using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Reports drags as swipes. A long enough swipe, or one notch of the wheel, is a step.</summary>
public sealed class SwipeDetector : Component, IBeginDrag, IEndDrag, IWheel
{
    /// <summary>Pixels that a swipe must exceed to be a step.</summary>
    private readonly float _deltaStep = 40;
    private readonly bool _horisontalStep = false;
    private double _startSeconds;
    private float _notches;

    /// <summary>The points are pixels of the screen.</summary>
    public delegate void Swipe(Vector2 start, Vector2 end, float seconds, bool isHorizontal);

    public event Swipe? OnSwipe;

    /// <summary>True for a step upwards or to the right.</summary>
    public event Action<bool>? OnSwipeStep;

    /// <summary>Lets a template make a step with a button.</summary>
    public void Step(bool isPositive) => OnSwipeStep?.Invoke(isPositive);

    public void OnBeginDrag(PointerData pointer) => _startSeconds = Object.Loop.Time.Seconds;

    public void OnEndDrag(PointerData pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        var isHorizontal = MathF.Abs(way.X) > MathF.Abs(way.Y);
        OnSwipe?.Invoke(pointer.PressPosition, pointer.Position, (float)(Object.Loop.Time.Seconds - _startSeconds), isHorizontal);
        var travel = isHorizontal ? way.X : -way.Y;
        if (isHorizontal == _horisontalStep && MathF.Abs(travel) > _deltaStep)
        {
            Step(travel > 0);
        }
    }

    public bool OnWheel(Vector2 notches)
    {
        // A touchpad sends fractions of a notch.
        _notches += notches.Y - notches.X;
        if (MathF.Abs(_notches) >= 1)
        {
            var isPositive = _notches > 0;
            _notches = 0;
            Step(isPositive);
        }

        return true;
    }
}
