/*
 * Turns each puppet or effect drawing, together with the clip files, into a .puppet file, and each
 * drawing under art/puppets also into a sheet of portraits. Run sorts the inputs into clips, the
 * glass shape and drawings, then calls Make for the drawings in parallel. Within Make both outputs
 * share one lazily drawn list of parts, which is why their order matters.
 */
using ContentBuilder.Art;

namespace ContentBuilder.Steps;

/// <summary>Draws the parts of puppets and effects, and cuts portraits out of the puppets.</summary>
internal sealed class PuppetStep : IContentStep
{
    private const string Glass = "art/shapes/splinter.svg";

    public string Name => "puppets";

    public IReadOnlyList<string> Inputs => ["art/puppets/*", "art/effects/*", Glass];

    public IReadOnlyList<string> Code =>
    [
        "tools/ContentBuilder/Art/*.cs",
        "src/Engine/Assets/PictureSheet.cs",
        "src/Engine/Animation/Clip.cs",
        "src/Engine/Animation/ClipReader.cs",
        "src/Engine/Animation/Puppet.cs",
        "src/Engine/Animation/PuppetFile.cs",
        "src/Engine/Animation/Figure.cs",
        "src/Engine/Animation/Joints.cs",
        "src/Engine/Animation/Track.cs",
    ];

    public void Run(ContentContext context)
    {
        var clips = context.Files.Where(file => file.Name.EndsWith(".clips", StringComparison.Ordinal)).ToList();
        var glass = context.Files.Single(file => file.Name == Glass);
        // Grouped by file name without folder, so art/puppets/a.svg and art/effects/a.svg fall
        // into one group and count as a clash. The glass is an input but no puppet, so it is left
        // out.
        var drawings = context.Files.Where(file => file != glass && file.Name.EndsWith(".svg", StringComparison.Ordinal)).ToLookup(file => Path.GetFileName(file.Name));
        foreach (var same in drawings.Where(same => same.Count() > 1))
        {
            context.Fault(same.Last().Path, 1, $"content/{same.First().Name} has the same name");
        }

        // Only the first drawing of each group is made, so a reported duplicate produces no
        // output.
        Parallel.ForEach(drawings.Select(same => same.First()), file => Make(context, file, clips, glass));
    }

    private static void Make(ContentContext context, ContentFile file, List<ContentFile> clips, ContentFile glass)
    {
        PuppetDrawing? puppet = null;
        ArtStep.Try(context, () => puppet = new PuppetDrawing(file, clips));
        // Still null when the constructor did not finish; there is nothing to write then.
        if (puppet == null)
        {
            return;
        }

        // Drawn when an output first asks for them, and then reused by the other one. If neither
        // callback runs, the parts are not drawn at all.
        var parts = new Lazy<IReadOnlyList<Pixels>>(() => puppet.DrawParts(puppet.Density));
        List<ContentFile> sources = [file, .. puppet.ClipFiles];
        // Portraits come first: writing the puppet frees its parts.
        if (file.Name.StartsWith("art/puppets/", StringComparison.Ordinal))
        {
            // The glass is a source of the portraits only, so it is added here and not to the
            // puppet's own sources.
            ArtStep.Make(context, [.. sources, glass], $"pictures/puppets_{puppet.Shape.Name}.sheet", output =>
            {
                using var portraits = new Portraits(puppet, parts.Value, new Drawing(glass.Path));
                portraits.Draw().Write(output);
            });
        }

        ArtStep.Make(context, sources, $"puppets/{puppet.Shape.Name}.puppet", output => puppet.Write(output, parts.Value));
    }
}
