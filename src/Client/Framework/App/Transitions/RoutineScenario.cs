using Client.Framework.App;
using Engine.Loop;

namespace Systems.Transitions;

/// <summary>The base of scenarios that run as a coroutine on the injected loop.</summary>
public abstract class RoutineScenario
{
    private GameLoop? _loop;
    private Routine? _routine;

    /// <summary>True if the coroutine has thrown or was stopped; such a scenario never reports completion.</summary>
    internal bool IsAborted => _routine is { IsRunning: false, IsFinished: false };

    [Inject]
    public void SetLoop(GameLoop loop) => _loop = loop;

    private protected void Start(IEnumerator<Wait?> steps) =>
        _routine = (_loop ?? throw new InvalidOperationException($"{GetType().Name} was not injected before it was run")).Start(steps);
}
