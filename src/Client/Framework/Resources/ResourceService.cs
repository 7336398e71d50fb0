/*
 * Brings the local content to the server's version and then hands out resources by name. Init
 * determines the version and, if its manifest is at hand, prepares the bundle storage. DownloadAll
 * runs one pass at a time, which reads the version if needed, fetches the bundles and, when
 * wanted, caches them. The private flags carry the outcome of one step to the next. CreateLogic
 * must be called before bundles are cached, because Downloader is null until then.
 */
using Base;
using Client.Framework.App;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Contracts;
using Systems.Resource;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Client.Framework.Resources;

/// <summary>Provides the game's art, and downloads any of it that is still missing.</summary>
public sealed class ResourceService(GameLoop loop, ResourceFacade facade, IResourcesSettings settings) : IResourceService, IDisposable
{
    /// <summary>The preference key of the last available content version, for starting without a server.</summary>
    private const string LastContent = "content_version";

    private readonly ObservableValue<long> _completeSize = new(0);
    /// <summary>
    /// Starts as true and turns false once the storage finds the bundles complete, or once a pass
    /// has cached them.
    /// </summary>
    private readonly ObservableValue<bool> _needViewDownload = new(true);
    /// <summary>
    /// Callbacks of the DownloadAll calls that wait for the current pass to end.
    /// </summary>
    private readonly List<Action> _callbacks = [];
    /// <summary>
    /// True while the storage holds the manifest of _contentVersion. When false, FetchAll
    /// initialises the storage before it downloads.
    /// </summary>
    private bool _storageInited;
    /// <summary>
    /// Tells an answer from the server apart from the saved version, so that a pass knows whether
    /// it still has to ask.
    /// </summary>
    private bool _isVersionRead;
    private bool _hasFetchFailed;
    private bool _needed;
    private bool _startDownload;
    private bool _isDone;
    private string _contentVersion = "";

    public ResourceLogic Downloader { get; private set; } = null!;

    public IObservableValue<bool> NeedViewDownload => _needViewDownload;

    public bool IsSendSession { get; private set; }

    public IObservableValue<long> CompleteSize => _completeSize;

    public long DownloadSize => facade.DownloadSize;

    /// <summary>
    /// Built anew at each use, so it follows _contentVersion. Version "7" gives the name content_7
    /// and a path ending in manifests/content_7.json.
    /// </summary>
    private ResourceInfoData ContentData => new("content_" + _contentVersion, $"{settings.ResourcesPath}/manifests/content_{_contentVersion}.json", 0, null);

    private ResourceInfoData VersionData => new("version", $"{settings.ResourcesPath}/version_{settings.Version}.json", 0, null);

    public void CreateLogic(IClientLogicContext context, IEmulateLogicContext emulate) =>
        Downloader = new ResourceLogic(loop, facade, context, emulate);

    /// <summary>Determines the newest content version and which of its bundles are cached.</summary>
    /// <param name="versionPatienceSeconds">After this long without an answer, the last known version is used. A download asks again.</param>
    public IEnumerator<Wait?> Init(double versionPatienceSeconds)
    {
        if (settings.LoadResource == LoadResourceType.Cdn)
        {
            var reading = loop.Start(ReadVersion());
            var end = loop.Time.RealSeconds + versionPatienceSeconds;
            yield return Wait.Until(() => !reading.IsRunning || loop.Time.RealSeconds > end);
            if (reading.IsRunning)
            {
                // Stopped before the saved version is taken, so that a late answer cannot replace
                // it while the storage is being prepared.
                reading.Stop();
                UseLastVersion("the server does not answer");
            }

            // Anything not cached yet is downloaded on demand.
            if (!facade.Storage.IsCachedFile(ContentData))
            {
                yield break;
            }
        }

        // Modes other than Cdn come straight here, as they read no version.
        _needed = true;
        yield return Wait.For(InitBundleStorage());
    }

