/*
 * Adds up frame times and counts frames until half a second has passed, then writes the label and
 * starts again from zero.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Client.DevTools;

/// <summary>Shows the frames per second and the longest frame, twice a second.</summary>
public sealed class FrameRateCounter : Component
{
    private const float PeriodSeconds = 0.5f;

    private readonly TextLabel _label = null!;
    private float _seconds;
    private float _longest;
    private int _frames;

    protected override void OnUpdate()
    {
        var delta = Object.Loop.Time.RealDelta;
        _seconds += delta;
        _longest = Math.Max(_longest, delta);
        _frames++;
        if (_seconds >= PeriodSeconds)
        {
            // Divides by the time that really passed, as the last frame overshoots the period.
            // With 30 frames in 0.5 s and a longest frame of 0.025 s the label reads "60 fps, max
            // 25 ms".
            _label.Text = $"{_frames / _seconds:0} fps, max {_longest * 1000:0} ms";
            _seconds = _longest = _frames = 0;
        }
    }
}
