/*
 * Play turns a note into one centred take or two detuned ones, and PlayOne renders each take
 * sample by sample. Source picks a generator by the instrument's type; what it returns is a
 * closure with its own phase, levels or delay line, so it must be called once per sample, in
 * order. PlayOne then adds the knock, runs the band and low filters, applies envelope and tremolo,
 * and adds the result to what the mix already holds. Pitch supplies the moving frequency to the
 * generators that have a tone. Randomness comes from the seed, so the same arguments give the same
 * samples.
 */
namespace ContentBuilder.Sound;

/// <summary>
/// Plays one note of one instrument into a mix. Each type's synthesis method is described at the top of <c>instruments.json</c>.
/// </summary>
internal static class Synth
{
    private const int Rate = Mix.Rate;
    private const int Turn = 8192;

    /// <summary>
    /// One entry more than a turn, so that Sin can interpolate from the last place, 8191, to 8192
    /// without wrapping.
    /// </summary>
    private static readonly float[] Sine = [.. Enumerable.Range(0, Turn + 1).Select(index => (float)Math.Sin(index * 2 * Math.PI / Turn))];

    /// <param name="heldSeconds">How long the note is held; null uses the instrument's default.</param>
    public static void Play(Mix mix, VoiceRecipe voice, double hertz, double at, double gainDecibels, double? heldSeconds, int seed)
    {
        // Decibels to a factor: 0 gives 1, -6 gives about 0.5, and 20 gives 10.
        var gain = Math.Pow(10, gainDecibels / 20);
        if (voice.Wide == 0)
        {
            PlayOne(mix, voice, hertz, at, gain, voice.Pan, heldSeconds, seed);
            return;
        }

        // Left and right are separate takes, with their own randomness and slight detuning.
        var detune = Math.Pow(2, voice.Detune / 1200);
        // Detune is in cents, 1200 to the octave, and moves one take up and the other down: 5 puts
        // them 10 cents apart. At 0.7 each, two takes that differ carry about the power of one.
        PlayOne(mix, voice, hertz * detune, at, gain * 0.7, Math.Clamp(voice.Pan - voice.Wide, -1, 1), heldSeconds, seed);
        PlayOne(mix, voice, hertz / detune, at, gain * 0.7, Math.Clamp(voice.Pan + voice.Wide, -1, 1), heldSeconds, seed + 7919);
    }

    private static void PlayOne(Mix mix, VoiceRecipe voice, double hertz, double at, double gain, double pan, double? heldSeconds, int seed)
    {
        var envelope = new Envelope(voice.Envelope, heldSeconds);
        var (length, start) = ((int)(envelope.Seconds * Rate), Math.Max(0, (int)(at * Rate)));
        // Grow before taking left and right below, which must reach to the end of this note.
        mix.Grow(start + length);
        var random = new Random(seed);
        // The order of draws from random is part of the sound: the source takes its own first,
        // then the tremolo phase, then each sample. A draw added early changes all that follow.
        var source = Source(voice, hertz, new Pitch(voice, hertz, envelope.Seconds), random);
        var (low, band, knock) = (new Filter(voice.Low, 0.7, false), new Filter(voice.Band, voice.Q, true), new Filter(new MovingValue([3500]), 0.7, false));
        // Panning keeps the power even: -1 is left only, 0 gives both sides 0.707, and 1 is right
        // only.
        var (leftGain, rightGain) = ((float)(gain * Math.Cos((pan + 1) * Math.PI / 4)), (float)(gain * Math.Sin((pan + 1) * Math.PI / 4)));
        var tremblePhase = random.NextDouble();
        var left = mix.Left[start..];
        var right = mix.Right[start..];
        for (var index = 0; index < length; index++)
        {
            var time = index / (double)Rate;
            var part = time / envelope.Seconds;
            var sample = source(index);
            // After 0.03 s the knock has fallen to exp(-7.5), about 0.0006, so it can stop without
            // a click.
            if (voice.Knock > 0 && time < 0.03)
            {
                sample += voice.Knock * knock.Next(Noise(random), 0) * Math.Exp(-time / 0.004);
            }

            var level = envelope.At(time);
            if (voice.Tremble is [var speed, var depth])
            {
                // Tremolo only lowers the level: it swings between 1 and 1 - depth, from a random
                // point so that notes don't pulse together.
                level *= 1 - (depth * (0.5 + (0.5 * Sin((speed * time) + tremblePhase))));
            }

            sample = low.Next(band.Next(sample, part), part) * level;
            left[index] += (float)sample * leftGain;
            right[index] += (float)sample * rightGain;
        }
    }

