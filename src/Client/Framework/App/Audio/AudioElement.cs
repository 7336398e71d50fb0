using Engine.Sound;

namespace Core.Audio;

public enum AudioElementType
{
    Music,
    Ambient,
    Sound,
}

/// <summary>The first is the most important.</summary>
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

/// <summary>A sound as the game asks for it.</summary>
public sealed class AudioElement
{
    public AudioElement(AudioElementType type, AudioPriority priority, string resourcePath) =>
        (Type, Priority, ResourcePath, ClipName) = (type, priority, resourcePath, resourcePath[(resourcePath.LastIndexOf('/') + 1)..]);

    /// <summary>
    /// A name such as <c>Rand.3</c> tells the channel behind the point, and whether any of several clips may play. Whoever
    /// loads the sound fills in the clips.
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

    /// <summary>Of a random element each time any of its clips.</summary>
    public SoundClip? Clip
    {
        get => IsRandom ? RandomClips[Random.Shared.Next(RandomClips.Length)] : field;
        set;
    }
}
