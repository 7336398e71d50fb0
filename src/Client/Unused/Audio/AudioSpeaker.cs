/*
 * Wraps one audio source on a host object. An audio system takes a speaker, marks it as waiting
 * while the clip loads, and then calls SetClipAndPlay. Release, fade-out and disposal all end in
 * Clear, which returns the source to a neutral state for the next clip.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;

namespace Core.Audio;

/// <summary>Plays one clip at a time. Disposing it silences it; it can be used again.</summary>
public sealed class AudioSpeaker(SceneObject host) : IDisposable
{
    private const float PitchRange = 0.15f;

    private readonly AudioSource _source = host.Add<AudioSource>();

    /// <summary>The priority of the current clip.</summary>
    public AudioPriority Priority { get; private set; }

    public bool IsPlaying => _source.IsPlaying;

    public bool IsLoop => _source.Loop;

    public string? ClipName => _source.Clip?.Name;

    /// <summary>Whether its clip is still loading.</summary>
    internal bool IsWaiting { get; set; }

    public void SetClipAndPlay(SoundClip clip, string mixerGroup, AudioPriority priority, bool isLoop, bool useRandomPitch)
    {
        Priority = priority;
        IsWaiting = false;
        _source.Loop = isLoop;
        _source.Group = mixerGroup;
        _source.Clip = clip;
        // NextSingle lies between 0 and 1, so the pitch varies from 0.85 to 1.15; a draw of 0.75
        // gives 1 + 0.15 * 0.5 = 1.075.
        _source.Pitch = useRandomPitch ? 1 + (PitchRange * ((2 * Random.Shared.NextSingle()) - 1)) : 1;
        _source.Play();
    }

    public void Clear()
    {
        // The source may be destroyed with its host before the owner disposes this handle.
        if (!_source.IsDestroyed)
        {
            _source.Stop();
            _source.Loop = false;
            // A fade leaves the volume near zero, which would make the next clip inaudible.
            _source.Volume = 1;
            _source.Clip = null;
            _source.Mute = false;
        }
    }

    /// <summary>Unless forced, releases the speaker only when it has stopped playing.</summary>
    public bool TryToRelease(bool force)
    {
        // A looping clip has no end of its own, so only a forced release or Clear frees it.
        if (!force && (IsLoop || IsPlaying))
        {
            return false;
        }

        Clear();
        return true;
    }

    /// <summary>
    /// Lowers the volume evenly from its current level: from 1 over 3 seconds, it is 0.5 after 1.5.
    /// With a time of 0 the loop is skipped and the clip stops in the routine's first step.
    /// </summary>
    public void StopWithVolumeFade(float time, Action onDone)
    {
        host.Loop.Start(Fade(), host);

        IEnumerator<Wait?> Fade()
        {
            var from = _source.Volume;
            for (var passed = 0f; passed < time; passed += host.Loop.Time.Delta)
            {
                _source.Volume = from * (1 - (passed / time));
                yield return null;
            }

            Clear();
            // Called after Clear, so the callback can start a new clip on this same speaker.
            onDone();
        }
    }

    public void MuteSpeakerDirectly(bool enabled) => _source.Mute = enabled;

    public void Dispose() => Clear();
}
