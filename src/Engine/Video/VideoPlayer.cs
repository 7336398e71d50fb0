using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using SkiaSharp;

namespace Engine.Video;

/// <summary>Shows a film. Its pictures are decoded on a thread of their own, and follow its sound.</summary>
public sealed class VideoPlayer : Component
{
    private Film? _film;
    private Voice? _voice;
    private double _time;

    /// <summary>Path of the .mp4 file.</summary>
    public string Url { get; set; } = "";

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

    /// <summary>The current picture. An image on the same object shows it by itself.</summary>
    public SKImage? Texture { get; private set; }

    public bool IsPlaying => _film != null && !IsPaused;

    public bool IsPaused { get; private set; }

    /// <summary>Seconds from the start.</summary>
    public double Position => _voice is { HasEnded: false } && !IsPaused ? Math.Max(_voice.Place / (double)SoundClip.Rate, 0) : _time;

    /// <summary>Raised once when the film is over, also when it cannot be shown; not when it is stopped.</summary>
    public event Action? Ended;

    /// <summary>Starts the film or resumes a paused one.</summary>
    public void Play()
    {
        if (IsPaused)
        {
            IsPaused = false;
            Apply();
            return;
        }

        Stop();
        try
        {
            _film = new Film(new VideoFile(Url));
        }
        catch (IOException fault)
        {
            EngineLog.Error($"The film {Url} cannot be shown: {fault.Message}");
            // Never raised inside this call: the caller may not have started waiting yet.
            Object.Loop.Post(() => Ended?.Invoke());
            return;
        }

        if (_film.Sound is { } sound)
        {
            _voice = new Voice("", sound);
            Apply();
            Object.Loop.Sound.Add(_voice);
        }
    }

    public void Pause()
    {
        _time = Position;
        IsPaused = _film != null;
        Apply();
    }

    public void Stop()
    {
        _voice?.Stop();
        _film?.Dispose();
        (_voice, _film, _time, IsPaused) = (null, null, 0, false);
        Show(null);
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying)
        {
            return;
        }

        // Films ignore the battle speed.
        _time = _voice is { HasEnded: false } ? Position : _time + Object.Loop.Time.RealDelta;
        if (_film!.PictureAt(_time) is { } picture)
        {
            Show(picture);
        }

        if (_film.Fault is { } fault)
        {
            EngineLog.Error($"Playback of the film {Url} failed: {fault.Message}");
        }

        if (_film.Fault != null || _time >= _film.Seconds)
        {
            Stop();
            Ended?.Invoke();
        }
    }

    protected internal override void OnDisabled() => Stop();

    private void Apply()
    {
        if (_voice != null)
        {
            (_voice.Volume, _voice.IsPaused) = (Volume, IsPaused);
        }
    }

    private void Show(SKImage? picture)
    {
        Texture?.Dispose();
        Texture = picture;
        if (Object?.Get<RawImage>() is { } panel)
        {
            panel.Texture = picture;
        }
    }
}
