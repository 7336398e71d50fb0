namespace Engine.Animation;

/// <summary>A value that follows smooth curves through its keys, each with its own slope.</summary>
public sealed class Curve(params IReadOnlyList<CurveKey> keys)
{
    private readonly CurveKey[] _keys = [.. keys.OrderBy(key => key.Time)];

    /// <summary>Parses "0:0 0.5:2 1:1". A key may give a non-zero slope after a second colon.</summary>
    public static Curve Parse(string text, IFormatProvider? format) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word =>
    {
        var numbers = word.Split(':').Select(number => float.Parse(number, format)).ToArray();
        return numbers.Length is 2 or 3
            ? new CurveKey(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(2))
            : throw new FormatException($"'{word}' is not time:value");
    })]);

    /// <summary>The value is constant before the first key and after the last.</summary>
    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
        {
            return 0;
        }

        if (time <= _keys[0].Time)
        {
            return _keys[0].Value;
        }

        for (var next = 1; next < _keys.Length; next++)
        {
            if (time < _keys[next].Time)
            {
                return Between(_keys[next - 1], _keys[next], time);
            }
        }

        return _keys[^1].Value;
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        // An infinite slope means a step.
        if (!float.IsFinite(from.SlopeOut) || !float.IsFinite(to.SlopeIn))
        {
            return from.Value;
        }

        var u = (time - from.Time) / span;
        var (u2, u3) = (u * u, u * u * u);
        return (((2 * u3) - (3 * u2) + 1) * from.Value)
            + ((u3 - (2 * u2) + u) * span * from.SlopeOut)
            + (((-2 * u3) + (3 * u2)) * to.Value)
            + ((u3 - u2) * span * to.SlopeIn);
    }
}

/// <param name="SlopeIn">The incoming slope, in value per second.</param>
/// <param name="SlopeOut">The outgoing slope.</param>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn, float SlopeOut);
