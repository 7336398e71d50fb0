namespace Engine.Assets;

/// <summary>Built content packed into one file: an index followed by the files.</summary>
public sealed class Bundle
{
    private const int Mark = 0x3142464C; // "LFB1"; counts up when the layout changes

    private Bundle(string name, string path, IReadOnlyDictionary<string, FilePart> parts, IReadOnlyList<Picture> pictures) =>
        (Name, FilePath, Parts, Pictures) = (name, path, parts, pictures);

    public string Name { get; }

    public string FilePath { get; }

    /// <summary>Whether assets can still be loaded from it.</summary>
    public bool IsOpen { get; internal set; }

    /// <summary>The files, keyed by their path in the built content folder.</summary>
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

    /// <summary>Reads the index and the picture names. Any thread may do that ahead of <see cref="BundleShelf.Open"/>.</summary>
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
        // Corrupt data can cause any of these exceptions.
        catch (Exception fault) when (fault is FormatException or ArgumentException or OverflowException or OutOfMemoryException or EndOfStreamException)
        {
            throw new IOException($"{path} is corrupt: {fault.Message}", fault);
        }
    }

    private static Dictionary<string, FilePart> ReadParts(string path)
    {
        using var file = new BinaryReader(File.OpenRead(path));
        if (file.ReadInt32() != Mark)
        {
            throw new IOException($"{path} is not a bundle, or has an unsupported version");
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
    /// <summary>The reader is positioned at the start of the part but is not limited to its length.</summary>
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

/// <summary>The open bundles. Their assets are found by name, like all other content.</summary>
public sealed class BundleShelf
{
    private readonly List<Bundle> _bundles = [];
    private readonly AssetStore _store;

    internal BundleShelf(AssetStore store) => _store = store;

    public IEnumerable<Bundle> Opened => _bundles.Where(bundle => bundle.IsOpen);

    /// <summary>Changes whenever a bundle is opened or closed.</summary>
    internal int Version { get; private set; }

    /// <summary>
    /// Replaces an earlier bundle of this name. Opening the same file again returns the same bundle, with its loaded assets.
    /// </summary>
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

    /// <summary>Its assets can still be requested by name and are then reloaded.</summary>
    /// <param name="withObjects">Also frees the assets loaded from it.</param>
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
