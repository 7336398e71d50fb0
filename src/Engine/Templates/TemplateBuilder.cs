using System.Text;
using Engine.Canvas;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Makes the objects of one template. References are settled at the end, when all parts stand.</summary>
internal sealed class TemplateBuilder(TemplateLibrary library)
{
    private readonly List<Action> _later = [];

    public SceneObject Build(TemplateElement element, TemplateFrame frame, SceneObject? parent)
    {
        var made = BuildObject(element, frame, parent, []) ?? new SceneObject(element.Name, parent);
        Settle();
        return made;
    }

    /// <summary>Makes objects that know each other and have no parent.</summary>
    public void BuildAll(IReadOnlyList<TemplateElement> elements, TemplateFrame frame)
    {
        foreach (var element in elements)
        {
            BuildChild(element, frame, null);
        }

        Settle();
    }

    // Binding may find more to do.
    private void Settle()
    {
        for (var index = 0; index < _later.Count; index++)
        {
            _later[index]();
        }
    }

    private SceneObject? BuildObject(TemplateElement element, TemplateFrame frame, SceneObject? parent, List<TemplateSetting> changes)
    {
        var settings = Settings(element, frame, changes);
        if (library.Kind(element.Name) is { } kind)
        {
            return BuildKind(element, frame, parent, settings, kind);
        }

        if (library.FileOf(element.Name, frame.File.Path) is not { } file)
        {
            library.Report(element.Place, $"<{element.Name}> is neither a kind of object nor a template");
            return null;
        }

        for (var outer = frame; outer != null; outer = outer.Outer)
        {
            if (outer.File == file)
            {
                library.Report(element.Place, $"<{element.Name}> would contain itself");
                return null;
            }
        }

        return BuildNested(element, frame, parent, settings, file);
    }

    private SceneObject? BuildNested(TemplateElement element, TemplateFrame frame, SceneObject? parent, List<TemplateSetting> settings, TemplateFile file)
    {
        var inner = new TemplateFrame(file, element, frame) { Given = settings };
        var rest = settings.FindAll(setting => setting.Name is not ("id" or "template") && !file.Parameters.Contains(setting.Name));
        var made = BuildObject(file.Root, inner, parent, rest.FindAll(setting => !setting.Name.Contains('.')));
        if (made == null)
        {
            return null;
        }

        foreach (var setting in rest.Where(setting => setting.Name.Contains('.') && !inner.IsUsed(setting)))
        {
            library.Report(setting.Place, $"<{element.Name}> has no part '{setting.Name[..setting.Name.IndexOf('.')]}'");
        }

        Name(settings, frame, made, inner);
        BuildChildren(element, frame, made, withObjects: !file.HasContent);
        return made;
    }

    private SceneObject BuildKind(TemplateElement element, TemplateFrame frame, SceneObject? parent, List<TemplateSetting> settings, Type[] kind)
    {
        var made = new SceneObject(element["id"] ?? element.Name, parent, IsRectangle(element.Name, kind, parent) ? new RectTransform() : new Transform());
        Name(settings, frame, made, null);
        foreach (var type in kind)
        {
            made.Add((Component)Activator.CreateInstance(type)!);
        }

        foreach (var child in element.Children.Where(child => child.IsComponent))
        {
            BuildComponent(child, frame, made);
        }

        var placement = new TemplatePlacement(made);
        foreach (var setting in settings)
        {
            if (!placement.Take(setting, out var fault))
            {
                Apply(setting, made, element);
            }
            else if (fault != null)
            {
                library.Report(setting.Place, fault);
            }
        }

        BuildChildren(element, frame, made, withObjects: true, withComponents: false);
        placement.Apply();
        return made;
    }

    private static bool IsRectangle(string name, Type[] kind, SceneObject? parent) =>
        parent?.Transform is RectTransform || name == "area" || kind.Any(type => type.Namespace == typeof(RectTransform).Namespace);

