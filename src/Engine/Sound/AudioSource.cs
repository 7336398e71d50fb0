using Engine.Objects;

namespace Engine.Sound;

/// <summary>Plays one sound at a time for its object.</summary>
public sealed class AudioSource : Component
{
    private Voice? _voice;
    private long _startFrame;
    private float _fadeFrom;
    private float _fadeTo;
    private float _fadeSeconds;
    private float _fadeTime;
    private bool _stopsAfterFade;

    public SoundClip? Clip { get; set; }

    /// <summary>Name of the group whose volume counts as well: Music, SFX or Sound.</summary>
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

    /// <summary>Begins by itself when its object is shown.</summary>
    public bool PlaysAtOnce { get; set; }

    public bool IsPlaying => _voice is { HasEnded: false } && !IsPaused;

    public bool IsPaused { get; private set; }

    /// <summary>Seconds from the start of the sound; 0 in the frame in which it was started.</summary>
    public float Position
    {
        get
        {
            if (_voice == null || _startFrame == Object.Loop.Time.Frame)
            {
                return field;
            }

            return Math.Max(0, _voice.Place) / (float)SoundClip.Rate;
        }
        set
        {
            field = value;
            if (_voice != null)
            {
                Object.Loop.Sound.Change(() => _voice.Place = (long)(value * SoundClip.Rate));
            }
        }
    }

    /// <summary>Begins from the start, or from the position that was set; what still sounds here ends.</summary>
    public void Play(float delaySeconds = 0)
    {
        var from = _voice == null ? Position : 0;
        Stop();
        if (Clip == null)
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
        _voice?.Stop();
        (_voice, IsPaused, _fadeSeconds, Position) = (null, false, 0, 0);
    }

    public void Pause()
    {
        IsPaused = _voice != null;
        Apply();
    }

    public void Continue()
    {
        IsPaused = false;
        Apply();
    }

    /// <summary>Lets another object play in the same way, beside this one.</summary>
    public AudioSource CopyTo(SceneObject other) =>
        other.Add(new AudioSource { Clip = Clip, Group = Group, Loop = Loop, Pitch = Pitch, Volume = Volume, Mute = Mute });

    /// <summary>Changes the volume over a time.</summary>
    public void FadeTo(float volume, float seconds, bool thenStop = false) =>
        (_fadeFrom, _fadeTo, _fadeSeconds, _fadeTime, _stopsAfterFade) = (Volume, volume, Math.Max(seconds, 0.001f), 0, thenStop);

    protected internal override void OnEnabled()
    {
        if (PlaysAtOnce)
        {
            Play();
        }
    }

    protected internal override void OnUpdate()
    {
        if (_fadeSeconds == 0)
        {
            return;
        }

        _fadeTime += Object.Loop.Time.Delta;
        var part = Math.Min(1, _fadeTime / _fadeSeconds);
        Volume = float.Lerp(_fadeFrom, _fadeTo, part);
        if (part < 1)
        {
            return;
        }

        _fadeSeconds = 0;
        if (_stopsAfterFade)
        {
            Stop();
        }
    }

    // What is hidden is silent, as on a stage.
    protected internal override void OnDisabled() => Stop();

    private void Apply()
    {
        if (_voice == null)
        {
            return;
        }

        _voice.Volume = Mute ? 0 : Volume;
        _voice.Pitch = Pitch;
        _voice.IsLooping = Loop;
        _voice.IsPaused = IsPaused;
    }
}
