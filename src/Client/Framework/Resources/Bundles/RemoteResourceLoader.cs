/*
 * Opens bundle files through BundleLoadRequest and hands out the assets and scenes in them. Assets
 * share one request per bundle id, which OpenBundle keeps for reuse until a countdown disposes it;
 * LoadAssetFromDiskAsync adds a lookup by name on top, and the synchronous variant uses a bundle
 * that is already open or opens one just for the call. LoadScene has its own request, gathers
 * callers that ask for the same bundle meanwhile, and closes the bundle once the scene is open.
 * When a request fails, Refuse drops the cached file and reports the error through the load data.
 */
using Engine.Assets;
using Engine.Loop;
using Engine.Objects;
using Systems.Common;
using Systems.Utility;

namespace Systems.Resource.Core.Remote;

public sealed class RemoteResourceLoader(GameLoop loop, IResourceLoaderSettings settings, ICacheProvider cache) : IResourceLoader, IDisposable
{
    /// <summary>
    /// Scene loads in progress by bundle id, with the callers waiting for each. An entry goes as
    /// soon as its request succeeds or fails.
    /// </summary>
    private readonly Dictionary<string, List<(ILoadSceneData Data, Action<ISceneWrapper> Callback)>> _currentLoads = [];
    /// <summary>
    /// Requests by bundle id. An entry can outlive its bundle, so check Removed before reusing one.
    /// </summary>
    private readonly Dictionary<string, BundleLoadRequest> _diskRequests = [];

    /// <summary>Raised for each bundle from which an asset is loaded.</summary>
    public event Action<string, Bundle>? OnLoadedBundle;

    private IAssets Assets => loop.Assets;

    public void OpenBundle(ILoadAssetData data, Action<Bundle?> callback)
    {
        var id = data.Data.Id;
        if (_diskRequests.TryGetValue(id, out var request))
        {
            // A countdown left by an earlier load could otherwise close the bundle before this
            // caller gets it.
            DelayedDispose.CancelDelayedDispose(request);
        }

        if (request is null or { Removed: true })
        {
            _diskRequests[id] = request = new BundleLoadRequest(loop);
            request.Load(id, data.BundlePath, data.Data.Md5);
        }

        request.SubscribeLoaded(
            bundle =>
            {
                callback(bundle);
                // Each opening restarts the countdown. With a lifetime of 30, a bundle opened at 0
                // s and again at 20 s is disposed at about 50 s, not at 30 s.
                if (settings.ReactiveLivetime > 0)
                {
                    DelayedDispose.DisposeDelayed(loop, request, settings.ReactiveLivetime, () => _diskRequests.Remove(id));
                }

                OnLoadedBundle?.Invoke(id, bundle);
            },
            fault => Refuse(data, fault));
    }

    public void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
        where T : class => OpenBundle(data, bundle =>
        {
            T? asset;
            // Only the lookup is guarded, so an exception thrown by the callback is not reported
            // as a failed load.
            try
            {
                asset = Assets.Find<T>(data.AssetName);
            }
            catch (Exception fault)
            {
                data.Fail(ErrorCreator.CreateError(ResourceSystemType.Disk, ResourceLibErrorCode.LoadAssetAsync, "No Loading file loadedAsset == null, id = " + data.Data.Id, fault.ToString()));
                return;
            }

            callback(asset, bundle);
        });

