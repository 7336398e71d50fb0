using Engine.Loop;

namespace Engine.Objects;

/// <summary>A named node in a scene's tree; its components define its appearance and behaviour.</summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _isActive = true;

    /// <summary>Without a parent, the object becomes a root of the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null, Transform? transform = null)
    {
        ObjectDisposedException.ThrowIf(parent is { IsDestroyed: true }, parent!);
        Name = name;
        Loop = parent?.Loop ?? GameLoop.Current;
        Transform = transform ?? new Transform();
        Transform.Object = this;
        Parent = parent;
        (parent?._children ?? Loop.Scenes.Target.List).Add(this);
        Scene = parent?.Scene ?? Loop.Scenes.Target;
        IsActiveInHierarchy = parent?.IsActiveInHierarchy ?? true;
        Transform.OnRearranged();
    }

    public string Name { get; set; }

    /// <summary>Empty unless the object belongs to a group that others ask for.</summary>
    public string Tag { get; set; } = "";

    public GameLoop Loop { get; }

    public Scene Scene { get; private set; }

    public Transform Transform { get; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The object's own flag.</summary>
    public bool IsActive => _isActive;

    public bool IsActiveInHierarchy { get; private set; }

    /// <summary>True from the call that destroys the object on.</summary>
    public bool IsDestroyed { get; private set; }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            ObjectDisposedException.ThrowIf(IsDestroyed, this);
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Transform.OnRearranged();
        }
    }

    private List<SceneObject> Siblings => Parent?._children ?? Scene.List;

    /// <summary>Builds objects and defers their components' creation callbacks to the end, when all fields are set.</summary>
    public static T Build<T>(Func<T> make) => GameLoop.Current.Components.Build(make);

    public void SetActive(bool isActive)
    {
        if (isActive != _isActive)
        {
            _isActive = isActive;
            RefreshActivity();
            Transform.OnRearranged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>With a null parent, the object becomes a root of its scene.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        ObjectDisposedException.ThrowIf(parent is { IsDestroyed: true }, parent!);
        for (var above = parent; above != null; above = above.Parent)
        {
            if (above == this)
            {
                throw new ArgumentException($"'{Name}' cannot be its own descendant", nameof(parent));
            }
        }

        if (parent != Parent)
        {
            Move(parent, parent?.Scene ?? Scene, keepWorld);
        }
    }

    public T Add<T>()
        where T : Component, new() => Add(new T());

    /// <summary>Adds a component; each belongs to one object for life.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (component.Object != null)
        {
            throw new ArgumentException($"The {component.GetType().Name} already belongs to '{component.Object.Name}'", nameof(component));
        }

        component.Object = this;
        _components.Add(component);
        Loop.Components.Add(component);
        return component;
    }

    /// <summary>The first component that is a T, which may be an interface; the transform counts too.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
            {
                return found;
            }
        }

        return Transform as T;
    }

    public object? Get(Type type) => type.IsInstanceOfType(Transform) ? Transform : _components.Find(type.IsInstanceOfType);

    /// <summary>
    /// Calls the action for each enabled component of type T on this object; an exception in one does not stop the others.
    /// </summary>
    internal void ForEach<T>(Action<T> tell)
        where T : class
    {
        foreach (var component in _components.ToArray())
        {
            if (component is T match && component.IsLive)
            {
                EngineLog.Guard(() => tell(match));
            }
        }
    }

    /// <summary>The first on this object or, depth first, on those below it.</summary>
    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy)
        {
            return null;
        }

        var found = Get<T>();
        for (var index = 0; found == null && index < _children.Count; index++)
        {
            found = _children[index].GetInChildren<T>(includeInactive);
        }

        return found;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Adds to a list that the caller keeps, for use in every frame.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy)
        {
            return;
        }

        if (Transform is T transform)
        {
            found.Add(transform);
        }

        foreach (var component in _components)
        {
            if (component is T match)
            {
                found.Add(match);
            }
        }

        foreach (var child in _children)
        {
            child.GetAllInChildren(found, includeInactive);
        }
    }

    /// <summary>The first on this object or on one above it.</summary>
    public T? GetInParents<T>()
        where T : class => Get<T>() ?? Parent?.GetInParents<T>();

    /// <summary>A child by name, or one further down by its path: <c>View/Head</c>.</summary>
    public SceneObject? Find(string path)
    {
        var found = this;
        foreach (var name in path.Split('/'))
        {
            found = found._children.Find(child => child.Name == name);
            if (found == null)
            {
                return null;
            }
        }

        return found;
    }

    /// <summary>Destroys the object and its descendants, immediately or after a delay in game time.</summary>
    public void Destroy(double afterSeconds = 0)
    {
        if (IsDestroyed)
        {
            return;
        }

        if (afterSeconds > 0)
        {
            Loop.Start(DestroyLater(afterSeconds), this);
            return;
        }

        Transform.OnRearranged();
        Siblings.Remove(this);
        var all = new List<SceneObject>();
        Collect(all);
        all.ForEach(one => (one.IsDestroyed, one.IsActiveInHierarchy) = (true, false));
        var components = all.SelectMany(one => one._components).ToList();
        components.ForEach(component => component.BeginDestruction());
        components.ForEach(component => component.EndDestruction());
    }

    public void DestroyChildren()
    {
        while (_children.Count > 0)
        {
            _children[^1].Destroy();
        }
    }

    public override string ToString() => Name;

    internal void Forget(Component component) => _components.Remove(component);

    internal void Move(SceneObject? parent, Scene scene, bool keepWorld)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        var world = Transform.WorldMatrix;
        Transform.OnRearranged();
        Siblings.Remove(this);
        Parent = parent;
        SetScene(scene);
        Siblings.Add(this);
        Transform.OnRearranged();
        Transform.MarkMoved();
        if (keepWorld)
        {
            Transform.PlaceAt(world);
        }

        RefreshActivity();
    }

    private void SetScene(Scene scene)
    {
        if (Scene != scene)
        {
            Scene = scene;
            _children.ForEach(child => child.SetScene(scene));
        }
    }

    private void RefreshActivity()
    {
        var changed = new List<Component>();
        var isActive = _isActive && !IsDestroyed && (Parent?.IsActiveInHierarchy ?? true);
        SetActivity(isActive, changed);
        ComponentCalls.InOrder(changed, isActive, static component => component.Refresh());
    }

    // Update all descendants before invoking any callback.
    private void SetActivity(bool isActive, List<Component> changed)
    {
        if (isActive == IsActiveInHierarchy)
        {
            return;
        }

        IsActiveInHierarchy = isActive;
        changed.AddRange(_components);
        _children.ForEach(child => child.SetActivity(isActive && child._isActive, changed));
    }

    private void Collect(List<SceneObject> all)
    {
        all.Add(this);
        _children.ForEach(child => child.Collect(all));
    }

    private IEnumerator<Wait?> DestroyLater(double seconds)
    {
        yield return Wait.Seconds(seconds);
        Destroy();
    }
}
