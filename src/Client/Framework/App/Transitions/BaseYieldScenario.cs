using Engine.Loop;

namespace Systems.Transitions;

/// <summary>A scenario written as a coroutine.</summary>
public abstract class BaseYieldScenario : RoutineScenario, IBaseYieldScenario
{
    private ScenarioYieldData<Sample>? _data;

    public virtual void SetData(ScenarioYieldData<Sample> data) => _data = data;

    public virtual void Execute(Action? callback) => Start(RunToEnd(callback));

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
public abstract class BaseYieldDataScenario<T> : RoutineScenario, IBaseYieldScenario<T>
{
    private ScenarioYieldData<T>? _data;

    public virtual void SetData(ScenarioYieldData<T> data) => _data = data;

    public virtual void Execute(Action? callback)
    {
        _data ??= new();
        _data.SetCallback(callback);
        Start(Run(_data));
    }

    protected abstract IEnumerator<Wait?> Run(ScenarioYieldData<T> data);
}
