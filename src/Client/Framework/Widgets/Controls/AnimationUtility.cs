/*
 * Steps a rectangle from one anchored position to another, one step each frame, until the duration
 * has passed.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Canvas;
using Engine.Loop;

namespace Client.Framework.Widgets;

/// <summary>Coroutines that animate rectangles.</summary>
public static class AnimationUtility
{
    /// <summary>A coroutine that moves a rectangle's anchored position in game time.</summary>
    public static IEnumerator<Wait?> LerpMoveAnimation(RectTransform transform, Vector2 from, Vector2 to, float duration, Curve? easing = null)
    {
        var seconds = 0f;
        do
        {
            seconds += transform.Object.Loop.Time.Delta;
            // A duration of 0 gives 1, so the single pass lands on the target. A late frame can
            // overshoot, such as 0.55 / 0.5 = 1.1, hence the clamp.
            var part = duration > 0 ? seconds / duration : 1;
            transform.AnchoredPosition = Vector2.Lerp(from, to, Math.Clamp(easing?.Evaluate(part) ?? part, 0, 1));
            yield return Wait.NextFrame;
        }
        while (seconds < duration);
    }
}
