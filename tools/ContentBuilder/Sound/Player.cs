/*
 * Turns a recipe into a finished mix. Play first adds the free layers, then the score if the
 * recipe has sections, and lets Synth write each note into the shared mix. For a score, Parts
 * resolves what each player has in a section, Bars splits that text into words, Tones gives the
 * words times, and PlayTone sounds them. Number and Hertz convert written notes to pitch for both
 * paths. Room, then Wrap or Trim, then Loudness finish the mix in that order, since levelling
 * measures up to the length that Wrap or Trim has set.
 */
using System.Text.RegularExpressions;

namespace ContentBuilder.Sound;

/// <summary>Plays a recipe. The same text and name always give the same samples.</summary>
internal sealed partial class Player(Instruments instruments)
{
    /// <param name="take">From 1; later takes differ randomly, up to 20 cents and 2 dB a layer.</param>
    public Mix Play(string name, Recipe recipe, int take)
    {
        var mix = new Mix();
        // Hashed by hand because string.GetHashCode differs between runs. For take 1 of "a" this
        // is 17 * 31 + 97 + 7 = 631.
        var seed = name.Aggregate(17, (hash, letter) => (hash * 31) + letter) + (take * 7);
        var chance = new Random(seed);
        // In semitones, and shared by the layers so they stay in tune with each other; the gain
        // below is drawn for each layer.
        var shift = take == 1 ? 0 : (chance.NextDouble() * 0.4) - 0.2;
        foreach (var layer in recipe.Layers)
        {
            var voice = instruments.Find(layer);
            PlayLayer(mix, take == 1 ? voice : voice with { Gain = voice.Gain + (chance.NextDouble() * 4) - 2 }, shift, seed += 101);
        }

        // A score sets its own length, and Seconds counts only without sections. Zero means no
        // limit to Trim.
        var seconds = recipe.Sections.Count > 0 ? PlayScore(mix, recipe, seed) : recipe.Seconds ?? 0;
        if (mix.Length == 0)
        {
            throw new FormatException("plays nothing");
        }

        if (recipe.Room is [var amount, var echo])
        {
            Room.Add(mix, amount, echo);
        }

        if (recipe.Loop)
        {
            mix.Wrap((int)Math.Round(seconds * Mix.Rate));
        }
        else
        {
            mix.Trim(seconds);
        }

        Loudness.Level(mix, recipe);
        return mix;
    }

