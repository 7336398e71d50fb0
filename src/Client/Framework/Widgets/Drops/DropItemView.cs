/*
 * Runs a coroutine that waits, moves the drop in a straight line towards a point of the root
 * canvas, and destroys the object.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A drop that flies to a point of the screen and destroys itself there.</summary>
public sealed class DropItemView : Component
{
    private const float CountShownPart = 0.75f;

    private readonly SceneObject? _countContainer = null;
    private readonly float _moveTime = 1;
    private readonly float _moveDelay = 1;

    /// <summary>From (0, 0) in the lower left corner of the screen to (1, 1).</summary>
    private readonly Vector2 _dropTargetViewportPoint = new(0.9f, 0.9f);

    public void MoveDrop() => Object.Loop.Start(Fly(), Object);

    private IEnumerator<Wait?> Fly()
    {
        if (_moveDelay > 0)
        {
            yield return Wait.Seconds(_moveDelay);
        }

        // Without a canvas above it, the drop skips the flight and is destroyed right after the
        // delay.
        var screen = Object.GetInParents<UiCanvas>()?.Root.Rect;
        var start = Transform.Position;
        for (var seconds = 0f; screen != null && seconds < _moveTime;)
        {
            seconds += Object.Loop.Time.Delta;
            // The amount disappears for the last quarter of the flight: after 0.75 s of a 1 s
            // move.
            _countContainer?.SetActive(seconds < CountShownPart * _moveTime);
            // Worked out each frame, so the target follows a resized canvas. A box from (0, 0)
            // with size 1000 x 500 gives (900, 450).
            var target = screen.ToWorld(new Vector3(screen.Box.Min + (screen.Size * _dropTargetViewportPoint), 0));
            Transform.Position = Vector3.Lerp(start, target, Math.Min(1, seconds / _moveTime));
            yield return Wait.NextFrame;
        }

        Object.Destroy();
    }
}
