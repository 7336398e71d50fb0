using static SDL.SDL3;

namespace Engine.Graphics;

/// <summary>Paces frames evenly, even without vsync, and reports each frame's duration.</summary>
internal sealed class FramePace
{
    private const double Second = 1e9;

    private readonly double _length;
    private readonly double _shortest;
    private double _due;
    private DateTime _date = DateTime.UtcNow;
    private double _told = SDL_GetTicksNS();

    /// <summary><paramref name="vsync"/> is the display's frame rate, or 0 without vsync.</summary>
    public FramePace(float vsync)
    {
        _length = Second / (vsync > 0 ? vsync : 60);
        // Some drivers report vsync but do not wait. A minimum just under one frame does not affect those that do.
        _shortest = vsync > 0 ? _length * 0.9 : _length;
    }

    /// <summary>Makes the next frame due at once.</summary>
    public void SkipWait() => _due = 0;

    /// <summary>Waits until the next frame is due and returns its length in seconds.</summary>
    public double NextFrame(bool isSlow)
    {
        var now = (double)SDL_GetTicksNS();
        if (_due > now)
        {
            SDL_DelayPrecise((ulong)(_due - now));
            now = SDL_GetTicksNS();
        }

        _due = Math.Max(_due, now - _shortest) + (isSlow ? Second / 10 : _shortest);

        // Frames appear at the display's even rate whatever the clock reads here, so motion follows that rate. The difference from the
        // clock is made up gradually.
        var passed = now - _told;
        if (Math.Abs(passed - _length) < _length / 2)
        {
            passed = _length + ((passed - _length) / 10);
        }

        _told += passed;
        return (passed / Second) + SecondsAsleep(passed / Second);
    }

    // The frame clock stops while the system sleeps; the wall clock does not.
    private double SecondsAsleep(double secondsAwake)
    {
        var last = _date;
        _date = DateTime.UtcNow;
        var missing = (_date - last).TotalSeconds - secondsAwake;
        return missing > 30 ? missing : 0;
    }
}