    private static void PlayLayer(Mix mix, VoiceRecipe voice, double shift, int seed)
    {
        // A "." makes no sound but still takes an index: in "C4 . E4" with Every at 0.25, E4
        // starts at 0.5 s.
        foreach (var (index, word) in voice.Notes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
        {
            foreach (var (strand, note) in word == "." ? [] : word.Split('+').Index())
            {
                var at = voice.At + (index * voice.Every) + (strand * voice.Strum);
                Synth.Play(mix, voice, Hertz(Number(note, []) + shift), at, voice.Gain, null, seed + (index * 13) + strand);
            }
        }
    }

    /// <summary>Returns the length in seconds.</summary>
    private double PlayScore(Mix mix, Recipe recipe, int seed)
    {
        var scale = recipe.Scale.Split(' ').Select(note => Number(note, [])).ToArray();
        var bar = 60 / recipe.Tempo * recipe.Beats;
        // One generator serves the whole score in sequence, so inserting a tone changes the small
        // deviations of those after it.
        var hand = new Random(seed);
        var time = 0.0;
        foreach (var section in recipe.Order.Split(' '))
        {
            var parts = Parts(recipe, section).ToDictionary(part => part.Key, part => Bars(part.Value, recipe.Patterns));
            // The longest part sets the length of the section.
            var bars = parts.Values.Max(part => part.Count);
            foreach (var (player, written) in parts)
            {
                var voice = instruments.Find(recipe.Players.GetValueOrDefault(player) ?? throw new FormatException($"unknown player '{player}'"));
                foreach (var tone in Tones(written, bars, bar))
                {
                    PlayTone(mix, voice, tone with { At = time + tone.At }, scale, hand);
                }
            }

            time += bars * bar;
        }

        return time;
    }

    // Notes come up to 8 ms late and 1 dB off, as if played by hand.
    private static void PlayTone(Mix mix, VoiceRecipe voice, Tone tone, double[] scale, Random hand)
    {
        var accent = tone.Text[^1] switch { '!' => 4, '?' => -5, _ => 0 };
        var gain = voice.Gain + accent + (hand.NextDouble() * 2) - 1;
        var late = voice.IsStruck ? hand.NextDouble() * 0.008 : 0;
        // Null leaves the length to the instrument's own ring; otherwise the attack counts as part
        // of the written length.
        double? held = voice.IsStruck && !voice.Held ? null : Math.Max(0, tone.Length - voice.Envelope[0]);
        foreach (var (strand, note) in tone.Text.TrimEnd('!', '?').Split('+').Index())
        {
            // An "x" plays the voice's own note, so Notes must then hold a single one.
            var number = note == "x" ? Number(voice.Notes, []) : Number(note, scale);
            Synth.Play(mix, voice, Hertz(number), tone.At + late + (strand * voice.Strum), gain, held, hand.Next() + strand);
        }
    }

    /// <summary>Shorter parts repeat until the section ends.</summary>
    private static IEnumerable<Tone> Tones(List<string[]> written, int bars, double barSeconds)
    {
        var tones = new List<Tone>();
        for (var bar = 0; bar < bars; bar++)
        {
            var words = written[bar % written.Count];
            var length = barSeconds / words.Length;
            foreach (var (index, word) in words.Index())
            {
                // A "_" lengthens the tone before it, even across a bar line. After a rest it
                // lengthens the rest, so rests are kept until the final filter.
                if (word == "_" && tones.Count > 0)
                {
                    tones[^1] = tones[^1] with { Length = tones[^1].Length + length };
                }
                else
                {
                    tones.Add(new Tone(word, (bar * barSeconds) + (index * length), length));
                }
            }
        }

        return tones.Where(tone => tone.Text is not ("." or "_"));
    }

    // "like" inherits the parts of another section; parts written beside it override them, and "" is silence.
    private static Dictionary<string, string> Parts(Recipe recipe, string section)
    {
        // A copy, because removing "like" must not change the recipe, whose sections may be played
        // again.
        var parts = new Dictionary<string, string>(recipe.Sections.GetValueOrDefault(section) ?? throw new FormatException($"unknown section '{section}'"));
        if (parts.Remove("like", out var other))
        {
            foreach (var (player, text) in Parts(recipe, other))
            {
                parts.TryAdd(player, text);
            }
        }

        return parts.Where(part => part.Value != "").ToDictionary();
    }

    /// <summary>
    /// Empty bars are dropped, so a silent bar needs a ".". Patterns are filled in before the split
    /// and may span several bars.
    /// </summary>
    private static List<string[]> Bars(string text, Dictionary<string, string> patterns)
    {
        text = PatternName().Replace(text, name => patterns.GetValueOrDefault(name.Value) ?? throw new FormatException($"unknown pattern '{name.Value}'"));
        return [.. text.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(bar => bar.Length > 0)];
    }

    /// <summary>Semitones, 69 is A4. A plain number is a step of the scale.</summary>
    private static double Number(string note, double[] scale)
    {
        var parts = Note().Match(note);
        if (!parts.Success || (parts.Groups["step"].Success && scale.Length == 0))
        {
            throw new FormatException($"'{note}' is not a note");
        }

        var octaves = parts.Groups["octaves"].Value.Sum(sign => sign == '\'' ? 12 : -12);
        if (parts.Groups["step"].Success)
        {
            // Steps count from 1 and climb an octave past the end: in a scale of seven notes, 9 is
            // the second note plus 12.
            var step = int.Parse(parts.Groups["step"].Value) - 1;
            return scale[step % scale.Length] + (12 * (step / scale.Length)) + octaves;
        }

        var octave = parts.Groups["octave"].Success ? int.Parse(parts.Groups["octave"].Value) : 4;
        var sharp = parts.Groups["sharp"].Value switch { "#" => 1, "b" => -1, _ => 0 };
        // Each letter's place in the string is its semitone above C, so A4 is 12 * 5 + 9 = 69.
        return (12 * (octave + 1)) + "C D EF G A B".IndexOf(parts.Groups["name"].Value[0]) + sharp + octaves;
    }

    private static double Hertz(double number) => 440 * Math.Pow(2, (number - 69) / 12);

    /// <summary>
    /// Needs two lowercase letters, so "x" and notes such as "Bb4" are left alone.
    /// </summary>
    [GeneratedRegex(@"\b[a-z]{2,}\d*\b")]
    private static partial Regex PatternName();

    [GeneratedRegex(@"^(?:(?<step>\d+)|(?<name>[A-G])(?<sharp>[#b]?)(?<octave>-?\d)?)(?<octaves>[',]*)$")]
    private static partial Regex Note();

    /// <summary>
    /// At counts from the start of the section until PlayScore adds the time of the sections before
    /// it.
    /// </summary>
    private readonly record struct Tone(string Text, double At, double Length);
}
