namespace Engine.Animation;

/// <summary>The interpolation from the previous key to this one.</summary>
public enum Ease
{
    Smooth,
    Line,
    In,
    Out,
    Over,
    Hold,
}

public readonly record struct Keyframe(float Time, float Value, Ease Ease = Ease.Smooth);

/// <summary>One value of one part over the time of a clip.</summary>
public sealed class Track(IReadOnlyList<Keyframe> keys)
{
    private readonly Keyframe[] _keys = [.. keys];

    /// <param name="time">Seconds from the start, within the clip.</param>
    /// <param name="rest">The value of the drawn pose, from which a clip that plays once starts.</param>
    /// <param name="loopSeconds">Length of a looping clip, else 0.</param>
    public float At(float time, float rest, float loopSeconds)
    {
        var next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
        {
            next++;
        }

        var last = _keys[^1];
        if (next == _keys.Length)
        {
            return loopSeconds > last.Time ? Between(last, _keys[0] with { Time = _keys[0].Time + loopSeconds }, time) : last.Value;
        }

        if (next > 0)
        {
            return Between(_keys[next - 1], _keys[next], time);
        }

        return Between(loopSeconds > 0 ? last with { Time = last.Time - loopSeconds } : new Keyframe(0, rest), _keys[0], time);
    }

    private static float Between(Keyframe from, Keyframe to, float time)
    {
        if (to.Time <= from.Time)
        {
            return to.Value;
        }

        return from.Value + ((to.Value - from.Value) * Eased((time - from.Time) / (to.Time - from.Time), to.Ease));
    }

    public static float Eased(float part, Ease ease) => ease switch
    {
        Ease.Line => part,
        Ease.In => (0.6f * part * part * part) + (0.4f * part * part),
        Ease.Out => 1 - MathF.Pow(1 - part, 2.6f),
        Ease.Over => 1 + (2.7f * Cube(part - 1)) + (1.7f * (part - 1) * (part - 1)),
        Ease.Hold => part < 1 ? 0 : 1,
        _ => (1 - MathF.Cos(MathF.PI * part)) / 2,
    };

    private static float Cube(float x) => x * x * x;
}
