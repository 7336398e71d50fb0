/*
 * Builds a tree of scene objects from a template element, either in one go with Build or BuildAll,
 * or piecemeal with Begin and then Continue until it returns false. An element name is looked up
 * first as a kind, which is a set of component types, and then as a template file, whose root is
 * built in a scope of its own. Steps wait on a shared stack, and only when it is empty does the
 * filler settle what it has kept back.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Makes the objects of one template. References are resolved at the end, when all parts exist.</summary>
/// <remarks>
/// What is still to be built is kept on a stack instead of in recursive calls, so that a large view can be built in the pauses of several
/// frames.
/// </remarks>
internal sealed class TemplateBuilder(TemplateLibrary library, TemplateSteps steps)
{
    private readonly TemplateFiller _filler = new(library, steps);
    /// <summary>
    /// Last in, first out: steps that must run in order are pushed in reverse, and whatever a step
    /// pushes runs before the steps that were already waiting. A subtree is thus complete before
    /// its next sibling starts.
    /// </summary>
    private readonly Stack<Action> _rest = new();

    public SceneObject Build(TemplateElement element, TemplateScope scope, SceneObject? parent)
    {
        var made = Begin(element, scope, parent);
        Finish();
        return made;
    }

    /// <summary>Makes the root object; <see cref="Continue"/> makes everything else.</summary>
    public SceneObject Begin(TemplateElement element, TemplateScope scope, SceneObject? parent) =>
        BuildObject(element, scope, parent, []) ?? steps.Make(parent, above => new SceneObject(element.Name, above));

    /// <summary>Builds the next part; returns false when there is none left.</summary>
    public bool Continue()
    {
        if (!_rest.TryPop(out var next))
        {
            return _filler.SettleNext();
        }

        next();
        return true;
    }

    /// <summary>Builds root objects that can reference each other.</summary>
    public void BuildAll(IReadOnlyList<TemplateElement> elements, TemplateScope scope)
    {
        foreach (var element in elements.Reverse())
        {
            _rest.Push(() => BuildChild(element, scope, null));
        }

        Finish();
    }

    private void Finish()
    {
        while (Continue())
        {
        }
    }

    /// <summary>
    /// Returns null once a fault has been reported. Begin then puts an empty object in its place,
    /// while BuildChild just leaves the child out.
    /// </summary>
    private SceneObject? BuildObject(TemplateElement element, TemplateScope scope, SceneObject? parent, List<TemplateSetting> changes)
    {
        var settings = TemplateSetting.Of(element, scope, changes);
        if (library.Kind(element.Name) is { } kind)
        {
            return BuildKind(element, scope, parent, settings, kind);
        }

        if (library.FileOf(element.Name, scope.File.Path) is not { } file)
        {
            library.Report(element.Place, $"<{element.Name}> is neither a kind of object nor a template");
            return null;
        }

        // Without this check, a file A that uses B, which uses A again, would be built without
        // end. Content supplied by a user is built in the user's scope, so a panel may still stand
        // inside another panel's content.
        for (var outer = scope; outer != null; outer = outer.Outer)
        {
            if (outer.File == file)
            {
                library.Report(element.Place, $"<{element.Name}> would contain itself");
                return null;
            }
        }

        return BuildNested(element, scope, parent, settings, file);
    }

    private SceneObject? BuildNested(TemplateElement element, TemplateScope scope, SceneObject? parent, List<TemplateSetting> settings, TemplateFile file)
    {
        var inner = new TemplateScope(file, element, scope) { Given = settings };
        // With a parameter "title", the setting title="Buy" is left out here, color="red" goes to
        // the file's root, and label.color="red" stays in inner.Given until the part "label" takes
        // it.
        var rest = settings.FindAll(setting => setting.Name is not ("id" or "template") && !file.Parameters.Contains(setting.Name));
        SceneObject? made = null;
        // Pushed before the root is built, so it lies beneath all the steps of the file's own
        // parts. Only after those have run is it certain which overrides no part has taken. If the
        // root failed, made is still null and nothing is left to finish.
        _rest.Push(() =>
        {
            if (made != null)
            {
                FinishNested(made);
            }
        });
        made = BuildObject(file.Root, inner, parent, rest.FindAll(setting => !setting.Name.Contains('.')));
        return made;

        void FinishNested(SceneObject made)
        {
            foreach (var setting in rest.Where(setting => setting.Name.Contains('.') && !inner.IsUsed(setting)))
            {
                library.Report(setting.Place, $"<{element.Name}> has no part '{setting.Name[..setting.Name.IndexOf('.')]}'");
            }

            Name(settings, scope, made, inner);
            BuildComponents(element, scope, made);
            // A file with a content element has already built the user's children at that place;
            // building them here as well would duplicate them.
            if (!file.HasContent)
            {
                BuildObjects(element, scope, made);
            }
        }
    }

    private SceneObject BuildKind(TemplateElement element, TemplateScope scope, SceneObject? parent, List<TemplateSetting> settings, Type[] kind)
    {
        var isRectangle = IsRectangle(element.Name, kind, parent);
        var made = steps.Make(parent, above => new SceneObject(element.Id ?? element.Name, above, isRectangle ? new RectTransform() : new Transform()));
        Name(settings, scope, made, null);
        foreach (var type in kind)
        {
            steps.Make(made, one => one.Add((Component)Activator.CreateInstance(type)!));
        }

        BuildComponents(element, scope, made);
        var placement = new TemplatePlacement(isRectangle);
        foreach (var setting in settings)
        {
            if (!placement.Take(setting, out var fault))
            {
                _filler.Apply(setting, made, element);
            }
            else if (fault != null)
            {
                library.Report(setting.Place, fault);
            }
        }

        // The children are pushed after this step and so run before it: the placement is applied
        // when they are built.
        _rest.Push(() => steps.Do(made, placement.Apply));
        BuildObjects(element, scope, made);
        return made;
    }

    /// <summary>
    /// Anything below a rectangle becomes one too, whatever its kind. Without such a parent, the
    /// name "area" or a component type from RectTransform's namespace decides.
    /// </summary>
    public static bool IsRectangle(string name, Type[] kind, SceneObject? parent) =>
        parent?.Transform is RectTransform || name == "area" || kind.Any(type => type.Namespace == typeof(RectTransform).Namespace);

    private void BuildComponents(TemplateElement element, TemplateScope scope, SceneObject made)
    {
        foreach (var child in element.Components)
        {
            _filler.BuildComponent(child, scope, made);
        }
    }

    private void BuildObjects(TemplateElement element, TemplateScope scope, SceneObject made)
    {
        // Runs backwards because of the stack. For title, content, footer and the user's children
        // a and b, the pushes are footer, b, a, title, so the objects appear as title, a, b,
        // footer. Without a user, content yields nothing.
        for (var index = element.Objects.Length - 1; index >= 0; index--)
        {
            var child = element.Objects[index];
            if (child.Name != "content")
            {
                _rest.Push(() => BuildChild(child, scope, made));
            }
            else if (scope.Use is { } use)
            {
                // Build the content supplied by this template's user, in the user's scope.
                BuildObjects(use, scope.Outer!, made);
            }
        }
    }

    private void BuildChild(TemplateElement child, TemplateScope scope, SceneObject? parent)
    {
        if (child.Condition is { } condition && TemplateSetting.Expand(condition, scope) is null or { Value: "" or "no" })
        {
            return;
        }

        if (child.IsTemplate)
        {
            // Its copies refer to the parts of the copy that is being built.
            steps.StopRecording();
            // No object is made here; the name leads to the Template itself. With no inner scope,
            // a path that goes on past this name finds nothing.
            scope.Name(child.Id ?? child.Name, new Template(library, child, scope, parent), null);
            return;
        }

        BuildObject(child, scope, parent, []);
    }

    private void Name(List<TemplateSetting> settings, TemplateScope scope, SceneObject made, TemplateScope? inner)
    {
        // Only an id written in this scope counts; one that arrives from another scope among the
        // settings must not name a part here.
        if (TemplateSetting.Find(settings, "id") is { Value: { } id } setting && setting.Scope == scope)
        {
            scope.Name(id, made, inner);
            steps.Do(made, one => one.Name = id);
        }
    }
}
