/*
 * Serves pictures that are packaged singly or lie in atlases within bundles. AddBundle records the
 * atlas of each sprite, and AddBundleStorage adds other names for sprites; requests translate the
 * name with SpriteOf before they look into the atlas tables. LoadSync serves what HasSyncLoad
 * reports, while GetSprite starts Load for the rest. With lazy caching, Load keeps the atlas under
 * its sprites' names, so later requests for them are answered at once.
 */
using Base;
using Engine.Assets;
using Engine.Loop;

namespace Systems.Resource.Core.Client;

/// <summary>Provides packaged pictures and pictures from atlases in bundles.</summary>
public sealed class SpriteAtlasProvider(GameLoop loop, IResourceSystem processor, IReadOnlyList<ResourcesStorage> storages, bool isLazyCashed)
    : ILoadedResourceProvider<Picture>, IBundleStorageProvider
{
    /// <summary>Pictures have lower priority than resources that a scene requires.</summary>
    private const int Priority = 2;

    private readonly Dictionary<string, string> _mapAtlases = [];
    /// <summary>
    /// Keyed by sprite, not by atlas: sprites of one atlas have separate entries that point to the
    /// same object.
    /// </summary>
    private readonly Dictionary<string, SpriteAtlas> _cachedAtlases = [];
    private readonly Dictionary<string, string> _resources = StorageList.Links(storages);
    private readonly Dictionary<string, string> _bundleResources = [];

    public Picture? DefaultResource => _resources.TryGetValue("gui_Image_Default", out var link) ? loop.Assets.Find<Picture>(link) : null;

    public bool HasResource(string name) => _resources.ContainsKey(name) || _mapAtlases.ContainsKey(SpriteOf(name));

    public bool HasSyncLoad(string name) => _resources.ContainsKey(name) || _cachedAtlases.ContainsKey(SpriteOf(name));

    /// <summary>
    /// A cached atlas goes before a packaged picture. Check HasSyncLoad first: a name found in
    /// neither table throws KeyNotFoundException.
    /// </summary>
    public Picture? LoadSync(string name) => _cachedAtlases.TryGetValue(SpriteOf(name), out var atlas)
        ? atlas.GetSprite(SpriteOf(name))
        : loop.Assets.Get<Picture>(_resources[name]);

    public IObservableValue<Picture?> LoadAsync(string name, int? customPriority = null)
    {
        // The default picture serves as a preview until the atlas has loaded.
        var value = new ObservableValue<Picture?>(HasSyncLoad(name) ? LoadSync(name) : DefaultResource);
        if (!HasSyncLoad(name))
        {
            GetSprite(SpriteOf(name), loaded => value.Value = loaded, customPriority);
        }

        return value;
    }

    public void LoadResource(string name, bool cached, Action<Picture?> callback, int? customPriority = null)
    {
        if (HasSyncLoad(name))
        {
            callback(LoadSync(name));
        }
        else
        {
            GetSprite(SpriteOf(name), callback, customPriority);
        }
    }

    public void UnloadResource(string id)
    {
    }

    public IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached)
    {
        foreach (var (atlas, sprites) in bundleInfo.Atlases!)
        {
            foreach (var sprite in sprites)
            {
                if (_mapAtlases.TryGetValue(sprite, out var earlier))
                {
                    EngineLog.Error($"Duplicate sprite id = {sprite} in bundles ={atlas}, {earlier}");
                }

                // Must be set before LoadResource, as GetSprite starts nothing for an unmapped
                // sprite and the wait below would not end. If two atlases list a sprite, the later
                // one wins.
                _mapAtlases[sprite] = atlas;
                if (cached)
                {
                    var hasCome = false;
                    LoadResource(sprite, true, _ => hasCome = true);
                    if (!hasCome)
                    {
                        yield return Wait.Until(() => hasCome);
                    }
                }
            }
        }
    }

    public IEnumerator<Wait?> AddBundleStorage(string name, bool needed) => StorageList.Add(processor, name, needed, _bundleResources);

    public void Dispose() => _cachedAtlases.Clear();

    private string SpriteOf(string name) => _bundleResources.GetValueOrDefault(name, name);

    private void GetSprite(string sprite, Action<Picture?> callback, int? customPriority)
    {
        // An unmapped sprite starts no load, so the value from LoadAsync keeps the default
        // picture.
        if (_mapAtlases.TryGetValue(sprite, out var atlas))
        {
            loop.Start(Load(atlas, sprite, callback, customPriority ?? Priority));
        }
    }

    private IEnumerator<Wait?> Load(string atlasName, string sprite, Action<Picture?> callback, int priority)
    {
        var record = processor.LoadAssetAsyncDisk<SpriteAtlas>(atlasName, priority);
        if (record.KeepWaiting)
        {
            yield return Wait.For(record);
        }

        record.ReportError();
        if (record.Resource is { } atlas && isLazyCashed)
        {
            // Covers the sprites mapped so far. If a and b belong to this atlas and only b was
            // requested, both can now be served by LoadSync.
            foreach (var (name, _) in _mapAtlases.Where(entry => entry.Value == atlasName))
            {
                _cachedAtlases[name] = atlas;
            }
        }

        callback(record.Resource?.GetSprite(sprite));
    }
}
