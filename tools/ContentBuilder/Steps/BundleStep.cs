/*
 * Run deals the built files out to the planned bundles, one bundle after another, and takes each
 * dealt file off the open list. What is left over goes to StorageLists as the packaged files, so
 * the lists can only be made once all bundles are filled. Pack then writes each bundle under a
 * name with a version taken from its bytes, and returns its manifest entry. The manifest gets a
 * version from its own hash in turn, so a change in any bundle carries through to version.json.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using ContentBuilder.Bundles;
using Engine.Assets;

namespace ContentBuilder.Steps;

/// <summary>Packs the downloadable bundles, and lists the names by which the game requests bundled and packaged assets.</summary>
internal sealed class BundleStep : IContentStep
{
    private const string PlanFile = "bundles.json";

    public string Name => "bundles";

    public IReadOnlyList<string> Inputs => [PlanFile, "design/travellers/*.json", "storages.json"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Bundles/*.cs", "src/Engine/Assets/Bundle.cs", "src/Engine/Assets/PictureSheet.cs", "src/Engine/Animation/PuppetFile.cs"];

    /// <summary>
    /// Run searches the built folder instead of listing these files as inputs, so the steps that
    /// fill it have to come first.
    /// </summary>
    public IReadOnlyList<string> After => ["clips", "design", "fonts", "icons", "interface pictures", "picture names", "puppets", "scenery", "sounds", "templates"];

    public void Run(ContentContext context)
    {
        var planFile = context.Files.Single(file => file.Name == PlanFile);
        var open = BuiltFile.FindAll(context.BuiltFolder);
        var bundles = new Dictionary<string, (BundleKind Kind, List<BuiltFile> Files)>();
        foreach (var (id, plan) in BundlePlan.Read(planFile))
        {
            // Only files still open are searched, so when two plans claim the same file, the
            // earlier one gets it and the later one reports a fault.
            var files = open.FindAll(file => plan.Files.Contains(file.Name) && BelongsIn(file, plan.Kind));
            foreach (var name in plan.Files.Except(files.Select(file => file.Name)))
            {
                context.Fault(planFile.Path, LineOf(planFile, id), $"{id}: '{name}' does not exist or is already in another bundle");
            }

            bundles[id] = (plan.Kind, files);
            open.RemoveAll(files.Contains);
        }

        // By now open holds just the files that no bundle took.
        var lists = new StorageLists(context, open, bundles.Values.SelectMany(bundle => bundle.Files));
        lists.WritePackaged();
        var manifest = bundles.Select(bundle => Pack(context, bundle.Key, bundle.Value.Kind, bundle.Value.Files, lists)).ToList();
        var text = JsonSerializer.SerializeToUtf8Bytes(manifest);
        // Eight hexadecimal digits of the hash: the same manifest keeps its name, and a changed
        // one gets a new name.
        var version = Convert.ToHexStringLower(MD5.HashData(text))[..8];
        context.Write($"bundles/manifests/content_{version}.json", text);
        context.Write("bundles/version.json", JsonSerializer.SerializeToUtf8Bytes(new { value = version }));
        // The game's own build output does not include them.
        context.Write("bundles/contents.txt", Encoding.UTF8.GetBytes(string.Join('\n', bundles.Values.SelectMany(bundle => bundle.Files).Select(file => file.Path))));
    }

    // A room may share its name with a part of the interface.
    private static bool BelongsIn(BuiltFile file, BundleKind kind) => file.Folder != "templates" || kind switch
    {
        BundleKind.Scenes => file.Path.StartsWith("templates/scenes/", StringComparison.Ordinal),
        BundleKind.Templates => !file.Path.StartsWith("templates/kit/", StringComparison.Ordinal),
        _ => false,
    };

    /// <summary>
    /// FindIndex gives -1 when no line holds the quoted id, so the result is then 0; otherwise
    /// lines count from 1.
    /// </summary>
    private static int LineOf(ContentFile file, string id) => Array.FindIndex(File.ReadAllLines(file.Path), line => line.Contains($"\"{id}\"")) + 1;

    private static ManifestEntry Pack(ContentContext context, string id, BundleKind kind, List<BuiltFile> files, StorageLists lists)
    {
        var contents = files.ConvertAll(file => (file.Path, Content: File.ReadAllBytes(file.FullPath)));
        // A bundle of this kind also carries the generated lists, which are not read from files.
        // They join before the bundle is written, so that hash, size and resource names cover
        // them.
        if (kind == BundleKind.Lists)
        {
            contents.AddRange(lists.OfBundles());
        }

        var data = new MemoryStream();
        Bundle.Write(new BinaryWriter(data), contents);
        var bytes = data.ToArray();
        // The version comes from the first four bytes of this hash; clearing the sign bit keeps a
        // minus out of the file name.
        var md5 = MD5.HashData(bytes);
        // Different content gives a different version, and so a different URL.
        var version = BitConverter.ToInt32(md5) & int.MaxValue;
        context.Write($"bundles/files/{id}.{version}.orvan3d", bytes);

        // Only picture sheets can name the pictures inside them, so other files in the bundle are
        // left out of Atlases and of the names for atlases and sprites.
        var sheets = files.Where(file => file.Folder == "pictures").ToList();
        return new ManifestEntry(id, $"/{id}.orvan3d", version, Convert.ToHexStringLower(md5), bytes.Length)
        {
            Atlases = kind == BundleKind.Atlases ? sheets.ToDictionary(sheet => sheet.Asset, sheet => sheet.PictureNames()) : [],
            Resources = kind switch
            {
                BundleKind.Atlases => sheets.Select(sheet => sheet.Asset),
                BundleKind.Sprites => sheets.SelectMany(sheet => sheet.PictureNames()),
                BundleKind.Sounds => files.Select(file => file.Asset),
                BundleKind.Templates => files.Select(file => file.Template).OfType<string>(),
                BundleKind.Scenes => files.Where(file => file.Path.StartsWith("templates/scenes/", StringComparison.Ordinal)).Select(file => file.Name),
                _ => contents.Select(content => Path.GetFileNameWithoutExtension(content.Path)),
            },
        };
    }

    /// <summary>
    /// The property names go into the manifest's JSON as they stand here, so renaming one changes
    /// the format that is written.
    /// </summary>
    private sealed record ManifestEntry(string Id, string Url, int Version, string Md5, long Size)
    {
        public required IEnumerable<string> Resources { get; init; }

        public required Dictionary<string, IEnumerable<string>> Atlases { get; init; }
    }
}
