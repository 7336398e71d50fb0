/*
 * Switches a set of named states as one scenario. Execute runs the transitions of every state
 * whose ID differs from State as inactive, then those of the matching state with IsActive, and a
 * shared counter tells when the last one has ended. Init must have supplied the executor, and
 * State and the flags must be set, before Execute is called.
 */
using Client.Framework.App;
using Engine.Loop;

namespace Client.Framework.Windows.States;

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

    public bool IsActive { get; set; }

    public bool Force { get; set; }

    [Inject]
    public void Init(IStateTransitionExecutor transitionService) => _transitionService = transitionService;

    public override void Execute(Action? callback)
    {
        var entered = Data.States.Find(state => state.ID == State);
        var left = Data.States.FindAll(state => state.ID != State);
        // The total is set before the first start: with 2 transitions, one that ends at once
        // leaves 1, so the callback still waits for the other.
        _countTransitions = left.Sum(state => state.Transitions.Count) + (entered?.Transitions.Count ?? 0);
        // Kept from before the runs, because transitions that end synchronously can bring the
        // counter to 0 inside Run, and testing it afterwards would invoke the callback twice.
        var isEmpty = _countTransitions == 0;
        left.ForEach(state => Run(state, isActive: false, callback));
        if (entered != null)
        {
            Run(entered, IsActive, callback);
        }
        else
        {
            // With an unknown state all the others have still been left, and the callback still
            // follows.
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
