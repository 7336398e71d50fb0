using Engine.Assets;

namespace ContentBuilder.Steps;

/// <summary>Checks that no two pictures have one name, wherever they are drawn: the game knows them by nothing else.</summary>
internal sealed class PictureNameStep : IContentStep
{
    public string Name => "picture names";

    public IReadOnlyList<string> Inputs => ["art/**/*.svg"];

    public IReadOnlyList<string> After => ["interface pictures", "icons", "scenery", "puppets"];

    public void Run(ContentContext context)
    {
        var known = new Dictionary<string, ContentFile>();
        foreach (var path in Directory.EnumerateFiles(Path.Combine(context.BuiltFolder, "pictures"), "*.sheet").Order(StringComparer.Ordinal))
        {
            // What is no longer drawn is removed after all steps.
            if (Source(context, Path.GetFileNameWithoutExtension(path)) is not { } source)
            {
                continue;
            }

            using var file = new BinaryReader(File.OpenRead(path));
            foreach (var picture in PictureSheet.Read(file, path, _ => { }))
            {
                if (!known.TryAdd(picture.Name, source))
                {
                    context.Fault(source.Path, 1, $"the picture '{picture.Name}' is drawn in content/{known[picture.Name].Name} too");
                }
            }
        }
    }

    /// <summary>A sheet is named after its drawing, or after the folder of its drawings; for a folder it gives any of them.</summary>
    private static ContentFile? Source(ContentContext context, string sheet) => context.Files.FirstOrDefault(file =>
    {
        var name = Path.ChangeExtension(file.Name["art/".Length..], null);
        return name.Replace('/', '_') == sheet || Path.GetDirectoryName(name)!.Replace('\\', '/').Replace('/', '_') == sheet;
    });
}
