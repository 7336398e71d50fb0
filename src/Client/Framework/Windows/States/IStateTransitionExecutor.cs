using Engine.Loop;
using Engine.Objects;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Runs the transitions of views, after injecting their services.</summary>
public interface IStateTransitionExecutor
{
    void Execute(IBaseScenario scenario, Action? callback);

    /// <summary>Returns a coroutine that ends when the scenario finishes.</summary>
    IEnumerator<Wait?> ExecuteAsync(IBaseScenario scenario);
}

internal static class TransitionExecutorExtension
{
    /// <summary>A transition that fails counts as finished: otherwise its caller would wait forever.</summary>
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

/// <summary>Can substitute another state for the one that a view requests.</summary>
public interface IStateModifier
{
    string UpdateState(SceneObject owner, string stateId);
}
