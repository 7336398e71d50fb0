using Base;
using Engine.Loop;
using Engine.Objects;

namespace Systems.Resource.Core
{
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

        /// <summary>Of the whole scene, without what is switched off.</summary>
        List<T> GetComponentsInChildren<T>()
            where T : class;

        void CopyToScene(IEnumerable<SceneObject> objects);

        /// <summary>Answers false for a scene that can only be replaced.</summary>
        void Unload(Action<bool> callback);
    }

    /// <summary>Names by which things are asked for, and where each of them is.</summary>
    public sealed class ResourcesStorage
    {
        public Resource[] Resources = [];

        public sealed class Resource
        {
            public string Id = "";

            /// <summary>The name among the packaged content, or within a bundle.</summary>
            public string Link = "";
        }
    }
}

namespace Systems.Resource.Core.Client
{
    /// <summary>Serves things of one kind by name.</summary>
    public interface ILoadedResourceProvider
    {
        bool HasResource(string name);

        /// <summary>Whether it can be had at once.</summary>
        bool HasSyncLoad(string name);

        void UnloadResource(string id);
    }

    public interface ILoadedResourceProvider<T> : ILoadedResourceProvider, IDisposable
        where T : class
    {
        /// <summary>Stands in for what cannot be had.</summary>
        T? DefaultResource { get; }

        T? LoadSync(string name);

        /// <summary>Holds nothing, or a preview, until the thing has come.</summary>
        IObservableValue<T?> LoadAsync(string name, int? customPriority = null);

        /// <summary>Calls back at once when the thing is at hand, and with nothing when it cannot be had.</summary>
        void LoadResource(string name, bool cached, Action<T?> callback, int? customPriority = null);
    }

    /// <summary>A provider that can also serve what is in bundles.</summary>
    public interface IBundleStorageProvider
    {
        /// <param name="cached">Loads all of it right away.</param>
        IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached);

        /// <summary>Learns other names from a list that lies in a bundle.</summary>
        /// <param name="needed">Fails without that list.</param>
        IEnumerator<Wait?> AddBundleStorage(string name, bool needed);
    }

    /// <summary>All providers. Of several for one kind, the first counts that knows the name.</summary>
    public interface IResourceProviders : IDisposable
    {
        ILoadedResourceProvider<T>? GetProvider<T>(string resourceName)
            where T : class;

        ILoadedResourceProvider? GetProvider(Type resourceType, string resourceName);

        TProvider SetProvider<TProvider, T>(TProvider provider)
            where TProvider : class, ILoadedResourceProvider<T>
            where T : class;

        void RemoveProvider<T>(Type providerType)
            where T : class;

        TProvider? GetProvider<TProvider, T>()
            where TProvider : class, ILoadedResourceProvider<T>
            where T : class;
    }
}

namespace Client.Framework.Resources
{
    /// <summary>Where the game gets its pictures, sounds, templates and scenes from, by name.</summary>
    public interface IResourceService
    {
        /// <summary>Calls back with nothing when there is no such thing.</summary>
        void LoadResource<T>(string name, Action<T?> callback, int? customPriority = null)
            where T : class;

        /// <param name="isNeed">Reports what is missing.</param>
        T? GetSync<T>(string? name, bool isNeed = true)
            where T : class;

        void UnloadResource<T>(string id, T resource)
            where T : class;

        /// <summary>Decides what is kept at hand.</summary>
        ResourceLogic Downloader { get; }

        /// <summary>Some bundles must still be fetched.</summary>
        IObservableValue<bool> NeedViewDownload { get; }

        /// <summary>Whether some were missing when the game started.</summary>
        bool IsSendSession { get; }

        /// <summary>Bytes that have come in this pass.</summary>
        IObservableValue<long> CompleteSize { get; }

        /// <summary>Bytes of all bundles.</summary>
        long DownloadSize { get; }

        /// <summary>Fetches what is missing. The callback comes at the end, whether all has arrived or not.</summary>
        /// <param name="needed">The player waits for it.</param>
        void DownloadAll(bool needed, Action? callback = null);
    }
}
