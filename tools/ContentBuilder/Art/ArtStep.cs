using System.Security.Cryptography;

namespace ContentBuilder.Art;

/// <summary>Draws files side by side on all cores, and each only when it has changed.</summary>
internal static class ArtStep
{
    // What the drawing code makes of a file may change with the code.
    private static readonly byte[] Code =
        [.. typeof(ArtStep).Module.ModuleVersionId.ToByteArray(), .. typeof(Engine.Assets.Picture).Module.ModuleVersionId.ToByteArray()];

    /// <param name="source">Names the files that the output is made of.</param>
    /// <param name="target">Path in the built content.</param>
    /// <param name="make">Writes the output.</param>
    public static void Make(ContentContext context, IReadOnlyList<ContentFile> source, string target, Action<BinaryWriter> make)
    {
        var mark = Mark(source);
        if (Remembered(Path.Combine(context.BuiltFolder, target), mark) is { } same)
        {
            context.Write(target, same);
            return;
        }

        Try(context, () =>
        {
            using var data = new MemoryStream();
            using var file = new BinaryWriter(data);
            make(file);
            // Behind all that the game reads.
            file.Write(mark);
            context.Write(target, data.GetBuffer().AsSpan(0, (int)data.Length));
        });
    }

    /// <summary>Tells the faults of drawings to the build.</summary>
    public static void Try(ContentContext context, Action work)
    {
        try
        {
            work();
        }
        catch (DrawingFault fault)
        {
            Tell(fault);
        }
        catch (AggregateException faults) when (faults.InnerExceptions.All(fault => fault is DrawingFault))
        {
            faults.InnerExceptions.Cast<DrawingFault>().ToList().ForEach(Tell);
        }

        void Tell(DrawingFault fault) => context.Fault(fault.Path, fault.Line, fault.Message);
    }

    private static byte[] Mark(IReadOnlyList<ContentFile> source)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Code);
        foreach (var file in source)
        {
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes(file.Name));
            hash.AppendData(File.ReadAllBytes(file.Path));
        }

        return hash.GetHashAndReset();
    }

    private static byte[]? Remembered(string path, byte[] mark)
    {
        if (!File.Exists(path))
        {
            return null;
        }

        var data = File.ReadAllBytes(path);
        return data.AsSpan().EndsWith(mark) ? data : null;
    }
}
