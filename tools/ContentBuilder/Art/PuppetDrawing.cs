/*
 * Loads a puppet file and its clip files, checks them against each other, and renders and writes
 * the result. The constructor's order matters: the drawing comes first, then the clip files it
 * names, then the shape and the clips, and last the check that each rest clip exists. DrawParts
 * renders one picture for each group of the drawing, and Write stores these with the shape and the
 * clip texts. Groups, shape parts and rendered parts share one order, and are matched by index.
 */
using System.Xml.Linq;
using Engine.Animation;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>A puppet or an effect as it was drawn, with the clips that it names.</summary>
internal sealed class PuppetDrawing
{
    private const float DefaultDensity = 1.5f;

    public PuppetDrawing(ContentFile file, IEnumerable<ContentFile> clips)
    {
        Drawing = new Drawing(file.Path);
        var names = Words("data-clips") ?? throw Drawing.Fault(Drawing.Root, "data-clips is missing: it must list the clip files");
        // Files are found by name without folder or extension, and the first match wins. The list
        // keeps the order of data-clips.
        ClipFiles = [.. names.Select(name => clips.FirstOrDefault(clip => Path.GetFileNameWithoutExtension(clip.Name) == name)
            ?? throw Drawing.Fault(Drawing.Root, $"data-clips: the file {name}.clips does not exist"))];
        Shape = ReadShape();
        Clips = ReadClips();
        // Portraits looks up the first rest clip without a test, so a missing one has to stop the
        // build here.
        foreach (var rest in Shape.Rests.Where(rest => !Clips.ContainsKey(rest)))
        {
            throw Drawing.Fault(Drawing.Root, $"none of its clip files has the clip '{rest}'");
        }
    }

    public PuppetShape Shape { get; }

    /// <summary>Pixels per unit. Puppets that windows show large ask for more with <c>data-density</c>.</summary>
    public float Density => Drawing.Number(Drawing.Root, "data-density") ?? DefaultDensity;

    public IReadOnlyDictionary<string, Clip> Clips { get; }

    public IReadOnlyList<ContentFile> ClipFiles { get; }

    public Drawing Drawing { get; }

    /// <summary>
    /// Groups may be drawn on several threads at once, so Paper.Draw must not change the shared
    /// Drawing. AsOrdered keeps the results in step with Shape.Parts. Shadow depth is the root of
    /// the size, but at least 1: size 4 gives 2, size 0.5 gives 1.
    /// </summary>
    public IReadOnlyList<Pixels> DrawParts(float density)
    {
        // The shadow of a large puppet falls farther.
        var depth = MathF.Sqrt(Math.Max(Shape.Size, 1));
        return [.. Drawing.Groups.AsParallel().AsOrdered().Select(part => Paper.Draw(Drawing, part, density, depth, 0.32f))];
    }

    /// <summary>
    /// SheetWriter.Write disposes the parts, so whatever else needs them, such as Portraits, must
    /// take them before this call. The sheet comes before the puppet data in the stream.
    /// </summary>
    public void Write(BinaryWriter file, IReadOnlyList<Pixels> parts)
    {
        var sheet = new SheetWriter();
        for (var index = 0; index < parts.Count; index++)
        {
            sheet.Add(Shape.Parts[index].Name, Shape.Box, parts[index]);
        }

        sheet.Write(file);
        PuppetFile.Write(file, Shape, [.. ClipFiles.Select(clip => File.ReadAllText(clip.Path))]);
    }

    private PuppetShape ReadShape()
    {
        var root = Drawing.Root;
        var groups = Drawing.Groups.ToList();
        var names = groups.Select(Drawing.Id).ToList();
        var isFigure = root.Attribute("data-hit") != null;
        // Parts refer to each other by name, so a name must be unique; the fault points at the
        // last part that bears it.
        if (names.GroupBy(name => name).FirstOrDefault(same => same.Count() > 1) is { } twice)
        {
            throw Drawing.Fault(groups[names.LastIndexOf(twice.Key)], $"duplicate part '{twice.Key}'");
        }

        // Without data-states there is a single rest clip: the one in data-clip, or else "idle"
        // for a figure and the drawing's own name for an effect. Only a drawing without data-hit
        // gets an EffectPlace.
        return new PuppetShape(
            Drawing.Name,
            Drawing.Number(root, "data-size") ?? 1,
            Drawing.Box,
            Drawing.Point(root, "data-hit") ?? default,
            Drawing.Point(root, "data-hand") ?? default,
            Drawing.Point(root, "data-top") ?? new SKPoint(0, Drawing.Box.Top),
            Words("data-states") ?? [Drawing.Text(root, "data-clip") ?? (isFigure ? "idle" : Drawing.Name)],
            isFigure ? null : new EffectPlace(Drawing.Text(root, "data-at") ?? "", Drawing.Text(root, "data-behind") == "yes"),
            [.. groups.Select((part, index) => ReadPart(part, names[index]))]);

        PuppetPart ReadPart(XElement part, string name)
        {
            var lag = Drawing.Number(part, "data-lag") ?? 0;
            if (lag > 0 && part.Attribute("data-tip") == null)
            {
                throw Drawing.Fault(part, $"the trailing part '{name}' has no data-tip");
            }

            var legs = Drawing.Text(part, "data-legs")?.Split(' ');
            return new PuppetPart(
                name,
                Find(part, "data-parent", Drawing.Text(part, "data-parent")),
                Drawing.Point(part, "data-pivot") ?? throw Drawing.Fault(part, $"'{name}' has no data-pivot"),
                Drawing.Point(part, "data-tip") ?? default,
                lag,
                Drawing.Number(part, "data-steady") ?? 0,
                Find(part, "data-legs", legs?[0]),
                Find(part, "data-legs", legs is { Length: 2 } ? legs[1] : legs == null ? null : ""));
        }

        // Turns a name into a part index, or -1 if the attribute is absent. All names are
        // collected beforehand, so a part may refer to one that is drawn later.
        int Find(XElement part, string attribute, string? name) => name == null ? -1 : names.IndexOf(name) switch
        {
            < 0 => throw Drawing.Fault(part.Attribute(attribute)!, $"{attribute}: unknown part '{name}'"),
            var index when groups[index] == part => throw Drawing.Fault(part.Attribute(attribute)!, $"{attribute}: '{name}' refers to itself"),
            var index => index,
        };
    }

    private IReadOnlyDictionary<string, Clip> ReadClips()
    {
        // The fault handler captures this variable, so it must be set before each Read for a fault
        // to name the right file. One reader gathers the clips of all files.
        var path = "";
        var reader = new ClipReader((line, fault) => throw new DrawingFault(path, line, fault));
        foreach (var clip in ClipFiles)
        {
            path = clip.Path;
            reader.Read(File.ReadAllText(path));
        }

        return reader.Clips;
    }

    private string[]? Words(string attribute) => Drawing.Text(Drawing.Root, attribute)?.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
