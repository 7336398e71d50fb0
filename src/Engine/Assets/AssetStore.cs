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
    private readonly List<Puppet> _puppets = [];
    private readonly Dictionary<Type, object> _kinds = [];

    /// <param name="folder">The <c>content</c> folder beside the program.</param>
    /// <param name="report">Is told once about each thing that is missing or broken.</param>
    public AssetStore(string folder, Action<string> report)
    {
        (_folder, _report) = (folder, report);
        Add(_pictures.GetValueOrDefault, Placeholder.Picture);
        Add(LoadFont, name => new Font(name, AnyTypeface()));
        Add(LoadPuppet, name => new Puppet(PuppetShape.Missing(name), [Placeholder.Picture(name)], new ClipReader().Read("clip idle 1 loop").Clips));
        Add(LoadPlace, name => new Place(name, [0], 0, []));
        Add(LoadClips, name => new ClipBook(name, new Dictionary<string, Clip>()));
        Add(name => Read(PathOf("sounds", name + ".sound"), file => SoundFile.Read(file, name)), SoundClip.Silence);
        ReadPictures();
    }

    /// <summary>Teaches the store another kind of thing.</summary>
    /// <param name="load">Gives nothing when there is no such thing.</param>
    /// <param name="replace">Gives what stands in for a missing one.</param>
    public void Add<T>(Func<string, T?> load, Func<string, T> replace) where T : class =>
        _kinds[typeof(T)] = new AssetKind<T>(load, replace, _report);

    public T Get<T>(string name) where T : class => Kind<T>().Get(name);

    public bool Has<T>(string name) where T : class => Kind<T>().Find(name) != null;

    public string PathOf(params ReadOnlySpan<string> parts) => Path.Combine([_folder, .. parts]);

    /// <summary>Reads the pixels of pictures on all cores, so that the first frame that shows them is not late.</summary>
    public void Prepare(IEnumerable<Picture> pictures) =>
        Parallel.ForEach(pictures.SelectMany(picture => picture.Pages).Distinct(), page => _ = page.Image);

    /// <summary>Frees the pixels that were not drawn since the last call. What is shown again later is read again.</summary>
    /// <param name="allowedBytes">Nothing is freed while all pixels take no more than this.</param>
    public void ReleaseUnused(long allowedBytes = 0)
    {
        var isTooMuch = PixelBytes > allowedBytes;
        foreach (var page in Pages())
        {
            if (isTooMuch && !page.IsUsed)
            {
                page.Dispose();
            }

            page.IsUsed = false;
        }
    }

    public IEnumerable<string> PictureNames => _pictures.Keys;

    /// <summary>Bytes of all pixels in memory.</summary>
    public long PixelBytes => Pages().Sum(page => page.Bytes);

    private IEnumerable<PicturePage> Pages() => _pictures.Values.Concat(_puppets.SelectMany(puppet => puppet.Pictures)).SelectMany(picture => picture.Pages).Distinct();

    private AssetKind<T> Kind<T>() where T : class =>
        _kinds.GetValueOrDefault(typeof(T)) as AssetKind<T> ?? throw new InvalidOperationException($"Nobody taught the assets to load a {typeof(T).Name}");

    private Font? LoadFont(string name) =>
        SKTypeface.FromFile(PathOf("fonts", name + ".ttf")) is { } typeface ? new Font(name, typeface) : null;

    // A text in the wrong letters is still read.
    private SKTypeface AnyTypeface() =>
        Directory.Exists(PathOf("fonts")) && Directory.EnumerateFiles(PathOf("fonts")).Order().FirstOrDefault() is { } path
            ? SKTypeface.FromFile(path)
            : SKTypeface.Default;

    private Puppet? LoadPuppet(string name)
    {
        var path = PathOf("puppets", name + ".puppet");
        var puppet = Read(path, file => PuppetFile.Read(file, path, _report));
        if (puppet != null)
        {
            _puppets.Add(puppet);
        }

        return puppet;
    }

    private Place? LoadPlace(string name) => Read(PathOf("places", name + ".json"), file => JsonSerializer.Deserialize<Place>(file.BaseStream)!);

    private ClipBook? LoadClips(string name) =>
        Read(PathOf("clips", name + ".clips"), file => new ClipBook(name, new ClipReader().Read(new StreamReader(file.BaseStream).ReadToEnd()).Clips));

    private void ReadPictures()
    {
        var folder = PathOf("pictures");
        if (!Directory.Exists(folder))
        {
            _report($"{folder} is missing: no picture can be shown");
            return;
        }

        foreach (var path in Directory.EnumerateFiles(folder, "*.sheet"))
        {
            try
            {
                foreach (var picture in Read(path, file => PictureSheet.Read(file, path, _report)) ?? [])
                {
                    _pictures[picture.Name] = picture;
                }
            }
            catch (IOException fault)
            {
                _report(fault.Message);
            }
        }
    }

    /// <summary>Gives nothing when there is no such file.</summary>
    /// <exception cref="IOException">The file is broken; the message names it.</exception>
    private static T? Read<T>(string path, Func<BinaryReader, T> read) where T : class
    {
        try
        {
            using var file = new BinaryReader(File.OpenRead(path));
            return read(file);
        }
        catch (Exception fault) when (fault is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception fault) when (fault is IOException or FormatException or ArgumentException or JsonException)
        {
            throw new IOException($"{path} is broken: {fault.Message}", fault);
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

internal sealed class AssetKind<T>(Func<string, T?> load, Func<string, T> replace, Action<string> report) where T : class
{
    private readonly Dictionary<string, T?> _known = [];
    private readonly Dictionary<string, T> _replaced = [];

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
