/*
 * Serves two purposes: running without bundles, and filling the cache from bundles shipped with
 * the game. The Editor classes answer asset requests with null after an optional delay and pass
 * disk requests to an IFileLoader, which yields a local path. EmbedBundlesHelper works
 * independently of them: ProcessEmbedBundles starts a coroutine that reads the shipped manifest,
 * copies one bundle per step into the cache, and then calls back. Its Manifest is filled only once
 * that coroutine has read the file.
 */
using System.Text.RegularExpressions;
using Client.Framework.Resources;
using Engine.Assets;
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;
using Systems.Resource.Core.Remote;
using Systems.Utility;

namespace Systems.Resource.Core.Client;

/// <summary>How loading behaves while the game is being worked on: as slow as you like, and without any bundle.</summary>
public interface IDummyResourceSettings : IBundleSettings
{
    string BasePath { get; }

    /// <summary>Seconds that the first load of each thing takes.</summary>
    float Delay { get; }
}

/// <summary>The bundles of a game that is being worked on. All its content lies beside the program, so there are none.</summary>
public static class EditorBundleInfoCreator
{
    private static readonly BundleInfo[] Bundles = [];

    public static BundleInfo[] GetManifest() => Bundles;
}

/// <summary>Uses files where they are.</summary>
public sealed class EditorCacheProvider : ICacheProvider
{
    /// <summary>
    /// Built from the empty manifest, so TryGetCachedFile currently answers false for every name,
    /// though it still sets the path.
    /// </summary>
    private readonly HashSet<string> _bundles = [.. EditorBundleInfoCreator.GetManifest().Select(bundle => bundle.Id!)];

    public bool TryGetCachedFile(string name, string url, bool hashed, out string? filePath)
    {
        filePath = url;
        return _bundles.Contains(name);
    }

    public void SetCachedFile(string name, string url, string tempFileName, bool hashed, out string filePath) => filePath = tempFileName;

    public void SetCachedData(string name, string url, string json, bool hashed, out string filePath) => filePath = url;

    public void RemoveCachedFile(string name, string url, bool hashed)
    {
    }
}

/// <summary>Takes its time, and delivers nothing.</summary>
public sealed class EditorResourceProvider(IDummyResourceSettings settings, IFileLoader loader) : IResourceLoader, INetworkFileLoader, IDisposable
{
    /// <summary>
    /// Holds the ids already requested; only the first request of an id is delayed.
    /// </summary>
    private readonly HashSet<string> _map = [];
    private readonly HashSet<string> _bundles = [.. EditorBundleInfoCreator.GetManifest().Select(bundle => bundle.Id!)];

    public void LoadToMemFromNetwork(ILoadMemData data, Action callback)
    {
        data.CompleteLoad([]);
        callback();
    }

    public void LoadToDiskFromNetwork(ILoadDiskData data, Action? callback)
    {
        if (_bundles.Contains(data.Data.Id))
        {
            Complete(data.TempFileName!);
        }
        else
        {
            // The request completes when the loader calls back. NetworkFileLoader does so only if
            // it has the file.
            loader.LoadFile(data.Data.Url, Complete);
        }

        void Complete(string path)
        {
            data.CompleteLoad(path);
            callback?.Invoke();
        }
    }

    public void OpenBundle(ILoadAssetData data, Action<Bundle?> callback) => callback(null);

    public void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
        where T : class
    {
        if (_map.Add(data.Data.Id) && settings.Delay > 0)
        {
            GameLoop.Current.Start(Answer());
        }
        else
        {
            // Reached for a repeated id or a delay of zero or less; the callback then runs before
            // this method returns.
            callback(LoadAssetFromDiskSync<T>(data), null);
        }

        IEnumerator<Wait?> Answer()
        {
            yield return Wait.Seconds(settings.Delay);
            callback(LoadAssetFromDiskSync<T>(data), null);
        }
    }

    public T? LoadAssetFromDiskSync<T>(ILoadAssetData data)
        where T : class => null;

    public void LoadScene(ILoadSceneData data, Action<ISceneWrapper> callback)
    {
    }

    public void Dispose()
    {
    }
}

/// <summary>Finds the file behind an address.</summary>
public interface IFileLoader
{
    void LoadFile(string url, Action<string> callback);
}

public sealed class LocalFileLoader : IFileLoader
{
    public void LoadFile(string url, Action<string> callback) => callback(url);
}

