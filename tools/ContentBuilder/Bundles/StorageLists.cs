using System.Text.Json;

namespace ContentBuilder.Bundles;

/// <summary>The names by which the game requests assets, and the content that each refers to.</summary>
/// <param name="packaged">Content shipped with the game.</param>
/// <param name="bundled">Content downloaded later.</param>
internal sealed class StorageLists(ContentContext context, IReadOnlyList<BuiltFile> packaged, IEnumerable<BuiltFile> bundled)
{
    /// <summary>Aliases, in addition to the assets' own names.</summary>
    private readonly Dictionary<string, Dictionary<string, string>> _others =
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(File.ReadAllBytes(context.Files.Single(file => file.Name == "storages.json").Path))!;

    public void WritePackaged()
    {
        var travellers = context.Files.Where(file => file.Name.StartsWith("design/travellers/", StringComparison.Ordinal))
            .Select(file => Path.GetFileNameWithoutExtension(file.Name)).ToList();
        var sheets = packaged.Where(file => file.Folder == "pictures").ToLookup(sheet =>
            !sheet.Asset.StartsWith("puppets_", StringComparison.Ordinal) ? "SpriteStorage"
            : travellers.Exists(traveller => sheet.Name == traveller || sheet.Name.StartsWith(traveller + "_familiar", StringComparison.Ordinal)) ? "SpriteUnitStorage"
            : "SpriteMobStorage");
        foreach (var list in new[] { "SpriteStorage", "SpriteUnitStorage", "SpriteMobStorage" })
        {
            Write(list, sheets[list].SelectMany(sheet => sheet.PictureNames()).Select(Itself));
        }

        Write("AudioStorage", AssetsIn("sounds"));
        Write("SoundStorage", AssetsIn("sounds"));
        Write("FontStorage", AssetsIn("fonts"));
        Write("MaterialStorage", []);
        Write("GameObjectStorage", Templates(packaged));
    }

    /// <summary>Pictures have the same names everywhere.</summary>
    public IEnumerable<(string Path, byte[] Content)> OfBundles() =>
    [
        ("Storages/GameObjectBundles.json", ToJson("GameObjectBundles", Templates(bundled))),
        ("Storages/SpriteBundles.json", ToJson("SpriteBundles", [])),
    ];

    private IEnumerable<Entry> AssetsIn(string folder) => packaged.Where(file => file.Folder == folder).Select(file => Itself(file.Asset));

    // Code requests objects by file name alone. Parts of windows may share a file name, and are never requested.
    private static IEnumerable<Entry> Templates(IEnumerable<BuiltFile> files) => files
        .Where(file => file.Template != null)
        .GroupBy(file => (file.Folder, file.Name))
        .Where(same => same.Count() == 1)
        // The last of several entries wins: an effect may share its name with a part of the interface.
        .OrderBy(same => same.Key.Folder == "puppets")
        .Select(same => new Entry(same.Key.Name, same.Single().Template!));

    private static Entry Itself(string name) => new(name, name);

    private void Write(string list, IEnumerable<Entry> entries) => context.Write($"Storages/{list}.json", ToJson(list, entries));

    private byte[] ToJson(string list, IEnumerable<Entry> entries) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        Resources = entries.Concat(_others.GetValueOrDefault(list)?.Select(other => new Entry(other.Key, other.Value)) ?? []),
    });

    private sealed record Entry(string Id, string Link);
}
