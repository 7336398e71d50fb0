/*
 * Turns a list of bundles into resources that can be asked for by name. InitBundleStorage fills
 * the storage from a manifest, Download fetches the bundles that the storage lacks, and
 * CacheBundles opens them and hands each to one provider, so the three must run in that order.
 * From then on, a lookup asks ResourceProviders for the first provider of the wanted type that
 * knows the name, and falls back to the packaged assets of the loop. The longer operations are
 * stepped by the loop through the Wait objects they yield, and report their results through
 * callbacks.
 */
using Base;
using Client.Framework.Resources;
using Engine.Assets;
using Engine.Loop;
using Engine.Sound;
using Engine.Templates;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Resource.Core.Client;

/// <summary>The game's interface to the bundle system.</summary>
public sealed class ResourceFacade(GameLoop loop, IResourceSystem system, IBundleStorage storage, IResourcesSettings settings)
{
    /// <summary>Prefetching has lower priority than what the player requests.</summary>
    private const int DownloadPriority = 6;

    /// <summary>
    /// Ids of bundles that go to the SpriteProvider, unless they carry atlases, which ProviderOf
    /// checks first.
    /// </summary>
    private static readonly HashSet<string> Sprites = ["cutscenes", "unitpinaps", "familiarpinaps", "stages"];

    /// <summary>
    /// Ids of bundles that go to the SceneProvider. CacheBundles does not have their content loaded
    /// right away, even if the caller lists them.
    /// </summary>
    private static readonly HashSet<string> Scenes =
    [
        "veviv01", "veviv02", "veviv03", "veviv04", "veviv05", "veviv06",
        "zivevur01", "zivevur02", "zivevur03", "zivevur04", "zivevur05", "zivevur06",
    ];

    /// <summary>
    /// Maps a held name to the type it was requested with, because ClearTempResources needs both to
    /// find the provider again. The key is the name alone, so a name held as one type is skipped
    /// when it is requested as another.
    /// </summary>
    private readonly Dictionary<string, Type> _tempCachedResouces = [];

    public IResourceProviders Providers { get; } = new ResourceProviders();

    public IBundleStorage Storage => storage;

    public IResourceSystem System => system;

    /// <summary>Bytes of all bundles.</summary>
    public long DownloadSize { get; set; }

    /// <param name="callback">Receives whether a bundle must still be fetched.</param>
    public IEnumerator<Wait?> InitBundleStorage(ResourceInfoData data, Action<bool, IError?> callback)
    {
        // Stays empty in modes other than Editor and Cdn, so the storage is then initialised
        // without bundles.
        BundleInfo[] manifest = [];
        var basePath = "";
        if (settings.LoadResource == LoadResourceType.Editor)
        {
            manifest = EditorBundleInfoCreator.GetManifest();
        }
        else if (settings.LoadResource == LoadResourceType.Cdn)
        {
            basePath = settings.BasePath;
            var record = system.LoadFileAsyncDisk<BundleInfo[]>(data, 0, new ManifestReader());
            yield return Wait.For(record);
            if (record.HasError)
            {
                // Init below is not reached on this path, so the storage and DownloadSize keep
                // their earlier state.
                callback(false, new Error("Failed to download content"));
                yield break;
            }

            manifest = record.Resource!;
        }

        storage.Init(manifest, [], basePath);
        DownloadSize = storage.GetAllBundleInfo().Sum(bundle => bundle.Size);
        // A single bundle that is not cached is enough to report true.
        callback(storage.GetAllBundleInfo().Any(bundle => !storage.IsCachedBundle(bundle.Id!)), null);
    }

