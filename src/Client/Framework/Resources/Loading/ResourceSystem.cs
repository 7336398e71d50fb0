/*
 * Serves files, assets and scenes from the disk cache and downloads what is missing. The
 * asynchronous methods wrap a new record in a ResourceLoad and return the record, which ends in
 * Succeed or Fail. Disk loads go through LoadThrough, which replaces a cached file that cannot be
 * opened, and TryLoadData, which downloads and stores a file before continuing. Memory loads
 * bypass the cache. Try turns exceptions into errors on the record, and has to be applied again
 * inside callbacks that run later.
 */
using System.Text;
using Engine.Assets;
using Engine.Loop;
using Systems.Contracts;
using Systems.Resource.Core.Remote;

namespace Systems.Resource.Core;

/// <summary>Gets files from the cache or downloads them, and loads the requested resources from them.</summary>
public sealed class ResourceSystem(
    GameLoop loop,
    ICacheProvider cacheDiskProvider,
    IResourceLoader resourceLoader,
    INetworkFileLoader networkFileLoader,
    IResourceInfoStorage storage,
    DefaultPostProcessor defaultPostProcessor) : IResourceSystem, IDisposable
{
    public static void GetErrorData(long code, out int type, out int internalCode, out int libCode) =>
        ErrorCreator.GetErrorData(code, out type, out internalCode, out libCode);

    public ResourceDiskData DownloadFileToDisk(ResourceInfoData data, int priority, IDiskPostProcessor? postProcessor = null)
    {
        var load = Create(new ResourceDiskData(), data, priority, disk: postProcessor);
        // Without an open step there is nothing to reveal a damaged file, so this skips
        // LoadThrough. An exception while a cached file is accepted fails the record with 150701
        // instead of starting a download.
        Try(load, ResourceLibErrorCode.ExeptionDownloadFile, () => TryLoadData(load, () =>
        {
            load.Record.FilePath = load.BundlePath;
            load.Record.Succeed();
        }));
        return load.Record;
    }

    public ResourceDiskData DownloadBundleToDisk(string bundleId, int priority, IDiskPostProcessor? postProcessor = null) =>
        DownloadFileToDisk(storage.GetResourceInfo(bundleId), priority, postProcessor);

    public ResourceDiskData OpenBundle(string bundleId, int priority)
    {
        var load = Create(new ResourceDiskData(), storage.GetResourceInfo(bundleId), priority);
        // This action can run twice: on the cached file, and on a fresh one if the first run
        // throws. BundlePath is set before each run.
        LoadThrough(load, () => resourceLoader.OpenBundle(load, _ =>
        {
            load.Record.FilePath = load.BundlePath;
            load.Record.Succeed();
        }));
        return load.Record;
    }

    public ResourceFileData<T> LoadFileAsyncMem<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class
    {
        var load = Create(new ResourceFileData<T>(), data, priority);
        // The outer Try covers starting the request, the inner one the callback, which may run
        // after this method has returned. Without the inner one, BaseRequestIntent would only log
        // the exception and the record would wait forever.
        Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () => networkFileLoader.LoadToMemFromNetwork(load, () =>
            Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () => Finish(load, load.Bytes!, postProcessor))));
        return load.Record;
    }

    public ResourceFileData<T> LoadFileAsyncDisk<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
        where T : class
    {
        var load = Create(new ResourceFileData<T>(), data, priority);
        // Reading and parsing belong to the open step, so a cached file with unreadable content is
        // removed and downloaded once more. If the fresh file fails too, the record fails.
        LoadThrough(load, () => Finish(load, File.ReadAllBytes(load.BundlePath), postProcessor));
        return load.Record;
    }

    public ResourceAssetData<T> LoadAssetAsyncDisk<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class
    {
        var load = Create(new ResourceAssetData<T>(), FindBundle(resourceName, out var fault), priority, resourceName, bundle: postProcessor);
        // A failed lookup is reported through the record, so the caller handles it like a failed
        // download. The load has no usable Id here and must not go further.
        if (fault != null)
        {
            load.Fail(fault);
            return load.Record;
        }

        LoadThrough(load, () => TakeAsset(load));
        return load.Record;
    }

    public ResourceAssetData<T> LoadAssetAsyncMem<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
        where T : class
    {
        var load = Create(new ResourceAssetData<T>(), storage.GetResourceInfoForResource(resourceName), priority, resourceName, bundle: postProcessor);
        Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () => networkFileLoader.LoadToMemFromNetwork(load, () =>
            Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () =>
            {
                // Pixels are read from the file whenever they are needed.
                var path = RemoteCacheProvider.CreateTempPath(loop.Preferences.Folder);
                File.WriteAllBytes(path, load.Bytes!);
                // Puts the temporary path into BundlePath, where the loader finds it through
                // ILoadAssetData. The cache index is not changed, so the next call downloads the
                // bundle again.
                load.CompleteSave(path);
                TakeAsset(load);
            })));
        return load.Record;
    }

    /// <summary>
    /// Never downloads: the result is null if no bundle is known for the name or its file is not in
    /// the cache. There is no record to carry an error, so exceptions go to the caller.
    /// </summary>
    public T? LoadAssetSyncDisk<T>(string resourceName)
        where T : class
    {
        var load = Create(new ResourceAssetData<T>(), storage.GetResourceInfoForResource(resourceName), 0, resourceName);
        // Id is tested first because it is the key of the cache lookup, and a dictionary throws on
        // a null key.
        if (load.Data.Info.Id == null || !IsCached(load.Data, out var path))
        {
            return null;
        }

        load.CompleteSave(path!);
        return resourceLoader.LoadAssetFromDiskSync<T>(load);
    }

    public ResourceSceneData LoadSceneAsyncDisk(string resourceId, bool isAdditive, int priority, IBundlePostProcessor? postProcessor = null)
    {
        var load = Create(new ResourceSceneData(), FindBundle(resourceId, out var fault), priority, resourceId, isAdditive, bundle: postProcessor);
        if (fault != null)
        {
            load.Fail(fault);
            return load.Record;
        }

        // The scene is stored before Succeed, because Succeed ends the wait and the caller may
        // then read it.
        LoadThrough(load, () => resourceLoader.LoadScene(load, scene =>
        {
            load.Record.Scene = scene;
            load.Record.Succeed();
        }));
        return load.Record;
    }

    /// <summary>
    /// Closes nothing: the loaders and the cache are passed in, and bundles are closed through
    /// their BundleData.
    /// </summary>
    public void Dispose()
    {
    }

    /// <summary>
    /// Processors left null fall back to the default one. The check of downloaded bytes always uses
    /// the default, as callers have no parameter for it.
    /// </summary>
    private ResourceLoad<TRecord> Create<TRecord>(
        TRecord record, ResourceInfoData data, int priority, string name = "", bool isAdditive = false, IDiskPostProcessor? disk = null, IBundlePostProcessor? bundle = null)
        where TRecord : ResourceLoadData => new(record, new LoadData(data, priority))
        {
            AssetName = name,
            IsAdditive = isAdditive,
            Disk = disk ?? defaultPostProcessor,
            Mem = defaultPostProcessor,
            BundleProcessor = bundle ?? defaultPostProcessor,
        };

    private ResourceInfoData FindBundle(string resourceName, out IError? fault)
    {
        fault = null;
        try
        {
            var info = storage.GetResourceInfoForResource(resourceName);
            // Thrown into the catch below, so an unknown name and a failing storage give the same
            // error, 158709, with a stack trace.
            return info.Id != null ? info : throw new KeyNotFoundException($"No bundle holds '{resourceName}'");
        }
        catch (Exception exception)
        {
            fault = ErrorCreator.CreateError(ResourceSystemType.LoadAsset, ResourceLibErrorCode.NoBundle, exception);
            // An empty value that only fills the return; callers must check fault before they use
            // it.
            return default;
        }
    }

    /// <summary>
    /// A file with a checksum is named by a hash of its address, others by the file name in it.
    /// Storing and removing must derive this flag in the same way, or the path differs and the
    /// entry is not found.
    /// </summary>
    private bool IsCached(LoadData data, out string? path) => cacheDiskProvider.TryGetCachedFile(data.Id, data.Url, data.Md5 != null, out path);

    private void Finish<T>(ResourceLoad<ResourceFileData<T>> load, byte[] bytes, IFilePostProcessor? postProcessor)
        where T : class
    {
        load.Record.Resource = (postProcessor ?? defaultPostProcessor).ProcessLoadFile<T>(load.Data.Id, bytes);
        load.Record.Succeed();
    }

    /// <summary>
    /// The loader's callback has its own Try, so an exception in it fails the record directly and
    /// does not make LoadThrough download the file again.
    /// </summary>
    private void TakeAsset<T>(ResourceLoad<ResourceAssetData<T>> load)
        where T : class => resourceLoader.LoadAssetFromDiskAsync<T>(load, (asset, bundle) => Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () =>
        {
            load.Record.Resource = asset;
            // The load also succeeds with a null asset, so callers must check Resource as well as
            // the error.
            if (bundle != null)
            {
                // Runs before the bundle is handed out, so a processor that throws fails the load
                // and leaves Record.Bundle null.
                load.Take(bundle);
                load.Record.Bundle = new BundleData(loop.Assets, load.Data.Id, bundle);
            }

            load.Record.Succeed();
        }));

    /// <summary>Opens the cached file. If that fails immediately, downloads it again.</summary>
    private void LoadThrough<TRecord>(ResourceLoad<TRecord> load, Action open)
        where TRecord : ResourceLoadData
    {
        if (IsCached(load.Data, out var path))
        {
            // Covers only what is thrown before open returns. An error that a loader's callback
            // reports later goes to the record without a second download.
            try
            {
                load.CompleteSave(path!);
                open();
                return;
            }
            catch (Exception fault)
            {
                LogUtility.Warning($"{load.Data.Id} in the cache is damaged and is fetched again: {fault.Message}", LogSystemType.SystemResources);
                // The entry must go before TryLoadData runs, which would otherwise find the same
                // damaged file and not download.
                cacheDiskProvider.RemoveCachedFile(load.Data.Id, load.Data.Url, load.Data.Md5 != null);
            }
        }

        Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () => TryLoadData(load, open));
    }

    /// <summary>Ensures that the file is in the cache, then continues with it.</summary>
    private void TryLoadData<TRecord>(ResourceLoad<TRecord> load, Action next)
        where TRecord : ResourceLoadData
    {
        var data = load.Data;
        // DownloadFileToDisk arrives here without an earlier lookup, so a file that is already
        // stored is used at once and the record can be finished before it is returned.
        if (IsCached(data, out var path))
        {
            load.CompleteSave(path!);
            next();
            return;
        }

        // The callback runs only after a successful download, when CompleteLoad has set
        // TempFileName. If all attempts fail, the network loader calls Fail on the load instead.
        networkFileLoader.LoadToDiskFromNetwork(load, () => Try(load, ResourceLibErrorCode.ExeptionLoadAsset, () =>
        {
            // If several requests waited for the same file, the first has already cached it.
            if (!IsCached(data, out var cached))
            {
                // Moves the temporary file, which works only once: if three requests share a
                // download, all hold the same path, the first moves the file and the other two
                // take the cached one.
                cacheDiskProvider.SetCachedFile(data.Id, data.Url, load.TempFileName!, data.Md5 != null, out cached);
            }

            load.CompleteSave(cached!);
            next();
        }));
    }

    /// <summary>
    /// Guards only the synchronous part of the action. The stage is always Common, so
    /// ExeptionLoadAsset becomes 150704.
    /// </summary>
    private static void Try<TRecord>(ResourceLoad<TRecord> load, ResourceLibErrorCode code, Action action)
        where TRecord : ResourceLoadData
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            load.Fail(ErrorCreator.CreateError(ResourceSystemType.Common, code, exception));
        }
    }
}

