/*
 * Turns the progress of single tasks into one weighted total. Tasks report through
 * ITaskChangeProgress, and listeners such as the watchdog follow the total through
 * ITaskProgressProvider.
 */
using Systems.Common;
using Systems.Contracts;

namespace Systems.Initialize;

public interface ITaskChangeProgress
{
    void SetProgress(IInitTask task, float progress);
}

public interface ITaskProgressProvider
{
    event Action<float>? ProgressChanged;
}

/// <summary>Adds up the progress of all tasks, each by its weight.</summary>
public sealed class TaskProgressController : ITaskProgressProvider, ITaskChangeProgress
{
    private readonly Dictionary<IInitTask, float> _progresses;
    private readonly float _commonWeight;

    // A double, so that many small increments still add up to the total.
    private double _commonProgress;
    private bool _stop;

    public TaskProgressController(IEnumerable<IInitTask> tasks)
    {
        _progresses = tasks.ToDictionary(task => task, _ => 0f);
        _commonWeight = _progresses.Keys.Sum(task => task.Weight);
    }

    public event Action<float>? ProgressChanged;

    /// <summary>Freezes the progress.</summary>
    public void Stop() => _stop = true;

    public void SetProgress(IInitTask task, float progress)
    {
        if (_stop)
        {
            return;
        }

        // The error handler decides whether an unknown task is turned away; otherwise it goes on
        // with an old value of 0.
        if (!_progresses.TryGetValue(task, out var old) && MustStop($"Missing Task {task.GetType()} in progress Controller"))
        {
            return;
        }

        // A task's progress may not fall or exceed 1. An equal value passes and adds nothing, but
        // still raises the event.
        if (progress <= 1 && old <= progress)
        {
            _progresses[task] = progress;
            // Only the increase is added: with weights 1 and 3, the heavier task going from 0 to
            // 0.5 adds 0.5 * 3 / 4 = 0.375.
            _commonProgress += ((double)progress - old) * task.Weight / _commonWeight;
        }
        else if (MustStop($"Wrong progress task = {task.GetType()} value {progress} old {old}"))
        {
            return;
        }

        ProgressChanged?.Invoke((float)_commonProgress);
    }

    private static bool MustStop(string error) =>
        ErrorHandler.HandleErrorResult(ErrorCreator.CreateCoreTask(error, Environment.StackTrace)) == ErrorHandleResult.Stop;
}
