namespace Engine.Objects;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    public string Name => name;

    public IReadOnlyList<SceneObject> Roots => List;

    public bool IsLoaded { get; internal set; }

    internal List<SceneObject> List { get; } = [];

    /// <summary>Moves an object and its descendants to the root of this scene, keeping its world position.</summary>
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
        // A scene's driver comes first, so it shuts the scene down while the other objects still exist.
        while (List.Count > 0)
        {
            List[0].Destroy();
        }
    }
}
