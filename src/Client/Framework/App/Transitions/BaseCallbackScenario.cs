/*
 * Gives two bases for scenarios that end through a callback: Execute hands the subclass's Run
 * either a delegate to call or a result holder to fill, and doing so completes the scenario.
 */
namespace Systems.Transitions;

/// <summary>A scenario that reports its own completion.</summary>
public abstract class BaseCallbackScenario : IBaseYieldScenario
{
    private ScenarioYieldData<Sample>? _data;

    public virtual void SetData(ScenarioYieldData<Sample> data) => _data = data;

    public virtual void Execute(Action? callback) => Run(() =>
    {
        _data?.SetResult(null);
        callback?.Invoke();
    });

    protected abstract void Run(Action done);
}

/// <summary>A scenario that finishes when its result is set.</summary>
public abstract class BaseCallbackDataScenario<T> : IBaseYieldScenario<T>
{
    private ScenarioYieldData<T>? _data;

    public virtual void SetData(ScenarioYieldData<T> data) => _data = data;

    public virtual void Execute(Action? callback)
    {
        _data ??= new();
        // Attached before Run, because Run may set the result at once and the callback would be
        // missed.
        _data.SetCallback(callback);
        Run(_data);
    }

    protected abstract void Run(ScenarioYieldData<T> data);
}
