/*
 * Turns load requests into intents and queues them in the request manager. A request for a
 * resource that is already under way is attached to the existing intent, found through
 * _networkRequests. An entry stays there across retries and is removed on success or after the
 * last failed attempt.
 */
using Client.Framework.Resources;
using Engine.Loop;

namespace Systems.Resource.Core.Remote;

/// <summary>Merges duplicate requests into one download and retries failures.</summary>
public sealed class RemoteNetworkLoader(GameLoop loop, INetworkLoaderSettings settings, INetworkDownloader factory)
    : INetworkFileLoader, IDisposable
{
    private readonly AdaptiveRequestManager _requestManager = new(loop, settings, factory);
    /// <summary>
    /// The type keeps memory and disk loads of one Id apart, and makes the cast to
    /// BaseRequestIntent&lt;T&gt; valid.
    /// </summary>
    private readonly Dictionary<(string Id, Type Kind), IIntent> _networkRequests = [];

    public void LoadToMemFromNetwork(ILoadMemData data, Action callback) =>
        LoadRequestFromNetwork(data, callback, () => new MemRequestIntent(data));

    public void LoadToDiskFromNetwork(ILoadDiskData data, Action? callback) =>
        LoadRequestFromNetwork(data, callback, () => new DiskRequestIntent(data, loop.Preferences.Folder));

    public void Dispose() => _requestManager.Dispose();

    private void LoadRequestFromNetwork<T>(T data, Action? callback, Func<BaseRequestIntent<T>> create)
        where T : ILoadData
    {
        var key = (data.Data.Id, typeof(T));
        var isNew = !_networkRequests.TryGetValue(key, out var known);
        var intent = isNew ? create() : (BaseRequestIntent<T>)known!;
        // With MaxTries 3, half of the first attempt gives (1 + 0.5) / 4 = 0.375, and the end of
        // the third gives 1.
        intent.OnProgress += (tries, progress) => data.UpdateProgress((tries + progress) * (1f / (settings.MaxTries + 1)));
        if (!isNew)
        {
            intent.Attach(data, callback);
            return;
        }

        intent.Attach(data, () =>
        {
            // This action is attached first and so runs first. A callback that asks for the same
            // resource again then starts a new download instead of joining the finished one.
            _networkRequests.Remove(key);
            callback?.Invoke();
        });
        intent.Error += error =>
        {
            // With MaxTries 3, the errors of attempts 1 and 2 queue the intent again and the third
            // fails all its records.
            if (intent.Tryes < settings.MaxTries)
            {
                EngineLog.Warning($"Request Error!!! Count tryes = {intent.Tryes} error message : {error.Message} stacktrace: \n{error.StackTrace} ");
                _requestManager.AddIntent(intent);
                return;
            }

            _networkRequests.Remove(key);
            intent.Fail(ErrorCreator.CreateError(ResourceSystemType.Retry, error));
            intent.Dispose();
        };
        _networkRequests[key] = intent;
        _requestManager.AddIntent(intent);
    }
}
