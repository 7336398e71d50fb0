using System.Xml.Linq;
using ContentBuilder.Design;
using Engine.Animation;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>Writes what follows from one puppet: its object, and its clips as animator parameters, events and sounds.</summary>
/// <param name="scale">The puppet's size on a stage.</param>
internal sealed class FigureParts(Puppet puppet, float scale)
{
    private const string PlayAudio = "PlayAudio|";

    // Clips mark other moments too, such as "Hit", but only the design data use those.
    private static readonly string[] GameEvents = ["StartMove", "StopMove", "Death", "DisableFamiliar", "EnableFamiliar"];

    private readonly SortedSet<string> _sounds = new(StringComparer.Ordinal);

    public Puppet Puppet => puppet;

    public float Scale => scale;

    /// <summary>The figure's height on a stage.</summary>
    public float Top => -puppet.Shape.Top.Y * scale;

    /// <summary>Half the width of its body, as drawn.</summary>
    public float HalfWidth => Math.Min(puppet.Shape.Hit.X - puppet.Shape.Box.Left, puppet.Shape.Box.Right - puppet.Shape.Hit.X);

    /// <summary>The idle action, or null when the puppet has none.</summary>
    public string? Fidget => puppet.Clips.ContainsKey("fidget") ? "fidget" : null;

    /// <summary>The sounds named by the events written so far.</summary>
    public IReadOnlyCollection<string> Sounds => _sounds;

    /// <param name="owner">As given to the piece <c>character-sources</c>.</param>
    public static XElement Definitions(string owner, IEnumerable<string> sounds) => new(
        "audioDefinitions",
        sounds.Select(sound => sound.StartsWith("step_", StringComparison.Ordinal)
            ? Element("AudioDefinition", [("id", sound), ("audioSourceId", $"{owner}_steps"), ("audioClips", sound), ("interruptThread", "yes")])
            : Element("AudioDefinition", [("id", sound), ("audioSourceId", $"{owner}_sounds"), ("audioClips", sound)])));

    /// <summary>The object that carries the puppet, its animator and its shadow, whose id is "ID-shadow".</summary>
    /// <param name="runRate">How much faster than drawn it runs.</param>
    public XElement View(string id, (string, object?)[] placement, float runRate, float shadowScale, params object?[] children) => Element(
        "object",
        [("id", id), ("scale", Numbers(scale)), .. placement],
        Element("PuppetRenderer", [("puppet", puppet.Shape.Name)]),
        Element("Animator", [("speeds", $"run {Numbers(runRate)}")]),
        Element("ground-shadow", [("id", $"{id}-shadow"), ("scale", Numbers(shadowScale / scale))]),
        children);

    /// <summary>The rate at which the run clip's feet keep pace with a ground speed.</summary>
    public float RunRate(float groundSpeed) =>
        puppet.Clips.TryGetValue("run", out var run) && run.Speed > 0 ? groundSpeed / (run.Speed * puppet.Shape.Size * scale) : 1;

    /// <summary>An event definition for a member of the character's data; null when the puppet has no such clip.</summary>
    public XElement? Events(string member, string clipName, params IEnumerable<ClipEvent> extra)
    {
        if (!puppet.Clips.TryGetValue(clipName, out var clip))
        {
            return null;
        }

        var events = clip.Events.Where(moment => moment.Name.Contains('|') || GameEvents.Contains(moment.Name)).Concat(extra).OrderBy(moment => moment.Time).ToList();
        _sounds.UnionWith(events.Where(moment => moment.Name.StartsWith(PlayAudio, StringComparison.Ordinal)).Select(moment => moment.Name[PlayAudio.Length..]));
        return Element(
            member,
            [("clip", puppet.Clips.Keys.ToList().IndexOf(clipName))],
            events.Select(moment => Element("EventDescription", [("name", moment.Name), ("frame", moment.Frame)])));
    }

    /// <summary>The trigger and the events of a clip, for a pair of members such as "death" and "deathEvents".</summary>
    public XElement?[] Parameter(string member, string clipName) => [Element(member, [("name", clipName)]), Events($"{member}Events", clipName)];

    public XElement Attack(string id, string clipName, params IEnumerable<ClipEvent> extra) =>
        Element("AttackData", [("id", id)], Element("animate", [("name", clipName)]), Events("events", clipName, extra));

    /// <summary>The events that the table of abilities adds to the owner's clip.</summary>
    /// <param name="aroundId">The identifier of the effect that is shown once, if the clip starts it.</param>
    public IEnumerable<ClipEvent> EventsOf(AbilityLook look, string? aroundId, float aroundLeadSeconds)
    {
        var impact = AbilityLook.ImpactTime(puppet.Clips[look.Clip]);
        if (look.Sound != "")
        {
            yield return new ClipEvent(impact, PlayAudio + look.Sound);
        }

        if (aroundId != null)
        {
            // Stopped first, so that it starts afresh at every use. Not auto-played: the turn would wait for it.
            yield return new ClipEvent(0, $"StopPS|{aroundId}");
            yield return new ClipEvent(Math.Max(impact - aroundLeadSeconds, 0.01f), $"PlayPS|{aroundId}");
        }
    }
}
