using Engine.Sound;

namespace Core.Audio;

public enum AudioElementType
{
    Music,
    Ambient,
    Sound,
}

/// <summary>Ordered from highest priority to lowest.</summary>
public enum AudioPriority
{
    High,
    Normal,
    Low,
}

public enum UISounds
{
    Click,
    TabSwitch,
}

/// <summary>A request to play a sound.</summary>
public sealed class AudioElement
{
    public AudioElement(AudioElementType type, AudioPriority priority, string resourcePath)
    {
        Type = type;
        Priority = priority;
        ResourcePath = resourcePath;
        ClipName = resourcePath[(resourcePath.LastIndexOf('/') + 1)..];
    }

    /// <summary>
    /// In a name such as <c>Rand.3</c>, the part after the dot is the channel; the name also says whether a random clip is chosen. The
    /// code that loads the sound fills in the clips.
    /// </summary>
    public AudioElement(string resourceName, string path)
    {
        ResourcePath = path;
        ChannelId = resourceName.Split('.') is [_, var channel] ? int.Parse(channel) : 1;
        IsRandom = resourceName.StartsWith("Rand.", StringComparison.Ordinal);
    }

    public AudioElementType Type { get; }

    public AudioPriority Priority { get; }

    public string ResourcePath { get; }

    public string ClipName { get; } = "";

    public int ChannelId { get; }

    public bool IsRandom { get; }

    public SoundClip[] RandomClips { get; set; } = [];

    /// <summary>For a random element, returns a random clip each time.</summary>
    public SoundClip? Clip
    {
        get => IsRandom ? RandomClips[Random.Shared.Next(RandomClips.Length)] : field;
        set;
    }
}
