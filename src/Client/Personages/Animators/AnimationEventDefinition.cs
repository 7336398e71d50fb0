using Engine.Animation;

namespace Client.Personages;

/// <summary>The events of one clip of a character's animator.</summary>
public sealed class AnimationEventDefinition
{
    public const int NoClip = -1;

    /// <summary>An index into <see cref="Animator.Clips"/>.</summary>
    public int Clip { get; set; } = NoClip;

    public List<EventDescription> Events { get; set; } = [];

    /// <summary>Describes the named clip with the events of its clip file; without such a clip the definition is empty.</summary>
    public static AnimationEventDefinition Of(Animator animator, string clipName)
    {
        var clips = animator.Clips.ToList();
        var index = clips.FindIndex(clip => clip.Name == clipName);
        return index < 0 ? new() : new()
        {
            Clip = index,
            Events = [.. clips[index].Events.Select(moment => new EventDescription { Name = moment.Name, Frame = moment.Frame })],
        };
    }

    public sealed class EventDescription
    {
        public string Name { get; set; } = "";

        /// <summary>Counted at <see cref="Engine.Animation.Clip.FrameRate"/>.</summary>
        public int Frame { get; set; }
    }
}
