/*
 * Chooses the tutorial to start, supplies its scenario and goes on to the next one when it ends.
 * TutorialService.Start, and OnUpdate once that start is through, run a refresh:
 * TutorialUpdateController waits until tutorials may start, has the logic unlock and then advance
 * them, and calls back. The service then asks the logic for a tutorial, takes the scenario of that
 * name from TutorialStorage and hands both to the executor, whose finish callback leads to another
 * refresh. A scenario has to be created before the logic names it. It runs its actions in order
 * within one coroutine, and each job in a coroutine of its own.
 */
using Base;
using Core.Contracts.Tutorial;
using Engine.Loop;
using Systems.Contracts;

namespace Core.Contracts.Tutorial
{
    /// <summary>What the game knows of its tutorials, and where it keeps how far the player has come.</summary>
    public interface ILogicHelper
    {
        /// <summary>
        /// While this is false a refresh stays pending; the change to true sets off the unlocking.
        /// </summary>
        IObservableValue<bool> IsAvailableStartTutorial { get; }

        bool HasNewUnlockedTutorial();

        IEnumerable<string> GetAdvancedTutorials();

        /// <summary>
        /// onDone has to be called in the end, because advancing and then starting a tutorial wait
        /// for it.
        /// </summary>
        void UnlockNewTutorials(Action onDone);

        void AdvanceTutorials(IReadOnlyCollection<string> ids, Action onDone);

        IEnumerable<string> GetReadyToOpenTutorials();

        /// <summary>The tutorial to start now; with <paramref name="findRestore"/> also one that a former run left unfinished.</summary>
        StartTutorialData? GetTutorialData(bool findRestore);

        event Action? OnUpdate;
    }

    /// <summary>Plays a tutorial on the screen.</summary>
    public interface ITutorialExecutor
    {
        /// <summary>
        /// onFinished is what leads the service to the next tutorial, so it has to come once the
        /// scenario has ended.
        /// </summary>
        void ExecuteScenario(StartTutorialData data, ITutorialScenario scenario, Action onFinished);

        /// <summary>
        /// The id is null when the service is disabled while it has no scenario recorded as
        /// current.
        /// </summary>
        void Abort(string? id);
    }

    public interface ITutorialService
    {
        /// <summary>The first tutorial that the player can open.</summary>
        IObservableValue<string?> AvailableForStart { get; }

        void SetEnabled(bool isEnabled);

        IObservableValue<bool> TutorialRunning { get; }
    }

    public interface ITutorialScenario
    {
        bool IsRunning();

        void Execute(Action onFinished);

        void Abort();
    }

    /// <summary>One step of a tutorial, or a job that runs beside the steps.</summary>
    public interface IAction
    {
        IEnumerator<Wait?> Execute();

        /// <summary>
        /// Jobs get this after a normal run too, and on Dispose even if they never ran, so it has
        /// to bear repeated calls and calls without Execute.
        /// </summary>
        void Abort();

        /// <summary>
        /// A scenario passes true before the action's first step, and false after its last or just
        /// before Abort. Jobs don't get this call.
        /// </summary>
        void SetEnabled(bool enable);
    }

    /// <summary>
    /// Id is the name under which the scenario was created; Stage goes to the executor unread.
    /// </summary>
    public readonly record struct StartTutorialData(string Id, int Stage);

    /// <summary>A scenario that is put together step by step. Aborting it also stops the step that runs.</summary>
    public sealed class TutorialScenario : global::Core.Tutorial.TutorialScenario
    {
        /// <summary>
        /// The same list instance that the base class walks, which is how a step added here gets
        /// run.
        /// </summary>
        private readonly List<IAction> _actions;

        public TutorialScenario(ICoroutineProvider provider, string name)
            : this(provider, name, [])
        {
        }

        private TutorialScenario(ICoroutineProvider provider, string name, List<IAction> actions)
            : base(provider, name, actions, []) => _actions = actions;

        /// <summary>
        /// Add the steps before Execute: the run walks this very list, and a List that changes
        /// during a foreach throws when the walk goes on.
        /// </summary>
        public void AddAction(IAction action) => _actions.Add(action);

        /// <summary>
        /// Ends the coroutine, so onFinished doesn't come after an abort, unlike with the base
        /// class's default.
        /// </summary>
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

