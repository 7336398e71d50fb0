/*
 * Controls a scene through the scene manager, holding only its name. Operations that need the
 * scene look it up afresh, so the wrapper keeps no stale reference, and they throw
 * InvalidOperationException once the scene is gone. Unloading is left to the action given at
 * construction.
 */
using Engine.Objects;

namespace Systems.Resource.Core;

/// <summary>A scene by its name.</summary>
public sealed class SceneWrapper(SceneManager scenes, string name, Action<string, Action<bool>>? unload) : ISceneWrapper
{
    public string Id => name;

    public bool IsActive => scenes.Active.Name == name;

    private Scene Scene => scenes.Find(name) ?? throw new InvalidOperationException($"The scene '{name}' is not loaded");

    public void Activate(bool disableObjectsOnPreviousScene, bool enableObjectsOnCurrentScene)
    {
        // Must run before Active is set below, while scenes.Active is still the previous scene; if
        // this scene is already active, nothing is switched off.
        if (disableObjectsOnPreviousScene && !IsActive)
        {
            SetActive(scenes.Active, false);
        }

        scenes.Active = Scene;
        if (enableObjectsOnCurrentScene)
        {
            SetActive(Scene, true);
        }
    }

    public void SetActiveAll(bool active) => SetActive(Scene, active);

    public IReadOnlyList<SceneObject> GetRootObjects() => Scene.Roots;

    public T? GetComponent<T>()
        where T : class
    {
        var roots = GetRootObjects();
        return roots.Concat(roots.FirstOrDefault(root => root.Name == "Root")?.Children ?? [])
            .Select(one => one.Get<T>())
            .FirstOrDefault(component => component != null);
    }

    public List<T> GetComponentsInChildren<T>()
        where T : class => Scene.GetAll<T>();

    public void CopyToScene(IEnumerable<SceneObject> objects)
    {
        foreach (var one in objects)
        {
            Scene.Take(one);
        }
    }

    public void Unload(Action<bool> callback)
    {
        if (unload == null)
        {
            callback(false);
        }
        else
        {
            unload(name, callback);
        }
    }

    private static void SetActive(Scene scene, bool active)
    {
        // The copy lets roots be added or removed while they are switched without breaking the
        // loop.
        foreach (var root in scene.Roots.ToList())
        {
            root.SetActive(active);
        }
    }
}
