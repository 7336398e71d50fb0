using Engine.Objects;

namespace Engine.Sound;

/// <summary>Plays one sound at a time for its object.</summary>
public sealed class AudioSource : Component
{
    private Voice? _voice;
    private long _startFrame;
    // Where the next play begins.
    private float _start;

    public SoundClip? Clip { get; set; }

    /// <summary>The mixer group whose volume also applies: Music, SFX or Sound.</summary>
    public string Group { get; set; } = "Sound";

    public bool Loop
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>2 is twice as fast, and an octave higher.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    } = 1;

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    } = 1;

    public bool Mute
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>Starts automatically when its object is activated.</summary>
    public bool PlaysAtOnce { get; set; }

    public bool IsPlaying => _voice is { HasEnded: false };

    /// <summary>Seconds from the start of the sound: 0 in the frame in which it was started, and its whole length when it has ended.</summary>
    public float Position
    {
        get
        {
            if (_voice == null || _startFrame == Object.Loop.Time.Frame)
            {
                return _start;
            }

            // Takes differ slightly in length, and callers waiting for the end know only the clip's length.
            return _voice.HasEnded ? Clip?.Seconds ?? 0 : Math.Max(0, _voice.Place) / (float)SoundClip.Rate;
        }

        set
        {
            if (_voice is { HasEnded: false } voice)
            {
                Object.Loop.Sound.Change(() => voice.Place = (long)(value * SoundClip.Rate));
            }
            else
            {
                _start = value;
            }
        }
    }

    /// <summary>Begins from the start, or from the position that was set; stops the current sound.</summary>
    public void Play(float delaySeconds = 0)
    {
        var from = _start < Clip?.Seconds ? _start : 0;
        Stop();
        if (Clip == null || !IsLive)
        {
            return;
        }

        _voice = new Voice(Group, Clip.NextTake()) { Place = (long)((from - delaySeconds) * SoundClip.Rate) };
        _startFrame = Object.Loop.Time.Frame;
        Apply();
        Object.Loop.Sound.Add(_voice);
    }

    public void Stop()
    {
        if (Loop && IsPlaying && Clip != null)
        {
            Clip.StoppedAt = Position;
        }

        _voice?.Stop();
        (_voice, _start) = (null, 0);
    }

    /// <summary>Copies this source's settings to a new source on another object.</summary>
    public AudioSource CopyTo(SceneObject other) =>
        other.Add(new AudioSource { Clip = Clip, Group = Group, Loop = Loop, Pitch = Pitch, Volume = Volume, Mute = Mute });

    protected internal override void OnEnabled()
    {
        if (PlaysAtOnce)
        {
            Play();
        }
    }

    // A loop ends with its object. Any other sound rings out, though its window was closed early or its effect ran at battle speed.
    protected internal override void OnDisabled()
    {
        if (Loop || _voice is { Place: < 0 })
        {
            Stop();
        }

        (_voice, _start) = (null, 0);
    }

    private void Apply()
    {
        if (_voice == null)
        {
            return;
        }

        _voice.Volume = Mute ? 0 : Volume;
        _voice.Pitch = Pitch;
        _voice.IsLooping = Loop;
    }
}
