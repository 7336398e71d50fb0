/*
 * Adds reverberation to a mix in place. In one pass over the samples it reads the eight delay
 * lines, damps what they return, feeds it back crosswise with the smoothed dry input, and adds
 * differences of the lines to left and right.
 */
namespace ContentBuilder.Sound;

/// <summary>A small wooden room: eight delay lines that feed each other.</summary>
internal static class Room
{
    private static readonly int[] Sizes = [1031, 1327, 1523, 1871, 2053, 2311, 2539, 2803];

    /// <param name="amount">0.2 is a fifth of the dry sound, however long the room.</param>
    public static void Add(Mix mix, double amount, double seconds)
    {
        mix.Grow(mix.Length + (int)(seconds * Mix.Rate));
        amount *= 0.53 / Math.Sqrt(seconds);
        var lines = Sizes.Select(size => new double[size]).ToArray();
        // A sound passes a line seconds * Rate / size times within the given seconds; together
        // these passes multiply it by 0.001, which is -60 dB.
        var keep = Sizes.Select(size => Math.Pow(10, -3 * size / (seconds * Mix.Rate))).ToArray();
        Span<double> heard = stackalloc double[Sizes.Length];
        double inLeft = 0, inRight = 0;
        var left = mix.Left;
        var right = mix.Right;
        for (var index = 0; index < left.Length; index++)
        {
            inLeft += 0.5 * (left[index] - inLeft);
            inRight += 0.5 * (right[index] - inRight);
            var sum = 0.0;
            for (var line = 0; line < lines.Length; line++)
            {
                heard[line] += 0.45 * ((lines[line][index % Sizes[line]] * keep[line]) - heard[line]);
                sum += heard[line];
            }

            for (var line = 0; line < lines.Length; line++)
            {
                // With eight lines, taking a quarter of the sum from each keeps the total energy,
                // so only keep and the 0.45 smoothing make the room fade.
                lines[line][index % Sizes[line]] = heard[line] - (sum / 4) + ((line % 2 == 0 ? inLeft : inRight) * (line % 4 < 2 ? 1 : -1));
            }

            left[index] += (float)(amount * (heard[0] - heard[2] + heard[4] - heard[6]));
            right[index] += (float)(amount * (heard[1] - heard[3] + heard[5] - heard[7]));
        }
    }
}
