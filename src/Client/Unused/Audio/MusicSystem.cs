/*
 * Keeps one speaker for each priority and starts tracks in one of two ways. A high-priority track
 * plays once and mutes the less important speakers until it ends. Other tracks replace the one of
 * their own priority, after a fade if ChangeMusicWithFade is set.
 */
using Engine.Loop;

namespace Core.Audio;

/// <summary>Plays one track per priority. The highest priority silences the others while it plays.</summary>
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
            // The loop argument is ignored here, because SilenceOthers waits for the track to end.
            // It is started from the callback, since before the clip plays IsPlaying would be
            // false and the wait would end at once.
            Play(element, loop: false, () =>
            {
                _delayedCallbackCoroutine?.Stop();
                _delayedCallbackCoroutine = Object.Loop.Start(SilenceOthers(GetSpeaker(element.Priority)), Object);
            });
        }
        else if (ChangeMusicWithFade)
        {
            // Without a speaker for this priority yet, the callback runs immediately and the first
            // track starts with no fade.
            StopMusicWithFade(element.Priority, () => Play(element, loop, null));
        }
        else
        {
            Play(element, loop, null);
        }

        // The handle is the priority's own speaker, returned even while the old track is fading or
        // the new one is loading.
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
        // A larger enum value means a lower priority. The speaker's Priority is set when its clip
        // starts, so it is current here.
        var others = _musicAudioSpeakers.Where(pair => pair.Key > speaker.Priority).Select(pair => pair.Value).ToList();
        // Muted rather than stopped, so the other speakers keep their clips and are heard again
        // afterwards.
        others.ForEach(other => other.MuteSpeakerDirectly(true));
        yield return Wait.Until(() => !speaker.IsPlaying);
        speaker.TryToRelease(force: false);
        others.ForEach(other => other.MuteSpeakerDirectly(false));
    }
}
