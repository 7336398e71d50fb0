using System.Text;
using System.Text.Json;
using Engine.Animation;
using Engine.Sound;
using Engine.Text;
using SkiaSharp;

namespace Engine.Assets;

/// <summary>The built content in a folder.</summary>
public sealed class AssetStore : IAssets, IDisposable
{
    private readonly string _folder;
    private readonly Action<string> _report;
    private readonly Dictionary<string, Picture> _pictures = [];
    private readonly Dictionary<string, Puppet> _puppets = [];
    private readonly Dictionary<Type, IAssetKind> _kinds = [];

    /// <param name="folder">The <c>content</c> folder beside the program.</param>
    /// <param name="report">Called once for each asset that is missing or broken.</param>
    public AssetStore(string folder, Action<string> report)
    {
        (_folder, _report) = (folder, report);
        Bundles = new BundleShelf(this);
        Add(_pictures.GetValueOrDefault, Placeholder.Picture);
        Add(LoadFont, name => new Font(name, AnyTypeface()));
        Add(LoadPuppet, name => new Puppet(PuppetShape.Missing(name), [Placeholder.Picture(name)], new ClipReader().Read("clip idle 1 loop").Clips));
        Add(LoadPlace, name => new Place(name, 0, []));
        Add(LoadClips, name => new ClipBook(name, new Dictionary<string, Clip>()));
        Add(name => Read($"sounds/{name}.sound", (file, _) => SoundFile.Read(file, name)), SoundClip.Silence);
        Add(LoadAtlas, name => new SpriteAtlas(name, new Dictionary<string, Picture>()));
        ReadPictures();
    }

    public BundleShelf Bundles { get; }

    /// <summary>Registers an asset type.</summary>
    /// <param name="load">Returns null when there is no such asset.</param>
    /// <param name="replace">Returns the placeholder for a missing asset.</param>
    public void Add<T>(Func<string, T?> load, Func<string, T> replace) where T : class =>
        _kinds[typeof(T)] = new AssetKind<T>(load, replace, _report);

    /// <summary>Registers an asset type that is stored as one file per asset.</summary>
    /// <param name="path">Of the file in the folder of built content, with <c>{0}</c> for the name.</param>
    public void AddFiles<T>(string path, Func<byte[], T?> read, Func<string, T> replace) where T : class =>
        Add(name => ReadAll(string.Format(path, name), read), replace);

    public T Get<T>(string name) where T : class => Kind<T>().Get(name);

    public bool Has<T>(string name) where T : class => _kinds.GetValueOrDefault(typeof(T)) is AssetKind<T> kind && kind.Find(name) != null;

    public string PathOf(params ReadOnlySpan<string> parts) => Path.Combine([_folder, .. parts]);

    /// <summary>Frees pixels that were not drawn since the last call, the longest unused first. They are read again when needed.</summary>
    /// <param name="allowedBytes">Freeing stops as soon as all pixels take no more than this.</param>
    public void ReleaseUnused(long allowedBytes = 0)
    {
        var pages = Pages();
        var excess = pages.Sum(page => page.Bytes) - allowedBytes;
        foreach (var page in pages.Where(page => page.Age > 0 && page.Bytes > 0).OrderByDescending(page => page.Age).TakeWhile(_ => excess > 0))
        {
            excess -= page.Bytes;
            page.Dispose();
        }

        foreach (var page in pages)
        {
            page.Age++;
        }
    }

    public IEnumerable<string> PictureNames => _pictures.Keys;

    /// <summary>Bytes of all pixels in memory.</summary>
    public long PixelBytes => Pages().Sum(page => page.Bytes);

    internal void Add(Bundle bundle)
    {
        foreach (var picture in bundle.Pictures)
        {
            _pictures[picture.Name] = picture;
        }

        Forget(bundle);
    }

    internal void Remove(Bundle bundle)
    {
        foreach (var picture in bundle.Pictures)
        {
            _pictures.Remove(picture.Name);
        }

        Release(bundle);
    }

    internal void Release(Bundle bundle)
    {
        foreach (var page in bundle.Pictures.SelectMany(picture => picture.Pages).Distinct())
        {
            page.Dispose();
        }

        Forget(bundle);
    }

    // The game asks every few seconds in the middle of play, so there is no query over its thousands of pictures.
    private HashSet<PicturePage> Pages()
    {
        var pages = new HashSet<PicturePage>(_pictures.Count);
        foreach (var picture in _pictures.Values)
        {
            pages.UnionWith(picture.Pages);
        }

        foreach (var puppet in _puppets.Values)
        {
            foreach (var picture in puppet.Pictures)
            {
                pages.UnionWith(picture.Pages);
            }
        }

        return pages;
    }

    private AssetKind<T> Kind<T>() where T : class =>
        _kinds.GetValueOrDefault(typeof(T)) as AssetKind<T> ?? throw new InvalidOperationException($"No loader is registered for {typeof(T).Name}");

