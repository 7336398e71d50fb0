namespace Engine.Assets;

/// <summary>Built content that travels as one file: first a list of what lies where, then all files of it.</summary>
public sealed class Bundle
{
    private const int Mark = 0x3142464C; // "LFB1"; counts up when the layout changes

    private Bundle(string name, string path, IReadOnlyDictionary<string, FilePart> parts, IReadOnlyList<Picture> pictures) =>
        (Name, FilePath, Parts, Pictures) = (name, path, parts, pictures);

    public string Name { get; }

    public string FilePath { get; }

    /// <summary>Whether more can be taken out of it.</summary>
    public bool IsOpen { get; internal set; }

    /// <summary>By the paths that they have in the folder of built content.</summary>
    internal IReadOnlyDictionary<string, FilePart> Parts { get; }

    internal IReadOnlyList<Picture> Pictures { get; }

    public static void Write(BinaryWriter file, IReadOnlyList<(string Path, byte[] Content)> files)
    {
        file.Write(Mark);
        file.Write(files.Count);
        foreach (var (path, content) in files)
        {
            file.Write(path);
            file.Write(content.Length);
        }

        foreach (var (_, content) in files)
        {
            file.Write(content);
        }
    }

    /// <summary>Reads the list, and which pictures there are. Any thread may do that ahead of <see cref="BundleShelf.Open"/>.</summary>
    /// <exception cref="IOException">The file is missing or broken.</exception>
    public static Bundle Read(string name, string path, Action<string> report)
    {
        try
        {
            var parts = ReadParts(path);
            var pictures = parts.Where(part => part.Key.EndsWith(".sheet", StringComparison.Ordinal)).SelectMany(part =>
            {
                using var file = part.Value.Open();
                return PictureSheet.Read(file, path, report);
            });
            return new Bundle(name, path, parts, [.. pictures]);
        }
        // Any of these may come of wrong bytes.
        catch (Exception fault) when (fault is FormatException or ArgumentException or OverflowException or OutOfMemoryException or EndOfStreamException)
        {
            throw new IOException($"{path} is broken: {fault.Message}", fault);
        }
    }

    private static Dictionary<string, FilePart> ReadParts(string path)
    {
        using var file = new BinaryReader(File.OpenRead(path));
        if (file.ReadInt32() != Mark)
        {
            throw new IOException($"{path} is no bundle, or one of another version");
        }

        var entries = new List<(string Path, int Length)>();
        for (var count = file.ReadInt32(); count > 0; count--)
        {
            entries.Add((file.ReadString(), file.ReadInt32()));
        }

        var parts = new Dictionary<string, FilePart>();
        var start = file.BaseStream.Position;
        foreach (var (name, length) in entries)
        {
            parts.Add(name, new FilePart(path, start, length));
            start += length;
        }

        return start == file.BaseStream.Length ? parts : throw new IOException($"{path} has {file.BaseStream.Length} bytes instead of {start}");
    }
}

/// <summary>A file of built content, alone or in a bundle.</summary>
internal readonly record struct FilePart(string Path, long Start, int Length)
{
    /// <summary>It begins at the right place, but does not end by itself.</summary>
    public BinaryReader Open()
    {
        var file = File.OpenRead(Path);
        file.Position = Start;
        return new BinaryReader(file);
    }

    public byte[] ReadAll()
    {
        using var file = Open();
        return file.ReadBytes(Length);
    }
}

/// <summary>The bundles that the game has opened. What is in them is found by its name, like all other content.</summary>
public sealed class BundleShelf
{
    private readonly List<Bundle> _bundles = [];
    private readonly AssetStore _store;

    internal BundleShelf(AssetStore store) => _store = store;

    public IEnumerable<Bundle> Opened => _bundles.Where(bundle => bundle.IsOpen);

    /// <summary>Changes with each bundle that comes or goes.</summary>
    internal int Version { get; private set; }

    /// <summary>Replaces an earlier one of this name. The same file gives the same bundle again, with the things taken from it.</summary>
    public Bundle Open(Bundle bundle)
    {
        var earlier = _bundles.Find(one => one.Name == bundle.Name);
        if (earlier?.FilePath == bundle.FilePath)
        {
            earlier.IsOpen = true;
            return earlier;
        }

        Version++;
        if (earlier != null)
        {
            earlier.IsOpen = false;
            _bundles.Remove(earlier);
            _store.Remove(earlier);
        }

        bundle.IsOpen = true;
        _bundles.Add(bundle);
        _store.Add(bundle);
        return bundle;
    }

    /// <summary>Whoever asks for something by name still finds it: it is then read again.</summary>
    /// <param name="withObjects">Also frees what was taken from it.</param>
    public void Close(Bundle bundle, bool withObjects)
    {
        bundle.IsOpen = false;
        if (withObjects)
        {
            _store.Release(bundle);
        }
    }

    public void CloseAll() => _bundles.ForEach(bundle => bundle.IsOpen = false);

    internal FilePart? Find(string path)
    {
        foreach (var bundle in _bundles)
        {
            if (bundle.Parts.TryGetValue(path, out var part))
            {
                return part;
            }
        }

        return null;
    }
}
