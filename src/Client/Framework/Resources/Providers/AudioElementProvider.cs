/*
 * Loads sounds by name on first request and keeps each AudioElement for later calls. LoadAsync and
 * LoadResource both go through LoadSync, so their result is ready before they return, and the
 * priority and the cached flag have no effect.
 */
using Base;
using Core.Audio;
using Engine.Assets;
using Engine.Sound;

namespace Systems.Resource.Core.Client;

/// <summary>Serves the game's sounds, each ready to be played.</summary>
public sealed class AudioElementProvider(IAssets assets, ResourcesStorage storage) : ILoadedResourceProvider<AudioElement>
{
    private readonly Dictionary<string, AudioElement> _cachedObjects = [];
    private readonly Dictionary<string, string> _resources = StorageList.Links(storage);

    public AudioElement? DefaultResource => null;

    public bool HasResource(string name) => _resources.ContainsKey(name);

    public bool HasSyncLoad(string name) => true;

    /// <summary>
    /// The name must be known to HasResource, or the lookup throws a KeyNotFoundException. Repeated
    /// calls return the same element.
    /// </summary>
    public AudioElement LoadSync(string name)
    {
        if (!_cachedObjects.TryGetValue(name, out var element))
        {
            // One clip holds all its takes, so it also serves random sounds.
            var clip = assets.Get<SoundClip>(_resources[name]);
            _cachedObjects[name] = element = new AudioElement(name, _resources[name]) { Clip = clip, RandomClips = [clip] };
        }

        return element;
    }

    public IObservableValue<AudioElement?> LoadAsync(string name, int? customPriority = null) => new ObservableValue<AudioElement?>(LoadSync(name));

    public void LoadResource(string name, bool cached, Action<AudioElement?> callback, int? customPriority = null) => callback(LoadSync(name));

    /// <summary>
    /// Elements stay in _cachedObjects, so a later LoadSync returns the same one.
    /// </summary>
    public void UnloadResource(string id)
    {
    }

    public void Dispose()
    {
    }
}