    private void BuildChildren(TemplateElement element, TemplateFrame frame, SceneObject made, bool withObjects, bool withComponents = true)
    {
        foreach (var child in element.Children)
        {
            if (child.IsComponent)
            {
                if (withComponents)
                {
                    BuildComponent(child, frame, made);
                }
            }
            else if (withObjects)
            {
                if (child.Name == "content")
                {
                    BuildContent(frame, made);
                }
                else
                {
                    BuildChild(child, frame, made);
                }
            }
        }
    }

    // What the user of this template has written into it, with the names that hold there.
    private void BuildContent(TemplateFrame frame, SceneObject made)
    {
        if (frame.Use is { } use)
        {
            foreach (var child in use.Children.Where(child => !child.IsComponent))
            {
                if (child.Name == "content")
                {
                    BuildContent(frame.Outer!, made);
                }
                else
                {
                    BuildChild(child, frame.Outer!, made);
                }
            }
        }
    }

    private void BuildChild(TemplateElement child, TemplateFrame frame, SceneObject? parent)
    {
        if (child.Attributes.FirstOrDefault(one => one.Name == "if") is { } condition && Expand(condition, frame) is null or { Value: "" or "no" })
        {
            return;
        }

        if (child["template"] == "yes")
        {
            frame.Name(child["id"] ?? child.Name, new Template(library, child, frame), null);
            return;
        }

        BuildObject(child, frame, parent, []);
    }

    private static void Name(List<TemplateSetting> settings, TemplateFrame frame, SceneObject made, TemplateFrame? inner)
    {
        if (settings.Find(setting => setting.Name == "id") is { Value: { } id } setting && setting.Frame == frame)
        {
            frame.Name(id, made, inner);
            made.Name = id;
        }
    }

    // What the file says, then what its users change: the outermost has the last word.
    private List<TemplateSetting> Settings(TemplateElement element, TemplateFrame frame, List<TemplateSetting> changes)
    {
        var settings = new List<TemplateSetting>();
        foreach (var attribute in element.Attributes)
        {
            if (attribute.Name != "if" && !changes.Exists(change => change.Name == attribute.Name) && Expand(attribute, frame) is { } setting)
            {
                settings.Add(setting);
            }
        }

        settings.AddRange(changes);
        if (element["id"] is { } id)
        {
            foreach (var change in frame.TakeChanges(id))
            {
                settings.RemoveAll(setting => setting.Name == change.Name);
                settings.Add(change);
            }
        }

        return settings;
    }

    /// <summary>Puts in what the user of the template gives. Nothing comes of an attribute whose parameter nobody set.</summary>
    private static TemplateSetting? Expand(TemplateAttribute attribute, TemplateFrame frame)
    {
        if (!attribute.Value.Contains('$'))
        {
            return new TemplateSetting(attribute.Name, attribute.Value, attribute.Place, frame);
        }

        var matches = TemplateFile.Parameter().Matches(attribute.Value);
        if (matches is [{ Index: 0 } whole] && whole.Length == attribute.Value.Length)
        {
            if (frame.Given.Find(one => one.Name == whole.Groups[1].Value) is { Value: not null } given)
            {
                return given with { Name = attribute.Name };
            }

            return whole.Groups[2].Success ? new TemplateSetting(attribute.Name, whole.Groups[2].Value, attribute.Place, frame) : null;
        }

        var text = new StringBuilder();
        var end = 0;
        foreach (System.Text.RegularExpressions.Match match in matches)
        {
            if (frame.Given.Find(one => one.Name == match.Groups[1].Value) is not { Value: { } value })
            {
                return null;
            }

            text.Append(attribute.Value, end, match.Index - end).Append(value);
            end = match.Index + match.Length;
        }

        return new TemplateSetting(attribute.Name, text.Append(attribute.Value, end, attribute.Value.Length - end).ToString(), attribute.Place, frame);
    }

