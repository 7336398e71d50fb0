/*
 * Reads a JSON manifest from the given folder and copies the listed bundle files into the cache.
 * The work runs as a coroutine on the game loop, one bundle per step, and the callback comes after
 * the last. A low variant is not a step of its own but replaces its regular bundle when isLow is
 * set. An unreadable manifest or bundle file is logged, and the callback still runs.
 */
using System.Text.RegularExpressions;
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;
using Systems.Resource.Core.Remote;

namespace Systems.Resource.Core.Client;

/// <summary>Puts bundles that shipped with the game into the cache, so that they need no download.</summary>
public sealed partial class EmbedBundlesHelper(GameLoop loop, ICacheProvider cache, ISerializator serializator)
{
    public BundleInfo[] Manifest { get; private set; } = [];

    public void ProcessEmbedBundles(string streamingAssetsPath, bool isLow, Action callback) =>
        loop.Start(ProcessFiles(streamingAssetsPath, isLow, callback));

    private IEnumerator<Wait?> ProcessFiles(string folder, bool isLow, Action callback)
    {
        try
        {
            Manifest = serializator.Deserialize<BundleInfo[]>(File.ReadAllText(Path.Combine(folder, "embedBundlesManifest.json"))) ?? [];
        }
        catch (Exception fault) when (fault is IOException or FormatException)
        {
            // Manifest keeps its former value here, which is empty on a first run, so the loop
            // below has nothing to do.
            Log("[EmbedBundles] Embed bundles manifest not found " + fault.Message);
        }

        // A low entry without a regular counterpart is therefore not copied.
        foreach (var bundle in Manifest.Where(bundle => !bundle.Id!.Contains("_low")))
        {
            // For "hero" this looks up "hero_low"; if there is none, the regular bundle is used.
            Copy(folder, bundle, isLow ? Array.Find(Manifest, other => other.Id == bundle.Id + "_low") : null);
            yield return null;
        }

        callback();
    }

    private void Copy(string folder, BundleInfo bundle, BundleInfo? low)
    {
        var chosen = low ?? bundle;
        // The low address is built from the regular bundle's Url: with version 7, "/hero" plus the
        // extension becomes "/hero_low.7" plus the extension.
        var address = low == null
            ? ResourceStorage.GetVersionedUrl(bundle)
            : bundle.Url!.Replace(ResourceStorage.Extension, $"_low.{low.Version}{ResourceStorage.Extension}");
        // Path.Combine would discard the folder if the address kept its leading slash.
        var path = Path.Combine(folder, address.TrimStart('/'));
        // Skips a bundle that is already cached, or whose cached file has a higher version: cached
        // 12 beats a listed 10, so shipped files do not replace newer ones.
        if (cache.TryGetCachedFile(chosen.Id!, path, false, out var cached)
            || (cached != null && VersionOf().Match(cached) is { Success: true } version && long.Parse(version.Value) > chosen.Version))
        {
            return;
        }

        try
        {
            var copy = RemoteCacheProvider.CreateTempPath(loop.Preferences.Folder);
            File.Copy(path, copy);
            cache.SetCachedFile(chosen.Id!, path, copy, false, out _);
        }
        catch (IOException)
        {
            Log($"Embed bundle {address} not found");
        }
    }

    private static void Log(string message) => LogHandler.Log(message, LogPriority.Info, LogSystemType.Default);

    /// <summary>
    /// Matches the digits between a dot and the final extension, so "hero.12.bin" gives 12.
    /// </summary>
    [GeneratedRegex(@"(?<=\.)(\d+)(?=(\.\w+$))")]
    private static partial Regex VersionOf();
}
