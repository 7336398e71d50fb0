/*
 * Combines child transitions into one: in parallel with delays, in sequence, or as the exits and
 * the entry of a set of states. Children are created from their data and handed to the injected
 * executor through its Run extension, which reports a child as finished once, even if it throws.
 * The parallel and state versions count their children down to zero before they report their own
 * end, while the sequence starts a child only after the one before it has finished. The services
 * must be injected before a run.
 */
using Client.Framework.App;
using Engine.Loop;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Plays several transitions at a time, each after its own delay.</summary>
public sealed class ParallelTransitionData : TransitionData
{
    public List<InnerData> Objects { get; } = [];

    /// <summary>
    /// Makes new child transitions on each call; an entry whose Data is null throws here, before
    /// anything plays.
    /// </summary>
    public override IBaseYieldScenario CreateTransition() =>
        new ParallelTransition([.. Objects.Select(inner => new ParallelTransitionInfo(inner.Offset, inner.Data!.CreateTransition()))]);

    public override Type GetTransitionType() => typeof(ParallelTransition);

    public sealed class InnerData
    {
        /// <summary>Seconds.</summary>
        public float Offset { get; set; }

        public TransitionData? Data { get; set; }
    }
}

public sealed record ParallelTransitionInfo(float Offset, IBaseScenario Transition);

public sealed class ParallelTransition(IReadOnlyList<ParallelTransitionInfo> transitions) : BaseCallbackScenario
{
    private IStateTransitionExecutor _transitionService = null!;
    private ICoroutineProvider _coroutineProvider = null!;
    private int _countTransitions;

    [Inject]
    public void Init(IStateTransitionExecutor transitionService, ICoroutineProvider coroutineProvider) =>
        (_transitionService, _coroutineProvider) = (transitionService, coroutineProvider);

    protected override void Run(Action done)
    {
        _countTransitions = transitions.Count;
        // Without children no callback would ever come, so the end is reported here.
        if (_countTransitions == 0)
        {
            done();
            return;
        }

        foreach (var (offset, transition) in transitions)
        {
            if (offset <= 0)
            {
                Start(transition);
            }
            else
            {
                _coroutineProvider.WaitForSeconds(offset, () => Start(transition));
            }
        }

        void Start(IBaseScenario transition) => _transitionService.Run(transition, () =>
        {
            // The count was set to the full number before the first start, so a child that
            // finishes at once cannot end the whole early. With three children, the third callback
            // brings it to zero.
            if (--_countTransitions == 0)
            {
                done();
            }
        });
    }
}

/// <summary>Plays one transition after the other.</summary>
public sealed class SequenceTransitionData : TransitionData
{
    public List<TransitionData> Objects { get; } = [];

    public override IBaseYieldScenario CreateTransition() => new SequenceTransition([.. Objects.Select(transition => transition.CreateTransition())]);

    public override Type GetTransitionType() => typeof(SequenceTransition);
}

public sealed class SequenceTransition(IReadOnlyList<IBaseYieldScenario> transitions) : BaseYieldScenario
{
    private IStateTransitionExecutor _transitionService = null!;

    [Inject]
    public void Init(IStateTransitionExecutor transitionService) => _transitionService = transitionService;

    protected override IEnumerator<Wait?> Run()
    {
        foreach (var transition in transitions)
        {
            // Declared inside the loop, so a child's callback clears only its own flag. A child
            // that finishes at once skips the wait.
            var isWaiting = true;
            _transitionService.Run(transition, () => isWaiting = false);
            while (isWaiting)
            {
                yield return Wait.EndOfFrame;
            }
        }
    }
}

/// <summary>States without groups, within one transition.</summary>
public sealed class StateTransitionData : BasicTransitionData<StateTransition, StateTransitionData>
{
    public List<State> States { get; } = [];

    public sealed class State
    {
        public string ID { get; set; } = "";

        public List<TransitionData> Transitions { get; } = [];
    }
}

public sealed class StateTransition : BasicTransition<StateTransitionData>
{
    private IStateTransitionExecutor _transitionService = null!;
    private int _countTransitions;

    public string? State { get; set; }

    /// <summary>
    /// The direction for the entered state's transitions; those of the other states are run as left
    /// whatever this is.
    /// </summary>
    public bool IsActive { get; set; }

    public bool Force { get; set; }

    [Inject]
    public void Init(IStateTransitionExecutor transitionService) => _transitionService = transitionService;

    public override void Execute(Action? callback)
    {
        var entered = Data.States.Find(state => state.ID == State);
        var left = Data.States.FindAll(state => state.ID != State);
        _countTransitions = left.Sum(state => state.Transitions.Count) + (entered?.Transitions.Count ?? 0);
        // Taken before anything runs: children that finish at once also bring the count to zero,
        // and a check of the count afterwards would invoke the callback twice.
        var isEmpty = _countTransitions == 0;
        // Leaving starts before entering, so where immediate transitions set the same object, the
        // entered state has the last word.
        left.ForEach(state => Run(state, isActive: false, callback));
        if (entered != null)
        {
            Run(entered, IsActive, callback);
        }
        else
        {
            // The other states have still been left. The callback comes from the last of their
            // transitions or, if there are none, from the check below.
            EngineLog.Error($"There isn't found state {State}");
        }

        if (isEmpty)
        {
            callback?.Invoke();
        }
    }

    private void Run(StateTransitionData.State state, bool isActive, Action? callback)
    {
        foreach (var transition in state.Transitions)
        {
            var scenario = transition.CreateTransition();
            (scenario as IStateTransitionItem)?.SetActive(isActive, Force);
            _transitionService.Run(scenario, () =>
            {
                if (--_countTransitions == 0)
                {
                    callback?.Invoke();
                }
            });
        }
    }
}
