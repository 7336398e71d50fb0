using System.Text;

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
            if (attribute.Name != "if" && Find(changes, attribute.Name) == null && Expand(attribute, scope) is { } setting)
            {
                settings.Add(setting);
            }
        }

        settings.AddRange(changes);
        if (element.Id is { } id)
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
        if (attribute.Parameters is [])
        {
            return new TemplateSetting(attribute.Name, attribute.Value, attribute.Place, scope);
        }

        var matches = attribute.Parameters;
        if (matches is [{ Index: 0 } whole] && whole.Length == attribute.Value.Length)
        {
            if (Find(scope.Given, whole.Groups[1].Value) is { Value: not null } given)
            {
                return given with { Name = attribute.Name };
            }

            return whole.Groups[2].Success ? new TemplateSetting(attribute.Name, whole.Groups[2].Value, attribute.Place, scope) : null;
        }

        var text = new StringBuilder();
        var end = 0;
        foreach (var match in matches)
        {
            if (Find(scope.Given, match.Groups[1].Value) is not { Value: { } value })
            {
                return null;
            }

            text.Append(attribute.Value, end, match.Index - end).Append(value);
            end = match.Index + match.Length;
        }

        return new TemplateSetting(attribute.Name, text.Append(attribute.Value, end, attribute.Value.Length - end).ToString(), attribute.Place, scope);
    }

    public static TemplateSetting? Find(List<TemplateSetting> settings, string name)
    {
        foreach (var setting in settings)
        {
            if (setting.Name == name)
            {
                return setting;
            }
        }

        return null;
    }
}
