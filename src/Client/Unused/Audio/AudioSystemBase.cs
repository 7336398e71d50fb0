/*
 * Loads a clip and plays it on a speaker that the derived class picks through GetSpeaker. Derived
 * classes override the public Play to add their own rules and hand over to the protected one,
 * which does the loading. Init must supply the clip storage before the first Play. _dispose holds
 * the loads still under way, so that a newer request or the destruction of the component can
 * cancel them.
 */
using Base;
using Core.Contracts.Audio;
using Engine.Objects;

namespace Core.Audio;

public abstract class AudioSystemBase : Component
{
    /// <summary>
    /// Keyed by resource path.
    /// </summary>
    private readonly Dictionary<string, (IDisposable Loading, AudioSpeaker Speaker)> _dispose = [];
    private IResourceAudio _resourceStorage = null!;

    /// <summary>Seconds.</summary>
    public float FadeoutTime { get; set; } = 3;

    /// <summary>The mixer group whose volume applies.</summary>
    protected abstract string MixerGroup { get; }

    public void Init(IResourceAudio storage) => _resourceStorage = storage;

    public virtual IDisposable? Play(AudioElement element, bool loop) => Play(element, loop, null);

    protected abstract AudioSpeaker? GetSpeaker(AudioPriority priority);

    /// <summary>Cancels any clip still loading for the same path or speaker, because it would replace this one.</summary>
    protected IDisposable? Play(AudioElement element, bool loop, Action? onStarted)
    {
        if (GetSpeaker(element.Priority) is not { } speaker)
        {
            return null;
        }

        // The keys are copied to a list first, because CancelLoading removes entries from the
        // dictionary. It also resets IsWaiting, so it must run before the next line.
        _dispose.Where(pair => pair.Key == element.ResourcePath || pair.Value.Speaker == speaker).Select(pair => pair.Key).ToList().ForEach(CancelLoading);
        speaker.IsWaiting = true;
        var loading = _resourceStorage.GetAsync(element.ResourcePath).Subscribe(clip =>
        {
            CancelLoading(element.ResourcePath);
            speaker.SetClipAndPlay(clip, MixerGroup, element.Priority, loop, useRandomPitch: element.Type == AudioElementType.Sound);
            onStarted?.Invoke();
        });
        // The clip may arrive during Subscribe. The speaker is then no longer waiting, and there
        // is no load to remember.
        if (speaker.IsWaiting)
        {
            _dispose[element.ResourcePath] = (loading, speaker);
        }

        return speaker;
    }

    protected override void OnDestroyed() => _dispose.Keys.ToList().ForEach(CancelLoading);

    private void CancelLoading(string path)
    {
        if (_dispose.Remove(path, out var entry))
        {
            entry.Loading.Dispose();
            entry.Speaker.IsWaiting = false;
        }
    }
}
