namespace Engine.Sound;

/// <summary>An Opus-encoded sound. Frequent sounds have several takes for variety.</summary>
public sealed class SoundClip(string name, bool isLoop, IReadOnlyList<SoundTake> takes)
{
    public const int Rate = 48000;

    private int _lastTake = -1;

    public string Name => name;

    /// <summary>Whether it was made to loop seamlessly.</summary>
    public bool IsLoop => isLoop;

    public IReadOnlyList<SoundTake> Takes => takes;

    /// <summary>Of the longest take.</summary>
    public float Seconds { get; } = takes.Max(take => take.Frames) / (float)Rate;

    /// <summary>Seconds at which a looping source last stopped, so that any other can go on from there.</summary>
    public float StoppedAt { get; internal set; }

    public static SoundClip Silence(string name) => new(name, false, [new SoundTake(0, [])]);

    /// <summary>Never the same twice in a row.</summary>
    internal SoundTake NextTake()
    {
        if (takes.Count > 1)
        {
            _lastTake = (_lastTake + 1 + Random.Shared.Next(takes.Count - 1)) % takes.Count;
        }

        return takes[Math.Max(_lastTake, 0)];
    }
}

/// <param name="Frames">Exact length; the last packet holds more.</param>
/// <param name="Packets">Of 20 ms each.</param>
/// <param name="Lead">The encoder delay: the number of frames before the sound starts.</param>
public sealed record SoundTake(int Frames, IReadOnlyList<byte[]> Packets, int Lead = 312)
{
    public const int PacketFrames = SoundClip.Rate / 50;
}
