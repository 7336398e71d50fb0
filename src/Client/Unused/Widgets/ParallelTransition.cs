/*
 * Plays a group of transitions together and reports completion once, when the last of them has
 * ended. ParallelTransitionData builds a new transition for each entry, and ParallelTransition
 * hands them to the executor, at once or after a timer. Init must have supplied both services
 * before Run plays anything.
 */
using Client.Framework.App;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Plays several transitions at a time, each after its own delay.</summary>
public sealed class ParallelTransitionData : TransitionData
{
    public List<InnerData> Objects { get; } = [];

    /// <summary>
    /// Each entry needs its Data: a null one fails here, before a transition of the group has
    /// begun.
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
        // The full count is set before the first start, as a transition may end within the call.
        // With offsets of 0 and 0.5 it is 2; the first end makes it 1, and only the second reaches
        // 0 and calls done.
        _countTransitions = transitions.Count;
        // Without entries no callback would count down, so done has to be called here.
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
            if (--_countTransitions == 0)
            {
                done();
            }
        });
    }
}
