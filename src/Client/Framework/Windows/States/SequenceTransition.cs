/*
 * Builds a scenario from a list of child transitions and runs them in order as a coroutine. The
 * executor's Run extension reports a child that throws as finished, so the sequence goes on with
 * the next.
 */
using Client.Framework.App;
using Engine.Loop;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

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
            var isWaiting = true;
            _transitionService.Run(transition, () => isWaiting = false);
            // Checked again after each wait; a child that has already called back lets the next
            // one start without waiting.
            while (isWaiting)
            {
                yield return Wait.EndOfFrame;
            }
        }
    }
}
