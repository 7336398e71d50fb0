using Engine.Loop;
using Engine.Objects;

namespace Client.Scenes;

public sealed partial class CoroutineTaskManager
{
    /// <summary>A coroutine that reports its completion and can be stopped and resumed.</summary>
    public interface ITask
    {
        Priority Priority { get; }

        /// <summary>Starts the task, or resumes it where it was stopped. Does nothing while it runs or after it has completed.</summary>
        ITask Start();

        /// <summary>Adds a completion callback. Callbacks run in subscription order, never inside <see cref="Start"/>.</summary>
        ITask Subscribe(Action? feedback);

        /// <summary>Halts the task without calling its callbacks.</summary>
        void Stop();
    }

    /// <summary>A task of a manager, or a standalone one from <c>Create</c> that runs on the scene driver.</summary>
    public sealed class Task : ITask
    {
        private readonly Component? _coroutineHost;
        private readonly IEnumerator<Wait?> _steps;
        private Action? _feedback;
        private Routine? _coroutine;
        private bool _wasStarted;
        private bool _isStopped;

        internal Task(Component? host, IEnumerator<Wait?> steps, Priority priority)
        {
            _coroutineHost = host;
            _steps = steps;
            Priority = priority;
        }

        public Priority Priority { get; }

        internal bool IsCompleted { get; private set; }

        public static ITask Create(Action taskAction, Priority priority = Priority.Default) => Create(StepsOf(taskAction), priority);

        public static ITask Create(IEnumerator<Wait?> taskAction, Priority priority = Priority.Default) => new Task(LogicController.I, taskAction, priority);

        public static ITask Create(Wait taskAction, Priority priority = Priority.Default) => Create(StepsOf(taskAction), priority);

        public static ITask Create(IWaitToken taskAction, Priority priority = Priority.Default) => Create(Wait.For(taskAction), priority);

        public ITask Start()
        {
            _isStopped = false;
            if (_wasStarted)
            {
                _coroutine?.Resume();
                return this;
            }

            if (_coroutineHost is not { IsDestroyed: false, Object: { IsDestroyed: false } host })
            {
                return this;
            }

            _wasStarted = true;
            _coroutine = host.Loop.Start(Run(), host);
            // The first step runs before the handle exists, and may already have stopped this task.
            if (_isStopped)
            {
                _coroutine.Stop();
            }

            return this;
        }

        public ITask Subscribe(Action? feedback)
        {
            _feedback += feedback;
            return this;
        }

        public void Stop()
        {
            _isStopped = true;
            _coroutine?.Stop();
        }

        internal static IEnumerator<Wait?> StepsOf(Action action)
        {
            yield return null;
            action();
        }

        internal static IEnumerator<Wait?> StepsOf(Wait wait)
        {
            yield return wait;
        }

        private IEnumerator<Wait?> Run()
        {
            yield return Wait.For(_steps);
            IsCompleted = true;
            _feedback?.Invoke();
        }
    }
}
