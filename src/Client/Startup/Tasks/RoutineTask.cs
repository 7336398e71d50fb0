using Engine.Loop;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>A task that runs as a coroutine. If a step throws, the task fails with that exception.</summary>
public abstract class RoutineTask : InitAsyncTaskBase
{
    /// <summary>How long the start-up waits for a server's answer. What has not come by then is asked for again later.</summary>
    protected const double ServerPatienceSeconds = 3;

    private Routine? _routine;
    private Routine? _heartbeat;

    protected GameLoop Loop => ElementsManager.Resolve<GameLoop>();

    public override void Dispose()
    {
        _routine?.Stop();
        _heartbeat?.Stop();
        base.Dispose();
    }

    protected sealed override void Handle(TaskYieldData data)
    {
        _routine = Loop.Start(RunToEnd(data));
        _routine.OnFailed(fault => Fail(data, fault));
    }

    protected abstract IEnumerator<Wait?> Steps();

    /// <summary>Waits for the player or a slow server, and keeps resetting the watchdog meanwhile.</summary>
    protected Wait WaitWithoutTimeout(Func<bool> isDone) => WaitWithoutTimeout(Until(isDone));

    /// <summary>Waits for a server's answer, but not for long.</summary>
    protected Wait WaitForServer(Func<bool> hasAnswered)
    {
        var end = Loop.Time.RealSeconds + ServerPatienceSeconds;
        return Wait.Until(() => hasAnswered() || Loop.Time.RealSeconds > end);
    }

    /// <summary>Runs a coroutine the same way.</summary>
    protected Wait WaitWithoutTimeout(IEnumerator<Wait?> steps) => Wait.For(RunWithHeartbeat(steps));

    private static IEnumerator<Wait?> Until(Func<bool> isDone)
    {
        yield return Wait.Until(isDone);
    }

    private IEnumerator<Wait?> RunWithHeartbeat(IEnumerator<Wait?> steps)
    {
        _heartbeat = Loop.Start(ResetWatchdog());
        yield return Wait.For(steps);
        _heartbeat.Stop();
    }

    private IEnumerator<Wait?> ResetWatchdog()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            SetProgress(Progress);
        }
    }

    private IEnumerator<Wait?> RunToEnd(TaskYieldData data)
    {
        yield return Wait.For(Steps());
        data.Success();
    }
}
