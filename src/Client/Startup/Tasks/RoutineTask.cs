using Engine.Loop;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>A task that runs as a coroutine. If that fails, the task never ends, and the watchdog names it.</summary>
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

    /// <summary>Waits for the player or for a slow server: however long it takes, the start-up has not stalled.</summary>
    protected Wait WaitWithoutTimeout(Func<bool> isDone) => Wait.For(Watch(isDone, () => true));

    /// <summary>The same for other steps. If those fail, the start-up has stalled.</summary>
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
