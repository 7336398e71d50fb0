using Engine.Objects;

namespace Systems.Resource.Core;

/// <summary>A loaded scene.</summary>
public interface ISceneWrapper
{
    string Id { get; }

    bool IsActive { get; }

    /// <summary>Makes it the scene that new objects go to.</summary>
    void Activate(bool disableObjectsOnPreviousScene, bool enableObjectsOnCurrentScene);

    void SetActiveAll(bool active);

    IReadOnlyList<SceneObject> GetRootObjects();

    /// <summary>Looks at the roots, then directly below the first one that is called <c>Root</c>.</summary>
    T? GetComponent<T>()
        where T : class;

    /// <summary>Searches the whole scene, skipping inactive objects.</summary>
    List<T> GetComponentsInChildren<T>()
        where T : class;

    void CopyToScene(IEnumerable<SceneObject> objects);

    /// <summary>Calls back with false for a scene that can only be replaced.</summary>
    void Unload(Action<bool> callback);
}
