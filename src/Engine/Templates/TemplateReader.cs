using Engine.Objects;

namespace Engine.Templates;

/// <summary>Reads the values of attributes, also those that name other parts, templates or several things.</summary>
internal sealed class TemplateReader(TemplateLibrary library, TemplateSteps steps)
{
    /// <summary>A value that cannot name another part.</summary>
    public static bool IsSimple(Type type) => type.IsValueType || type == typeof(string);

    public object ReadList(TemplateMember member, TemplateSetting setting)
    {
        var words = IsRecord(member.Item!) ? setting.Value.Split(',', StringSplitOptions.TrimEntries) : TemplateValues.Items(setting.Value);
        var items = words.Select(item => Read(item, member.Item!, setting)).Where(item => item != null);
        return TemplateMember.ToList(member.Type, member.Item!, [.. items]);
    }

    public object? Read(string text, Type type, TemplateSetting setting)
    {
        if (text.StartsWith('#') && !IsSimple(type) && !text.Contains(' '))
        {
            return Refer(text, type, setting);
        }

        if (type == typeof(Template))
        {
            return ReadTemplate(text, setting);
        }

        var value = library.Values.Read(text, type, out var fault);
        if (value == null && IsRecord(type))
        {
            return ReadRecord(text, type, setting);
        }

        if (fault != null)
        {
            library.Report(setting.Place, $"{setting.Name}: {fault}");
        }

        return value;
    }

    private static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false } && type != typeof(string) && type.GetConstructor([]) != null
        && !typeof(Component).IsAssignableFrom(type) && !typeof(Transform).IsAssignableFrom(type);

    // A small record may be written as its values in their order: "#title accent".
    private object ReadRecord(string text, Type type, TemplateSetting setting)
    {
        var record = steps.Make(type, static type => Activator.CreateInstance(type)!);
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var members = TemplateMember.All(type);
        if (words.Length > members.Count)
        {
            library.Report(setting.Place, $"{setting.Name}: {type.Name} has only {members.Count} values, not '{text}'");
        }

        for (var index = 0; index < Math.Min(words.Length, members.Count); index++)
        {
            if (Read(words[index], members[index].Type, setting) is { } value)
            {
                steps.Set(record, members[index], value);
            }
        }

        return record;
    }

    private Template? ReadTemplate(string path, TemplateSetting setting)
    {
        if (library.FileOf(path, setting.Scope.File.Path) is { } file)
        {
            return library.TemplateOf(file);
        }

        library.Report(setting.Place, $"{setting.Name}: unknown template '{path}'");
        return null;
    }

    private object? Refer(string text, Type type, TemplateSetting setting)
    {
        var part = setting.Scope.Find(text[1..]);
        if (part == null)
        {
            library.Report(setting.Place, $"{setting.Name}: unknown id {text}");
            return null;
        }

        if (type.IsInstanceOfType(part))
        {
            return part;
        }

        var owner = part as SceneObject ?? (part as Component)?.Object;
        var found = type == typeof(SceneObject) ? owner : owner?.Get(type) ?? AddMissing(owner, type);
        if (found == null)
        {
            library.Report(setting.Place, $"{setting.Name}: {text} is not of type {type.Name}");
        }

        return found;
    }

    private Component? AddMissing(SceneObject? owner, Type type) => owner != null && library.FindMissing(owner, type) is { } missing
        ? steps.Make(owner, one => one.Add((Component)Activator.CreateInstance(missing)!))
        : null;
}
