using Engine.Objects;

namespace Engine.Loop;

/// <summary>A coroutine: a method that runs in steps separated by waits. It ends when its host is destroyed.</summary>
public sealed class Routine : IDisposable
{
    private readonly RoutineRunner _runner;
    private readonly SceneObject? _host;
    private readonly Stack<IEnumerator<Wait?>> _steps = new();
    private List<(Routine Routine, int WaitNumber)>? _followers;
    private Wait _wait;
    private double _end;
    private long _since;
    private bool _isStopped;
    private bool _isStepping;
    private Exception? _fault;
    private Action<Exception>? _onFailed;
    private bool _innerHasWaited;

    internal Routine(RoutineRunner runner, IEnumerator<Wait?> steps, SceneObject? host)
    {
        (_runner, _host) = (runner, host);
        _steps.Push(steps);
        Step();
    }

    /// <summary>True once the last step is done; false for a failed or stopped coroutine.</summary>
    public bool IsFinished { get; private set; }

    public bool IsRunning => !IsFinished && !_isStopped && !HasDied;

    /// <summary>Incremented for each wait, so stale entries for earlier waits can be detected.</summary>
    internal int WaitNumber { get; private set; }

    private bool HasDied => _fault != null || _host is { IsDestroyed: true };

    /// <summary>Suspends the coroutine; <see cref="Resume"/> continues it with the remainder of its wait.</summary>
    public void Stop()
    {
        if (!IsRunning)
        {
            return;
        }

        _isStopped = true;
        if (_isStepping)
        {
            return;
        }

        WaitNumber++;
        _wait = _wait.Kind switch
        {
            WaitKind.Seconds => Wait.Seconds(_end - _runner.Time.Seconds),
            WaitKind.RealSeconds => Wait.RealSeconds(_end - _runner.Time.RealSeconds),
            _ => _wait,
        };
    }

    public void Resume()
    {
        if (!_isStopped || HasDied)
        {
            return;
        }

        _isStopped = false;
        if (!_isStepping)
        {
            Await(_wait);
        }
    }

    /// <summary>Calls back when a step throws, or immediately if one has thrown. The exception is logged in any case.</summary>
    public void OnFailed(Action<Exception> callback)
    {
        if (_fault != null)
        {
            callback(_fault);
        }
        else
        {
            _onFailed += callback;
        }
    }

    public void Dispose() => Stop();

    /// <summary>Runs the next step if it is due; returns false while the coroutine is still waiting.</summary>
    internal bool TryStep()
    {
        try
        {
            if (!HasDied && !IsDue())
            {
                return false;
            }
        }
        catch (Exception exception)
        {
            Fail(exception);
        }

        if (!HasDied)
        {
            Step();
        }

        return true;
    }

    private bool IsDue() => _wait.Kind switch
    {
        WaitKind.NextFrame => _runner.Time.Frame > _since,
        // Allow for rounding error in summed frame times.
        WaitKind.Seconds => _runner.Time.Frame > _since && _runner.Time.Seconds > _end - 1e-6,
        WaitKind.RealSeconds => _runner.Time.Frame > _since && _runner.Time.RealSeconds > _end - 1e-6,
        WaitKind.Condition => ((Func<bool>)_wait.Target!)(),
        WaitKind.Token => !((IWaitToken)_wait.Target!).KeepWaiting,
        _ => true,
    };

    private void Step()
    {
        _isStepping = true;
        try
        {
            TakeSteps();
        }
        catch (Exception exception)
        {
            Fail(exception);
        }

        _isStepping = false;
        if (!IsFinished || _followers is not { } followers)
        {
            return;
        }

        foreach (var (routine, waitNumber) in followers)
        {
            if (routine.WaitNumber == waitNumber)
            {
                routine.TryStep();
            }
        }
    }

    private void TakeSteps()
    {
        while (!_isStopped && !HasDied)
        {
            if (!_steps.TryPeek(out var steps))
            {
                IsFinished = true;
                return;
            }

            var goesOn = steps.MoveNext();
            var wait = goesOn ? steps.Current ?? Wait.NextFrame : Wait.NextCheck;
            if (wait.Kind == WaitKind.Steps)
            {
                _steps.Push((IEnumerator<Wait?>)wait.Target!);
                (_wait, _innerHasWaited) = (Wait.NextCheck, false);
                continue;
            }

            if (!goesOn)
            {
                _steps.Pop();
                // Each wait hands control back to the loop, also for inner steps that never waited themselves.
                if (_innerHasWaited || _steps.Count == 0)
                {
                    _wait = wait;
                    continue;
                }
            }

            _innerHasWaited = true;
            Await(wait);
            return;
        }
    }

    private void Await(Wait wait)
    {
        _wait = wait;
        if (_isStopped)
        {
            return;
        }

        WaitNumber++;
        _since = _runner.Time.Frame;
        _end = wait.Length + (wait.Kind == WaitKind.RealSeconds ? _runner.Time.RealSeconds : _runner.Time.Seconds);
        if (wait.Kind == WaitKind.Routine && wait.Target is Routine { IsFinished: false } other)
        {
            (other._followers ??= []).Add((this, WaitNumber));
            return;
        }

        _runner.Add(this, wait.Kind == WaitKind.EndOfFrame);
    }

    private void Fail(Exception exception)
    {
        _fault = exception;
        EngineLog.Exception(exception);
        _onFailed?.Invoke(exception);
    }
}
