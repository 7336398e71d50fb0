/*
 * Stands between a film and the asset store: `Get` notes the type and name of each request and
 * passes it on, and `Files` later turns the notes into paths of built files. Call `Files` after
 * the film has played, as it only knows the requests made so far.
 */
using Engine.Animation;
using Engine.Assets;
using Engine.Sound;

namespace ContentBuilder.Film;

/// <summary>Records which assets were requested.</summary>
internal sealed class UsedAssets(AssetStore store) : IAssets
{
    private readonly HashSet<(Type Type, string Name)> _used = [];

    public BundleShelf Bundles => store.Bundles;

    public T Get<T>(string name) where T : class
    {
        _used.Add((typeof(T), name));
        return store.Get<T>(name);
    }

    /// <summary>
    /// A mere question isn't recorded, since it uses no data.
    /// </summary>
    public bool Has<T>(string name) where T : class => store.Has<T>(name);

    /// <summary>The built files that contain those assets.</summary>
    public IReadOnlyList<string> Files(string contentFolder)
    {
        // Pictures have no files of their own, so each sheet is opened and listed if it holds at
        // least one used picture.
        var pictures = _used.Where(one => one.Type == typeof(Picture)).Select(one => one.Name).ToHashSet();
        return
        [
            .. _used.Where(one => one.Type == typeof(Puppet)).Select(one => Path.Combine(contentFolder, "puppets", one.Name + ".puppet")),
            .. _used.Where(one => one.Type == typeof(SoundClip)).Select(one => Path.Combine(contentFolder, "sounds", one.Name + ".sound")),
            .. _used.Where(one => one.Type == typeof(ClipBook)).Select(one => Path.Combine(contentFolder, "clips", one.Name + ".clips")),
            .. Directory.EnumerateFiles(Path.Combine(contentFolder, "pictures"), "*.sheet").Order().Where(path => Names(path).Any(pictures.Contains)),
        ];
    }

    private static IEnumerable<string> Names(string path)
    {
        using var file = new BinaryReader(File.OpenRead(path));
        return PictureSheet.Read(file, path, _ => { }).Select(picture => picture.Name);
    }
}
