using Engine.Objects;
using Engine.Templates;

namespace Engine.Animation;

/// <summary>Runs a sequence of timed cues, such as a cut scene.</summary>
public sealed class Timeline : Component
{
    private int _next;

    public List<Cue> Cues { get; set; } = [];

    /// <summary>Seconds; at least until the last cue.</summary>
    public float Duration
    {
        get => Cues.Aggregate(field, static (longest, cue) => Math.Max(longest, cue.At));
        set;
    }

    public bool PlaysAtOnce { get; set; }

    /// <summary>Plays from the start every time the object is activated.</summary>
    public bool Replays { get; set; }

    public bool IsLooping { get; set; }

    public bool IsPlaying { get; private set; }

    public float Time { get; private set; }

    /// <summary>Raised when it has ended or was stopped.</summary>
    public TemplateEvent Stopped { get; } = new();

    /// <summary>Plays from the start.</summary>
    public void Play()
    {
        Cues.Sort((one, other) => one.At.CompareTo(other.At));
        (Time, _next, IsPlaying) = (0, 0, true);
        RunCues();
    }

    public void Stop()
    {
        if (IsPlaying)
        {
            IsPlaying = false;
            Stopped.Invoke();
        }
    }

    protected internal override void OnEnabled()
    {
        if (Replays)
        {
            Play();
        }
    }

    protected internal override void OnStarted()
    {
        if (PlaysAtOnce)
        {
            Play();
        }
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying)
        {
            return;
        }

        Time += Object.Loop.Time.Delta;
        RunCues();
        if (!IsPlaying || Time < Duration)
        {
            return;
        }

        if (IsLooping)
        {
            Play();
        }
        else
        {
            Stop();
        }
    }

    protected internal override void OnDisabled() => Stop();

    private void RunCues()
    {
        while (IsPlaying && _next < Cues.Count && Cues[_next].At <= Time)
        {
            Cues[_next++].Do.Invoke();
        }
    }
}

/// <summary>Something that happens at a moment of a timeline.</summary>
public sealed class Cue
{
    /// <summary>Seconds.</summary>
    public float At { get; set; }

    public TemplateEvent Do { get; } = new();
}
