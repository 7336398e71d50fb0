/*
 * Runs the start-up as a graph of tasks, each in its own coroutine on a carrier object. OnStarted
 * launches the table's start tasks; Run then waits for a task's token and takes the task out of
 * the table, and CompleteTask passes its results on and starts the tasks that waited only for it.
 * The finish task is held back until it alone is left. Meanwhile OnUpdate counts down a timer that
 * progress refills, and halts the start-up if it runs out while no exempt task is running.
 */
using System.Reflection;
using Engine.Loop;
using Engine.Objects;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Initialize;

public static class InitializeCreator
{
    /// <summary>The start-up begins in the next frame, so that its events can be subscribed to.</summary>
    public static ITaskManager GetTaskManager(IConditionData table, IElementsManager registry, int maxProgressTime)
    {
        var carrier = new SceneObject("Initialize");
        carrier.Loop.Scenes.Keep(carrier);
        var manager = carrier.Add<TaskManager>();
        // Has to happen before the component starts, because OnStarted reads the table stored
        // here. The callback lets Dispose remove the carrier together with this component.
        manager.Init(table, registry, maxProgressTime, () => carrier.Destroy());
        return manager;
    }
}

public interface ITaskManager : IDisposable
{
    event Action<IInitTask>? OnStartTask;

    event Action<IInitTask>? OnFinishTask;

    /// <summary>Raised every frame after the start-up has finished, until the manager is disposed.</summary>
    event Action? FinishAll;
}

/// <summary>
/// Runs each start-up task as soon as its dependencies have finished, successfully or not. If there is no progress for too long, it
/// reports the running tasks and stops.
/// </summary>
public sealed class TaskManager : Component, ITaskManager
{
    /// <summary>
    /// Routines of the tasks that have started but not finished; the watchdog takes the names for
    /// its report from the keys.
    /// </summary>
    private readonly Dictionary<Type, Routine> _run = [];
    private TaskManagerData _data = null!;
    private TaskProgressController _progress = null!;
    private IElementsManager _manager = null!;
    private Action _disposeCallback = null!;
    private int _timeProgressStop;
    private float _timer;
    /// <summary>
    /// Running tasks that are exempt from the timeout. Above zero, an expired timer is not
    /// reported.
    /// </summary>
    private int _ignoreProgressTasksCount;
    private bool _hasFinishStarted;
    private bool _isFinished;
    /// <summary>
    /// Set by the watchdog and not reset: a task that ends afterwards no longer releases its
    /// dependants and stays in the table until Dispose.
    /// </summary>
    private bool _isStop;

    public event Action<IInitTask>? OnStartTask;

    public event Action<IInitTask>? OnFinishTask;

    public event Action? FinishAll;

    public void Init(IConditionData table, IElementsManager manager, int timeProgressStop, Action disposeCallback)
    {
        _data = new TaskManagerData(table);
        _manager = manager;
        _timeProgressStop = timeProgressStop;
        _disposeCallback = disposeCallback;
    }

    public void Dispose()
    {
        if (IsDestroyed)
        {
            return;
        }

        // Routines are stopped before the tasks are disposed, so that none resumes with a disposed
        // task.
        foreach (var routine in _run.Values)
        {
            routine.Stop();
        }

        _run.Clear();
        // The table holds only unfinished tasks, started or not; finished ones were disposed in
        // Run.
        foreach (var (type, task) in _data.Tasks)
        {
            Guard(type, task.Dispose);
        }

        _disposeCallback();
    }

    protected override void OnStarted()
    {
        _timer = _timeProgressStop;
        _progress = new TaskProgressController(_data.Tasks.Values);
        // An unchanged value raises the event too, so a long task can keep the watchdog quiet by
        // repeating its progress.
        _progress.ProgressChanged += _ => _timer = _timeProgressStop;
        foreach (var type in _data.StartTask)
        {
            Start(type);
        }
    }

    protected override void OnUpdate()
    {
        if (_isStop)
        {
            return;
        }

        // With a limit of 10 and frames of 0.5, twenty frames without progress bring the timer to
        // 0, and the next frame reports the error.
        if (_timer > 0)
        {
            _timer -= Object.Loop.Time.Delta;
        }
        else if (_ignoreProgressTasksCount <= 0)
        {
            var active = string.Join(",", _run.Keys.Select(type => type.Name));
            ErrorHandler.HandleError(ErrorCreator.CreateCoreTask("Progress Sleep Error $ active task = " + active, Environment.StackTrace));
            _isStop = true;
            _progress.Stop();
        }

        if (_isFinished)
        {
            FinishAll?.Invoke();
        }
    }

    private void Start(Type type)
    {
        if (_data.GetTask(type) is { } task)
        {
            _run[type] = Object.Loop.Start(Run(type, task), Object);
        }
    }

    private IEnumerator<Wait?> Run(Type type, IInitTask task)
    {
        OnStartTask?.Invoke(task);
        task.Init(_manager, _progress);
        (task as IInitTaskProgress)?.SetProgressProvider(_progress);
        var hasNoTimeout = type.IsDefined(typeof(DisableTaskTimeoutAttribute));
        if (hasNoTimeout)
        {
            _ignoreProgressTasksCount++;
        }

        yield return Wait.For(task.Run());
        if (_isStop)
        {
            yield break;
        }

        // Removed before anything else, so that Dispose cannot reach this task and dispose it a
        // second time, which InitTaskBase answers with an exception.
        _data.RemoveTask(type);
        if (hasNoTimeout)
        {
            _ignoreProgressTasksCount--;
        }

        OnFinishTask?.Invoke(task);
        CompleteTask(type, task);
        // Comes after the hand-over, since dependants take their results from the task while it is
        // still undisposed.
        Guard(type, task.Dispose);
        if (_data.CountTask == 0)
        {
            _isFinished = true;
        }
        else if (_data.CountTask == 1 && !_hasFinishStarted)
        {
            _hasFinishStarted = true;
            Start(_data.FinishTask);
        }
    }

    private void CompleteTask(Type type, IInitTask task)
    {
        _run.Remove(type);
        foreach (var condition in _data.GetCondition(type))
        {
            // The order matters: the results must be handed over before the dependant starts. If
            // it waits for A and B, the end of A leaves B in the list, and the end of B empties it
            // and starts the task.
            condition.DependedTasks.Remove(type);
            HandOver(condition, type, task);
            if (condition.DependedTasks.Count == 0 && condition.RunTask != _data.FinishTask)
            {
                Start(condition.RunTask);
            }
        }
    }

    private void HandOver(ICondition condition, Type type, IInitTask task)
    {
        // Only dependencies declared with a context have a transaction; for the others there is
        // nothing to pass.
        if (condition.Transactions.TryGetValue(type, out var transaction) && _data.GetTask(condition.RunTask) is { } waiting)
        {
            Guard(type, () => transaction.SetDependeses(waiting, task));
        }
    }

    /// <summary>
    /// Turns an exception into a reported error under the given task type, so that the caller can
    /// carry on with the remaining tasks.
    /// </summary>
    private static void Guard(Type type, Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            ErrorHandler.HandleError(ErrorCreator.CreateExeptionTask(type, exception));
        }
    }
}
