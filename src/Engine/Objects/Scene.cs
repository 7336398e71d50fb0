namespace Engine.Objects;

/// <summary>Objects that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name => name;

    public IReadOnlyList<SceneObject> Roots => List;

    public bool IsLoaded { get; internal set; }

    internal List<SceneObject> List { get; } = [];

    /// <summary>Moves an object with all below it to the top of this scene, where it stands in the world.</summary>
    public void Take(SceneObject root)
    {
        if (root.Parent != null || root.Scene != this)
        {
            root.Move(null, this, keepWorld: true);
        }
    }

    public T? Get<T>(bool includeInactive = false)
        where T : class
    {
        T? found = null;
        for (var index = 0; found == null && index < List.Count; index++)
        {
            found = List[index].GetInChildren<T>(includeInactive);
        }

        return found;
    }

    public List<T> GetAll<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        List.ForEach(root => root.GetAllInChildren(found, includeInactive));
        return found;
    }

    internal void Clear()
    {
        // Whoever leads a scene stands at its top and ends it while the rest still lives.
        while (List.Count > 0)
        {
            List[0].Destroy();
        }
    }
}
