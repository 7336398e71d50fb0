using Engine.Loop;

namespace Systems.Transitions;

/// <summary>The result of scenarios that have none.</summary>
public abstract class Sample;

/// <summary>Waits for a scenario and then holds its result.</summary>
public sealed class ScenarioYieldData<T> : IWaitToken
{
    private Action? _callback;

    public T? Result { get; private set; }

    public bool KeepWaiting { get; private set; } = true;

    public void SetResult(T? result)
    {
        Result = result;
        _callback?.Invoke();
        KeepWaiting = false;
    }

    internal void SetCallback(Action? callback) => _callback = callback;
}
