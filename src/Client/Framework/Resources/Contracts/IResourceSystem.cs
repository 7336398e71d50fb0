namespace Systems.Resource.Core;

/// <summary>Loads resources. Each method immediately returns a record to wait for; a lower priority number is more urgent.</summary>
public interface IResourceSystem
{
    /// <summary>Ensures that the file is in the cache.</summary>
    ResourceDiskData DownloadFileToDisk(ResourceInfoData data, int priority, IDiskPostProcessor? postProcessor = null);

    ResourceDiskData DownloadBundleToDisk(string bundleId, int priority, IDiskPostProcessor? postProcessor = null);

    /// <summary>Opens the bundle, after which its assets can be found by name like those shipped with the game.</summary>
    ResourceDiskData OpenBundle(string bundleId, int priority);

    /// <summary>Downloads the file every time.</summary>
    ResourceFileData<T> LoadFileAsyncMem<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class;

    ResourceFileData<T> LoadFileAsyncDisk<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class;

    /// <summary>Bypasses the cache.</summary>
    ResourceAssetData<T> LoadAssetAsyncMem<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class;

    ResourceAssetData<T> LoadAssetAsyncDisk<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class;

    /// <summary>Returns null unless its bundle is in the cache.</summary>
    T? LoadAssetSyncDisk<T>(string resourceName)
        where T : class;

    ResourceSceneData LoadSceneAsyncDisk(string resourceId, bool isAdditive, int priority, IBundlePostProcessor? postProcessor = null);
}

/// <summary>The open bundle from which an asset was loaded.</summary>
public interface IBundleData
{
    string BundleId { get; }

    /// <summary>Closes the bundle and unloads the assets loaded from it.</summary>
    void Unload();

    /// <summary>False when the bundle is closed.</summary>
    bool TryGetResource<T>(string name, out T? resource)
        where T : class;
}
