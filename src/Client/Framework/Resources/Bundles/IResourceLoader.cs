using Engine.Assets;

namespace Systems.Resource.Core;

public interface IResourceLoaderSettings
{
    /// <summary>Seconds that a bundle stays open after an asset is loaded from it; below 1 it is never closed.</summary>
    int ReactiveLivetime { get; }
}

/// <summary>Loads assets from bundles on disk.</summary>
public interface IResourceLoader
{
    /// <summary>Opens the bundle, after which its assets can be found by name.</summary>
    void OpenBundle(ILoadAssetData data, Action<Bundle?> callback);

    /// <summary>Calls back with null when the bundle does not hold it.</summary>
    void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
        where T : class;

    T? LoadAssetFromDiskSync<T>(ILoadAssetData data)
        where T : class;

    void LoadScene(ILoadSceneData data, Action<ISceneWrapper> callback);
}
