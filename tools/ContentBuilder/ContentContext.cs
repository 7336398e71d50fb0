using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>A file that an author wrote; <see cref="Name"/> is its path under <c>content/</c>, with slashes.</summary>
public sealed record ContentFile(string Name, string Path);

/// <summary>What a step reads and writes. It may be used by several threads.</summary>
public sealed class ContentContext(IReadOnlyList<ContentFile> files, string codeMark, string target)
{
    private readonly ConcurrentDictionary<string, string> _written = new();
    private int _faults;

    /// <summary>All that match the step's inputs, sorted by name.</summary>
    public IReadOnlyList<ContentFile> Files => files;

    /// <summary>The folder of built content, to read what earlier steps wrote.</summary>
    public string BuiltFolder => target;

    public bool HasFaults => _faults > 0;

    internal IReadOnlyCollection<string> Written => [.. _written.Keys.Order(StringComparer.Ordinal)];

    /// <summary>Fails the build and reports the location in a format that the build output and editors recognise.</summary>
    public void Fault(string path, long line, string text)
    {
        Interlocked.Increment(ref _faults);
        Console.WriteLine($"{Path.GetFullPath(path)}({line}): error CONTENT: {text}");
    }

    /// <summary>Builds an output file, unless the same code has already built it from the same sources.</summary>
    /// <param name="sources">Everything that affects the file.</param>
    /// <param name="make">Writes what the game reads; a hash of the sources is appended.</param>
    public void Make(string relativePath, IEnumerable<byte[]> sources, Action<BinaryWriter> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Several files may be made of the same sources.
        hash.AppendData(Encoding.UTF8.GetBytes($"{relativePath}\n{codeMark}"));
        foreach (var source in sources)
        {
            hash.AppendData(source);
        }

        var mark = hash.GetHashAndReset();
        var path = Path.Combine(target, relativePath);
        if (File.Exists(path) && File.ReadAllBytes(path) is { } same && same.AsSpan().EndsWith(mark))
        {
            Write(relativePath, same);
            return;
        }

        Write(relativePath, MadeFiles.Get(mark, () =>
        {
            using var data = new MemoryStream();
            using var file = new BinaryWriter(data);
            make(file);
            file.Write(mark);
            return data.ToArray();
        }));
    }

    /// <summary>Writes a file of the built content; its path is relative to the content folder next to the game.</summary>
    public void Write(string relativePath, ReadOnlySpan<byte> data)
    {
        if (!_written.TryAdd(relativePath, ""))
        {
            throw new InvalidOperationException($"'{relativePath}' was written twice");
        }

        var path = Path.Combine(target, relativePath);
        if (File.Exists(path) && data.SequenceEqual(File.ReadAllBytes(path)))
        {
            return;
        }

        // Replace the file atomically: a running game may be reading it.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + ".new", data);
        File.Move(path + ".new", path, overwrite: true);
    }
}
