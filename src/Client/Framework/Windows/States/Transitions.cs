using Engine.Loop;
using Engine.Objects;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Everything that carries transitions set up in a template.</summary>
public interface ITransitionData;

/// <summary>Runs the transitions of views, after giving them their services.</summary>
public interface IStateTransitionExecutor
{
    void Execute(IBaseScenario scenario, Action? callback);

    /// <summary>A routine that ends when the scenario has.</summary>
    IEnumerator<Wait?> ExecuteAsync(IBaseScenario scenario);
}

internal static class TransitionExecutorExtension
{
    /// <summary>A transition that fails counts as finished: nobody may wait for it for ever.</summary>
    public static void Run(this IStateTransitionExecutor executor, IBaseScenario scenario, Action done)
    {
        var isDone = false;
        try
        {
            executor.Execute(scenario, Finish);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            Finish();
        }

        void Finish()
        {
            if (!isDone)
            {
                isDone = true;
                done();
            }
        }
    }
}

/// <summary>May choose another state than the one that a view asks for.</summary>
public interface IStateModifier
{
    string UpdateState(SceneObject owner, string stateId);
}

/// <summary>A transition that looks different when its state is left.</summary>
public interface IStateTransitionItem
{
    /// <param name="isActive">Whether the state is entered.</param>
    /// <param name="force">Jumps to the end.</param>
    void SetActive(bool isActive, bool force);
}

/// <summary>A transition as a template sets it up. Each run makes a new scenario of it.</summary>
public abstract class TransitionData : Component, ITransitionData
{
    public abstract IBaseYieldScenario CreateTransition();

    public abstract Type GetTransitionType();

    public Type GetTransition() => GetTransitionType();
}

public abstract class BasicTransitionData<TScenario, TData> : TransitionData
    where TScenario : BasicTransition<TData>, new()
    where TData : BasicTransitionData<TScenario, TData>
{
    public override IBaseYieldScenario CreateTransition()
    {
        var scenario = new TScenario();
        scenario.Init((TData)this);
        return scenario;
    }

    public override Type GetTransitionType() => typeof(TScenario);
}

public abstract class BasicTransition<TData> : IBaseYieldScenario
{
    public TData Data { get; private set; } = default!;

    public void Init(TData data) => Data = data;

    /// <summary>Whoever waits for the token does not wait for the transition; the callback tells its end.</summary>
    public virtual void SetData(ScenarioYieldData<Sample> data) => data.SetResult(null);

    public abstract void Execute(Action? callback);
}

public sealed class ImmediatelyTransition(Action action) : IBaseScenario
{
    public void Execute(Action? callback)
    {
        action();
        callback?.Invoke();
    }
}
