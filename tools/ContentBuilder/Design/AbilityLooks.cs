/*
 * Replaces the named effects and moments in an ability's impact_unit with those of its row in the
 * table and of its owner's clip. Fill looks up the row by the ability's orvan_id, has FindMoments
 * collect the times from the clip, and then walks the script, rewriting only the frames in it.
 * Clips are read from the puppet's files when first needed and kept per puppet in a plain
 * dictionary, so one instance must not be used by several threads at once.
 */
using System.Xml;
using Base;
using Engine.Animation;

namespace ContentBuilder.Design;

/// <summary>
/// Links an ability's rules to its visuals: <c>"time": "Hit"</c> becomes the time of the hit in its clip, and the projectile and impact
/// effects come from the table of abilities.
/// </summary>
public sealed class AbilityLooks
{
    private readonly Dictionary<string, AbilityLook> _looks;
    private readonly Dictionary<string, DesignFile> _files;
    /// <summary>
    /// Clips by puppet, then by clip name. A puppet without a drawing is kept too, with no clips.
    /// </summary>
    private readonly Dictionary<string, IReadOnlyDictionary<string, Clip>> _clips = [];

    /// <param name="files">The table <c>art/abilities.csv</c>, and the puppets with their clips.</param>
    public AbilityLooks(IEnumerable<DesignFile> files)
    {
        _files = files.ToDictionary(file => file.Name);
        _looks = _files.TryGetValue("art/abilities.csv", out var table) ? ReadTable(table) : [];
    }

    /// <summary>Fills in the frames of an ability.</summary>
    /// <param name="owner">The art id of the traveller or foe.</param>
    public DesignNode Fill(DesignNode ability, string owner, string field, DesignFaults faults)
    {
        // An ability that lacks either member has nothing to link and is returned unchanged,
        // without a fault.
        if (ability["impact_unit"] is not { } script || ability["orvan_id"] is not { Value: string name } art)
        {
            return ability;
        }

        var hasLook = _looks.TryGetValue(name, out var look);
        if (!hasLook)
        {
            faults.Add(art, $"{field}.orvan_id", $"art/abilities.csv has no row '{name}'");
            // An empty look lets the walk go on: frames lose their shot and lands effects and
            // their named times, and the missing row remains the only fault reported here.
            look = AbilityLook.Of([]);
        }

        var moments = hasLook ? FindMoments(owner, look.Clip, IsBlow(ability)) : [];
        var members = new SlotMap<string, DesignNode>();
        foreach (var (key, member) in (SlotMap<string, DesignNode>)ability.Value!)
        {
            members[key] = member == script ? FillFrames(script) : member;
        }

        return ability.With(members);

        DesignNode FillFrames(DesignNode node)
        {
            switch (node.Value)
            {
                case List<DesignNode> list:
                    return node.With(list.Select(FillFrames).ToList());
                case SlotMap<string, DesignNode> part:
                    // Only objects with this template_id are frames. Their members are not
                    // searched further, while other objects and lists are walked to any depth.
                    var isFrame = part.TryGetValue("template_id", out var kind) && kind.Value is "UnitImpAnim";
                    var filled = new SlotMap<string, DesignNode>();
                    foreach (var (key, member) in part)
                    {
                        var value = isFrame ? FillFrame(key, member) : FillFrames(member);
                        // Null means that the frame must do without this member, so the key is
                        // left out rather than written empty.
                        if (value != null)
                        {
                            filled[key] = value;
                        }
                    }

                    return node.With(filled);
                default:
                    return node;
            }
        }

        DesignNode? FillFrame(string key, DesignNode member)
        {
            switch (key, member.Value)
            {
                case ("orvan_id", "shot"):
                    return look.Shot.Length > 0 ? member.With(look.Shot) : null;
                case ("orvan_id", "lands"):
                    return look.Lands.Length > 0 ? member.With(look.Lands) : null;
                case ("time", string) when !hasLook:
                    return null;
                // Only a time given as text is a moment's name; a number falls through to the
                // default case and stays as written.
                case ("time", string moment):
                    if (moments.TryGetValue(moment, out var seconds))
                    {
                        return member.With(Math.Round(seconds, 2));
                    }

                    faults.Add(member, $"{field}.impact_unit", $"the clip '{look.Clip}' of '{owner}' has no {moment}");
                    return null;
                default:
                    return member;
            }
        }
    }

    private static bool IsBlow(DesignNode ability) => ability["influence_type"]?.Value is List<DesignNode> kinds && kinds.Exists(kind => kind.Value is "Attack");

    private Dictionary<string, double> FindMoments(string owner, string clip, bool isBlow)
    {
        var moments = FindMoments(owner, clip);
        if (moments.TryGetValue("Shoot", out var shoot))
        {
            // A Hit in the clip itself takes precedence. Otherwise a Shoot at 0.25 gives a Hit at
            // 0.25 + 0.3 = 0.55.
            moments.TryAdd("Hit", shoot + AbilityLook.FlightSeconds);
        }

        // The familiar sets off so that it strikes together with its traveller.
        if (moments.Count > 0)
        {
            // Takes the first moment in the familiar's own clip, or 0 if it has no such clip. If
            // the owner's earliest moment is at 0.25 and the familiar's at 0.1, it starts at 0.15;
            // if the familiar's is at 0.4, the start is held at 0.
            var own = FindMoments($"{owner}_familiar", isBlow ? "attack" : "cast").Values.FirstOrDefault();
            moments["Familiar"] = Math.Max(0, moments.Values.Min() - own);
        }

        return moments;
    }

    /// <summary>
    /// Each of the three names may occur only once in a clip, as ToDictionary throws on a second.
    /// The result is new on each call, so the caller can add to it without changing the kept clips.
    /// </summary>
    private Dictionary<string, double> FindMoments(string puppet, string clip) => FindClips(puppet).TryGetValue(clip, out var found)
        ? found.Events.Where(moment => moment.Name is "Hit" or "Cast" or "Shoot").ToDictionary(moment => moment.Name, moment => (double)moment.Time)
        : [];

    private IReadOnlyDictionary<string, Clip> FindClips(string puppet)
    {
        if (_clips.TryGetValue(puppet, out var known))
        {
            return known;
        }

        // Faults in clips are reported by the step that renders the puppet.
        var reader = new ClipReader((_, _) => { });
        if (_files.TryGetValue($"art/puppets/{puppet}.svg", out var drawing))
        {
            // A puppet can draw on several clip files, which all go into one reader. Names without
            // a file are passed over.
            foreach (var name in ReadClipNames(drawing).Where(name => _files.ContainsKey($"art/puppets/{name}.clips")))
            {
                reader.Read(System.Text.Encoding.UTF8.GetString(_files[$"art/puppets/{name}.clips"].Text));
            }
        }

        return _clips[puppet] = reader.Clips;
    }

    private static string[] ReadClipNames(DesignFile drawing)
    {
        // By default the reader throws on a document type declaration, which an SVG file may
        // contain; Ignore skips it.
        using var reader = XmlReader.Create(new MemoryStream(drawing.Text), new() { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        return reader.GetAttribute("data-clips")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
    }

    /// <summary>
    /// A row's cells still include the key at index 0, which is why AbilityLook.Of starts at column
    /// 1.
    /// </summary>
    private static Dictionary<string, AbilityLook> ReadTable(DesignFile table) =>
        CsvTable.Read(System.Text.Encoding.UTF8.GetString(table.Text)).ToDictionary(row => row.Key, row => AbilityLook.Of(row.Value));
}
