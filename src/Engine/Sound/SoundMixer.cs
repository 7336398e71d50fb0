using System.Collections.Concurrent;

namespace Engine.Sound;

/// <summary>
/// Mixes all voices. Groups of them have a volume in decibels, named like "MusicVolume": 0 is full, -80 silent.
/// </summary>
public sealed class SoundMixer
{
    public const float Silent = -80;

    private readonly ConcurrentDictionary<string, float> _levels = [];
    private readonly List<Voice> _voices = [];
    private float[] _buffer = [];

    /// <summary>Decibels.</summary>
    public void SetFloat(string parameter, float value) => _levels[parameter] = value;

    public float GetFloat(string parameter) => _levels.GetValueOrDefault(parameter);

    /// <summary>Mixes the next samples into the output. May be called from the audio thread.</summary>
    /// <param name="output">Pairs of samples, left and right.</param>
    public void Read(Span<float> output)
    {
        IsHeard = true;
        output.Clear();
        lock (_voices)
        {
            if (_buffer.Length < output.Length)
            {
                _buffer = new float[output.Length];
            }

            var part = _buffer.AsSpan(0, output.Length);
            for (var index = _voices.Count - 1; index >= 0; index--)
            {
                var voice = _voices[index];
                if (!voice.Read(part, LevelOf(voice.Group)))
                {
                    _voices.RemoveAt(index);
                }

                for (var sample = 0; sample < part.Length; sample++)
                {
                    output[sample] += part[sample];
                }
            }
        }

        Press(output);
    }

    /// <summary>Whether an output is reading the mixer. If not, game frames advance the voices.</summary>
    internal bool IsHeard { get; set; }

    internal void Advance(double seconds)
    {
        if (IsHeard)
        {
            return;
        }

        lock (_voices)
        {
            for (var index = _voices.Count - 1; index >= 0; index--)
            {
                if (!_voices[index].Skip((int)(seconds * SoundClip.Rate)))
                {
                    _voices.RemoveAt(index);
                }
            }
        }
    }

    internal void Add(Voice voice)
    {
        lock (_voices)
        {
            if (!_voices.Contains(voice))
            {
                _voices.Add(voice);
            }
        }
    }

    /// <summary>Changes voices while none is being mixed.</summary>
    internal void Change(Action change)
    {
        lock (_voices)
        {
            change();
        }
    }

    private float LevelOf(string group)
    {
        var decibels = group == "" ? 0 : GetFloat(group + "Volume");
        return decibels <= Silent ? 0 : MathF.Pow(10, decibels / 20);
    }

    // A soft limiter: many simultaneous sounds get louder but never clip.
    private static void Press(Span<float> output)
    {
        const float Knee = 0.7f;
        foreach (ref var sample in output)
        {
            var size = MathF.Abs(sample);
            if (size > Knee)
            {
                sample = MathF.Sign(sample) * (Knee + ((1 - Knee) * MathF.Tanh((size - Knee) / (1 - Knee))));
            }
        }
    }
}