    private void Apply(TemplateSetting setting, SceneObject made, TemplateElement element)
    {
        switch (setting.Name)
        {
            case "id" or "template":
                return;
            case "tag":
                made.Tag = setting.Value;
                return;
            case "active":
                made.SetActive(setting.Value != "no");
                return;
            case "text":
                SetText(setting, made);
                return;
            case "sample" when made.Get<TextLabel>() is { } label:
                label.Text = setting.Value;
                return;
            case "alpha" when made.Get<CanvasGroup>() == null:
                made.Add(new CanvasGroup());
                break;
        }

        foreach (var component in made.Components)
        {
            if (TemplateMember.Find(component.GetType(), setting.Name) is { } member)
            {
                Set(component, member, setting);
                return;
            }
        }

        library.Report(setting.Place, $"<{element.Name}> has no '{setting.Name}'");
    }

    // The game's own labels look their text up themselves, to format it later.
    private void SetText(TemplateSetting setting, SceneObject made)
    {
        var text = library.Texts.Find(setting.Value);
        if (text == null)
        {
            library.Report(setting.Place, $"there is no text '{setting.Value}'");
        }

        foreach (var component in made.Components)
        {
            if (component is not TextLabel && TemplateMember.Find(component.GetType(), "label") is { } member && member.Type == typeof(string))
            {
                member.Set(component, setting.Value);
                return;
            }
        }

        if (made.Get<TextLabel>() is { } label)
        {
            label.Text = text ?? setting.Value;
        }
        else
        {
            library.Report(setting.Place, "only labels have a text");
        }
    }

    private Component? BuildComponent(TemplateElement element, TemplateFrame frame, SceneObject owner)
    {
        if (library.ComponentType(element.Name) is not { } type)
        {
            library.Report(element.Place, $"there is no component {element.Name}, or more than one");
            return null;
        }

        var component = owner.Add((Component)Activator.CreateInstance(type, nonPublic: true)!);
        if (element["id"] is { } id && TemplateMember.Find(type, "id") == null)
        {
            frame.Name(id, component, null);
        }

        Fill(component, element, frame, owner);
        return component;
    }

    private void Fill(object target, TemplateElement element, TemplateFrame frame, SceneObject owner)
    {
        Dictionary<Type, Component>? shortForms = null;
        foreach (var attribute in element.Attributes)
        {
            if (Expand(attribute, frame) is not { } setting)
            {
                continue;
            }

            if (TemplateMember.Find(target.GetType(), attribute.Name) is { } member)
            {
                Set(target, member, setting);
            }
            else if (library.ShortForm(target.GetType(), attribute.Name) is { } form)
            {
                shortForms ??= [];
                if (!shortForms.TryGetValue(form.Component, out var component))
                {
                    component = shortForms[form.Component] = owner.Add((Component)Activator.CreateInstance(form.Component)!);
                    Holder(target.GetType(), form.Component.Name, form.Component)!.Add(target, component);
                }

                Set(component, TemplateMember.Find(form.Component, form.Member)!, setting);
            }
            else if (attribute.Name != "id" || target is not Component)
            {
                library.Report(attribute.Place, $"{element.Name} has no '{attribute.Name}'");
            }
        }

        foreach (var child in element.Children)
        {
            FillChild(target, child, frame, owner);
        }
    }

    private void FillChild(object target, TemplateElement child, TemplateFrame frame, SceneObject owner)
    {
        if (child.IsComponent)
        {
            var type = library.ComponentType(child.Name);
            if (Holder(target.GetType(), child.Name, type) is not { } holder)
            {
                library.Report(child.Place, $"{target.GetType().Name} takes no {child.Name}");
            }
            else if (Make(child, holder.Item ?? holder.Type, frame, owner) is { } item)
            {
                Put(target, holder, item);
            }

            return;
        }

        if (TemplateMember.Find(target.GetType(), child.Name) is not { } member)
        {
            library.Report(child.Place, $"{target.GetType().Name} has no '{child.Name}'");
        }
        else if (member.Item == null)
        {
            // A place for any of several components names the one that it takes.
            var value = child is { Attributes: [], Children: [{ IsComponent: true } only] } ? only : child;
            member.Set(target, Make(value, member.Type, frame, owner));
        }
        else
        {
            foreach (var grandchild in child.Children)
            {
                member.Add(target, Make(grandchild, member.Item, frame, owner));
            }
        }
    }