    /// <summary>Fetches the bundles that are missing, one after the other.</summary>
    /// <param name="sizeCallback">Receives the number of bytes available locally.</param>
    public IEnumerator<Wait?> Download(Action<long> sizeCallback, Action<IError?> callback)
    {
        // Adds up the full sizes of the bundles passed so far, whether cached or fetched. With
        // sizes 100 and 50, the first cached and the second reporting progress at one half, the
        // callback receives 0, 100, 125 and finally 150.
        long complete = 0;
        sizeCallback(0);
        foreach (var bundle in storage.GetAllBundleInfo())
        {
            // A separate variable for each bundle, because the progress handler captures it.
            // Reading `complete` there instead would count this bundle twice if progress were
            // reported after the total has grown.
            var before = complete;
            if (!storage.IsCachedBundle(bundle.Id!))
            {
                var record = system.DownloadBundleToDisk(bundle.Id!, DownloadPriority);
                record.Progress += progress => sizeCallback(before + (long)(bundle.Size * progress));
                yield return Wait.For(record);
                if (record.HasError)
                {
                    LogUtility.Warning($"{bundle.Id} could not be fetched: {record.Error!.Message}", LogSystemType.SystemResources);
                    // The first failure ends the pass, and later bundles are not tried. A new pass
                    // skips what the storage reports as cached by then.
                    callback(new Error("Failed to download content"));
                    yield break;
                }
            }

            complete = before + bundle.Size;
            sizeCallback(complete);
        }

        callback(null);
    }

    /// <summary>Registers the bundles with their providers.</summary>
    /// <param name="cachedBundles">Those whose content is loaded right away.</param>
    public IEnumerator<Wait?> CacheBundles(IReadOnlySet<string> cachedBundles, Action<float> progress)
    {
        // Copied to an array because the records in `opening` are matched to their bundles by
        // index.
        var bundles = storage.GetAllBundleInfo().ToArray();
        // Open all bundles in parallel, since each is read on another thread. Afterwards their assets are available.
        var opening = bundles.Select(bundle => system.OpenBundle(bundle.Id!, 0)).ToList();
        yield return Wait.Until(() => opening.TrueForAll(record => !record.KeepWaiting));
        // A damaged file has been removed from the cache by now, so this downloads it again.
        opening = [.. opening.Select((record, index) => record.HasError ? system.OpenBundle(bundles[index].Id!, 0) : record)];
        // Waits for the second attempts only, as the records that were kept have already finished.
        yield return Wait.Until(() => opening.TrueForAll(record => !record.KeepWaiting));
        // A second failure is logged and not passed to the caller. The loop below goes through all
        // bundles regardless.
        foreach (var record in opening.Where(record => record.HasError))
        {
            LogUtility.Warning($"A bundle could not be opened: {record.Error!.Message}", LogSystemType.SystemResources);
        }

        for (var index = 0; index < bundles.Length; index++)
        {
            // Reports the share of bundles finished before this one: with four bundles 0, 0.25,
            // 0.5 and 0.75, then 1 after the loop. Without bundles only the 1 is reported, and
            // nothing is divided by zero.
            progress((float)index / bundles.Length);
            var bundle = bundles[index];
            var steps = ProviderOf(bundle).AddBundle(bundle, cachedBundles.Contains(bundle.Id!) && !Scenes.Contains(bundle.Id!));
            // Stepped here, so steps that do not wait cost no frame.
            while (steps.MoveNext())
            {
                yield return steps.Current;
            }
        }

        progress(1);
    }