    private static Func<int, double> Source(VoiceRecipe voice, double hertz, Pitch pitch, Random random) => voice.Type switch
    {
        "pluck" => Pluck(voice, hertz, pitch, random),
        "bar" => Bar(voice, pitch, random),
        "bell" => Bell(voice, pitch),
        "noise" => Grains(voice, random),
        "pad" => Pad(voice, hertz, pitch, random),
        _ => throw new FormatException($"unknown type '{voice.Type}'"),
    };

    /// <summary>A burst of noise runs round a delay line as long as one wave.</summary>
    private static Func<int, double> Pluck(VoiceRecipe voice, double hertz, Pitch pitch, Random random)
    {
        // Soft is the share of the previous sample mixed in on each round. Above 220 Hz it
        // shrinks, because high notes make more rounds per second and would be dulled too fast.
        var soft = voice.Damp * 0.5 * Math.Min(1, 220 / hertz);
        // The string makes hertz * Ring rounds in Ring seconds and must lose 60 dB in them. For
        // 220 Hz and 3 s that is 660 rounds at about 0.9896 each.
        var keep = Math.Pow(10, -3 / (hertz * voice.Ring));
        // Two waves long, so that the pitch can slide down an octave before the reading place runs
        // into the writing place; 16 more leave room for the neighbours used in interpolation.
        var line = new double[(int)(Rate / hertz * 2) + 16];
        var write = FillString(line, voice, hertz, random);
        var last = 0.0;
        return index =>
        {
            // Reads one wave behind the writing place. The smoothing below delays low tones by
            // about soft samples, so that much is taken off to keep the note in tune.
            var place = write - ((Rate / pitch.At(index)) - soft);
            while (place < 0)
            {
                place += line.Length;
            }

            var from = (int)place;
            var part = place - from;
            // Four neighbours for a cubic curve between b and c, since a wave is seldom a whole
            // number of samples. Adding the length before subtracting 1 keeps the index from going
            // negative at place 0.
            double a = line[(from + line.Length - 1) % line.Length], b = line[from % line.Length];
            double c = line[(from + 1) % line.Length], d = line[(from + 2) % line.Length];
            var heard = b + (0.5 * part * (c - a + (part * ((2 * a) - (5 * b) + (4 * c) - d + (part * ((3 * (b - c)) + d - a))))));
            line[write] = keep * (((1 - soft) * heard) + (soft * last));
            write = (write + 1) % line.Length;
            last = heard;
            return heard;
        };
    }

    // A pulse a fifth of the wave wide is a string plucked at a fifth; a little noise is the finger. Going twice round the filter joins the ends.
    private static int FillString(double[] line, VoiceRecipe voice, double hertz, Random random)
    {
        var wave = (int)(Rate / hertz);
        // The duller the string, the fewer overtones pass: the limit is 17 times the pitch at Damp
        // 0 and 3 times at Damp 1, but at most 9000 Hz.
        var smooth = 1 - Math.Exp(-2 * Math.PI * Math.Min(9000, hertz * (3 + (14 * (1 - voice.Damp)))) / Rate);
        var burst = Enumerable.Range(0, wave).Select(index => (index < wave / 5 ? 0.8 : -0.2) + (0.25 * Noise(random))).ToArray();
        var last = 0.0;
        for (var index = 0; index < 2 * wave; index++)
        {
            last += smooth * (burst[index % wave] - last);
            line[index % wave] = last;
        }

        // Normalise the power: noise alone would make some notes 12 dB quieter than others.
        var mean = line.Take(wave).Average();
        var power = line.Take(wave).Sum(sample => (sample - mean) * (sample - mean));
        // Scales the wave to an effective level of 0.35; the tiny addend prevents a division by
        // zero when the wave is flat.
        var even = 0.35 / Math.Sqrt((power / wave) + 1e-9);
        for (var index = 0; index < wave; index++)
        {
            line[index] = (line[index] - mean) * even;
        }

        // The wave fills places 0 to wave - 1, so the next place is where Pluck starts to write.
        return wave;
    }