    private static void Put(object target, TemplateMember holder, object item)
    {
        if (holder.Item == null)
        {
            holder.Set(target, item);
        }
        else
        {
            holder.Add(target, item);
        }
    }

    /// <summary>The member that such a component or record belongs into: a list before a single place.</summary>
    private static TemplateMember? Holder(Type target, string name, Type? component)
    {
        TemplateMember? single = null;
        foreach (var member in TemplateMember.All(target))
        {
            var held = member.Item ?? member.Type;
            if (held == typeof(object) || !(held.Name == name || (component != null && held.IsAssignableFrom(component))))
            {
                continue;
            }

            if (member.Item != null)
            {
                return member;
            }

            single ??= member;
        }

        return single;
    }

    private object? Make(TemplateElement element, Type type, TemplateFrame frame, SceneObject owner)
    {
        if (typeof(Component).IsAssignableFrom(type))
        {
            return BuildComponent(element, frame, owner);
        }

        var record = Activator.CreateInstance(type, nonPublic: true)!;
        Fill(record, element, frame, owner);
        return record;
    }

    private void Set(object target, TemplateMember member, TemplateSetting setting)
    {
        if (member.Type == typeof(TemplateEvent) || (member.Type.IsGenericType && member.Type.GetGenericTypeDefinition() == typeof(TemplateEvent<>)))
        {
            _later.Add(() => TemplateBinding.Bind(library, target, member, setting));
        }
        else if (IsSimple(member.Item ?? member.Type) || !setting.Value.Contains('#'))
        {
            SetNow(target, member, setting);
        }
        else
        {
            _later.Add(() => SetNow(target, member, setting));
        }
    }

    private static bool IsSimple(Type type) => type.IsValueType || type == typeof(string);

    private void SetNow(object target, TemplateMember member, TemplateSetting setting)
    {
        var value = member.Item == null ? Read(setting.Value, member.Type, setting) : ReadList(member, setting);
        if (value != null)
        {
            member.Set(target, value);
        }
    }

    private object ReadList(TemplateMember member, TemplateSetting setting)
    {
        var words = IsRecord(member.Item!) ? setting.Value.Split(',', StringSplitOptions.TrimEntries) : TemplateValues.Items(setting.Value);
        var items = words.Select(item => Read(item, member.Item!, setting)).Where(item => item != null);
        return TemplateMember.ToList(member.Type, member.Item!, [.. items]);
    }

    private object? Read(string text, Type type, TemplateSetting setting)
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
        type is { IsClass: true, IsAbstract: false } && type != typeof(string) && !typeof(Component).IsAssignableFrom(type) && type.GetConstructor([]) != null;

    // A small record may be written as its values in their order: "#title accent".
    private object ReadRecord(string text, Type type, TemplateSetting setting)
    {
        var record = Activator.CreateInstance(type)!;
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
                members[index].Set(record, value);
            }
        }

        return record;
    }

    private Template? ReadTemplate(string path, TemplateSetting setting)
    {
        if (library.FileOf(path, setting.Frame.File.Path) is { } file)
        {
            return new Template(library, file.Root, new TemplateFrame(file, null, null));
        }

        library.Report(setting.Place, $"{setting.Name}: there is no template '{path}'");
        return null;
    }

    private object? Refer(string text, Type type, TemplateSetting setting)
    {
        var part = setting.Frame.Find(text[1..]);
        if (part == null)
        {
            library.Report(setting.Place, $"{setting.Name}: nothing is called {text}");
            return null;
        }

        if (type.IsInstanceOfType(part))
        {
            return part;
        }

        var owner = part as SceneObject ?? (part as Component)?.Object;
        var found = type == typeof(SceneObject) ? owner : owner?.Get(type);
        if (found == null)
        {
            library.Report(setting.Place, $"{setting.Name}: {text} is no {type.Name}");
        }

        return found;
    }
}

/// <summary>An attribute with everything put in, and the use of the file in which its names hold.</summary>
internal sealed record TemplateSetting(string Name, string Value, TemplatePlace Place, TemplateFrame Frame);
