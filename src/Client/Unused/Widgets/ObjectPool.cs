using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>Keeps scene objects for reuse, by template id. The pool never hands out its last object of an id; it creates a new one.</summary>
public abstract class ObjectPool : IDisposable
{
    private readonly Dictionary<string, Stack<SceneObject>> _cachedItems = [];
    private readonly Dictionary<string, Template> _templates = [];

    /// <summary>The parent of pooled objects.</summary>
    protected abstract SceneObject? Containter { get; }

    protected abstract bool ActiveInPool { get; }

    public bool HasItem(string prefabId) => _cachedItems.ContainsKey(prefabId);

    /// <summary>Returns null if the pool holds no live object of the id.</summary>
    public SceneObject? LoadObject(string prefabId) =>
        HasItem(prefabId) && StackOf(prefabId) is { Count: > 0 } stack ? Take(stack, _templates.GetValueOrDefault(prefabId)) : null;

    public SceneObject AddNewObject(string prefabId, Template template)
    {
        _templates[prefabId] = template;
        var stack = StackOf(prefabId);
        if (stack.Count == 0)
        {
            var seed = template.Create(Containter);
            seed.SetActive(ActiveInPool);
            stack.Push(seed);
        }

        return Take(stack, template);
    }

    public void UnloadObject(string? prefabId, SceneObject loadObject)
    {
        if (loadObject.IsDestroyed)
        {
            return;
        }

        loadObject.SetActive(ActiveInPool);
        if (!string.IsNullOrEmpty(prefabId) && Containter is { IsDestroyed: false } container)
        {
            loadObject.SetParent(container, keepWorld: false);
            StackOf(prefabId).Push(loadObject);
        }
    }

    public virtual void Dispose()
    {
    }

    /// <summary>Returns the stack of an id with a live object on top, if it has any.</summary>
    private Stack<SceneObject> StackOf(string prefabId)
    {
        if (!_cachedItems.TryGetValue(prefabId, out var stack))
        {
            stack = _cachedItems[prefabId] = new Stack<SceneObject>();
        }

        while (stack.TryPeek(out var top) && top.IsDestroyed)
        {
            stack.Pop();
        }

        return stack;
    }

    private SceneObject Take(Stack<SceneObject> stack, Template? template)
    {
        var taken = stack.Count > 1 || template == null ? stack.Pop() : template.Create(Containter);
        taken.SetActive(true);
        return taken;
    }
}

/// <summary>A pool of the items of one template.</summary>
public sealed class SamplePool<TItemView>(SceneObject container, Template prefab) : ObjectPool, IPool
    where TItemView : class, IBaseItemView
{
    private const string Id = "samplePool";

    protected override SceneObject Containter => container;

    protected override bool ActiveInPool => false;

    public TItemView CreateItem() => (LoadObject(Id) ?? AddNewObject(Id, prefab)).Get<TItemView>()!;

    public void ReleaseItem(IBaseItemView item) => UnloadObject(Id, item.gameObject);
}
