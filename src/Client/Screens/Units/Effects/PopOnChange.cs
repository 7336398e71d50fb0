/*
 * Compares the label's text in each late update and scales the object along half a sine wave after
 * a change; the first text seen after enabling only sets the reference.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>Lets its object swell briefly whenever the text of a label changes.</summary>
public sealed class PopOnChange : Component
{
    private const float PopSeconds = 0.2f;
    private const float Swell = 0.18f;

    private readonly TextLabel _watched = null!;
    private string? _shown;
    private float _secondsLeft;

    protected override void OnEnabled() => _shown = null;

    protected override void OnLateUpdate()
    {
        // Taken before the countdown, so that the frame that reaches zero still writes scale 1.
        // With 0.1 seconds left the scale peaks at 1.18.
        var wasPopping = _secondsLeft > 0;
        _secondsLeft = _shown != null && _shown != _watched.Text ? PopSeconds : Math.Max(0, _secondsLeft - Object.Loop.Time.RealDelta);
        _shown = _watched.Text;
        if (wasPopping)
        {
            var scale = 1 + (Swell * MathF.Sin(MathF.PI * _secondsLeft / PopSeconds));
            Transform.LocalScale = new Vector3(scale, scale, 1);
        }
    }
}
