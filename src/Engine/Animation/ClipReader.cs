using System.Globalization;

namespace Engine.Animation;

/// <summary>Reads the clips that animators write as text.</summary>
/// <param name="fault">Receives the line number and the error message. If null, the first error throws.</param>
public sealed class ClipReader(Action<int, string>? fault = null)
{
    private readonly Dictionary<string, Clip> _clips = [];
    private Clip? _clip;

    /// <summary>In order of first appearance.</summary>
    public IReadOnlyDictionary<string, Clip> Clips => _clips;

    /// <summary>A clip that was read before is replaced; a clip without a length only overrides individual tracks of it.</summary>
    public ClipReader Read(string text)
    {
        var line = 0;
        _clip = null;
        foreach (var written in text.Split('\n'))
        {
            line++;
            var words = written.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
            {
                continue;
            }

            try
            {
                Read(words);
            }
            catch (FormatException wrong) when (fault != null)
            {
                fault(line, wrong.Message);
            }
        }

        return this;
    }

    private void Read(string[] words)
    {
        if (words[0] == "clip")
        {
            _clip = Head(words);
            return;
        }

        var clip = _clip ?? throw new FormatException("this line must come after a 'clip' line");
        if (words[0] == "at")
        {
            clip.Add(words.Length == 3 ? new ClipEvent(Number(words[1]), words[2]) : throw new FormatException("expected 'at seconds event'"));
            return;
        }

        if (words.Length < 3)
        {
            throw new FormatException("expected 'part channel time:value'");
        }

        var track = new Track(Keys(words[2..], clip));
        foreach (var channel in words[1].Split(','))
        {
            clip.Set(words[0], Word<Channel>(channel, "channel"), track);
        }
    }

    private Clip Head(string[] words)
    {
        if (words.Length == 2 && _clips.TryGetValue(words[1], out var known))
        {
            return known;
        }

        if (words.Length < 3)
        {
            throw new FormatException(words.Length < 2 ? "expected 'clip name seconds'" : $"clip '{words[1]}' needs a duration: it extends no earlier clip");
        }

        var clip = new Clip
        {
            Name = words[1],
            Seconds = Number(words[2]) is > 0 and var seconds ? seconds : throw new FormatException("a clip must be longer than 0 seconds"),
            IsLooping = words.Contains("loop"),
            Speed = After("speed") is { } speed ? Number(speed) : 0,
            Next = After("then") ?? "",
            Stays = words.Contains("stays"),
        };
        return _clips[clip.Name] = clip;

        string? After(string word) => Array.IndexOf(words, word) is > 0 and var place && place + 1 < words.Length ? words[place + 1] : null;
    }

    private static List<Keyframe> Keys(string[] words, Clip clip)
    {
        var keys = new List<Keyframe>();
        foreach (var word in words)
        {
            var (time, value) = word.Split(':') is [var before, var after] ? (Number(before), after.Split('/')) : throw new FormatException($"'{word}' is not time:value");
            if (keys.Count > 0 && time < keys[^1].Time)
            {
                throw new FormatException($"'{word}' is out of order: keys must be sorted by time");
            }

            if (time > clip.Seconds)
            {
                throw new FormatException($"'{word}' comes after the end of the clip");
            }

            keys.Add(new Keyframe(time, Number(value[0]), value.Length > 1 ? Word<Ease>(value[1], "ease") : Ease.Smooth));
        }

        return keys;
    }

    private static float Number(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"'{word}' is not a number");

    private static T Word<T>(string word, string what) where T : struct, Enum =>
        Enum.TryParse<T>(word, ignoreCase: true, out var value) && word.All(char.IsLower) ? value : throw new FormatException($"unknown {what} '{word}'");
}
