using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>The base of the scenarios that play one configured transition.</summary>
public abstract class BasicTransition<TData> : IBaseYieldScenario
{
    public TData Data { get; private set; } = default!;

    public void Init(TData data) => Data = data;

    /// <summary>The token does not wait for the transition; the callback signals its end.</summary>
    public virtual void SetData(ScenarioYieldData<Sample> data) => data.SetResult(null);

    public abstract void Execute(Action? callback);
}

/// <summary>Runs an action and finishes immediately.</summary>
public sealed class ImmediatelyTransition(Action action) : IBaseScenario
{
    public void Execute(Action? callback)
    {
        action();
        callback?.Invoke();
    }
}
