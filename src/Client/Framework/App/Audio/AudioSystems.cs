/*
 * Plays loaded clips on speakers, with one system for music and one for sound effects. The shared
 * base asks the derived system for a speaker, subscribes to the clip by path and starts it when it
 * arrives; the speaker's IsWaiting flag marks the time in between. Music keeps one speaker per
 * priority and fades or mutes around changes, while effects draw on a limited pool that is swept
 * on each update. Init has to supply the storage before the first Play.
 */
using Base;
using Core.Contracts.Audio;
using Engine.Loop;
using Engine.Objects;

namespace Core.Audio;

public abstract class AudioSystemBase : Component
{
    /// <summary>
    /// Loads still pending, by resource path, each with the speaker that will get the clip.
    /// </summary>
    private readonly Dictionary<string, (IDisposable Loading, AudioSpeaker Speaker)> _dispose = [];
    private IResourceAudio _resourceStorage = null!;

    /// <summary>Seconds.</summary>
    public float FadeoutTime { get; set; } = 3;

    /// <summary>The group of the mixer whose volume counts.</summary>
    protected abstract string MixerGroup { get; }

    public void Init(IResourceAudio storage) => _resourceStorage = storage;

    public virtual IDisposable? Play(AudioElement element, bool loop) => Play(element, loop, null);

    protected abstract AudioSpeaker? GetSpeaker(AudioPriority priority);

    /// <summary>A clip that is still on its way for the same path or speaker is called off: it would take this one's place.</summary>
    protected IDisposable? Play(AudioElement element, bool loop, Action? onStarted)
    {
        if (GetSpeaker(element.Priority) is not { } speaker)
        {
            return null;
        }

        // The keys are copied because CancelLoading removes entries. This has to come before
        // IsWaiting is set, since cancelling clears the flag on what may be this very speaker.
        _dispose.Where(pair => pair.Key == element.ResourcePath || pair.Value.Speaker == speaker).Select(pair => pair.Key).ToList().ForEach(CancelLoading);
        speaker.IsWaiting = true;
        var loading = _resourceStorage.GetAsync(element.ResourcePath).Subscribe(clip =>
        {
            CancelLoading(element.ResourcePath);
            speaker.SetClipAndPlay(clip, MixerGroup, element.Priority, loop, useRandomPitch: element.Type == AudioElementType.Sound);
            onStarted?.Invoke();
        });
        // The storage may deliver the clip within Subscribe. Then SetClipAndPlay has already
        // cleared the flag, and an entry stored now would stay behind for a load that is done.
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

/// <summary>One piece of music for each priority. The most important silences the others while it plays.</summary>
public sealed class MusicSystem : AudioSystemBase
{
    private readonly Dictionary<AudioPriority, AudioSpeaker> _musicAudioSpeakers = [];
    private Routine? _delayedCallbackCoroutine;

    public bool ChangeMusicWithFade { get; set; } = true;

    protected override string MixerGroup => "Music";

    public override IDisposable? Play(AudioElement element, bool loop)
    {
        if (element.Priority == AudioPriority.High)
        {
            // The loop argument is ignored here: SilenceOthers waits for the end of this piece,
            // which a looping one would not reach.
            Play(element, loop: false, () =>
            {
                _delayedCallbackCoroutine?.Stop();
                _delayedCallbackCoroutine = Object.Loop.Start(SilenceOthers(GetSpeaker(element.Priority)), Object);
            });
        }
        else if (ChangeMusicWithFade)
        {
            StopMusicWithFade(element.Priority, () => Play(element, loop, null));
        }
        else
        {
            Play(element, loop, null);
        }

        // A priority keeps its speaker, so this is the one that will play even if the fade or the
        // load is still running.
        return GetSpeaker(element.Priority);
    }

    public void StopMusicWithFade(AudioPriority priority, Action onDone)
    {
        if (_musicAudioSpeakers.TryGetValue(priority, out var speaker))
        {
            speaker.StopWithVolumeFade(FadeoutTime, onDone);
        }
        else
        {
            onDone();
        }
    }

    protected override AudioSpeaker GetSpeaker(AudioPriority priority)
    {
        if (!_musicAudioSpeakers.TryGetValue(priority, out var speaker))
        {
            _musicAudioSpeakers[priority] = speaker = new AudioSpeaker(Object);
        }

        return speaker;
    }

    private IEnumerator<Wait?> SilenceOthers(AudioSpeaker speaker)
    {
        // A larger enum value is less important: High is 0, so Normal (1) and Low (2) are muted.
        // Priority is set by then, because onStarted runs after SetClipAndPlay.
        var others = _musicAudioSpeakers.Where(pair => pair.Key > speaker.Priority).Select(pair => pair.Value).ToList();
        others.ForEach(other => other.MuteSpeakerDirectly(true));
        yield return Wait.Until(() => !speaker.IsPlaying);
        speaker.TryToRelease(force: false);
        others.ForEach(other => other.MuteSpeakerDirectly(false));
    }
}

/// <summary>Sounds, each on a speaker of its own until there are too many.</summary>
public sealed class SoundEffecstSystem : AudioSystemBase
{
    private readonly List<AudioSpeaker> _audioSources = [];
    private readonly HashSet<AudioSpeaker> _busyAudioSources = [];

    public int MaxSpeakersCount { get; set; } = 30;

    public int MaxSameSounds { get; set; } = 2;

    public bool CheckSameSoundsMaxCount { get; set; }

    protected override string MixerGroup => "SFX";

    /// <summary>
    /// With the limit at 2, a third sound is refused while two busy speakers hold a clip of that
    /// name.
    /// </summary>
    public override IDisposable? Play(AudioElement element, bool loop) =>
        CheckSameSoundsMaxCount && _busyAudioSources.Count(speaker => speaker.ClipName == element.ClipName) >= MaxSameSounds
            ? null
            : base.Play(element, loop);

    /// <summary>Never calls back when nothing of this name plays.</summary>
    public void StopFirstAudioElementWithFade(AudioElement element, Action onDone) =>
        _audioSources.Find(speaker => _busyAudioSources.Contains(speaker) && speaker.ClipName == element.ClipName)
            ?.StopWithVolumeFade(FadeoutTime, onDone);

    public void ReleaseAllSpeakersForced()
    {
        _audioSources.ForEach(speaker => speaker.TryToRelease(force: true));
        _busyAudioSources.Clear();
    }

    /// <summary>When all are busy, one that plays something less important is taken.</summary>
    protected override AudioSpeaker? GetSpeaker(AudioPriority priority)
    {
        var speaker = _audioSources.Find(one => !_busyAudioSources.Contains(one));
        if (speaker == null && _audioSources.Count < MaxSpeakersCount)
        {
            _audioSources.Add(speaker = new AudioSpeaker(Object));
        }

        if (speaker == null)
        {
            // Only a strictly less important speaker is taken: a Normal request can displace Low
            // but not Normal, and a Low request gets null, so Play starts nothing.
            speaker = _audioSources.Find(one => one.Priority > priority);
            speaker?.TryToRelease(force: true);
        }

        if (speaker != null)
        {
            _busyAudioSources.Add(speaker);
        }

        return speaker;
    }

    /// <summary>
    /// A waiting speaker is silent too, so without the IsWaiting test it would go back to the pool
    /// before its clip arrives.
    /// </summary>
    protected override void OnUpdate() => _busyAudioSources.RemoveWhere(speaker => !speaker.IsWaiting && speaker.TryToRelease(force: false));
}
