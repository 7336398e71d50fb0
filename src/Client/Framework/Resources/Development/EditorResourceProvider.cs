/*
 * Stands in for the cache, the bundle loader and the network loader while content is used without
 * bundles. Files requested for the disk are located by an IFileLoader, and asset requests are
 * answered with null, the first one for each id after a delay. The bundle sets in both classes are
 * built from the same empty manifest, so the branches that depend on them currently take the path
 * for an unknown bundle.
 */
using Engine.Assets;
using Engine.Loop;

namespace Systems.Resource.Core.Client;

/// <summary>Loading settings for development mode: a configurable delay and no bundles.</summary>
public interface IDummyResourceSettings : IBundleSettings
{
    string BasePath { get; }

    /// <summary>Seconds that the first load of each thing takes.</summary>
    float Delay { get; }
}

/// <summary>The bundle list for development mode. It is empty, because all content is next to the program.</summary>
public static class EditorBundleInfoCreator
{
    private static readonly BundleInfo[] Bundles = [];

    public static BundleInfo[] GetManifest() => Bundles;
}

/// <summary>Uses files where they are.</summary>
public sealed class EditorCacheProvider : ICacheProvider
{
    private readonly HashSet<string> _bundles = [.. EditorBundleInfoCreator.GetManifest().Select(bundle => bundle.Id!)];

    public bool TryGetCachedFile(string name, string url, bool hashed, out string? filePath)
    {
        // The path is set even when the answer is false, so callers must go by the result and not
        // by the path.
        filePath = url;
        return _bundles.Contains(name);
    }

    /// <summary>
    /// Nothing is moved: the temporary file itself serves as the cached one.
    /// </summary>
    public void SetCachedFile(string name, string url, string tempFileName, bool hashed, out string filePath) => filePath = tempFileName;

    /// <summary>
    /// The text is not written anywhere; the address is handed back as the path.
    /// </summary>
    public void SetCachedData(string name, string url, string json, bool hashed, out string filePath) => filePath = url;

    public void RemoveCachedFile(string name, string url, bool hashed)
    {
    }
}

/// <summary>Waits for the configured delay and then delivers nothing.</summary>
public sealed class EditorResourceProvider(GameLoop loop, IDummyResourceSettings settings, IFileLoader loader)
    : IResourceLoader, INetworkFileLoader, IDisposable
{
    /// <summary>
    /// Ids that were requested before and therefore get no further delay.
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
            loader.LoadFile(data.Data.Url, Complete);
        }

        void Complete(string path)
        {
            // The data is completed first, so that the callback already finds the path in it.
            data.CompleteLoad(path);
            callback?.Invoke();
        }
    }

    public void OpenBundle(ILoadAssetData data, Action<Bundle?> callback) => callback(null);

    public void LoadAssetFromDiskAsync<T>(ILoadAssetData data, Action<T?, Bundle?> callback)
        where T : class
    {
        // Add is true only for the first request of an id. With a delay of 2, that one is answered
        // after 2 s, and a second one is answered at once, even while the first still waits.
        if (_map.Add(data.Data.Id) && settings.Delay > 0)
        {
            loop.Start(Answer());
        }
        else
        {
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
