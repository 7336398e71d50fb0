/*
 * Serves named resources from two sources: packaged ones, taken from the loop's assets at once,
 * and bundled ones, loaded through the resource system in a coroutine. AddBundle and
 * AddBundleStorage feed the name tables, and the load methods translate a requested name to an
 * asset name with them. LoadAsync goes through LoadResource, which answers within the call if
 * HasSyncLoad allows it and otherwise starts Load. Load fills the object and bundle caches
 * together, and UnloadResource empties them together, so that a bundle is closed with its last
 * cached resource.
 */
using Base;
using Engine.Assets;
using Engine.Loop;
using Engine.Sound;
using Engine.Text;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Resource.Core.Client;

/// <summary>Provides resources of one type: packaged ones immediately, bundled ones once they have loaded.</summary>
/// <param name="processor">If null, only packaged resources are available.</param>
/// <param name="storage">Lists the packaged resources.</param>
/// <param name="isLazyCached">Caches every loaded resource.</param>
public abstract class OrvanObjectProvider<T>(GameLoop loop, IResourceSystem? processor, ResourcesStorage? storage, bool isLazyCached)
    : ILoadedResourceProvider<T>, IBundleStorageProvider
    where T : class
{
    /// <summary>
    /// Keyed by asset name, after AssetOf, so a listed name and the asset it points to share one
    /// entry.
    /// </summary>
    private readonly Dictionary<string, T?> _cachedObjects = [];
    /// <summary>
    /// Keyed by bundle id; an entry exists only while at least one cached resource of that bundle
    /// is listed in it.
    /// </summary>
    private readonly Dictionary<string, AssetBundleData> _cachedBundles = [];
    private readonly Dictionary<string, string> _resources = StorageList.Links(storage);
    /// <summary>
    /// Requested name to asset name, filled from lists in bundles; a name without an entry is its
    /// own asset name.
    /// </summary>
    private readonly Dictionary<string, string> _bundles = [];
    private readonly Dictionary<string, string> _bundleResources = [];

    public T? DefaultResource => null;

    public virtual T? LoadSync(string name) => LoadSyncData(name);

    public IObservableValue<T?> LoadAsync(string name, int? customPriority = null)
    {
        var value = new ObservableValue<T?>(null);
        LoadResource(name, true, loaded => value.Value = loaded, customPriority);
        return value;
    }

    public void LoadResource(string name, bool cached, Action<T?> callback, int? customPriority = null)
    {
        // This test comes before the null check, so a provider without a processor still serves
        // its packaged resources.
        if (HasSyncLoad(name))
        {
            callback(LoadSync(name));
        }
        else if (processor == null)
        {
            callback(null);
        }
        else
        {
            loop.Start(Load(processor, AssetOf(name), cached || isLazyCached, callback));
        }
    }

    public virtual bool HasResource(string name) => _resources.ContainsKey(name) || _bundleResources.ContainsKey(AssetOf(name));

    public virtual bool HasSyncLoad(string name) => _resources.ContainsKey(name) || _cachedObjects.ContainsKey(AssetOf(name));

    public void UnloadResource(string id)
    {
        id = AssetOf(id);
        _cachedObjects.Remove(id);
        // With a and b cached from one bundle, unloading a leaves b in the set and the bundle
        // open; unloading b empties the set and closes the bundle. An id that is not in the set
        // stops at Remove, so a repeated call closes nothing.
        if (_bundleResources.TryGetValue(id, out var bundleId) && _cachedBundles.TryGetValue(bundleId, out var bundle)
            && bundle.Resources.Remove(id) && bundle.Resources.Count == 0)
        {
            _cachedBundles.Remove(bundleId);
            bundle.Unload();
        }
    }

    public IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached)
    {
        foreach (var name in bundleInfo.Resources)
        {
            _bundleResources[name] = bundleInfo.Id!;
            if (cached)
            {
                var hasCome = false;
                LoadResource(name, true, _ => hasCome = true);
                // The callback may already have run inside LoadResource, as for a packaged or
                // cached resource, and then no wait is needed. Otherwise the next resource is
                // requested only after this one has answered, even with null.
                if (!hasCome)
                {
                    yield return Wait.Until(() => hasCome);
                }
            }
        }
    }

    public IEnumerator<Wait?> AddBundleStorage(string name, bool needed) => StorageList.Add(processor!, name, needed, _bundles);

    public void Dispose()
    {
    }

    /// <summary>Only for names that can be loaded synchronously.</summary>
    protected T? LoadSyncData(string name) =>
        _cachedObjects.TryGetValue(AssetOf(name), out var cached) ? cached : loop.Assets.Get<T>(_resources[name]);

    protected bool IsPackaged(string name) => _resources.ContainsKey(name);

    private string AssetOf(string name) => _bundles.GetValueOrDefault(name, name);

    private IEnumerator<Wait?> Load(IResourceSystem system, string asset, bool keeps, Action<T?> callback)
    {
        var record = system.LoadAssetAsyncDisk<T>(asset, 0);
        // A resource in an open bundle is already available.
        if (record.KeepWaiting)
        {
            yield return Wait.For(record);
        }

        if (record.HasError)
        {
            record.ReportError();
            callback(null);
            yield break;
        }

        if (keeps && record.Bundle is { } bundle)
        {
            _cachedObjects[asset] = record.Resource;
            // The first cached resource of a bundle brings the action that closes it; later ones
            // only join the set.
            if (!_cachedBundles.TryGetValue(bundle.BundleId, out var data))
            {
                _cachedBundles[bundle.BundleId] = data = new AssetBundleData(bundle.Unload, []);
            }

            data.Resources.Add(asset);
        }

        callback(record.Resource);
    }

    /// <summary>The cached resources of one bundle.</summary>
    private sealed record AssetBundleData(Action Unload, HashSet<string> Resources);
}

public sealed class AudioClipProvider(GameLoop loop, IResourceSystem processor, ResourcesStorage storage, bool isLazyCached)
    : OrvanObjectProvider<SoundClip>(loop, processor, storage, isLazyCached);

/// <summary>Provides pictures that are stored individually in bundles.</summary>
public sealed class SpriteProvider(GameLoop loop, IResourceSystem processor, bool isLazyCached)
    : OrvanObjectProvider<Picture>(loop, processor, null, isLazyCached);

/// <summary>Provides the shades that can be applied to a picture.</summary>
public sealed class MaterialProvider(GameLoop loop, ResourcesStorage storage, bool isLazyCached)
    : OrvanObjectProvider<Material>(loop, null, storage, isLazyCached);

/// <summary>Provides fonts; text in a fallback font is still readable.</summary>
public sealed class FontProvider(GameLoop loop, ResourcesStorage storage, bool isLazyCached)
    : OrvanObjectProvider<Font>(loop, null, storage, isLazyCached)
{
    public override bool HasResource(string name) => true;

    /// <summary>
    /// Sends every request to LoadSync, where the fallback is chosen; the processor is null here,
    /// so with the base test LoadResource would answer null for an unlisted font.
    /// </summary>
    public override bool HasSyncLoad(string name) => true;

    public override Font? LoadSync(string name)
    {
        if (!IsPackaged(name))
        {
            ErrorHandler.HandleError(new Error($"missing Font. label id = font id = {name}. Load default font"));
            // The storage must list Default, since LoadSyncData indexes the table and throws
            // KeyNotFoundException for a name it lacks.
            name = "Default";
        }

        return LoadSyncData(name);
    }
}

/// <summary>What the providers report.</summary>
public sealed record Error(string Message) : IError
{
    public long Code => 130009;

    public string Name => "";

    public string StackTrace => "";

    public object? Data => null;
}