    /// <summary>
    /// Calls made during a pass share it: each adds its callback, and all of them run when the pass
    /// ends. Once a pass has cached the bundles, the callback runs at once.
    /// </summary>
    public void DownloadAll(bool needed, Action? callback = null)
    {
        // Applies to a pass that is already running too, because FetchAll looks at it after the
        // download. The latest call therefore decides.
        _needed = needed;
        if (_isDone)
        {
            callback?.Invoke();
            return;
        }

        if (callback != null)
        {
            _callbacks.Add(callback);
        }

        if (!_startDownload)
        {
            _startDownload = true;
            loop.Start(Download());
        }
    }

    public IEnumerator<Wait?> CacheBundles(bool needed, Action<float>? progressCallback)
    {
        LogUtility.Info("Start cache", LogSystemType.SystemResources);
        var providers = facade.Providers;
        // If these lists fail to load, only their resources are missing; the game continues.
        yield return Wait.For(providers.GetProvider<GameObjectProvider, Engine.Templates.Template>()!.AddBundleStorage("GameObjectBundles", false));
        yield return Wait.For(providers.GetProvider<SpriteAtlasProvider, Engine.Assets.Picture>()!.AddBundleStorage("SpriteBundles", false));
        yield return Wait.For(providers.GetProvider<SpriteProvider, Engine.Assets.Picture>()!.AddBundleStorage("SpriteBundles", false));
        yield return Wait.For(Downloader.CacheInitBundles(needed, progressCallback));
        LogUtility.Info("Finish cache", LogSystemType.SystemResources);
    }

    public IEnumerator<Wait?> InitBundleStorage()
    {
        LogUtility.Info("Start InitBundleStorage ", LogSystemType.SystemResources);
        IError? fault = null;
        yield return Wait.For(facade.InitBundleStorage(ContentData, (isIncomplete, error) =>
        {
            // The error is tested as well, because the facade reports a failure together with
            // false.
            _needViewDownload.Value = isIncomplete || error != null;
            fault = error;
        }));
        if (fault != null)
        {
            ErrorUtility.SendError(fault.Message);
            yield break;
        }

        _storageInited = true;
        // Saved only now, so a start without a server uses a version that is available locally.
        loop.Preferences.SetText(LastContent, _contentVersion);
        // Keeps whether something was missing at this point. Finishing the download resets
        // _needViewDownload but not this.
        IsSendSession = _needViewDownload.Value;
        LogUtility.Info($"NeedViewDownload = {_needViewDownload.Value}", LogSystemType.SystemResources);
        LogUtility.Info("Finish InitBundleStorage", LogSystemType.SystemResources);
    }

    /// <summary>
    /// Differs from the facade's method in that it asks for caching each time, and that a name
    /// found nowhere is sent to ErrorUtility and gives the callback null instead of raising an
    /// exception.
    /// </summary>
    public void LoadResource<T>(string name, Action<T?> callback, int? customPriority = null)
        where T : class
    {
        if (facade.Providers.GetProvider<T>(name) is { } provider)
        {
            provider.LoadResource(name, true, callback, customPriority);
        }
        else
        {
            callback(LoadFromResources<T>(name, isNeed: true));
        }
    }

    /// <summary>
    /// An exception from a provider is reported and becomes null, so callers must expect null even
    /// with isNeed.
    /// </summary>
    public T? GetSync<T>(string? name, bool isNeed = true)
        where T : class
    {
        if (name == null)
        {
            return null;
        }

        try
        {
            if (facade.Providers.GetProvider<T>(name) is not { } provider)
            {
                return LoadFromResources<T>(name, isNeed);
            }

            return (provider.HasSyncLoad(name) ? provider.LoadSync(name) : null)
                ?? GetDefault(provider.DefaultResource, ResourceFacade.Missing<T>(name), isNeed);
        }
        catch (Exception exception)
        {
            ErrorUtility.SendError(exception);
            return null;
        }
    }

    /// <summary>
    /// With isNeed a miss is reported and the default is still returned, whereas the facade's
    /// method of the same name throws.
    /// </summary>
    public static T? GetDefault<T>(T? defaultResource, string message, bool isNeed)
        where T : class
    {
        if (isNeed)
        {
            ErrorUtility.SendError(new ClientException(message));
        }

        return defaultResource;
    }

