namespace Engine.Animation;

/// <summary>Something that an <see cref="Animator"/> can move.</summary>
public interface IClipPlayer
{
    /// <summary>In a fixed order.</summary>
    IReadOnlyDictionary<string, Clip> Clips { get; }

    /// <summary>Clips in which it waits, by the number of its state.</summary>
    IReadOnlyList<string> Rests { get; }

    Clip? Clip { get; }

    /// <summary>Seconds since the clip began.</summary>
    float Time { get; }

    /// <summary>1 plays a clip in its own time.</summary>
    float Speed { get; set; }

    void Play(Clip clip);
}
