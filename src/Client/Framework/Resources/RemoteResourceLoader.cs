/*
 * Reads bundles from the disk, opens them in the game's assets and takes resources or scenes out
 * of them by name. OpenBundle keeps one BundleLoadRequest per bundle id in _diskRequests, shared
 * by its callers and closed after a delay that a new use starts again; LoadAssetFromDiskAsync
 * builds on it. LoadScene makes a request of its own and closes the bundle once the scene has been
 * opened. A BundleLoadRequest reads the file in a task, then opens the bundle and runs the
 * callbacks from a coroutine of the game loop.
 */
using Engine.Assets;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Systems.Common;
using Systems.Utility;

namespace Systems.Resource.Core
{
    public interface IResourceLoaderSettings
    {
        /// <summary>So many seconds a bundle stays open after something was taken from it; below 1 it is never closed.</summary>
        int ReactiveLivetime { get; }
    }

    /// <summary>What came with the game, and what lies in bundles that were opened: names are unique, so nobody need say where.</summary>
    internal static class PackagedContent
    {
        public static T? Find<T>(string name)
            where T : class
        {
            // A scene object is made from its template: the template is looked up by name, and a
            // new instance is created at each call. An unknown template gives null.
            if (typeof(T) == typeof(SceneObject))
            {
                return Find<Template>(name)?.Create() as T;
            }

            var assets = GameLoop.Current.Assets;
            return assets.Has<T>(name) ? assets.Get<T>(name) : null;
        }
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
}

namespace Systems.Resource.Core.Remote
{
    public sealed class RemoteResourceLoader(IResourceLoaderSettings settings, ICacheProvider cache) : IResourceLoader, IDisposable
    {
        private readonly Dictionary<string, List<(ILoadSceneData Data, Action<ISceneWrapper> Callback)>> _currentLoads = [];
        /// <summary>
        /// Requests by bundle id; an entry can be one that failed, which OpenBundle recognizes by
        /// Removed and replaces.
        /// </summary>
        private readonly Dictionary<string, BundleLoadRequest> _diskRequests = [];

        /// <summary>Tells of each bundle from which something was taken.</summary>
        public event Action<string, Bundle>? OnLoadedBundle;

        private static IAssets Assets => GameLoop.Current.Assets;

        public void OpenBundle(ILoadAssetData data, Action<Bundle?> callback)
        {
            var id = data.Data.Id;
            if (_diskRequests.TryGetValue(id, out var request))
            {
                // A pending close is called off first, so that it does not shut the bundle under
                // the new caller.
                DelayedDispose.CancelDelayedDispose(request);
            }

            // A request that is still loading is joined, and an open one is used at once. One that
            // failed or was closed gives nothing more, so a new one takes its place and reads the
            // file again.
            if (request is null or { Removed: true })
            {
                _diskRequests[id] = request = new BundleLoadRequest();
                request.Load(id, data.BundlePath);
            }

            request.SubscribeLoaded(
                bundle =>
                {
                    // The callback comes first, so the time to live is counted from the end of its
                    // work. With a value of 30, another OpenBundle within 30 seconds cancels the
                    // close and starts the count again.
                    callback(bundle);
                    if (settings.ReactiveLivetime > 0)
                    {
                        DelayedDispose.DisposeDelayed(request, settings.ReactiveLivetime, () => _diskRequests.Remove(id));
                    }

                    OnLoadedBundle?.Invoke(id, bundle);
                },
                fault => Refuse(data, fault));
        }

        public void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
            where T : class => OpenBundle(data, bundle =>
            {
                T? asset;
                try
                {
                    asset = PackagedContent.Find<T>(data.AssetName);
                }
                catch (Exception fault)
                {
                    data.Fail(ErrorCreator.CreateError(ResourceSystemType.Disk, ResourceLibErrorCode.LoadAssetAsync, "No Loading file loadedAsset == null, id = " + data.Data.Id, fault.ToString()));
                    // Leaves only this callback: the caller hears through data.Fail instead, and
                    // OpenBundle still sets the delayed close.
                    return;
                }

                // Outside the try, so an exception from the caller's own code is not reported as a
                // failed load.
                callback(asset, bundle);
            });

