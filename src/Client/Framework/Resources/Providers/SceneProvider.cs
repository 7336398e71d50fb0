/*
 * Opens scenes beside the ones already loaded and hands them out as ISceneWrapper. AddBundle
 * records which names lie in bundles; Load sends those to the resource system and opens all others
 * directly through Open. Open remembers its wrappers in _scenes, where LoadSync and LoadAsync look
 * first, and Unload removes the entry again before the scene is unloaded.
 */
using Base;
using Engine.Loop;
using Systems.Resource.Core.Remote;

namespace Systems.Resource.Core.Client;

/// <summary>Loads scenes additively, from a bundle or from the packaged content.</summary>
public sealed class SceneProvider(GameLoop loop, IResourceSystem system) : ILoadedResourceProvider<ISceneWrapper>, IBundleStorageProvider
{
    private readonly Dictionary<string, ISceneWrapper> _scenes = [];
    private readonly HashSet<string> _bundleScenes = [];

    public ISceneWrapper? DefaultResource => null;

    public bool HasResource(string name) => true;

    public bool HasSyncLoad(string name) => true;

    /// <summary>
    /// A scene opened here gets no unload action, so its wrapper answers false to Unload and the
    /// entry is kept.
    /// </summary>
    public ISceneWrapper? LoadSync(string name) => _scenes.TryGetValue(name, out var scene) ? scene : Open(name, null);

    public IObservableValue<ISceneWrapper?> LoadAsync(string name, int? customPriority = null)
    {
        var value = new ObservableValue<ISceneWrapper?>(_scenes.GetValueOrDefault(name));
        // A remembered scene is the value from the start; otherwise the value stays null until
        // Load calls back.
        if (value.Value == null)
        {
            LoadResource(name, false, scene => value.Value = scene);
        }

        return value;
    }

    public void LoadResource(string name, bool cached, Action<ISceneWrapper?> callback, int? customPriority = null) =>
        loop.Start(Load(name, callback));

    public void UnloadResource(string id)
    {
    }

    public IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached)
    {
        _bundleScenes.UnionWith(bundleInfo.Resources);
        yield break;
    }

    public IEnumerator<Wait?> AddBundleStorage(string name, bool needed)
    {
        yield break;
    }

    public void Dispose()
    {
    }

    private IEnumerator<Wait?> Load(string name, Action<ISceneWrapper?> callback)
    {
        if (!_bundleScenes.Contains(name))
        {
            // Gives the loop one turn before the scene is opened.
            yield return null;
            callback(Open(name, Unload));
            yield break;
        }

        var record = system.LoadSceneAsyncDisk(name, isAdditive: true, 0);
        yield return Wait.For(record);
        record.ReportError();
        callback(record.Scene);
    }

    private SceneWrapper? Open(string name, Action<string, Action<bool>>? unload)
    {
        // A scene that fails to load leaves no entry, so the next request tries again.
        if (loop.Scenes.Load(name, beside: true) == null)
        {
            return null;
        }

        var scene = new SceneWrapper(loop.Scenes, name, unload);
        _scenes[name] = scene;
        return scene;
    }

    // Unloads the scene, so the next request loads it again instead of reusing it.
    private void Unload(string name, Action<bool> callback)
    {
        _scenes.Remove(name);
        RemoteResourceLoader.UnloadScene(loop.Scenes, name, callback);
    }
}
