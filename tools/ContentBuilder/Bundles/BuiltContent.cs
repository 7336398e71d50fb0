using Base;
using Engine.Animation;
using Engine.Assets;

namespace ContentBuilder.Bundles;

/// <summary>The kind of assets in a bundle.</summary>
internal enum BundleKind
{
    /// <summary>Pictures that are loaded together.</summary>
    Atlases,

    /// <summary>Pictures that are loaded individually.</summary>
    Sprites,
    Sounds,
    Templates,
    Scenes,

    /// <summary>Lists that map names to the assets in other bundles.</summary>
    Lists,
}

/// <summary>A bundle as <c>bundles.json</c> plans it.</summary>
internal sealed class BundlePlan
{
    [JsonName("as")]
    public string As = "";

    /// <summary>Names of drawings, puppets, sounds and templates; everything built from them is included.</summary>
    [JsonName("files")]
    public string[] Files = [];

    public BundleKind Kind => Enum.Parse<BundleKind>(As, ignoreCase: true);

    public static SlotMap<string, BundlePlan> Read(ContentFile file) => Json.Read<SlotMap<string, BundlePlan>>(File.ReadAllBytes(file.Path))!;
}

/// <summary>A file that an earlier step has built.</summary>
/// <param name="Path">From the folder of built content, with slashes.</param>
/// <param name="Folder">The first part of that path.</param>
internal sealed record BuiltFile(string Path, string Folder, string FullPath)
{
    // Their sheets are named after the folder in which they are drawn.
    private static readonly string[] Drawn = ["places_", "things_", "maps_", "backdrops_", "puppets_"];

    /// <summary>The name that its author uses.</summary>
    public string Name
    {
        get
        {
            var name = System.IO.Path.GetFileNameWithoutExtension(Path);
            return Folder == "pictures" && Array.Find(Drawn, name.StartsWith) is { } drawn ? name[drawn.Length..] : name;
        }
    }

    /// <summary>The name by which the game requests it: the path without the first folder and the extension.</summary>
    public string Asset => System.IO.Path.ChangeExtension(Path[(Folder.Length + 1)..], null);

    /// <summary>Its template path, or that of the template the game generates for a drawn effect.</summary>
    public string? Template => Folder switch
    {
        "templates" when Path.EndsWith(".xml", StringComparison.Ordinal) => Asset,
        "puppets" when IsEffect() => $"effects/{Asset}",
        _ => null,
    };

    public IEnumerable<string> PictureNames()
    {
        using var file = new BinaryReader(File.OpenRead(FullPath));
        return [.. PictureSheet.Read(file, FullPath, _ => { }).Select(picture => picture.Name)];
    }

    private bool IsEffect()
    {
        using var file = new BinaryReader(File.OpenRead(FullPath));
        return PuppetFile.Read(file, FullPath, _ => { }).Shape.Effect != null;
    }

    public static List<BuiltFile> FindAll(string builtFolder) =>
    [
        .. new[] { "clips", "fonts", "pictures", "places", "puppets", "sounds", "templates" }
            .Where(folder => Directory.Exists(System.IO.Path.Combine(builtFolder, folder)))
            .SelectMany(folder => Directory.EnumerateFiles(System.IO.Path.Combine(builtFolder, folder), "*", SearchOption.AllDirectories)
                .Order(StringComparer.Ordinal)
                .Select(path => new BuiltFile(System.IO.Path.GetRelativePath(builtFolder, path).Replace('\\', '/'), folder, path))),
    ];
}
