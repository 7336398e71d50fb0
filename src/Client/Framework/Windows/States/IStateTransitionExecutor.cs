using Engine.Loop;
using Engine.Objects;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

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
