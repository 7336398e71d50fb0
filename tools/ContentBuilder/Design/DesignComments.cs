using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using RiziVuder;
using TurnBasedLogic.Core;

namespace ContentBuilder.Design;

/// <summary>Reads the XML comments of the design data's interfaces; the compiler writes them to a file beside the assembly.</summary>
public static partial class DesignComments
{
    private static readonly Lazy<IReadOnlyDictionary<string, XElement>> Members = new(() =>
        XDocument.Load(Path.ChangeExtension(typeof(IStaticData).Assembly.Location, ".xml")).Descendants("member")
            .Where(member => member.Element("summary") != null)
            .ToDictionary(member => (string)member.Attribute("name")!, member => member.Element("summary")!));

    /// <summary>Returns the summary of a type, a property or an enumeration's member, or null if it has none.</summary>
    public static string? Find(MemberInfo member)
    {
        var key = member switch
        {
            Type type => $"T:{type.FullName}",
            PropertyInfo => $"P:{member.DeclaringType!.FullName}.{member.Name}",
            _ => $"F:{member.DeclaringType!.FullName}.{member.Name}",
        };
        return Members.Value.GetValueOrDefault(key) is { } summary
            ? Whitespace().Replace(string.Concat(summary.Nodes().Select(Write)), " ").Trim()
            : null;
    }

    private static string Write(XNode node) => node switch
    {
        XText text => text.Value,
        XElement element when (string?)element.Attribute("cref") is { } name => $"`{FindAuthorsName(name)}`",
        XElement element => $"`{element.Value}`",
        _ => "",
    };

    /// <summary>Authors know a field by its key.</summary>
    private static string FindAuthorsName(string reference)
    {
        var (owner, name) = (reference[2..reference.LastIndexOf('.')], reference[(reference.LastIndexOf('.') + 1)..]);
        var field = reference[0] == 'P' ? typeof(IStaticData).Assembly.GetType(owner)?.GetProperty(name) : null;
        return field?.GetCustomAttribute<SerializableIdAttribute>()?.Id ?? name;
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex Whitespace();
}
