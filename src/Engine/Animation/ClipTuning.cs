namespace Engine.Animation;

/// <summary>Changes how an <see cref="Animator"/> plays one clip.</summary>
public sealed class ClipTuning
{
    public string Clip { get; set; } = "";

    /// <summary>A factor, so that a figure's feet keep pace with the ground.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The state reports its tag only from this time in the clip, so code that waits for the tag lets the beginning play first.</summary>
    public float LeadInSeconds { get; set; }

    /// <summary>The clip ends early when a trigger is set or a switch such as walking is on.</summary>
    public bool Yields { get; set; }
}
