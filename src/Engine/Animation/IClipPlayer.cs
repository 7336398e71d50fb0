namespace Engine.Animation;

/// <summary>Something that an <see cref="Animator"/> can move.</summary>
public interface IClipPlayer
{
    /// <summary>In a fixed order.</summary>
    IReadOnlyDictionary<string, Clip> Clips { get; }

    /// <summary>The idle clips, indexed by state number.</summary>
    IReadOnlyList<string> Rests { get; }

    Clip? Clip { get; }

    /// <summary>Seconds since the clip began.</summary>
    float Time { get; }

    /// <summary>Playback speed; 1 is normal.</summary>
    float Speed { get; set; }

    void Play(Clip clip);
}