        public T? LoadAssetFromDiskSync<T>(ILoadAssetData data)
            where T : class
        {
            var id = data.Data.Id;
            try
            {
                if (_diskRequests.TryGetValue(id, out var request) && request.Bundle is { IsOpen: true })
                {
                    return PackagedContent.Find<T>(data.AssetName);
                }

                // Reads the file on the calling thread. The bundle is opened just for this call
                // and is not entered in _diskRequests.
                var bundle = Assets.Bundles.Open(Bundle.Read(id, data.BundlePath, EngineLog.Error));
                OnLoadedBundle?.Invoke(id, bundle);
                var asset = PackagedContent.Find<T>(data.AssetName);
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
            // Later requests with the same bundle id join the load in progress and receive the
            // same wrapper.
            if (_currentLoads.TryGetValue(id, out var waiting))
            {
                waiting.Add((data, callback));
                return;
            }

            _currentLoads[id] = waiting = [(data, callback)];
            EngineLog.Log($"Load scene : name: ${id} IsAdditive = {data.IsAdditive}");
            var request = new BundleLoadRequest();
            request.Load(id, data.BundlePath);
            request.SubscribeLoaded(
                bundle =>
                {
                    // Removed before the answers go out, so that a callback that asks for the
                    // bundle again starts a new load instead of growing the list while it is
                    // enumerated.
                    _currentLoads.Remove(id);
                    var fault = OpenScene(data);
                    Assets.Bundles.Close(bundle, withObjects: false);
                    var wrapper = new SceneWrapper(data.SceneName, data.IsAdditive ? UnloadScene : null);
                    foreach (var (one, answer) in waiting)
                    {
                        if (fault != null)
                        {
                            // The bundle itself could be read, so its cached file is kept; Refuse,
                            // which removes it, is for bundles that could not be loaded.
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

        public static void UnloadScene(string sceneName, Action<bool> callback)
        {
            EngineLog.Log("Unload scene: name: " + sceneName);
            var scenes = GameLoop.Current.Scenes;
            if (scenes.Find(sceneName) is { } scene)
            {
                scenes.Unload(scene);
            }

            // A scene that is not loaded counts as unloaded, so the answer is true as well.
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

        /// <summary>Gives what is wrong with it, if anything.</summary>
        private static Exception? OpenScene(ILoadSceneData data)
        {
            try
            {
                return GameLoop.Current.Scenes.Load(data.SceneName, data.IsAdditive) == null
                    ? new IOException($"The bundle {data.Data.Id} has no scene '{data.SceneName}'")
                    : null;
            }
            catch (Exception fault)
            {
                return fault;
            }
        }

        /// <summary>Forgets the damaged file, so that it is fetched again.</summary>
        private void Refuse(ILoadData data, Exception fault)
        {
            cache.RemoveCachedFile(data.Data.Id, data.Data.Url, data.Data.Md5 != null);
            Fail(data, fault);
        }

        private static void Fail(ILoadData data, Exception fault) =>
            data.Fail(ErrorCreator.CreateError(ResourceSystemType.Bundle, ResourceLibErrorCode.NoLoadBundle, fault));
    }

    /// <summary>A bundle that is open or being opened, for all who want something out of it.</summary>
    public sealed class BundleLoadRequest : IDisposable
    {
        private readonly List<(Action<Bundle> Loaded, Action<Exception> Failed)> _waiting = [];

        public Bundle? Bundle { get; private set; }

        /// <summary>
        /// True from Load until Finish or Dispose; Dispose clears it to cancel a load in progress.
        /// </summary>
        public bool IsLoad { get; private set; }

        /// <summary>Nothing can be had from it any more.</summary>
        public bool Removed => !IsLoad && Bundle is not { IsOpen: true };

        private static BundleShelf Bundles => GameLoop.Current.Assets.Bundles;

        public void Load(string id, string bundlePath)
        {
            IsLoad = true;
            // Only the reading is moved to another thread. The coroutine waits for it, so opening
            // the bundle and running the callbacks stay with the game loop.
            var reading = Task.Run(() => Engine.Assets.Bundle.Read(id, bundlePath, EngineLog.Error));
            GameLoop.Current.Start(Wait());

            IEnumerator<Wait?> Wait()
            {
                yield return Engine.Loop.Wait.Until(() => reading.IsCompleted);
                // Dispose has cleared the flag if the request was given up; what was read is then
                // dropped unopened.
                if (IsLoad)
                {
                    Finish(reading);
                }
            }
        }

        /// <summary>
        /// The callback runs within this call if the bundle is open, otherwise later in Finish.
        /// </summary>
        public void SubscribeLoaded(Action<Bundle> loaded, Action<Exception> failed)
        {
            if (Bundle is { IsOpen: true } bundle)
            {
                loaded(bundle);
            }
            else
            {
                _waiting.Add((loaded, failed));
            }
        }

        /// <summary>What was taken from the bundle stays usable.</summary>
        public void Dispose()
        {
            IsLoad = false;
            _waiting.Clear();
            if (Bundle != null)
            {
                Bundles.Close(Bundle, withObjects: false);
                Bundle = null;
            }
        }

        private void Finish(Task<Bundle> reading)
        {
            IsLoad = false;
            // The copy is taken and the list emptied before the callbacks run, so one that
            // subscribes again does not disturb the enumeration.
            var waiting = _waiting.ToList();
            _waiting.Clear();
            if (reading.IsCompletedSuccessfully)
            {
                Bundle = Bundles.Open(reading.Result);
            }

            foreach (var (loaded, failed) in waiting)
            {
                EngineLog.Guard(() =>
                {
                    if (Bundle != null)
                    {
                        loaded(Bundle);
                    }
                    else
                    {
                        // The task wraps the reading fault in an AggregateException; the handler
                        // gets the inner one.
                        failed(reading.Exception!.InnerException!);
                    }
                });
            }
        }
    }
}
