using Engine.Animation;

namespace Client.Personages;

/// <summary>The events of one clip of a character's animator.</summary>
public sealed class AnimationEventDefinition
{
    public const int NoClip = -1;

    /// <summary>An index into <see cref="Animator.Clips"/>.</summary>
    public int Clip { get; set; } = NoClip;

    public List<EventDescription> Events { get; set; } = [];

    public sealed class EventDescription
    {
        public string Name { get; set; } = "";

        /// <summary>Counted at <see cref="Engine.Animation.Clip.FrameRate"/>.</summary>
        public int Frame { get; set; }
    }
}
