using Engine.Loop;

namespace Systems.Transitions;

/// <summary>A scenario written as a coroutine.</summary>
public abstract class BaseYieldScenario : IBaseYieldScenario, IRoutineScenario
{
    private ScenarioYieldData<Sample>? _data;
    private Routine? _routine;

    Routine? IRoutineScenario.Routine => _routine;

    public virtual void SetData(ScenarioYieldData<Sample> data) => _data = data;

    public virtual void Execute(Action? callback) => _routine = GameLoop.Current.Start(RunToEnd(callback));

    protected abstract IEnumerator<Wait?> Run();

    private IEnumerator<Wait?> RunToEnd(Action? callback)
    {
        var steps = Run();
        // Stepped here rather than yielded, so a scenario that never waits finishes within the call.
        while (steps.MoveNext())
        {
            yield return steps.Current;
        }

        _data?.SetResult(null);
        callback?.Invoke();
    }
}

/// <summary>A scenario that is finished when its coroutine stores a result; the coroutine may then continue.</summary>
public abstract class BaseYieldDataScenario<T> : IBaseYieldScenario<T>, IRoutineScenario
{
    private ScenarioYieldData<T>? _data;
    private Routine? _routine;

    Routine? IRoutineScenario.Routine => _routine;

    public virtual void SetData(ScenarioYieldData<T> data) => _data = data;

    public virtual void Execute(Action? callback)
    {
        _data ??= new();
        _data.SetCallback(callback);
        _routine = GameLoop.Current.Start(Run(_data));
    }

    protected abstract IEnumerator<Wait?> Run(ScenarioYieldData<T> data);
}