        public IEnumerator<Wait?> Execute()
        {
            foreach (var action in _actions)
            {
                _currentAction = action;
                // Each wait of the inner step is passed on, so that a scenario sees the whole
                // sequence as one long action.
                for (var steps = action.Execute(); steps.MoveNext();)
                {
                    yield return steps.Current;
                }
            }
        }

        /// <summary>
        /// Reaches the step begun last; before Execute there is none and nothing happens.
        /// </summary>
        public void Abort() => _currentAction?.Abort();

        public void SetEnabled(bool enable)
        {
        }
    }
}

namespace Core.Tutorial
{
    /// <summary>Runs its actions one after the other, and its jobs beside them.</summary>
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

        /// <summary>
        /// With the default OnAborted the scenario still counts as running afterwards: its actions
        /// go on, onFinished still comes, and Execute throws until then.
        /// </summary>
        public void Abort()
        {
            EngineLog.Log("Scenario aborted: " + Name);
            if (!_isRunning)
            {
                throw new InvalidOperationException("Scenario is not running");
            }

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
            _coroutine?.Dispose();
            _isRunning = false;
            _currentAction?.SetEnabled(false);
            _currentAction?.Abort();
            // Keeps a second Clear, such as Dispose after an abort, from reaching the same action
            // again.
            _currentAction = null;
        }

        /// <summary>By default only the jobs stop, and the actions go on to their end.</summary>
        protected virtual void OnAborted()
        {
        }

        private IEnumerator<Wait?> Run(Action onFinished)
        {
            _jobCoroutines.Clear();
            // Select is lazy, so it is AddRange that starts the jobs, in their order and before
            // the first action.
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
            // Reset before the callback, so that onFinished may execute the same scenario again.
            _isRunning = false;
            onFinished();
        }

