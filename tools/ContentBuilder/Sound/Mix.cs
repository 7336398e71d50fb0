/*
 * Holds the left and right samples of one sound in two arrays of equal size, of which only the
 * first Length samples count. Sounds are added first, through Grow and Append; then Wrap or Trim
 * sets the final length. Both leave old samples in the arrays past the new end, so they belong
 * after everything that grows the mix.
 */
namespace ContentBuilder.Sound;

/// <summary>A stereo buffer that grows as needed.</summary>
internal sealed class Mix
{
    public const int Rate = 48000;

    private float[] _left = new float[Rate];
    private float[] _right = new float[Rate];

    public int Length { get; private set; }

    /// <summary>
    /// Take the span again after Grow, which may have replaced the array.
    /// </summary>
    public Span<float> Left => _left.AsSpan(0, Length);

    public Span<float> Right => _right.AsSpan(0, Length);

    /// <summary>
    /// Never shortens the mix. Doubling keeps repeated small growth cheap: 50000 samples give
    /// arrays of 96000.
    /// </summary>
    public void Grow(int length)
    {
        if (length > _left.Length)
        {
            var size = Math.Max(length, _left.Length * 2);
            Array.Resize(ref _left, size);
            Array.Resize(ref _right, size);
        }

        Length = Math.Max(Length, length);
    }

    /// <param name="heard">Pairs of samples, left and right.</param>
    public void Append(ReadOnlySpan<float> heard)
    {
        var start = Length;
        Grow(start + (heard.Length / 2));
        for (var index = 0; index < heard.Length / 2; index++)
        {
            (_left[start + index], _right[start + index]) = (heard[index * 2], heard[(index * 2) + 1]);
        }
    }

    /// <summary>Mixes the tail of a loop into its beginning, so the seam is inaudible.</summary>
    public void Wrap(int length)
    {
        Grow(length);
        for (var index = length; index < Length; index++)
        {
            // With a length of 100, samples 130 and 230 both land on 30.
            _left[index % length] += _left[index];
            _right[index % length] += _right[index];
        }

        Length = length;
    }

    /// <summary>Ends the sound where it stays below a thousandth of its peak, or at its longest length.</summary>
    public void Trim(double longestSeconds)
    {
        // Peak scans the whole mix at each read, so it is read once, before the loop.
        var quiet = Peak * 0.001f;
        var last = Length - 1;
        while (last > 0 && MathF.Abs(_left[last]) < quiet && MathF.Abs(_right[last]) < quiet)
        {
            last--;
        }

        if (longestSeconds > 0)
        {
            last = Math.Min(last, (int)(longestSeconds * Rate) - 1);
        }

        Length = last + 1;
        // The fade lasts 6000 samples (125 ms) under a limit and 480 (10 ms) otherwise, but at
        // most a quarter of the sound.
        var fade = Math.Min(Length / 4, Rate / (longestSeconds > 0 ? 8 : 100));
        for (var index = 0; index < fade; index++)
        {
            var level = MathF.Pow(index / (float)fade, 1.5f);
            _left[last - index] *= level;
            _right[last - index] *= level;
        }
    }

    public float Peak
    {
        get
        {
            var peak = 0f;
            for (var index = 0; index < Length; index++)
            {
                peak = Math.Max(peak, Math.Max(MathF.Abs(_left[index]), MathF.Abs(_right[index])));
            }

            return peak;
        }
    }
}