    public T? LoadFromResources<T>(string name, bool isNeed)
        where T : class => loop.Assets.Find<T>(name) ?? GetDefault<T>(null, ResourceFacade.Missing<T>(name), isNeed);

    public void UnloadResource<T>(string id, T resource)
        where T : class => throw new NotImplementedException();

    public void Dispose()
    {
    }

    /// <summary>
    /// Sets the server's version, or the saved one if the read fails. An answer without a "value"
    /// entry is reported and sets an empty version.
    /// </summary>
    private IEnumerator<Wait?> ReadVersion()
    {
        var record = facade.System.LoadFileAsyncMem<Dictionary<string, string>>(VersionData, 0);
        yield return Wait.For(record);
        _isVersionRead = !record.HasError;
        if (record.HasError)
        {
            UseLastVersion(record.Error!.Message);
            yield break;
        }

        if (!record.Resource!.TryGetValue("value", out var version))
        {
            ErrorUtility.Error("No version data", LogSystemType.Default);
        }

        SetContent(version ?? "");
    }

    private void UseLastVersion(string reason)
    {
        LogUtility.Warning($"The content version cannot be read; using the last known one: {reason}", LogSystemType.SystemResources);
        SetContent(loop.Preferences.GetText(LastContent));
    }

    private void SetContent(string version)
    {
        // Compared before the new version is stored. With the storage ready for "7", setting "7"
        // again keeps it ready, while "8" makes the next FetchAll load another manifest.
        _storageInited &= version == _contentVersion;
        _contentVersion = version;
    }

    private IEnumerator<Wait?> Download()
    {
        var pass = loop.Start(FetchNewest());
        yield return Wait.Until(() => !pass.IsRunning);
        // Cleared before the callbacks run, so that one of them can start a new pass through
        // DownloadAll. Such a call may also add to _callbacks, which is why the list is copied and
        // emptied first.
        _startDownload = false;
        var callbacks = _callbacks.ToList();
        _callbacks.Clear();
        callbacks.ForEach(callback => callback());
    }

    /// <summary>
    /// Tries at most twice. The second try happens only if the first failed with a version read
    /// before this pass, and a new read gives a different one; a version read during the pass is
    /// recent enough.
    /// </summary>
    private IEnumerator<Wait?> FetchNewest()
    {
        // Remembered here because ReadVersion changes the flag.
        var wasVersionRead = _isVersionRead;
        if (!wasVersionRead && settings.LoadResource == LoadResourceType.Cdn)
        {
            yield return Wait.For(ReadVersion());
        }

        yield return Wait.For(FetchAll());
        if (!_hasFetchFailed || !wasVersionRead)
        {
            yield break;
        }

        // The server may have replaced the content since the version was read.
        var old = _contentVersion;
        yield return Wait.For(ReadVersion());
        if (_contentVersion != old)
        {
            yield return Wait.For(FetchAll());
        }
    }

    private IEnumerator<Wait?> FetchAll()
    {
        // Assumes failure until the download reports otherwise, so that leaving early over an
        // unusable manifest counts as failed too.
        _hasFetchFailed = true;
        if (!_storageInited)
        {
            yield return Wait.For(InitBundleStorage());
        }

        if (!_storageInited)
        {
            yield break;
        }

        LogUtility.Info($"Start download current = {_completeSize.Value} / {DownloadSize}", LogSystemType.SystemResources);
        IError? fault = null;
        yield return Wait.For(facade.Download(size => _completeSize.Value = size, error => fault = error));
        _hasFetchFailed = fault != null;
        if (_needed && fault != null)
        {
            ErrorUtility.SendError(fault.Message);
            yield break;
        }

        if (_needed)
        {
            yield return Wait.For(CacheBundles(true, null));
            _needViewDownload.Value = false;
            // Set only when the bundles were cached as well. After a pass that only downloads, the
            // next DownloadAll starts another one, which skips the bundles already on disk.
            _isDone = true;
        }

        _completeSize.Publish(DownloadSize);
        LogUtility.Info("Finish download", LogSystemType.SystemResources);
    }
}