    /// <summary>Keeps resources in memory until <see cref="ClearTempResources"/>.</summary>
    public IEnumerator<Wait?> CacheTempResources<T>(IEnumerable<string> names, Action<IReadOnlyList<IError>> callback)
        where T : class
    {
        var errors = new List<IError>();
        foreach (var name in names)
        {
            // Also skips duplicates within `names`, so a held name is loaded once and unloaded
            // once.
            if (_tempCachedResouces.ContainsKey(name))
            {
                continue;
            }

            if (Providers.GetProvider<T>(name) is not { } provider)
            {
                // No provider lists the pictures in a scene's bundle, but they are available once it has been opened.
                if (loop.Assets.Find<T>(name) == null)
                {
                    errors.Add(new Error($"Wrong cache resource id = {name}, type provider = {typeof(T).Name}"));
                }

                continue;
            }

            // Recorded before the load completes, so that a ClearTempResources during the wait
            // covers this name too.
            _tempCachedResouces[name] = typeof(T);
            var hasCome = false;
            provider.LoadResource(name, true, _ => hasCome = true);
            // The callback may already have run inside LoadResource, in which case no wait is
            // needed.
            if (!hasCome)
            {
                yield return Wait.Until(() => hasCome);
            }
        }

        // Runs once after all names, with an empty list if there is nothing to report. What a
        // provider delivers is not inspected, so the list holds only names that neither a provider
        // nor the packaged assets know.
        callback(errors);
    }

    public void ClearTempResources()
    {
        foreach (var (name, type) in _tempCachedResouces)
        {
            Providers.GetProvider(type, name)?.UnloadResource(name);
        }

        _tempCachedResouces.Clear();
    }

    /// <summary>
    /// Without a provider for the name, the callback runs before this method returns. A name found
    /// nowhere raises KeyNotFoundException, because the fallback is called with isNeed set, and the
    /// callback is then not run.
    /// </summary>
    public void LoadResource<T>(string name, Action<T?> callback, bool cached, int? customPriority = null)
        where T : class
    {
        if (Providers.GetProvider<T>(name) is { } provider)
        {
            provider.LoadResource(name, cached, callback, customPriority);
        }
        else
        {
            callback(LoadFromResources<T>(name, isNeed: true));
        }
    }

    /// <summary>
    /// Answers without waiting. A null name gives null even with isNeed. If the provider knows the
    /// name but cannot deliver it at once, the result is the provider's default resource, or an
    /// exception with isNeed.
    /// </summary>
    public T? GetSync<T>(string? name, bool isNeed)
        where T : class
    {
        if (name == null)
        {
            return null;
        }

        if (Providers.GetProvider<T>(name) is not { } provider)
        {
            return LoadFromResources<T>(name, isNeed);
        }

        return (provider.HasSyncLoad(name) ? provider.LoadSync(name) : null) ?? GetDefault(provider.DefaultResource, Missing<T>(name), isNeed);
    }

    /// <summary>
    /// Decides what a failed lookup means. Callers place it behind `??`, so it runs only when the
    /// lookup gave null.
    /// </summary>
    public static T? GetDefault<T>(T? defaultResource, string message, bool isNeed)
        where T : class => isNeed ? throw new KeyNotFoundException(message) : defaultResource;

    /// <summary>Loads a packaged resource by its own name.</summary>
    public T? LoadFromResources<T>(string name, bool isNeed)
        where T : class => loop.Assets.Find<T>(name) ?? GetDefault<T>(null, Missing<T>(name), isNeed);

    public void UnloadResource<T>(string id, T resource)
        where T : class => throw new NotImplementedException();

    /// <summary>Rejects an unusable manifest, so it is downloaded again.</summary>
    private sealed class ManifestReader : IFilePostProcessor
    {
        /// <summary>
        /// The cast goes through object because C# does not convert an array to a type parameter
        /// directly. It holds because the array is the very object that was read as T.
        /// </summary>
        public T ProcessLoadFile<T>(string? id, byte[] bytes)
            where T : class => Json.Read<T>(bytes) is BundleInfo[] bundles && Array.TrueForAll(bundles, IsUsable)
                ? (T)(object)bundles
                : throw new FormatException($"{id} names no bundles");

        /// <summary>
        /// Missing atlases count as none, but a null sprite list is replaced by a list holding one
        /// null, which the final check rejects. So an atlas with an empty list passes, and one with
        /// null fails.
        /// </summary>
        private static bool IsUsable(BundleInfo? bundle) => bundle is { Id: not null, Url: not null, Resources: not null }
            && bundle.Resources.Concat((bundle.Atlases ?? []).Values.SelectMany(sprites => sprites ?? [null!])).All(name => name != null);
    }

