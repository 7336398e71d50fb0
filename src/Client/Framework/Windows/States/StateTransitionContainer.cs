using Client.Framework.App;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Framework.Windows.States;

/// <summary>
/// The named visual states of a view. Entering a state plays its transitions; the other states of its group jump to their inactive end.
/// </summary>
public sealed class StateTransitionContainer : Component, ITransitionData, IInjecteble
{
    private readonly List<State> _states = [];
    private IStateTransitionExecutor? _transitionService;
    private IStateModifier? _stateModifier;

    public IReadOnlyList<State> States => _states;

    [Inject]
    public void Init(IStateTransitionExecutor transitionService, IStateModifier? stateModifier = null) =>
        (_transitionService, _stateModifier) = (transitionService, stateModifier);

    public StateTransitionContainer SetState(string stateId)
    {
        SetState(stateId, null);
        return this;
    }

    /// <summary>An enumeration value means the state with its name.</summary>
    public StateTransitionContainer SetState<T>(T state)
        where T : notnull => SetState(state.ToString()!);

    /// <summary>Finishes the token when the change is complete.</summary>
    public StateTransitionContainer SetState<T>(GuiProgressData<T> state)
    {
        SetState(state.Data?.ToString() ?? "", state.Finish);
        return this;
    }

    /// <summary>For events of templates.</summary>
    public void PlayState(string stateId) => SetState(stateId, null);

    /// <summary>
    /// The callback is called exactly once: when all transitions of the change have finished, or immediately if there are none.
    /// </summary>
    public void SetState(string stateId, Action? callback, bool force = false)
    {
        var change = new Change(callback);
        try
        {
            stateId = _stateModifier?.UpdateState(Object, stateId) ?? stateId;
            var entered = _states.Find(state => state.Id == stateId);
            var group = entered == null ? [] : _states.FindAll(state => state.GroupId == entered.GroupId);
            change.Expect(group.Sum(state => state.Transitions.Count(transition => transition != null)));
            foreach (var left in group.Where(state => state.Id != stateId))
            {
                Run(left, isActive: false, force: true, change);
            }

            if (entered != null)
            {
                Run(entered, isActive: true, force, change);
            }
            else
            {
                EngineLog.Warning($"There isn't found state {stateId}");
            }

            change.EndStart();
        }
        catch (Exception exception)
        {
            EngineLog.Error(exception.Message);
            change.Complete();
        }
    }

    public IEnumerator<Wait?> SetStateAsync(string stateId, bool force)
    {
        var isWaiting = true;
        SetState(stateId, () => isWaiting = false, force);
        while (isWaiting)
        {
            yield return Wait.EndOfFrame;
        }
    }

    private void Run(State state, bool isActive, bool force, Change change)
    {
        foreach (var transition in state.Transitions.ToArray())
        {
            if (transition == null)
            {
                continue;
            }

            var scenario = transition.CreateTransition();
            (scenario as IStateTransitionItem)?.SetActive(isActive, force);
            (_transitionService ?? throw new InvalidOperationException($"The state container of '{Object}' has not been injected")).Execute(scenario, change.FinishOne);
        }
    }

    public sealed class State
    {
        public string Id { get; set; } = "";

        public List<TransitionData?> Transitions { get; } = [];

        /// <summary>One state per group is active.</summary>
        public int GroupId { get; set; }
    }

    /// <summary>Counts one call's pending transitions, so a later change cannot take over its callback.</summary>
    private sealed class Change(Action? callback)
    {
        private Action? _callback = callback;
        private int _left;

        public void Expect(int count) => _left = count;

        public void FinishOne()
        {
            if (--_left == 0)
            {
                Complete();
            }
        }

        public void EndStart()
        {
            if (_left == 0)
            {
                Complete();
            }
        }

        public void Complete()
        {
            var callback = _callback;
            _callback = null;
            callback?.Invoke();
        }
    }
}
