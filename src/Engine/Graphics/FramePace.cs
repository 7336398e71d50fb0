using static SDL.SDL3;

namespace Engine.Graphics;

/// <summary>Keeps frames at an even distance, also where the display does not, and tells how long each of them lasts.</summary>
internal sealed class FramePace
{
    private const double Second = 1e9;

    private readonly double _length;
    private readonly double _shortest;
    private double _due;
    private DateTime _date = DateTime.UtcNow;
    private double _told = SDL_GetTicksNS();

    /// <summary><paramref name="vsync"/> is the number of frames a second to which the display keeps, or 0.</summary>
    public FramePace(float vsync)
    {
        _length = Second / (vsync > 0 ? vsync : 60);
        // Some drivers only say that they wait. A little less than a frame does not disturb those that do.
        _shortest = vsync > 0 ? _length * 0.9 : _length;
    }

    /// <summary>Waits until the next frame is due and gives its length in seconds.</summary>
    public double NextFrame(bool isSlow)
    {
        var now = (double)SDL_GetTicksNS();
        if (_due > now)
        {
            SDL_DelayPrecise((ulong)(_due - now));
            now = SDL_GetTicksNS();
        }

        _due = Math.Max(_due, now - _shortest) + (isSlow ? Second / 10 : _shortest);

        // Pictures appear at the display's even pace, whatever the clock reads here, so motion follows that pace. What a frame leaves out
        // or adds comes back little by little.
        var passed = now - _told;
        if (Math.Abs(passed - _length) < _length / 2)
        {
            passed = _length + ((passed - _length) / 10);
        }

        _told += passed;
        return (passed / Second) + SecondsAsleep(passed / Second);
    }

    // The clock of frames stands while the system sleeps, the date does not.
    private double SecondsAsleep(double secondsAwake)
    {
        var last = _date;
        _date = DateTime.UtcNow;
        var missing = (_date - last).TotalSeconds - secondsAwake;
        return missing > 30 ? missing : 0;
    }
}