    internal static string Missing<T>(string name) => $"Resource id = {name} type = {typeof(T).Name} does not exist";

    /// <summary>
    /// The first match wins: scene, atlases, sprites, the one audio bundle, and templates for the
    /// rest. Ids are compared whole, so "veviv01" is a scene while "veviv" is audio. The providers
    /// must have been set before, since the result is used without a null check.
    /// </summary>
    private IBundleStorageProvider ProviderOf(BundleInfo bundle)
    {
        if (Scenes.Contains(bundle.Id!))
        {
            return Providers.GetProvider<SceneProvider, ISceneWrapper>()!;
        }

        if (bundle.Atlases is { Count: > 0 })
        {
            return Providers.GetProvider<SpriteAtlasProvider, Picture>()!;
        }

        if (Sprites.Contains(bundle.Id!))
        {
            return Providers.GetProvider<SpriteProvider, Picture>()!;
        }

        return bundle.Id == "veviv" ? Providers.GetProvider<AudioClipProvider, SoundClip>()! : Providers.GetProvider<GameObjectProvider, Template>()!;
    }
}

/// <summary>
/// Keeps the providers of each resource type in the order in which they were added, which decides
/// who answers when several know a name. It owns them: a provider is disposed when it is removed or
/// when the registry is disposed.
/// </summary>
public sealed class ResourceProviders : IResourceProviders
{
    private readonly Dictionary<Type, List<ILoadedResourceProvider>> _providers = [];
    private readonly DisposableList _disposableList = [];

    /// <summary>
    /// The cast fits whatever SetProvider stored, as it files a provider under the same T that the
    /// provider serves.
    /// </summary>
    public ILoadedResourceProvider<T>? GetProvider<T>(string resourceName)
        where T : class => GetProvider(typeof(T), resourceName) as ILoadedResourceProvider<T>;

    /// <summary>
    /// Gives null both for a type without providers and for a name that none of them has.
    /// </summary>
    public ILoadedResourceProvider? GetProvider(Type resourceType, string resourceName) =>
        _providers.GetValueOrDefault(resourceType)?.Find(provider => provider.HasResource(resourceName));

    /// <summary>
    /// Returns its argument, so a provider can be created, registered and kept in one expression.
    /// Duplicates are not checked.
    /// </summary>
    public TProvider SetProvider<TProvider, T>(TProvider provider)
        where TProvider : class, ILoadedResourceProvider<T>
        where T : class
    {
        if (!_providers.TryGetValue(typeof(T), out var providers))
        {
            _providers[typeof(T)] = providers = [];
        }

        providers.Add(provider);
        _disposableList.Add(provider);
        return provider;
    }

    public void RemoveProvider<T>(Type providerType)
        where T : class
    {
        // The matches are copied with ToList because the body removes from the list being
        // searched, which would break the enumeration.
        foreach (var provider in _providers.GetValueOrDefault(typeof(T))?.Where(provider => provider.GetType() == providerType).ToList() ?? [])
        {
            _providers[typeof(T)].Remove(provider);
            var disposable = (IDisposable)provider;
            // Taken off the list first, so that disposing the registry later does not dispose this
            // provider again.
            _disposableList.Remove(disposable);
            disposable.Dispose();
        }
    }

    /// <summary>
    /// Compares the exact type, so a provider derived from TProvider is not found.
    /// </summary>
    public TProvider? GetProvider<TProvider, T>()
        where TProvider : class, ILoadedResourceProvider<T>
        where T : class => _providers.GetValueOrDefault(typeof(T))?.Find(provider => provider.GetType() == typeof(TProvider)) as TProvider;

    public void Dispose()
    {
        _disposableList.Dispose();
        _providers.Clear();
    }
}
