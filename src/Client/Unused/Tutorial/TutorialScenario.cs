/*
 * Plays a tutorial as a coroutine that walks through a list of actions while its jobs run in
 * coroutines of their own. Execute starts the walk; after the last action the jobs are stopped and
 * the caller's callback runs. Abort is valid only while the scenario runs, and OnAborted decides
 * whether the actions stop too: the base class lets them go on, the derived class clears them.
 * SequenceAction nests a list of actions in one step.
 */
using Core.Contracts.Tutorial;
using Engine.Loop;
using Systems.Contracts;

namespace Core.Contracts.Tutorial
{
    /// <summary>A scenario that is put together step by step. Aborting it also stops the step that runs.</summary>
    public sealed class TutorialScenario : global::Core.Tutorial.TutorialScenario
    {
        private readonly List<IAction> _actions;

        public TutorialScenario(ICoroutineProvider provider, string name)
            : this(provider, name, [])
        {
        }

        /// <summary>
        /// The same list goes to the base class and into the field, so actions added later are seen
        /// when the run enumerates them. Adding one while the run is going through the list makes
        /// the enumeration throw.
        /// </summary>
        private TutorialScenario(ICoroutineProvider provider, string name, List<IAction> actions)
            : base(provider, name, actions, []) => _actions = actions;

        public void AddAction(IAction action) => _actions.Add(action);

        protected override void OnAborted() => Clear();
    }

    /// <summary>Several steps as one.</summary>
    public sealed class SequenceAction : IAction
    {
        private readonly List<IAction> _actions = [];
        private IAction? _currentAction;

        public string? DdnaId { get; set; }

        public void Add(IAction action) => _actions.Add(action);

        public void Add(IEnumerable<IAction> actions) => _actions.AddRange(actions);

        /// <summary>
        /// Passes the waits of the nested actions on unchanged: one action with two waits and
        /// another with one make a sequence of three.
        /// </summary>
        public IEnumerator<Wait?> Execute()
        {
            foreach (var action in _actions)
            {
                _currentAction = action;
                for (var steps = action.Execute(); steps.MoveNext();)
                {
                    yield return steps.Current;
                }
            }
        }

        /// <summary>
        /// Reaches only the nested action that was begun last; before the first step there is none,
        /// and the call does nothing.
        /// </summary>
        public void Abort() => _currentAction?.Abort();

        public void SetEnabled(bool enable)
        {
        }
    }
}

namespace Core.Tutorial
{
    /// <summary>Runs its actions one after the other, and its jobs in parallel.</summary>
    public class TutorialScenario(ICoroutineProvider provider, string name, IEnumerable<IAction> actions, IEnumerable<IAction> jobs)
        : ITutorialScenario, IDisposable
    {
        private readonly List<IDisposable> _jobCoroutines = [];
        private IDisposable? _coroutine;
        private IAction? _currentAction;
        private bool _isRunning;

        public string Name => name;

        public bool IsRunning() => _isRunning;

        public void Execute(Action onFinished)
        {
            EngineLog.Log("Scenario executed: " + Name);
            if (_isRunning)
            {
                throw new InvalidOperationException("Scenario already runned");
            }

            // Set before the start: a scenario without actions ends within the call.
            _isRunning = true;
            _coroutine = provider.StartCoruntine(Run(onFinished));
        }

        public void Abort()
        {
            EngineLog.Log("Scenario aborted: " + Name);
            if (!_isRunning)
            {
                throw new InvalidOperationException("Scenario is not running");
            }

            // With the default OnAborted the run goes on, so IsRunning stays true and onFinished
            // is still called at the end.
            OnAborted();
            StopJobs();
        }

        public void Dispose()
        {
            Clear();
            StopJobs();
        }

        /// <summary>Stops the actions, so that the scenario never finishes.</summary>
        public void Clear()
        {
            // The coroutine ends first, so that it cannot step the action while that is being
            // disabled and aborted.
            _coroutine?.Dispose();
            _isRunning = false;
            _currentAction?.SetEnabled(false);
            _currentAction?.Abort();
            _currentAction = null;
        }

        /// <summary>By default only the jobs stop, and the actions run to completion.</summary>
        protected virtual void OnAborted()
        {
        }

        private IEnumerator<Wait?> Run(Action onFinished)
        {
            _jobCoroutines.Clear();
            // AddRange enumerates the query at once, so the jobs are started before the first
            // action.
            _jobCoroutines.AddRange(jobs.Select(job => provider.StartCoruntine(job.Execute())));
            foreach (var action in actions)
            {
                action.SetEnabled(true);
                _currentAction = action;
                for (var steps = action.Execute(); steps.MoveNext();)
                {
                    yield return steps.Current;
                }

                action.SetEnabled(false);
            }

            StopJobs();
            EngineLog.Log("Scenario finished: " + Name);
            // Reset before the callback, which may then call Execute again without hitting the
            // exception.
            _isRunning = false;
            onFinished();
        }

        /// <summary>
        /// Aborts the jobs even if they have ended or were never started, so a job must accept
        /// repeated aborts. The sequence is enumerated again here and has to yield the same objects
        /// as in Run.
        /// </summary>
        private void StopJobs()
        {
            _jobCoroutines.ForEach(routine => routine.Dispose());
            _jobCoroutines.Clear();
            foreach (var job in jobs)
            {
                job.Abort();
            }
        }
    }
}
