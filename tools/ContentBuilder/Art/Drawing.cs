/*
 * Loads an SVG file, gathers the definitions it may refer to, and renders all of it or single
 * elements as Skia pictures. The constructor loads the file, pulls in the definitions of borrowed
 * files and then indexes its own, so every later call finds _definitions complete. Sheets splits a
 * group into the elements to draw, and Alone wraps one of them in a small new document with just
 * the definitions it needs. Whole and Alone both end in Read, which does the rendering. Errors in
 * the source become a DrawingFault with path and line, which ArtStep reports to the build.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Art;

/// <summary>A source SVG file. Faults in it are reported with their line.</summary>
internal sealed partial class Drawing
{
    /// <summary>
    /// Element names must be qualified with this to match; attributes such as id and href carry no
    /// namespace.
    /// </summary>
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    // By the id of each element in them.
    private readonly Dictionary<string, XElement> _definitions = [];
    /// <summary>
    /// Full paths, each listed once, including files that are borrowed by borrowed files.
    /// </summary>
    private readonly List<string> _borrowed = [];

    public Drawing(string path)
    {
        Path = path;
        Root = Load(path);
        // Borrowed definitions go in before the file's own. All ids share one dictionary and the
        // last one written wins, so the drawing's own id beats a borrowed one.
        Borrow(Root, path);
        Define(Root);
        var box = Numbers(Root, "viewBox", 4) ?? throw Fault(Root, "the <svg> needs a viewBox");
        Box = SKRect.Create(box[0], box[1], box[2], box[3]);
    }

    public string Path { get; }

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    /// <summary>Other files whose shapes it uses: <c>&lt;use href="../shapes/lamps.svg#lamp"/&gt;</c>.</summary>
    public IReadOnlyCollection<string> Borrowed => _borrowed;

    public XElement Root { get; }

    public SKRect Box { get; }

    /// <summary>Groups right under the root: parts, layers or states.</summary>
    public IEnumerable<XElement> Groups => Root.Elements(Svg + "g");

    /// <summary>
    /// Relies on the line numbers kept by Load, so pass an element from the loaded file; one built
    /// in code has none.
    /// </summary>
    public DrawingFault Fault(XObject where, string what) => new(Path, ((IXmlLineInfo)where).LineNumber, what);

    public string Id(XElement group) => Text(group, "id") ?? throw Fault(group, "this <g> needs an id");

    public static string? Text(XElement element, string attribute) => (string?)element.Attribute(attribute);

    public float? Number(XElement element, string attribute) => Numbers(element, attribute, 1)?[0];

    public SKPoint? Point(XElement element, string attribute) =>
        Numbers(element, attribute, 2) is [var x, var y] ? new SKPoint(x, y) : null;

    /// <summary>
    /// A missing attribute gives null, while a malformed one is a fault. For a count of 4, "0 0, 64
    /// 32" is accepted; "5px", an empty value or a wrong count throws.
    /// </summary>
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

        return numbers.Length == count ? numbers : throw Fault(written, $"{attribute} needs {count} numbers");
    }

    /// <summary>The sheets of a part, layer or state: its children, and those of each shape that is made of several sheets.</summary>
    public IEnumerable<XElement> Sheets(XElement group) => group.Elements().SelectMany(Unfold);

    private IEnumerable<XElement> Unfold(XElement element)
    {
        // The dictionary gives the whole definition that contains the id, so the element itself
        // still has to be found inside it. An element without a local link stands for itself, and
        // an unknown id is returned unsplit.
        var shape = Text(element, "href") is ['#', .. var id] ? _definitions.GetValueOrDefault(id)?.DescendantsAndSelf().First(inner => Text(inner, "id") == id) : element;
        if (shape == null || Text(shape, "data-paper") != "sheets")
        {
            return [element];
        }

        var (x, y) = (Number(element, "x") ?? 0, Number(element, "y") ?? 0);
        // Puts x and y after the element's own transform, as SVG does for a use element:
        // rotate(90) with x 5 and y 3 gives "rotate(90) translate(5 3)". The invariant format
        // keeps the decimal point in every culture.
        var transform = FormattableString.Invariant($"{Text(element, "transform")} translate({x} {y})");
        // Each sheet gets a wrapper that repeats what the shape's user sets. The sheet's data-
        // attributes are copied onto it, so they can be read without looking inside. Nested shapes
        // give nested wrappers, whose transforms add up.
        return shape.Elements().SelectMany(Unfold).Select(sheet => new XElement(
            Svg + "g",
            element.Attributes().Where(attribute => attribute.Name.LocalName is "fill" or "fill-opacity" or "opacity"),
            new XAttribute("transform", transform),
            sheet.Attributes().Where(attribute => attribute.Name.LocalName.StartsWith("data-", StringComparison.Ordinal)),
            sheet));
    }

    /// <summary>The whole file; its upper left corner lies at 0.</summary>
    public SKPicture Whole() => Read(new XElement(Root), Root);

    /// <summary>One element alone, with what its group sets; the upper left corner of the file lies at 0.</summary>
    public SKPicture Alone(XElement group, XElement element)
    {
        // The definitions are cloned on insertion because they already have a parent, so the
        // loaded tree keeps its own.
        var root = new XElement(Root.Name, Root.Attributes(), new XElement(Svg + "defs", Needed(element)));
        // The new root copies the original root's attributes.
        root.Add(element == group || group == Root ? new XElement(element) : new XElement(group.Name, group.Attributes(), element));
        return Read(root, element);
    }

    private void Borrow(XElement shapes, string path)
    {
        // Takes only links with text before the '#'. "#lamp" is already local, and a link without
        // '#' names no shape.
        foreach (var link in shapes.Descendants().Attributes("href").Where(link => link.Value.IndexOf('#') > 0))
        {
            var mark = link.Value.IndexOf('#');
            // The path is relative to the file that holds the link, which may itself be a borrowed
            // one.
            var lender = System.IO.Path.GetFullPath(System.IO.Path.Combine(System.IO.Path.GetDirectoryName(path)!, link.Value[..mark]));
            if (!File.Exists(lender))
            {
                throw new DrawingFault(path, ((IXmlLineInfo)link).LineNumber, $"the file '{link.Value[..mark]}' does not exist");
            }

            // "../shapes/lamps.svg#lamp" becomes "#lamp", which is then looked up among the
            // collected definitions.
            link.Value = link.Value[mark..];
            if (!_borrowed.Contains(lender))
            {
                // Listed before its own links are followed, so files that borrow from each other
                // don't recurse forever.
                _borrowed.Add(lender);
                var root = Load(lender);
                Borrow(root, lender);
                Define(root);
            }
        }
    }

    private void Define(XElement root)
    {
        // Only <defs> right under the root are read. Every id inside a definition leads to the
        // whole definition.
        foreach (var definition in root.Elements(Svg + "defs").Elements())
        {
            foreach (var id in definition.DescendantsAndSelf().Attributes("id"))
            {
                _definitions[id.Value] = definition;
            }
        }
    }

    // Collects only the definitions that the element uses, because everything passed to the SVG reader has to be parsed.
    private HashSet<XElement> Needed(XElement element)
    {
        var needed = new HashSet<XElement>();
        // The parent is included because Alone repeats the group's attributes, which may refer to
        // a gradient or filter.
        var open = new Stack<XElement>([element, .. element.Ancestors().Take(1)]);
        while (open.TryPop(out var next))
        {
            // Of the parent only its own attributes count, since its other children aren't drawn.
            var attributes = next == element || needed.Contains(next) ? next.DescendantsAndSelf().Attributes() : next.Attributes();
            foreach (Match link in attributes.SelectMany(attribute => Link().Matches(attribute.Value)))
            {
                // Add returns false for a definition already found, which ends circular
                // references. New ones are searched in turn: if the element uses a glow that
                // refers to a blur, both are kept.
                if (_definitions.TryGetValue(link.Groups[1].Value, out var definition) && needed.Add(definition))
                {
                    open.Push(definition);
                }
            }
        }

        return needed;
    }

    /// <summary>
    /// Matches both "#glow" and "url(#glow)". A colour such as #ff0000 matches too, but is dropped
    /// unless a definition has that id.
    /// </summary>
    [GeneratedRegex(@"#([\w.-]+)")]
    private static partial Regex Link();

    private static XElement Load(string path)
    {
        try
        {
            return XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException fault)
        {
            throw new DrawingFault(path, fault.LineNumber, fault.Message);
        }
    }

    // The SVG reader caches a filter's result by filter and bounds, so a second element of the same size would be drawn as the first.
    private static void SeparateFilters(XElement root)
    {
        // Both the lookup and the list of links are complete before the first copy is inserted, so
        // copies are not copied again.
        var filters = root.Descendants(Svg + "filter").ToLookup(filter => $"url(#{Text(filter, "id")})");
        foreach (var (index, link) in root.Descendants().Attributes("filter").ToList().Index())
        {
            if (filters[link.Value].FirstOrDefault() is { } shared)
            {
                var own = new XElement(shared);
                // The position of the link makes the id unique: two elements that use "glow" get
                // "glow-0" and "glow-1".
                own.SetAttributeValue("id", $"{Text(shared, "id")}-{index}");
                shared.AddAfterSelf(own);
                link.Value = $"url(#{Text(own, "id")})";
            }
        }
    }

    /// <summary>
    /// Changes the root it is given, so callers pass a new tree; where is the element that a fault
    /// is reported on.
    /// </summary>
    private SKPicture Read(XElement root, XElement where)
    {
        SeparateFilters(root);
        // With the size of the viewBox, one unit of the drawing is one unit of the picture.
        root.SetAttributeValue("width", Box.Width);
        root.SetAttributeValue("height", Box.Height);
        using var svg = new SKSvg();
        try
        {
            var picture = svg.FromSvg(root.ToString(SaveOptions.DisableFormatting)) ?? throw Fault(where, "cannot be drawn");
            using var recorder = new SKPictureRecorder();
            // The reader disposes its picture when it is disposed itself.
            recorder.BeginRecording(picture.CullRect).DrawPicture(picture);
            return recorder.EndRecording();
        }
        catch (Exception fault) when (fault is not DrawingFault)
        {
            // ArtStep handles only drawing faults, so any other error of the reader is turned into
            // one here.
            throw Fault(where, $"cannot be drawn: {fault.Message}");
        }
    }
}

/// <summary>
/// Names the file where the fault lies, which can be a borrowed file instead of the drawing itself.
/// </summary>
internal sealed class DrawingFault(string path, int line, string what) : Exception(what)
{
    public string Path => path;

    public int Line => line;
}
