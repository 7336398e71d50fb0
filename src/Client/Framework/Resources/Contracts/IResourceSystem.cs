namespace Systems.Resource.Core;

/// <summary>All loads. Each answers at once with a record to wait for; a lower priority number is more urgent.</summary>
public interface IResourceSystem
{
    /// <summary>Sees that the file lies in the cache.</summary>
    ResourceDiskData DownloadFileToDisk(ResourceInfoData data, int priority, IDiskPostProcessor? postProcessor = null);

    ResourceDiskData DownloadBundleToDisk(string bundleId, int priority, IDiskPostProcessor? postProcessor = null);

    /// <summary>From then on, what is in the bundle is found by its name, like what came with the game.</summary>
    ResourceDiskData OpenBundle(string bundleId, int priority);

    /// <summary>Fetches it anew each time.</summary>
    ResourceFileData<T> LoadFileAsyncMem<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class;

    ResourceFileData<T> LoadFileAsyncDisk<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class;

    /// <summary>Without the cache.</summary>
    ResourceAssetData<T> LoadAssetAsyncMem<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class;

    ResourceAssetData<T> LoadAssetAsyncDisk<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class;

    /// <summary>Nothing unless its bundle is in the cache.</summary>
    T? LoadAssetSyncDisk<T>(string resourceName)
        where T : class;

    ResourceSceneData LoadSceneAsyncDisk(string resourceId, bool isAdditive, int priority, IBundlePostProcessor? postProcessor = null);
}

/// <summary>The open bundle from which something was taken.</summary>
public interface IBundleData
{
    string BundleId { get; }

    /// <summary>Closes it together with everything that was taken from it.</summary>
    void Unload();

    /// <summary>False when the bundle is closed.</summary>
    bool TryGetResource<T>(string name, out T? resource)
        where T : class;
}
