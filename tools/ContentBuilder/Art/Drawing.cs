using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Art;

/// <summary>An SVG file as an artist wrote it. Whatever is wrong in it is told with its line.</summary>
internal sealed class Drawing
{
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly List<XElement> _definitions;

    public Drawing(string path)
    {
        Path = path;
        try
        {
            Root = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException fault)
        {
            throw new DrawingFault(path, fault.LineNumber, fault.Message);
        }

        _definitions = [.. Root.Elements(Svg + "defs")];
        var box = Numbers(Root, "viewBox", 4) ?? throw Fault(Root, "the <svg> needs a viewBox");
        Box = SKRect.Create(box[0], box[1], box[2], box[3]);
    }

    public string Path { get; }

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public XElement Root { get; }

    public SKRect Box { get; }

    /// <summary>Groups right under the root: parts, layers or states.</summary>
    public IEnumerable<XElement> Groups => Root.Elements(Svg + "g");

    public DrawingFault Fault(XObject where, string what) => new(Path, ((IXmlLineInfo)where).LineNumber, what);

    public string Id(XElement group) => Text(group, "id") ?? throw Fault(group, "this <g> needs an id");

    public static string? Text(XElement element, string attribute) => (string?)element.Attribute(attribute);

    public float? Number(XElement element, string attribute) => Numbers(element, attribute, 1)?[0];

    public SKPoint? Point(XElement element, string attribute) =>
        Numbers(element, attribute, 2) is [var x, var y] ? new SKPoint(x, y) : null;

    /// <param name="count">How many there must be; 0 allows any number.</param>
    public float[]? Numbers(XElement element, string attribute, int count)
    {
        if (element.Attribute(attribute) is not { } written)
        {
            return null;
        }

        var words = written.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var index = 0; index < words.Length; index++)
        {
            if (!float.TryParse(words[index], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[index]))
            {
                throw Fault(written, $"{attribute}: '{words[index]}' is not a number");
            }
        }

        return count == 0 || numbers.Length == count ? numbers : throw Fault(written, $"{attribute} needs {count} numbers");
    }

    /// <summary>The whole file; its upper left corner lies at 0.</summary>
    public SKPicture Whole() => Read(new XElement(Root), Root);

    /// <summary>One element alone, with what its group sets; the upper left corner of the file lies at 0.</summary>
    public SKPicture Alone(XElement group, XElement element)
    {
        var root = new XElement(Root.Name, Root.Attributes(), _definitions);
        root.Add(element == group ? new XElement(element) : new XElement(group.Name, group.Attributes(), element));
        return Read(root, element);
    }

    private SKPicture Read(XElement root, XElement where)
    {
        root.SetAttributeValue("width", Box.Width);
        root.SetAttributeValue("height", Box.Height);
        using var svg = new SKSvg();
        try
        {
            var picture = svg.FromSvg(root.ToString(SaveOptions.DisableFormatting)) ?? throw Fault(where, "cannot be drawn");
            using var recorder = new SKPictureRecorder();
            // The reader frees its picture with itself.
            recorder.BeginRecording(picture.CullRect).DrawPicture(picture);
            return recorder.EndRecording();
        }
        catch (Exception fault) when (fault is not DrawingFault)
        {
            throw Fault(where, $"cannot be drawn: {fault.Message}");
        }
    }
}

internal sealed class DrawingFault(string path, int line, string what) : Exception(what)
{
    public string Path => path;

    public int Line => line;
}
