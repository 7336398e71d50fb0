using Engine.Loop;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Runs one owner's timed tasks in order. A task's priority decides where it goes in the queue, or whether it runs beside it.</summary>
/// <param name="host">Runs the coroutines, which end when it is destroyed. Null means the scene driver.</param>
public sealed partial class CoroutineTaskManager(Component? host = null)
{
    private readonly List<ITask> _queueTasks = [];
    private readonly List<ITask> _outQueueTasks = [];

    public enum Priority
    {
        /// <summary>At the end of the queue.</summary>
        Default = 0,

        /// <summary>At the head of the queue.</summary>
        High = 1,

        /// <summary>Suspends the running task and resumes it afterwards.</summary>
        Immediate = 2,

        /// <summary>Replaces the running task, whose callbacks never run.</summary>
        Interrupt = 3,

        /// <summary>Starts immediately, beside the queue.</summary>
        RunOutQueue = 4,
    }

    public ITask? CurrentTask { get; private set; }

    private Component? Host => host ?? LogicController.I;

    /// <summary>The action runs one frame after its task starts.</summary>
    public void AddTask(Action taskAction, Action? callback, Priority taskPriority = Priority.Default) =>
        Add(Task.StepsOf(taskAction), callback, taskPriority);

    public void AddTask(Action taskAction, Priority taskPriority = Priority.Default) => AddTask(taskAction, null, taskPriority);

    public void AddTask(IEnumerator<Wait?> taskAction, Action? callback, Priority taskPriority = Priority.Default) =>
        Add(taskAction, callback, taskPriority);

    public void AddTask(IEnumerator<Wait?> taskAction, Priority taskPriority = Priority.Default) => AddTask(taskAction, null, taskPriority);

    public void AddTask(Wait taskAction, Action? callback, Priority taskPriority = Priority.Default) =>
        Add(Task.StepsOf(taskAction), callback, taskPriority);

    public void AddTask(Wait taskAction, Priority taskPriority = Priority.Default) => AddTask(taskAction, null, taskPriority);

    public void AddTask(IWaitToken taskAction, Action? callback, Priority taskPriority = Priority.Default) =>
        AddTask(Wait.For(taskAction), callback, taskPriority);

    public void AddTask(IWaitToken taskAction, Priority taskPriority = Priority.Default) => AddTask(taskAction, null, taskPriority);

    /// <summary>Drops the running task. The queue waits for <see cref="Restore"/> or the next added task.</summary>
    public void Break()
    {
        CurrentTask?.Stop();
        CurrentTask = null;
    }

    /// <summary>Starts the head of the queue.</summary>
    public void Restore() => QueueProcessing();

    /// <summary>Drops every task, running or waiting, without calling its callbacks.</summary>
    public void Cancel()
    {
        Break();
        _queueTasks.Clear();
        _outQueueTasks.ForEach(task => task.Stop());
        _outQueueTasks.Clear();
    }

    private void Add(IEnumerator<Wait?> steps, Action? callback, Priority priority) =>
        ProcessingAddedTask(new Task(Host, steps, priority).Subscribe(callback));

    private void ProcessingAddedTask(ITask task)
    {
        switch (task.Priority)
        {
            case Priority.Default:
                _queueTasks.Add(task);
                break;
            case Priority.High:
                _queueTasks.Insert(0, task);
                break;
            case Priority.Immediate:
                RunImmediately(task);
                return;
            case Priority.Interrupt:
                CurrentTask?.Stop();
                Run(task, QueueProcessing);
                return;
            case Priority.RunOutQueue:
                _outQueueTasks.Add(task);
                task.Subscribe(() => _outQueueTasks.Remove(task)).Start();
                return;
        }

        if (CurrentTask == null)
        {
            QueueProcessing();
        }
    }

    private void RunImmediately(ITask task)
    {
        if (CurrentTask is { Priority: Priority.Immediate or Priority.Interrupt })
        {
            return;
        }

        var deferred = CurrentTask is Task { IsCompleted: false } ? CurrentTask : null;
        deferred?.Stop();
        Run(task, deferred == null ? QueueProcessing : () => (CurrentTask = deferred).Start());
    }

    private void QueueProcessing()
    {
        CurrentTask = null;
        if (GetNextTask() is { } next)
        {
            Run(next, QueueProcessing);
        }
    }

    private ITask? GetNextTask()
    {
        if (_queueTasks is not [var next, ..])
        {
            return null;
        }

        _queueTasks.RemoveAt(0);
        return next;
    }

    private void Run(ITask task, Action continuation)
    {
        CurrentTask = task;
        task.Subscribe(() =>
        {
            // The task's own callback may have cancelled the queue and started another task, which must not be overtaken.
            if (CurrentTask == task)
            {
                continuation();
            }
        }).Start();
    }
}
