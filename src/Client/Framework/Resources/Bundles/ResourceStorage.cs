/*
 * Merges the server's bundle list with the one shipped with the game and answers lookups by bundle
 * id or asset name. Init must come first: it completes the URLs and fills both maps, which share
 * the same BundleInfo objects, so a URL changed by UpdateBundle shows in either lookup. The raw
 * list doubles as the sign that Init has run, and Known checks it before most reads.
 */
using Engine.Loop;

namespace Systems.Resource.Core;

/// <summary>Tracks the bundles of the current content and which bundle holds each asset.</summary>
public sealed class ResourceStorage(GameLoop loop, ICacheProvider provider, IBundleSettings config)
    : IBundleStorage, IResourceInfoStorage, IDisposable
{
    public const string Extension = ".orvan3d";

    private readonly Dictionary<string, BundleInfo> _resourceMap = [];
    private readonly Dictionary<string, BundleInfo> _map = [];
    private BundleInfo[]? _bundleInfoRaw;

    public void Init(BundleInfo[] manifestData, BundleInfo[] embededManifest, string basePath)
    {
        _resourceMap.Clear();
        _map.Clear();
        var bundles = PatchBundleManifest(manifestData, embededManifest);
        foreach (var bundle in bundles)
        {
            // Changes the entry itself, so an entry that goes through Init twice gets the base
            // path twice.
            bundle.Url = basePath + bundle.Url;
            if (config.UseVersions)
            {
                bundle.Url = GetVersionedUrl(bundle);
            }

            foreach (var name in bundle.Resources.Where(IsAsset))
            {
                // If two bundles list the same name, the later one in the manifest wins.
                _resourceMap[name] = bundle;
            }

            _map[bundle.Id!] = bundle;
        }

        // Set last, because a value here makes the maps readable through Known.
        _bundleInfoRaw = bundles;
    }

    /// <summary>
    /// With version 7, "/ui.orvan3d" becomes "/ui.7.orvan3d".
    /// </summary>
    public static string GetVersionedUrl(BundleInfo bundle) => bundle.Url!.Replace(Extension, $".{bundle.Version}{Extension}");

    public IEnumerable<BundleInfo> GetAllBundleInfo() => Known(_bundleInfoRaw);

    public BundleInfo? GetBundleInfo(string id) => Known(_map).GetValueOrDefault(id);

    public BundleInfo GetBundleInfoForResource(string resourceName) => Known(_resourceMap).GetValueOrDefault(resourceName) ?? new BundleInfo();

    /// <summary>
    /// Answers false before Init, where the other lookups throw.
    /// </summary>
    public bool HasBundleInfoForName(string resName) => _bundleInfoRaw != null && _resourceMap.ContainsKey(resName);

    /// <summary>
    /// Throws KeyNotFoundException for an unknown id.
    /// </summary>
    public bool IsCachedBundle(string id) => IsCachedFile(GetResourceInfo(id));

    public bool IsCachedFile(ResourceInfoData data) => provider.TryGetCachedFile(data.Id!, data.Url!, data.Md5 != null, out _);

    public void UpdateBundle(IReadOnlyDictionary<string, string> urls)
    {
        foreach (var (id, url) in urls)
        {
            // Ids that are not in the current content are skipped.
            if (GetBundleInfo(id) is { } bundle)
            {
                bundle.Url = url;
            }
        }
    }

    public ResourceInfoData GetResourceInfo(string id) =>
        new(GetBundleInfo(id) ?? throw new KeyNotFoundException($"There is no bundle '{id}'"));

    public ResourceInfoData GetResourceInfoForResource(string resourceName) => new(GetBundleInfoForResource(resourceName));

    /// <summary>Assets already loaded from the bundles stay usable.</summary>
    public void Dispose()
    {
        // From here on Known throws until the next Init, which also clears the id map.
        _bundleInfoRaw = null;
        _resourceMap.Clear();
        loop.Assets.Bundles.CloseAll();
    }

    private T Known<T>(T? bundles)
        where T : class => _bundleInfoRaw != null ? bundles! : throw new InvalidOperationException("no init bundle storage");

    /// <summary>Bundles shipped with the game in the same version are not downloaded.</summary>
    private static BundleInfo[] PatchBundleManifest(BundleInfo[] manifest, BundleInfo[] embededManifest)
    {
        // Ids must be unique in the shipped list, or this throws.
        var embedded = embededManifest.ToDictionary(bundle => bundle.Id!);
        // The server's list decides which bundles exist and in what order. If it has version 5 of
        // a bundle, a shipped version 5 replaces the entry, while a shipped 4 is ignored.
        return [.. manifest.Select(bundle => embedded.TryGetValue(bundle.Id!, out var own) && own.Version == bundle.Version ? own : bundle)];
    }

    // Scenes contain internal parts that are never requested by name.
    private static bool IsAsset(string name) => name is not ("options" or "LightingData")
        && !name.StartsWith("Lightmap", StringComparison.Ordinal) && !name.StartsWith("ReflectionProbe", StringComparison.Ordinal);
}
