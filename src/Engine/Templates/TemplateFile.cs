using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Engine.Templates;

/// <summary>A template as it is written.</summary>
internal sealed partial class TemplateFile
{
    public TemplateFile(string path, TemplateElement root)
    {
        Path = path;
        Root = root;
        foreach (var element in root.WithAllBelow())
        {
            HasContent |= element.Name == "content";
            foreach (var attribute in element.Attributes)
            {
                foreach (var match in attribute.Parameters)
                {
                    Parameters.Add(match.Groups[1].Value);
                }
            }
        }
    }

    /// <summary>From the templates' folder, without its ending.</summary>
    public string Path { get; }

    public TemplateElement Root { get; }

    /// <summary>The template's parameters: the names that follow a dollar sign in its values.</summary>
    public HashSet<string> Parameters { get; } = [];

    /// <summary>Null until it is first asked for.</summary>
    public Template? Template { get; set; }

    /// <summary>Whether it has a slot for child elements supplied by its user.</summary>
    public bool HasContent { get; }

    /// <param name="filePath">Where it was written, for reports.</param>
    /// <exception cref="XmlException">The file is not valid XML.</exception>
    public static TemplateFile Read(string path, byte[] text, string filePath)
    {
        var document = XDocument.Load(new MemoryStream(text), LoadOptions.SetLineInfo);
        return new TemplateFile(path, ToElement(document.Root!, filePath));
    }

    private static TemplateElement ToElement(XElement element, string file) => new(
        element.Name.LocalName,
        new TemplatePlace(file, ((IXmlLineInfo)element).LineNumber),
        [.. element.Attributes().Select(attribute => new TemplateAttribute(attribute.Name.LocalName, attribute.Value, new TemplatePlace(file, ((IXmlLineInfo)attribute).LineNumber)))],
        [.. element.Elements().Select(child => ToElement(child, file))]);

    /// <summary>A dollar sign and a name, optionally followed by a bar and a default value.</summary>
    [GeneratedRegex(@"\$([a-z][A-Za-z0-9]*)(?:\|(.*))?")]
    internal static partial Regex Parameter();
}

/// <summary>A line of a file.</summary>
public readonly record struct TemplatePlace(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

internal sealed record TemplateAttribute(string Name, string Value, TemplatePlace Place)
{
    /// <summary>The parameters that its value names.</summary>
    public Match[] Parameters { get; } = Value.Contains('$') ? TemplateFile.Parameter().Matches(Value).ToArray() : [];
}

internal sealed record TemplateElement(string Name, TemplatePlace Place, IReadOnlyList<TemplateAttribute> Attributes, IReadOnlyList<TemplateElement> Children)
{
    /// <summary>Capitalised elements are components, the others objects.</summary>
    public bool IsComponent => char.IsUpper(Name[0]);

    public string? Id { get; } = Attributes.FirstOrDefault(one => one.Name == "id")?.Value;

    public TemplateAttribute? Condition { get; } = Attributes.FirstOrDefault(one => one.Name == "if");

    /// <summary>Whether it is only built on request, through a <see cref="Template"/>.</summary>
    public bool IsTemplate { get; } = Attributes.Any(one => one is { Name: "template", Value: "yes" });

    public TemplateElement[] Components { get; } = [.. Children.Where(child => child.IsComponent)];

    public TemplateElement[] Objects { get; } = [.. Children.Where(child => !child.IsComponent)];

    public IEnumerable<TemplateElement> WithAllBelow() => Children.SelectMany(child => child.WithAllBelow()).Prepend(this);
}