    public T? LoadAssetFromDiskSync<T>(ILoadAssetData data)
        where T : class
    {
        var id = data.Data.Id;
        try
        {
            // Assets are found by name alone, so an open bundle need not be read again. This path
            // neither raises OnLoadedBundle nor prolongs the countdown.
            if (_diskRequests.TryGetValue(id, out var request) && request.Bundle is { IsOpen: true })
            {
                return Assets.Find<T>(data.AssetName);
            }

            var bundle = Assets.Bundles.Open(Bundle.Read(id, data.BundlePath, EngineLog.Error));
            OnLoadedBundle?.Invoke(id, bundle);
            var asset = Assets.Find<T>(data.AssetName);
            // The lookup needs the bundle open, so closing comes after it. The objects are left
            // out of the closing because the asset is about to be returned.
            Assets.Bundles.Close(bundle, withObjects: false);
            return asset;
        }
        catch (Exception fault)
        {
            ErrorHandler.HandleError(ErrorCreator.CreateError(ResourceSystemType.Disk, ResourceLibErrorCode.LoadAssetSync, "No Loading file sync id = " + id, fault.StackTrace ?? ""));
            return null;
        }
    }

    public void LoadScene(ILoadSceneData data, Action<ISceneWrapper> callback)
    {
        var id = data.Data.Id;
        if (_currentLoads.TryGetValue(id, out var waiting))
        {
            // One load serves everyone waiting: the first caller's data names the scene and its
            // mode, and the others receive the same wrapper or the same error.
            waiting.Add((data, callback));
            return;
        }

        _currentLoads[id] = waiting = [(data, callback)];
        EngineLog.Log($"Load scene : name: ${id} IsAdditive = {data.IsAdditive}");
        var request = new BundleLoadRequest(loop);
        request.Load(id, data.BundlePath, data.Data.Md5);
        request.SubscribeLoaded(
            bundle =>
            {
                // Removed before anyone is answered: a callback that loads this bundle again then
                // starts a new load, instead of adding to the list being enumerated, which would
                // throw.
                _currentLoads.Remove(id);
                var fault = OpenScene(data);
                Assets.Bundles.Close(bundle, withObjects: false);
                // Only an additive scene gets an unload action; null marks one that can only be
                // replaced.
                var wrapper = new SceneWrapper(loop.Scenes, data.SceneName, data.IsAdditive ? (name, done) => UnloadScene(loop.Scenes, name, done) : null);
                foreach (var (one, answer) in waiting)
                {
                    if (fault != null)
                    {
                        Fail(one, fault);
                    }
                    else
                    {
                        answer(wrapper);
                    }
                }
            },
            fault =>
            {
                _currentLoads.Remove(id);
                waiting.ForEach(one => Refuse(one.Data, fault));
            });
    }

    /// <summary>
    /// Answers true even if no scene of that name is loaded.
    /// </summary>
    public static void UnloadScene(SceneManager scenes, string sceneName, Action<bool> callback)
    {
        EngineLog.Log("Unload scene: name: " + sceneName);
        if (scenes.Find(sceneName) is { } scene)
        {
            scenes.Unload(scene);
        }

        callback(true);
    }

    public void Dispose()
    {
        OnLoadedBundle = null;
        foreach (var request in _diskRequests.Values)
        {
            request.Dispose();
        }

        _diskRequests.Clear();
        DelayedDispose.Clear();
    }

    /// <summary>Returns the error, or null on success.</summary>
    private Exception? OpenScene(ILoadSceneData data)
    {
        try
        {
            return loop.Scenes.Load(data.SceneName, data.IsAdditive) == null
                ? new IOException($"The bundle {data.Data.Id} has no scene '{data.SceneName}'")
                : null;
        }
        catch (Exception fault)
        {
            return fault;
        }
    }

    /// <summary>Removes the damaged file from the cache, so it is downloaded again.</summary>
    private void Refuse(ILoadData data, Exception fault)
    {
        // The last argument depends on Md5 in the same way as in ResourceStorage.IsCachedFile, so
        // both address the same cache entry.
        cache.RemoveCachedFile(data.Data.Id, data.Data.Url, data.Data.Md5 != null);
        Fail(data, fault);
    }

    private static void Fail(ILoadData data, Exception fault) =>
        data.Fail(ErrorCreator.CreateError(ResourceSystemType.Bundle, ResourceLibErrorCode.NoLoadBundle, fault));
}
