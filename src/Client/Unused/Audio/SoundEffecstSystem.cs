/*
 * Hands out speakers from a pool that grows on demand up to MaxSpeakersCount. GetSpeaker marks a
 * speaker as busy, and OnUpdate takes the mark away once its sound has ended, which makes it
 * available again. When the pool is full and nothing less important can be replaced, Play returns
 * null and the sound is dropped.
 */
namespace Core.Audio;

/// <summary>Plays each sound effect on its own speaker, up to a limit.</summary>
public sealed class SoundEffecstSystem : AudioSystemBase
{
    private readonly List<AudioSpeaker> _audioSources = [];
    /// <summary>
    /// The part of _audioSources that is loading or playing; the others are free for reuse.
    /// </summary>
    private readonly HashSet<AudioSpeaker> _busyAudioSources = [];

    public int MaxSpeakersCount { get; set; } = 30;

    public int MaxSameSounds { get; set; } = 2;

    public bool CheckSameSoundsMaxCount { get; set; }

    protected override string MixerGroup => "SFX";

    /// <summary>
    /// The limit on equal sounds applies only while CheckSameSoundsMaxCount is set. With a maximum
    /// of 2, a third request for a clip already on two busy speakers returns null.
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

    /// <summary>When all speakers are busy, reuses one that plays a lower-priority sound.</summary>
    protected override AudioSpeaker? GetSpeaker(AudioPriority priority)
    {
        var speaker = _audioSources.Find(one => !_busyAudioSources.Contains(one));
        if (speaker == null && _audioSources.Count < MaxSpeakersCount)
        {
            _audioSources.Add(speaker = new AudioSpeaker(Object));
        }

        if (speaker == null)
        {
            // A larger enum value means a lower priority. This takes the first such speaker in the
            // list, not the least important one, and equal priorities are never replaced.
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
    /// A waiting speaker is not playing yet, so IsWaiting is tested first; otherwise it would be
    /// freed before its clip arrived. Looping sounds stay busy until their handle is disposed,
    /// which clears the loop and lets the next update free them.
    /// </summary>
    protected override void OnUpdate() => _busyAudioSources.RemoveWhere(speaker => !speaker.IsWaiting && speaker.TryToRelease(force: false));
}
