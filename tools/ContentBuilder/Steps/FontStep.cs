/*
 * The path of the font package comes from the metadata built into this assembly. Fonts walks
 * through the resource inside the package, and Run writes out only the four weights that the game
 * uses.
 */
using System.Reflection;

namespace ContentBuilder.Steps;

/// <summary>Extracts the game's typeface from its package.</summary>
internal sealed class FontStep : IContentStep
{
    private static readonly string[] Weights = ["Inter-Regular.ttf", "Inter-Medium.ttf", "Inter-SemiBold.ttf", "Inter-Bold.ttf"];

    public string Name => "fonts";

    public IReadOnlyList<string> Inputs => [];

    public void Run(ContentContext context)
    {
        var package = typeof(FontStep).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "InterFont").Value!;
        foreach (var (name, data) in Fonts(package).Where(font => Weights.Contains(font.Name)))
        {
            context.Write($"fonts/{name}", data);
        }
    }

    // The package carries its fonts in a resource of its assembly: a table of names and places, then the files.
    private static IEnumerable<(string Name, byte[] Data)> Fonts(string library)
    {
        using var resource = Assembly.Load(File.ReadAllBytes(library)).GetManifestResourceStream("!AvaloniaResources")!;
        using var data = new BinaryReader(resource);
        // Places in the table count from its end. The first number is the table's length without
        // its own four bytes, hence the 4.
        var start = data.ReadInt32() + 4;
        // Not used, but it must be read to reach the count.
        data.ReadInt32();
        for (var count = data.ReadInt32(); count > 0; count--)
        {
            var name = Path.GetFileName(data.ReadString());
            var (offset, size) = (data.ReadInt32(), data.ReadInt32());
            // Table and files share one stream, so the place in the table is kept while the font
            // is read, and restored for the next entry.
            var next = resource.Position;
            resource.Position = start + offset;
            yield return (name, data.ReadBytes(size));
            resource.Position = next;
        }
    }
}
