namespace Engine.Loop;

/// <summary>The time of the current frame, in seconds: scaled for the game, real for clocks.</summary>
public sealed class GameTime
{
    private float _scale = 1;

    /// <summary>The time scale: 0 is paused, 3 is the fastest.</summary>
    public float Scale
    {
        get => _scale;
        set => _scale = Math.Clamp(value, 0, 3);
    }

    /// <summary>Scaled; inside a physics step the length of that step.</summary>
    public float Delta { get; internal set; }

    public double Seconds { get; private set; }

    public float RealDelta { get; private set; }

    public double RealSeconds { get; private set; }

    public long Frame { get; private set; }

    /// <summary>The fixed length of a physics step.</summary>
    public float PhysicsStep { get; set; } = 0.02f;

    /// <summary>Frame time is clamped to this, so nothing jumps after a stall.</summary>
    public double LongestFrame { get; set; } = double.PositiveInfinity;

    internal bool IsPaused { get; set; }

    internal void Advance(double realSeconds)
    {
        var scaled = IsPaused ? 0 : Math.Min(realSeconds, LongestFrame) * Scale;
        (Delta, RealDelta) = ((float)scaled, (float)realSeconds);
        Seconds += scaled;
        RealSeconds += realSeconds;
        Frame++;
    }
}
