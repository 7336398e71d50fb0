using Engine.Assets;

namespace Systems.Resource.Core;

public interface IResourceLoaderSettings
{
    /// <summary>So many seconds a bundle stays open after something was taken from it; below 1 it is never closed.</summary>
    int ReactiveLivetime { get; }
}

/// <summary>Takes things out of bundles that lie on the disk.</summary>
public interface IResourceLoader
{
    /// <summary>From then on, what is in the bundle is found by its name.</summary>
    void OpenBundle(ILoadAssetData data, Action<Bundle?> callback);

    /// <summary>Calls back with nothing when the bundle does not hold it.</summary>
    void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
        where T : class;

    T? LoadAssetFromDiskSync<T>(ILoadAssetData data)
        where T : class;

    void LoadScene(ILoadSceneData data, Action<ISceneWrapper> callback);
}
