using System.Diagnostics;

namespace Engine.Loop;

/// <summary>Prepares things before they are needed, in small steps between frames, while the player does nothing.</summary>
public sealed class IdleWork
{
    // A step that begins within this time still ends the slice within about 4 ms.
    private const double LatestStepMilliseconds = 2;

    // Longer than a window needs to open, so the steps never delay its frames.
    private const double QuietSeconds = 0.4;

    private readonly GameTime _time;
    private readonly LinkedList<Work> _works = new();
    private IEnumerator<Action?>? _steps;
    private double _busySeconds;
    private bool _isRunning;

    internal IdleWork(GameTime time) => _time = time;

    /// <summary>Whether everything that was added has been done.</summary>
    public bool IsDone => _works.Count == 0;

    /// <summary>
    /// Adds work to the end of the queue; dispose the result to remove it. Each element is one step of at most 2 ms, and null waits for the
    /// next frame. Interrupted work is disposed and later starts again from its first step, so it tidies up in a <c>finally</c> block.
    /// </summary>
    public IDisposable Add(Func<IEnumerable<Action?>> steps)
    {
        // What asks for preparation has usually just appeared, and is still moving.
        _busySeconds = _isRunning ? _busySeconds : _time.RealSeconds;
        var work = new Work(this, steps);
        _works.AddLast(work);
        return work;
    }

    /// <summary>Drops all work, for a game that starts again.</summary>
    public void Clear()
    {
        Interrupt();
        _works.Clear();
    }

    /// <summary>Stops the current work immediately, for code that needs what is being prepared.</summary>
    public void Interrupt()
    {
        if (_steps is { } steps)
        {
            _steps = null;
            EngineLog.GuardIdleWork(steps.Dispose);
        }
    }

    internal void OnInput()
    {
        _busySeconds = _time.RealSeconds;
        Interrupt();
    }

    internal void Run()
    {
        if (_works.Count == 0 || _time.RealSeconds - _busySeconds < QuietSeconds)
        {
            return;
        }

        _isRunning = true;
        EngineLog.GuardIdleWork(RunSteps);
        _isRunning = false;
    }

    private void RunSteps()
    {
        var start = Stopwatch.GetTimestamp();
        while (TryStep() && _works.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < LatestStepMilliseconds)
        {
        }
    }

    /// <summary>Returns false if the work waits for the next frame.</summary>
    private bool TryStep()
    {
        var work = _works.First!.Value;
        try
        {
            _steps ??= work.Steps().GetEnumerator();
            if (_steps.MoveNext())
            {
                _steps.Current?.Invoke();
                return _steps?.Current != null;
            }
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }

        work.Dispose();
        return true;
    }

    private sealed class Work(IdleWork queue, Func<IEnumerable<Action?>> steps) : IDisposable
    {
        public Func<IEnumerable<Action?>> Steps => steps;

        public void Dispose()
        {
            if (queue._works.First?.Value == this)
            {
                queue.Interrupt();
            }

            queue._works.Remove(this);
        }
    }
}