        private void StopJobs()
        {
            _jobCoroutines.ForEach(routine => routine.Dispose());
            _jobCoroutines.Clear();
            // The jobs are enumerated anew here, so the sequence has to yield the same objects
            // each time. A query that creates them would have Abort called on fresh ones.
            foreach (var job in jobs)
            {
                job.Abort();
            }
        }
    }

    /// <summary>The scenarios by name.</summary>
    public sealed class TutorialStorage(ICoroutineProvider provider) : IDisposable
    {
        private readonly Dictionary<string, TutorialScenario> _scenarios = [];

        /// <summary>
        /// Throws if the name is already taken.
        /// </summary>
        public void CreateScenario(string name, IEnumerable<IAction> actions, IEnumerable<IAction> jobs) =>
            _scenarios.Add(name, new(provider, name, actions, jobs));

        public ITutorialScenario GetScenario(string id) =>
            _scenarios.GetValueOrDefault(id) ?? throw new KeyNotFoundException("Нет сценария с именем " + id);

        /// <summary>
        /// A scenario that still runs is stopped without its onFinished.
        /// </summary>
        public void Dispose()
        {
            foreach (var scenario in _scenarios.Values)
            {
                scenario.Dispose();
            }
        }
    }

    /// <summary>Lets the game unlock and advance its tutorials, as soon as any may start.</summary>
    public sealed class TutorialUpdateController(ILogicHelper logic) : IDisposable
    {
        private IDisposable? _dispose;

        public void UpdateTutorialStates(Action onDone)
        {
            if (logic.IsAvailableStartTutorial.Value)
            {
                Unlock(onDone);
                return;
            }

            // Just one call waits at a time: a later one replaces the subscription, and the onDone
            // of the earlier one is dropped.
            _dispose?.Dispose();
            _dispose = logic.IsAvailableStartTutorial.SubscribeToChanges(isAvailable =>
            {
                if (isAvailable)
                {
                    // Ends the wait before unlocking, so that a flag that turns false and true
                    // again doesn't unlock twice for one call.
                    _dispose?.Dispose();
                    Unlock(onDone);
                }
            });
        }

        public void Dispose() => _dispose?.Dispose();

        private void Unlock(Action onDone)
        {
            if (logic.HasNewUnlockedTutorial())
            {
                // The advanced tutorials are asked for only after the unlock is done, so the
                // answer can take the newly unlocked ones into account.
                logic.UnlockNewTutorials(() => Advance(onDone));
            }
            else
            {
                Advance(onDone);
            }
        }

        private void Advance(Action onDone)
        {
            // The list walks the sequence once and fixes the ids before the logic changes its
            // state.
            var ids = logic.GetAdvancedTutorials().ToList();
            if (ids.Count > 0)
            {
                logic.AdvanceTutorials(ids, onDone);
            }
            else
            {
                onDone();
            }
        }
    }

    /// <summary>Decides when a tutorial begins, and which.</summary>
    public sealed class TutorialService(ILogicHelper logic, ICoroutineProvider coruntineProvider, ITutorialExecutor executor)
        : ITutorialService, IDisposable
    {
        /// <summary>
        /// Turns true as soon as a refresh begins, before it is known whether there is a tutorial,
        /// and false when the lookup finds none.
        /// </summary>
        private readonly ObservableValue<bool> _tutorialRunning = new(false);
        private readonly ObservableValue<string?> _availableForStart = new(null);
        private readonly TutorialStorage _storage = new(coruntineProvider);
        private readonly TutorialUpdateController _tutorialUpdateController = new(logic);
        private bool _isEnabled;
        /// <summary>
        /// While this is set, TryStartTutorial starts nothing.
        /// </summary>
        private string? _currentTutorialScenario;

        public IObservableValue<bool> TutorialRunning => _tutorialRunning;

        public IObservableValue<string?> AvailableForStart => _availableForStart;

        public void CreateScenario(string name, IEnumerable<IAction> actions, IEnumerable<IAction> jobs) =>
            _storage.CreateScenario(name, actions, jobs);

        public void Start(Action onStarted)
        {
            EngineLog.Log("TutorialService Start");
            _isEnabled = true;
            Refresh(() =>
            {
                // The refresh may wait long for its callback. If the service was disabled
                // meanwhile, onStarted isn't called and OnUpdate isn't subscribed.
                if (!_isEnabled)
                {
                    return;
                }

                if (logic.GetTutorialData(findRestore: true) is { } data)
                {
                    Play(data);
                }
                else
                {
                    _tutorialRunning.Value = false;
                }

                // Subscribed only now, so that updates raised during the first refresh don't begin
                // another.
                logic.OnUpdate += Update;
                onStarted();
            });
        }

        public void SetEnabled(bool isEnabled)
        {
            // Start has already enabled the service, so enabling it again after that changes
            // nothing.
            if (isEnabled == _isEnabled)
            {
                return;
            }

            EngineLog.Log($"TutorialService Set enabled: {isEnabled}");
            _isEnabled = isEnabled;
            if (isEnabled)
            {
                // Set ahead of the lookup, which turns it back to false if there is no tutorial.
                // This path skips unlocking and advancing.
                _tutorialRunning.Value = true;
                TryStartTutorial();
                return;
            }

            executor.Abort(_currentTutorialScenario);
            // Without this, enabling the service again would start nothing.
            _currentTutorialScenario = null;
        }

        public bool HasPendingTutorials() => logic.GetTutorialData(findRestore: true) != null;

        /// <summary>
        /// Disposing the scenarios stops their coroutines, so that they don't finish later and set
        /// off another refresh.
        /// </summary>
        public void Dispose()
        {
            logic.OnUpdate -= Update;
            _storage.Dispose();
            _tutorialUpdateController.Dispose();
        }

        private void Update() => Refresh(TryStartTutorial);

        private void Refresh(Action onDone)
        {
            _tutorialRunning.Value = true;
            // Null when no tutorial is ready to open.
            _availableForStart.Value = logic.GetReadyToOpenTutorials().FirstOrDefault();
            _tutorialUpdateController.UpdateTutorialStates(onDone);
        }

        private void TryStartTutorial()
        {
            if (_currentTutorialScenario != null || !_isEnabled)
            {
                return;
            }

            // A tutorial left unfinished by a former run is looked for only in Start.
            if (logic.GetTutorialData(findRestore: false) is not { } data)
            {
                _tutorialRunning.Value = false;
                return;
            }

            // Set before Play, because the executor might finish within the call; set afterwards,
            // it would undo the null from FinishTutorial and block later starts.
            _currentTutorialScenario = data.Id;
            Play(data);
        }

        private void Play(StartTutorialData data) => executor.ExecuteScenario(data, _storage.GetScenario(data.Id), FinishTutorial);

        private void FinishTutorial()
        {
            // Cleared first, or the refresh would start nothing. When A ends and the logic then
            // names B, the id goes from A to null to B.
            _currentTutorialScenario = null;
            Update();
        }
    }
}
