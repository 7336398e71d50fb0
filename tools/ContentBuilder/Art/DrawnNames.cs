using Engine.Assets;

namespace ContentBuilder.Art;

/// <summary>The names of all that is drawn.</summary>
/// <param name="Pictures">Also those cut out of puppets, and the whole of a place or map.</param>
/// <param name="Puppets">Characters and effects.</param>
public sealed record DrawnNames(IReadOnlySet<string> Pictures, IReadOnlySet<string> Puppets)
{
    /// <summary>The steps that render art; a step that reads the names must run after them.</summary>
    public static IReadOnlyList<string> Steps => ["interface pictures", "icons", "scenery", "puppets"];

    /// <param name="context">Its files must hold all drawings.</param>
    public static DrawnNames Read(ContentContext context) => new(
        FindPictures(context).Select(picture => picture.Name).ToHashSet(),
        context.Files.Where(file => file.Name.EndsWith(".svg", StringComparison.Ordinal) && file.Name.Split('/')[1] is "puppets" or "effects")
            .Select(file => Path.GetFileNameWithoutExtension(file.Name)).ToHashSet());

    /// <summary>All built pictures, each with its source drawing; for a shared sheet, any one of the sheet's drawings.</summary>
    public static IEnumerable<(string Name, ContentFile Source)> FindPictures(ContentContext context)
    {
        foreach (var path in Directory.EnumerateFiles(Path.Combine(context.BuiltFolder, "pictures"), "*.sheet").Order(StringComparer.Ordinal))
        {
            // Stale outputs are removed only after all steps have run.
            if (FindSource(context, Path.GetFileNameWithoutExtension(path)) is not { } source)
            {
                continue;
            }

            using var file = new BinaryReader(File.OpenRead(path));
            foreach (var picture in PictureSheet.Read(file, path, _ => { }))
            {
                yield return (picture.Name, source);
            }
        }
    }

    // A sheet is named after its drawing, or after the folder of its drawings.
    private static ContentFile? FindSource(ContentContext context, string sheet) => context.Files.FirstOrDefault(file =>
    {
        var name = Path.ChangeExtension(file.Name["art/".Length..], null);
        return name.Replace('/', '_') == sheet || Path.GetDirectoryName(name)!.Replace('\\', '/').Replace('/', '_') == sheet;
    });
}