    /// <summary>A struck body: every partial rings by itself, high ones die first.</summary>
    private static Func<int, double> Bar(VoiceRecipe voice, Pitch pitch, Random random)
    {
        // Partials beyond the end of Levels use its last value, and each is made up to a tenth
        // weaker at random, so repeated strokes differ.
        var levels = voice.Partials.Select((_, index) => 0.5 * voice.Levels[Math.Min(index, voice.Levels.Length - 1)] * (1 - (0.1 * random.NextDouble()))).ToArray();
        // A partial at four times the first rings a quarter as long with Damp 1, half as long with
        // 0.5, and equally long with 0.
        var falls = voice.Partials.Select(partial => Math.Pow(10, -3 / (voice.Ring / Math.Pow(partial / voice.Partials[0], voice.Damp) * Rate))).ToArray();
        var phase = 0.0;
        return index =>
        {
            var hertz = pitch.At(index);
            var sum = 0.0;
            // The phase counts on beyond whole turns: partials need not be whole multiples, and
            // would jump if it were wrapped to 0.
            phase += hertz / Rate;
            for (var partial = 0; partial < levels.Length; partial++)
            {
                if (hertz * voice.Partials[partial] < 18000)
                {
                    sum += levels[partial] * Sin(phase * voice.Partials[partial]);
                    levels[partial] *= falls[partial];
                }
            }

            return sum;
        };
    }

    /// <summary>
    /// One sine bends the phase of another. The bend dies faster than the level, four times as fast
    /// with Damp 1, so the tone starts bright and ends nearly pure. Depth is in radians, hence the
    /// division into turns.
    /// </summary>
    private static Func<int, double> Bell(VoiceRecipe voice, Pitch pitch)
    {
        double phase = 0, level = 0.5, depth = voice.Depth;
        var fall = Math.Pow(10, -3 / (voice.Ring * Rate));
        var dull = Math.Pow(fall, 1 + (3 * voice.Damp));
        return index =>
        {
            phase += pitch.At(index) / Rate;
            level *= fall;
            depth *= dull;
            return level * Sin(phase + (depth / (2 * Math.PI) * Sin(phase * voice.Ratio)));
        };
    }

    private static Func<int, double> Grains(VoiceRecipe voice, Random random)
    {
        // Without a pair of numbers here, the result is steady noise at half level.
        if (voice.Grain is not [var bursts, var seconds])
        {
            return _ => 0.5 * Noise(random);
        }

        double level = 0, aim = 0;
        var fall = Math.Exp(-1 / (seconds * Rate));
        return _ =>
        {
            // The chance for one sample, so bursts is their average number per second.
            if (random.NextDouble() < bursts / Rate)
            {
                // Most are weak.
                aim = Math.Max(aim, Math.Pow(random.NextDouble(), 3));
            }

            aim *= fall;
            // Level follows aim by a twentieth of the gap per sample, which rounds off the sudden
            // start of a burst.
            level += (aim - level) * 0.05;
            return level * Noise(random);
        };
    }

