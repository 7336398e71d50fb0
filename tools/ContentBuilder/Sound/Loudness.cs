namespace ContentBuilder.Sound;

/// <summary>Measures loudness as ITU-R BS.1770 does, and normalises each sound to the target for its kind.</summary>
internal static class Loudness
{
    // LUFS. Music and ambience: the mean of the whole piece; all others: their loudest 400 ms.
    private static readonly Dictionary<string, double> Targets = new()
    {
        ["ui"] = -30,
        ["step"] = -36,
        ["effect"] = -22,
        ["reward"] = -23,
        ["jingle"] = -20,
        ["music"] = -24,
        ["ambience"] = -34,
    };

    public static void Level(Mix mix, Recipe recipe)
    {
        if (!Targets.TryGetValue(recipe.Kind, out var target))
        {
            throw new FormatException($"unknown kind '{recipe.Kind}'; there are {string.Join(", ", Targets.Keys)}");
        }

        RemoveRumble(mix.Left, recipe.Loop);
        RemoveRumble(mix.Right, recipe.Loop);
        // Limiting the peaks makes a sound slightly quieter; the second pass compensates.
        for (var round = 0; round < 2; round++)
        {
            var gain = (float)Math.Pow(10, (target + recipe.Gain - Measure(mix, recipe.Kind is "music" or "ambience")) / 20);
            Press(mix.Left, gain);
            Press(mix.Right, gain);
        }
    }

    public static double Measure(Mix mix, bool isMean)
    {
        const int Hop = Mix.Rate / 10;
        var power = new double[(mix.Length / Hop) + 5];
        AddPower(mix.Left, power, Hop);
        AddPower(mix.Right, power, Hop);

        // Windows of 400 ms, one every 100 ms.
        var windows = new double[power.Length];
        for (var index = 0; index < power.Length; index++)
        {
            windows[index] = power[Math.Max(0, index - 3)..(index + 1)].Sum() / 4;
        }

        if (!isMean)
        {
            return Decibels(windows.Max());
        }

        var heard = windows.Where(window => Decibels(window) > -70).ToList();
        var gate = Decibels(heard.DefaultIfEmpty().Average()) - 10;
        return Decibels(heard.Where(window => Decibels(window) > gate).DefaultIfEmpty().Average());
    }

    private static double Decibels(double power) => -0.691 + (10 * Math.Log10(power + 1e-12));

    // Two filters that model human hearing; the standard gives their coefficients for 48 kHz.
    private static void AddPower(ReadOnlySpan<float> side, double[] power, int hop)
    {
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0, z1 = 0, z2 = 0;
        for (var index = 0; index < side.Length; index++)
        {
            double x = side[index];
            var y = (1.53512485958697 * x) - (2.69169618940638 * x1) + (1.19839281085285 * x2) + (1.69065929318241 * y1) - (0.73248077421585 * y2);
            var z = y - (2 * y1) + y2 + (1.99004745483398 * z1) - (0.99007225036621 * z2);
            (x2, x1, y2, y1, z2, z1) = (x1, x, y1, y, z1, z);
            power[index / hop] += z * z / hop;
        }
    }

    // Removes frequencies below 30 Hz. A loop is filtered in two passes, so it stays seamless.
    private static void RemoveRumble(Span<float> side, bool isLoop)
    {
        const double Part = 2 * Math.PI * 25 / Mix.Rate;
        var low = 0.0;
        for (var round = isLoop ? 0 : 1; round < 2; round++)
        {
            foreach (ref var sample in side)
            {
                low += Part * (sample - low);
                sample -= round == 1 ? (float)low : 0;
            }
        }
    }

    // Soft-limits peaks above a third to stay under a half, leaving headroom for several sounds.
    private static void Press(Span<float> side, float gain)
    {
        const float Knee = 0.3f, Top = 0.5f;
        foreach (ref var sample in side)
        {
            sample *= gain;
            var size = MathF.Abs(sample);
            if (size > Knee)
            {
                sample = MathF.Sign(sample) * (Knee + ((Top - Knee) * MathF.Tanh((size - Knee) / (Top - Knee))));
            }
        }
    }
}
