using System.Reflection;
using System.Text.Json;
using SkiaSharp;
using Svg.Skia;

var (source, target, fontLibrary) = (args[0], args[1], args[2]);
var written = new HashSet<string>();
var faults = 0;

// Two builds may run at once: an editor's, and one by hand.
Directory.CreateDirectory(target);
using var oneAtATime = await Lock(target + ".lock");

foreach (var path in Directory.EnumerateFiles(Path.Combine(source, "art", "ui"), "*.svg"))
{
    using var svg = new SKSvg();
    if (svg.Load(path) is not { } picture)
    {
        Fault(path, 1, "not a picture");
        continue;
    }

    using var surface = SKSurface.Create(new SKImageInfo((int)picture.CullRect.Width, (int)picture.CullRect.Height));
    surface.Canvas.DrawPicture(picture);
    using var image = surface.Snapshot();
    using var png = image.Encode(SKEncodedImageFormat.Png, 100);
    Write($"pictures/{Path.GetFileNameWithoutExtension(path)}.png", png.Span);
}

foreach (var path in Directory.EnumerateFiles(Path.Combine(source, "texts")))
{
    try
    {
        var text = File.ReadAllBytes(path);
        using var _ = JsonDocument.Parse(text);
        Write($"texts/{Path.GetFileName(path)}", text);
    }
    catch (JsonException fault)
    {
        Fault(path, fault.LineNumber + 1, fault.Message);
    }
}

foreach (var (name, data) in Fonts(fontLibrary))
{
    if (name is "Inter-Regular.ttf" or "Inter-Medium.ttf" or "Inter-SemiBold.ttf" or "Inter-Bold.ttf")
    {
        Write($"fonts/{name}", data);
    }
}

if (faults > 0)
{
    return 1;
}

foreach (var path in Directory.EnumerateFiles(target, "*", SearchOption.AllDirectories).Where(path => !written.Contains(path)))
{
    File.Delete(path);
}

Console.WriteLine($"Content: {written.Count} files");
return 0;

// In this form the build and every editor show the line.
void Fault(string path, long? line, string what)
{
    faults++;
    Console.WriteLine($"{Path.GetFullPath(path)}({line}): error CONTENT: {what}");
}

// A new file takes the old one's place whole: a running game may be reading it.
void Write(string name, ReadOnlySpan<byte> data)
{
    var path = Path.Combine(target, name);
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    File.WriteAllBytes(path + ".new", data);
    File.Move(path + ".new", path, overwrite: true);
    written.Add(path);
}

static async Task<FileStream> Lock(string path)
{
    while (true)
    {
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            await Task.Delay(100);
        }
    }
}

// The package carries its fonts in a resource of its assembly: a table of names and places, then the files.
static IEnumerable<(string Name, byte[] Data)> Fonts(string library)
{
    using var resource = Assembly.Load(File.ReadAllBytes(library)).GetManifestResourceStream("!AvaloniaResources")!;
    using var data = new BinaryReader(resource);
    var start = data.ReadInt32() + 4;
    data.ReadInt32();
    for (var count = data.ReadInt32(); count > 0; count--)
    {
        var name = Path.GetFileName(data.ReadString());
        var (offset, size) = (data.ReadInt32(), data.ReadInt32());
        var next = resource.Position;
        resource.Position = start + offset;
        yield return (name, data.ReadBytes(size));
        resource.Position = next;
    }
}