/// <summary>The open bundle from which an asset was loaded.</summary>
internal sealed class BundleData(IAssets assets, string bundleId, Bundle bundle) : IBundleData
{
    public string BundleId => bundleId;

    public void Unload()
    {
        // The bundle may have been closed already, for example through another BundleData that
        // holds it; then nothing is done.
        if (bundle.IsOpen)
        {
            assets.Bundles.Close(bundle, withObjects: true);
        }
    }

    public bool TryGetResource<T>(string name, out T? resource)
        where T : class
    {
        resource = bundle.IsOpen ? assets.Find<T>(name) : null;
        // Tells whether the bundle is still open, not whether the name was found.
        return bundle.IsOpen;
    }
}

/// <summary>Reads JSON files, and text as it is.</summary>
public sealed class DefaultPostProcessor(ISerializator serializator) : IBundlePostProcessor, IDiskPostProcessor, IFilePostProcessor, IMemPostProcessor
{
    public T ProcessLoadFile<T>(string? id, byte[] bytes)
        where T : class
    {
        var text = Encoding.UTF8.GetString(bytes);
        // Text is returned without parsing, so an empty file is valid for string but an error for
        // other types.
        if (typeof(T) == typeof(string))
        {
            return (T)(object)text;
        }

        // Both exceptions end up in the caller's Try or LoadThrough, so an empty or null document
        // never counts as a successful load.
        return text.Length == 0
            ? throw new ArgumentException("Empty string for " + id)
            : serializator.Deserialize<T>(text) ?? throw new FormatException($"{id} holds nothing");
    }

    /// <summary>
    /// Accepts any bundle, as the download and save hooks below accept any data; rejecting
    /// something takes a processor that throws.
    /// </summary>
    public void ProcessLoadBundle(string? id, Bundle bundle)
    {
    }

    public void PostProcessDownload(string? id, string? md5, string tempPath)
    {
    }

    public void PostProcessDownload(string? id, string? md5, byte[] bytes)
    {
    }

    public void PostProcessSave(string? id, string path)
    {
    }
}
