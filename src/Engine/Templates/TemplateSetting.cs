using System.Text;
using System.Text.RegularExpressions;

namespace Engine.Templates;

/// <summary>An attribute with its parameters substituted, and the scope in which its names are resolved.</summary>
internal sealed record TemplateSetting(string Name, string Value, TemplatePlace Place, TemplateScope Scope)
{
    // The file's own settings, then its users' overrides; the outermost user wins.
    public static List<TemplateSetting> Of(TemplateElement element, TemplateScope scope, List<TemplateSetting> changes)
    {
        var settings = new List<TemplateSetting>();
        foreach (var attribute in element.Attributes)
        {
            if (attribute.Name != "if" && !changes.Exists(change => change.Name == attribute.Name) && Expand(attribute, scope) is { } setting)
            {
                settings.Add(setting);
            }
        }

        settings.AddRange(changes);
        if (element["id"] is { } id)
        {
            foreach (var change in scope.TakeChanges(id))
            {
                settings.RemoveAll(setting => setting.Name == change.Name);
                settings.Add(change);
            }
        }

        return settings;
    }

    /// <summary>Substitutes the template's parameters. Returns null for an attribute whose parameter is not set.</summary>
    public static TemplateSetting? Expand(TemplateAttribute attribute, TemplateScope scope)
    {
        if (!attribute.Value.Contains('$'))
        {
            return new TemplateSetting(attribute.Name, attribute.Value, attribute.Place, scope);
        }

        var matches = TemplateFile.Parameter().Matches(attribute.Value);
        if (matches is [{ Index: 0 } whole] && whole.Length == attribute.Value.Length)
        {
            if (scope.Given.Find(one => one.Name == whole.Groups[1].Value) is { Value: not null } given)
            {
                return given with { Name = attribute.Name };
            }

            return whole.Groups[2].Success ? new TemplateSetting(attribute.Name, whole.Groups[2].Value, attribute.Place, scope) : null;
        }

        var text = new StringBuilder();
        var end = 0;
        foreach (Match match in matches)
        {
            if (scope.Given.Find(one => one.Name == match.Groups[1].Value) is not { Value: { } value })
            {
                return null;
            }

            text.Append(attribute.Value, end, match.Index - end).Append(value);
            end = match.Index + match.Length;
        }

        return new TemplateSetting(attribute.Name, text.Append(attribute.Value, end, attribute.Value.Length - end).ToString(), attribute.Place, scope);
    }
}