/// <summary>Fetches each file once.</summary>
public sealed class NetworkFileLoader(INetworkDownloader network) : IFileLoader
{
    public void LoadFile(string url, Action<string> callback)
    {
        // The name depends on the address alone, so a file is fetched once even if its content
        // changes later.
        var target = Path.Combine(GameLoop.Current.Preferences.Folder, "Cache", Md5.GetHash(url));
        if (File.Exists(target))
        {
            callback(target);
            return;
        }

        network.DownloadFileToDisk(url, RemoteCacheProvider.CreateTempPath(), _ => { }, result =>
        {
            // The downloader has reported why.
            if (result.Error == null)
            {
                // The download goes to a temporary path first, so that an interrupted one is not
                // mistaken for a finished file by the check above.
                File.Move(result.FileName!, target, overwrite: true);
                callback(target);
            }
        });
    }
}

/// <summary>Puts bundles that came with the game into the cache, so that they need no download.</summary>
public sealed partial class EmbedBundlesHelper(ICoroutineProvider provider, ICacheProvider cache, ISerializator serializator)
{
    public BundleInfo[] Manifest { get; private set; } = [];

    public void ProcessEmbedBundles(string streamingAssetsPath, bool isLow, Action callback) =>
        provider.StartCoruntine(ProcessFiles(streamingAssetsPath, isLow, callback));

    private IEnumerator<Wait?> ProcessFiles(string folder, bool isLow, Action callback)
    {
        try
        {
            Manifest = serializator.Deserialize<BundleInfo[]>(File.ReadAllText(Path.Combine(folder, "embedBundlesManifest.json"))) ?? [];
        }
        catch (Exception fault) when (fault is IOException or FormatException)
        {
            // A missing or malformed manifest is not fatal: the list keeps its previous value,
            // empty at first, and the callback still runs.
            Log("[EmbedBundles] Embed bundles manifest not found " + fault.Message);
        }

        // Low variants are not visited themselves but chosen through their normal counterpart, so
        // at most one of the two is copied. In low mode a bundle "ui" is replaced by "ui_low" if
        // that exists, and otherwise used as it is.
        foreach (var bundle in Manifest.Where(bundle => !bundle.Id!.Contains("_low")))
        {
            Copy(folder, bundle, isLow ? Array.Find(Manifest, other => other.Id == bundle.Id + "_low") : null);
            // Gives control back after each bundle, so that copying many does not block the game
            // in one go.
            yield return null;
        }

        callback();
    }

    private void Copy(string folder, BundleInfo bundle, BundleInfo? low)
    {
        var chosen = low ?? bundle;
        // The low file's name is built from the normal bundle's URL but the low version:
        // "/ui.orvan3d" with low version 3 gives "/ui_low.3.orvan3d".
        var address = low == null
            ? ResourceStorage.GetVersionedUrl(bundle)
            : bundle.Url!.Replace(ResourceStorage.Extension, $"_low.{low.Version}{ResourceStorage.Extension}");
        // Path.Combine would discard the folder if the second part began with a slash.
        var path = Path.Combine(folder, address.TrimStart('/'));
        // Skips a bundle that is cached already. A failed lookup may still yield a path; if the
        // version in that name is higher than the shipped one, the newer file is kept. With
        // version 7 shipped, a cached 12 stops the copy, while a 5, or a name without a version,
        // does not.
        if (cache.TryGetCachedFile(chosen.Id!, path, false, out var cached)
            || (cached != null && VersionOf().Match(cached) is { Success: true } version && long.Parse(version.Value) > chosen.Version))
        {
            return;
        }

        try
        {
            // The cache is given a copy to take over, so the shipped file stays in place.
            var copy = RemoteCacheProvider.CreateTempPath();
            File.Copy(path, copy);
            cache.SetCachedFile(chosen.Id!, path, copy, false, out _);
        }
        catch (IOException)
        {
            // Also reached when copying fails for another I/O reason. The remaining bundles are
            // still processed.
            Log($"Embed bundle {address} not found");
        }
    }

    private static void Log(string message) => LogHandler.Log(message, LogPriority.Info, LogSystemType.Default);

    /// <summary>
    /// Matches the digits between a dot and the final extension: "ui.12.orvan3d" gives 12, and
    /// "ui.orvan3d" gives no match.
    /// </summary>
    [GeneratedRegex(@"(?<=\.)(\d+)(?=(\.\w+$))")]
    private static partial Regex VersionOf();
}