    private Font? LoadFont(string name) =>
        SKTypeface.FromFile(PathOf("fonts", name + ".ttf")) is { } typeface ? new Font(name, typeface) : null;

    // Fall back to any typeface: text in the wrong font is still readable.
    private SKTypeface AnyTypeface() =>
        Directory.Exists(PathOf("fonts")) && Directory.EnumerateFiles(PathOf("fonts")).Order().FirstOrDefault() is { } path
            ? SKTypeface.FromFile(path)
            : SKTypeface.Default;

    private Puppet? LoadPuppet(string name)
    {
        var puppet = Read($"puppets/{name}.puppet", (file, path) => PuppetFile.Read(file, path, _report));
        if (puppet != null)
        {
            _puppets[name] = puppet;
        }

        return puppet;
    }

    private Place? LoadPlace(string name) => ReadAll($"places/{name}.json", bytes => JsonSerializer.Deserialize<Place>(bytes)!);

    private ClipBook? LoadClips(string name) =>
        ReadAll($"clips/{name}.clips", bytes => new ClipBook(name, new ClipReader().Read(Encoding.UTF8.GetString(bytes)).Clips));

    private SpriteAtlas? LoadAtlas(string name) => Read($"pictures/{name}.sheet", (file, path) =>
        new SpriteAtlas(name, PictureSheet.Read(file, path, _ => { }).Select(picture => _pictures[picture.Name]).ToDictionary(picture => picture.Name)));

    // Drops the cached results for the bundle's names, including cached misses.
    private void Forget(Bundle bundle)
    {
        var names = bundle.Pictures.Select(picture => picture.Name)
            .Concat(bundle.Parts.Keys.Select(path => Path.ChangeExtension(path[(path.IndexOf('/') + 1)..], null)))
            .ToList();
        foreach (var kind in _kinds.Values)
        {
            names.ForEach(kind.Forget);
        }
    }

    private void ReadPictures()
    {
        var folder = PathOf("pictures");
        if (!Directory.Exists(folder))
        {
            _report($"{folder} is missing: no picture can be shown");
            return;
        }

        // The first frame waits for this, so the files are read in parallel.
        var paths = Directory.GetFiles(folder, "*.sheet");
        var sheets = new IReadOnlyList<Picture>?[paths.Length];
        var faults = new string?[paths.Length];
        Parallel.For(0, paths.Length, index =>
        {
            try
            {
                sheets[index] = Read($"pictures/{Path.GetFileName(paths[index])}", (file, path) => PictureSheet.Read(file, path, _report));
            }
            catch (IOException fault)
            {
                faults[index] = fault.Message;
            }
        });

        foreach (var picture in sheets.SelectMany(sheet => sheet ?? []))
        {
            _pictures[picture.Name] = picture;
        }

        foreach (var fault in faults.OfType<string>())
        {
            _report(fault);
        }
    }

    private T? ReadAll<T>(string path, Func<byte[], T?> read) where T : class =>
        Read(path, (file, _) => read(file.ReadBytes(Bundles.Find(path)?.Length ?? (int)file.BaseStream.Length)));

    /// <summary>Returns null when there is no such file.</summary>
    /// <param name="path">From the folder of built content.</param>
    /// <param name="read">Receives the containing file; the data starts at the reader's position.</param>
    /// <exception cref="IOException">The file is broken; the message names it.</exception>
    private T? Read<T>(string path, Func<BinaryReader, string, T?> read) where T : class
    {
        var part = Bundles.Find(path) ?? new FilePart(PathOf(path), 0, 0);
        try
        {
            using var file = part.Open();
            return read(file, part.Path);
        }
        catch (Exception fault) when (fault is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception fault) when (fault is IOException or FormatException or ArgumentException or JsonException)
        {
            throw new IOException($"{PathOf(path)} is corrupt: {fault.Message}", fault);
        }
    }

    public void Dispose()
    {
        foreach (var page in Pages())
        {
            page.Dispose();
        }
    }
}

internal interface IAssetKind
{
    void Forget(string name);
}

internal sealed class AssetKind<T>(Func<string, T?> load, Func<string, T> replace, Action<string> report) : IAssetKind where T : class
{
    private readonly Dictionary<string, T?> _known = [];
    private readonly Dictionary<string, T> _replaced = [];

    public void Forget(string name)
    {
        _known.Remove(name);
        _replaced.Remove(name);
    }

    public T? Find(string name)
    {
        if (!_known.TryGetValue(name, out var thing))
        {
            try
            {
                thing = load(name);
            }
            catch (IOException fault)
            {
                report(fault.Message);
                _replaced[name] = replace(name);
            }

            _known[name] = thing;
        }

        return thing;
    }

    public T Get(string name)
    {
        if (Find(name) is { } thing)
        {
            return thing;
        }

        if (!_replaced.TryGetValue(name, out var replacement))
        {
            report($"There is no {typeof(T).Name} '{name}'");
            _replaced[name] = replacement = replace(name);
        }

        return replacement;
    }
}
