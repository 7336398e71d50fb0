using Engine.Loop;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>A task that runs as a coroutine. If it throws, the task never completes and the watchdog reports it.</summary>
public abstract class RoutineTask : InitAsyncTaskBase
{
    private Routine? _routine;

    protected GameLoop Loop => ElementsManager.Resolve<GameLoop>();

    public override void Dispose()
    {
        _routine?.Stop();
        base.Dispose();
    }

    protected sealed override void Handle(TaskYieldData data) => _routine = Loop.Start(RunToEnd(data));

    protected abstract IEnumerator<Wait?> Steps();

    /// <summary>Waits for the player or a slow server, and keeps resetting the watchdog meanwhile.</summary>
    protected Wait WaitWithoutTimeout(Func<bool> isDone) => Wait.For(Watch(isDone, () => true));

    /// <summary>Runs a coroutine the same way. If it throws, the watchdog is no longer reset.</summary>
    protected Wait WaitWithoutTimeout(IEnumerator<Wait?> steps)
    {
        var routine = Loop.Start(steps);
        return Wait.For(Watch(() => routine.IsFinished, () => routine.IsRunning));
    }

    private IEnumerator<Wait?> Watch(Func<bool> isDone, Func<bool> isGoingOn)
    {
        var time = Loop.Time;
        for (var next = time.RealSeconds + 1; !isDone();)
        {
            yield return null;
            if (time.RealSeconds > next && isGoingOn())
            {
                next = time.RealSeconds + 1;
                SetProgress(Progress);
            }
        }
    }

    private IEnumerator<Wait?> RunToEnd(TaskYieldData data)
    {
        yield return Wait.For(Steps());
        data.Success();
    }
}