    private static Func<int, double> Pad(VoiceRecipe voice, double hertz, Pitch pitch, Random random)
    {
        var first = random.NextDouble();
        // Both waves start together and drift apart through the detuning. With weights 1.5 and
        // 0.5, an overtone swells between 1 and 2 times its level.
        var second = first;
        var detune = Math.Pow(2, voice.Detune / 1200);
        var breath = new Filter(new MovingValue([Math.Min(hertz * 2, 9000)]), 4, true);
        return index =>
        {
            var step = pitch.At(index) / Rate;
            var sum = 0.0;
            first += step * detune;
            second += step / detune;
            for (var overtone = 0; overtone < voice.Levels.Length; overtone++)
            {
                // Unequal, so that they never cancel out.
                sum += voice.Levels[overtone] * ((1.5 * Sin(first * (overtone + 1))) + (0.5 * Sin(second * (overtone + 1))));
            }

            return (0.2 * sum) + (voice.Breath > 0 ? voice.Breath * breath.Next(Noise(random), 0) : 0);
        };
    }

    private static double Noise(Random random) => (random.NextDouble() * 2) - 1;

    private static double Sin(double turns)
    {
        // Takes turns rather than radians, and only the fraction counts: 0.25 and 3.25 both lead
        // to place 2048, the top of the wave.
        var place = (turns - Math.Floor(turns)) * Turn;
        var index = (int)place;
        return Sine[index] + ((Sine[index + 1] - Sine[index]) * (place - index));
    }

    private readonly struct Envelope(double[] written, double? heldSeconds)
    {
        /// <summary>
        /// Written holds attack, hold and fade in seconds. The minimums for attack and fade avoid
        /// clicks and divisions by zero; a given heldSeconds replaces only the hold.
        /// </summary>
        private readonly double _attack = Math.Max(written[0], 0.0005);
        private readonly double _held = heldSeconds ?? written[1];
        private readonly double _fade = Math.Max(written[2], 0.003);

        public double Seconds => _attack + _held + _fade;

        public double At(double time)
        {
            if (time < _attack)
            {
                return 0.5 - (0.5 * Math.Cos(Math.PI * time / _attack));
            }

            // The fade drops quickly at first: halfway through it the level is 0.5 to the power
            // 2.5, about 0.18. Past the end it stays 0.
            return time < _attack + _held ? 1 : Math.Pow(1 - Math.Min(1, (time - _attack - _held) / _fade), 2.5);
        }
    }

    private sealed class Pitch(VoiceRecipe voice, double hertz, double seconds)
    {
        public double At(int index)
        {
            var time = index / (double)Rate;
            var semitones = 0.0;
            if (voice.Slide is { } slide)
            {
                // The slide starts at the written pitch, reaches slide[0] semitones after slide[1]
                // seconds, or at the end of the note if no time is given, and stays there.
                semitones += slide[0] * Math.Min(1, time / (slide.Length > 1 ? slide[1] : seconds));
            }

            if (voice.Vibrato is [var speed, var depth])
            {
                // Vibrato grows to its full depth over the first 0.4 s.
                semitones += depth * Math.Min(1, time / 0.4) * Sin(speed * time);
            }

            return semitones == 0 ? hertz : hertz * Math.Pow(2, semitones / 12);
        }
    }

    /// <summary>Low-pass or band-pass with a frequency that may move; without one it lets everything through.</summary>
    private sealed class Filter(MovingValue? hertz, double sharpness, bool isBand)
    {
        /// <summary>
        /// _first and _second carry the signal from one sample to the next, so each stream of
        /// samples needs its own Filter.
        /// </summary>
        private double _step, _share, _first, _second;
        private int _count;

        public double Next(double sample, double part)
        {
            if (hertz == null)
            {
                return sample;
            }

            // The tangent is worked out only for every 32nd sample, starting with the first, so a
            // moving frequency changes in small steps.
            if (_count++ % 32 == 0)
            {
                _step = Math.Tan(Math.PI * Math.Clamp(hertz.At(part), 10, 20000) / Rate);
                _share = 1 / (1 + (_step * (_step + (1 / sharpness))));
            }

            var high = (sample - (_first * ((1 / sharpness) + _step)) - _second) * _share;
            var band = (_step * high) + _first;
            var low = (_step * band) + _second;
            (_first, _second) = ((_step * high) + band, (_step * band) + low);
            // Dividing by the sharpness keeps the centre of the band at its original level,
            // however narrow the band is.
            return isBand ? band / sharpness : low;
        }
    }
}
