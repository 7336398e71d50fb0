using Engine.Canvas;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>A blueprint for objects: a file, or an element that is marked as a template.</summary>
public sealed class Template
{
    private readonly TemplateLibrary _library;
    private readonly TemplateElement _element;
    private readonly TemplateScope _scope;
    private (int Version, bool IsOnCanvas)? _kind;
    private Func<SceneObject?, SceneObject>? _repeat;

    internal Template(TemplateLibrary library, TemplateElement element, TemplateScope scope, SceneObject? parent = null) =>
        (_library, _element, _scope, Parent) = (library, element, scope, parent);

    /// <summary>The object that contains the template element; the usual parent for its copies.</summary>
    public SceneObject? Parent { get; }

    /// <summary>Whether its root is a rectangle, which must be placed on a canvas, rather than an object of the world.</summary>
    public bool NeedsCanvas
    {
        get
        {
            var (root, file) = (_element, _scope.File);
            var seen = new HashSet<TemplateFile>();
            while (_library.Kind(root.Name) == null && _library.FileOf(root.Name, file.Path) is { } nested && seen.Add(nested))
            {
                (root, file) = (nested.Root, nested);
            }

            return root.Name != "canvas" && TemplateBuilder.IsRectangle(root.Name, _library.Kind(root.Name) ?? [], null);
        }
    }

    /// <summary>Instantiates the template as the parent's last child, with creation callbacks already run.</summary>
    public SceneObject Create(SceneObject? parent = null) => SceneObject.Build(() =>
    {
        var kind = (_library.Version, parent?.Transform is RectTransform);
        if (kind == _kind)
        {
            return _repeat?.Invoke(parent) ?? Record(parent);
        }

        // The first copy is often the only one, so nothing is recorded yet.
        (_kind, _repeat) = (kind, null);
        return Build(parent, new TemplateSteps(parent, isRecording: false));
    });

    /// <summary>
    /// Instantiates the template in steps of well under a millisecond. The creation callbacks run in the last one, which also passes the copy
    /// on; if the steps end earlier, it is destroyed.
    /// </summary>
    public IEnumerable<Action> CreateInSteps(SceneObject parent, Action<SceneObject> finish)
    {
        List<Component> components = [];
        var builder = new TemplateBuilder(_library, new TemplateSteps(parent, isRecording: false));
        SceneObject? made = null;
        var isUnfinished = true;
        try
        {
            yield return () => made = Collect(() => builder.Begin(_element, NewScope(), parent));
            while (isUnfinished)
            {
                yield return () => isUnfinished = Collect(builder.Continue);
            }

            yield return () =>
            {
                ComponentCalls.Create(components);
                finish(made!);
                made = null;
            };
        }
        finally
        {
            made?.Destroy();
        }

        T Collect<T>(Func<T> make) => parent.Loop.Components.Collect(components, make);
    }

    /// <summary>Instantiates the template at the scene root, at the element's world position; used for projectiles.</summary>
    public SceneObject CreateApart()
    {
        var made = Create(Parent);
        made.SetParent(null);
        return made;
    }

    /// <summary>Instantiates the template and returns its first component that is a T.</summary>
    public T Create<T>(SceneObject? parent = null)
        where T : class =>
        Create(parent).GetInChildren<T>(includeInactive: true)
            ?? throw new InvalidOperationException($"{_element.Place}: <{_element.Name}> has no {typeof(T).Name}");

    private SceneObject Record(SceneObject? parent)
    {
        var steps = new TemplateSteps(parent, isRecording: true);
        var made = Build(parent, steps);
        _repeat = steps.Repeat() ?? (other => Build(other, new TemplateSteps(other, isRecording: false)));
        return made;
    }

    private SceneObject Build(SceneObject? parent, TemplateSteps steps) => new TemplateBuilder(_library, steps).Build(_element, NewScope(), parent);

    // Each use of a file has names of its own; an element shares those around it.
    private TemplateScope NewScope() => _element == _scope.File.Root ? new TemplateScope(_scope.File, null, null) : _scope.Inner();
}

/// <summary>One use of a template file: what its user sets, and the names of its parts.</summary>
internal sealed class TemplateScope(TemplateFile file, TemplateElement? use, TemplateScope? outer)
{
    private readonly Dictionary<string, (object Part, TemplateScope? Scope)> _parts = [];
    private readonly HashSet<TemplateSetting> _used = [];
    private TemplateScope? _around;

    public TemplateFile File => file;

    /// <summary>The element that uses the file, and where it is written.</summary>
    public TemplateElement? Use => use;

    public TemplateScope? Outer => outer;

    /// <summary>The values set by the template's user: parameters, and overrides of named parts.</summary>
    public List<TemplateSetting> Given { get; init; } = [];

    public void Name(string id, object part, TemplateScope? scope) => _parts[id] = (part, scope);

    /// <summary>The user's overrides for one part, such as <c>label.color</c>.</summary>
    public List<TemplateSetting> TakeChanges(string id)
    {
        var changes = new List<TemplateSetting>();
        foreach (var setting in Given)
        {
            if (setting.Name.Length > id.Length && setting.Name[id.Length] == '.' && setting.Name.StartsWith(id, StringComparison.Ordinal))
            {
                _used.Add(setting);
                changes.Add(setting with { Name = setting.Name[(id.Length + 1)..] });
            }
        }

        return changes;
    }

    public bool IsUsed(TemplateSetting setting) => _used.Contains(setting);

    /// <summary>A part by its name, or by a path through nested templates: <c>buy.label</c>.</summary>
    public object? Find(string path)
    {
        var dot = path.IndexOf('.');
        var id = dot < 0 ? path : path[..dot];
        if (!_parts.TryGetValue(id, out var found))
        {
            return _around?.Find(path);
        }

        return dot < 0 ? found.Part : found.Scope?.Find(path[(dot + 1)..]);
    }

    /// <summary>Creates a scope for one copy of a part; its names shadow the outer ones.</summary>
    public TemplateScope Inner() => new(file, use, outer) { Given = Given, _around = this };
}
