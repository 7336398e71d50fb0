namespace Systems.Transitions;

/// <summary>Decides when a queued scenario may begin.</summary>
public interface IScenarioCondition
{
    bool IsCompleted { get; }
}

/// <summary>A scenario that is meant for the queue.</summary>
public interface IWaitingScenario : IBaseScenario
{
    bool IsAvailable { get; }

    int Priority { get; }
}

/// <summary>Runs scenarios either immediately and concurrently, or one at a time from a queue.</summary>
public interface IScenarioExecutor
{
    event Action<IBaseScenario>? StartScenario;

    event Action<IBaseScenario>? FinishScenario;

    event Action<IBaseScenario>? StartWaitingScenario;

    event Action<IBaseScenario>? FinishWaitingScenario;

    ScenarioYieldData<T> Execute<T>(IBaseYieldScenario<T> scenario, Action<T?>? callback);

    void Execute(IBaseScenario scenario, Action? callback);

    /// <summary>The first in the queue whose condition holds is next.</summary>
    void PushWaitingScenario(IBaseScenario scenario, IScenarioCondition? condition, Action? callback);

    bool IsRunningScenario { get; }

    /// <summary>Whether the queue is not empty.</summary>
    bool IsWaiting { get; }
}

public interface ITransactionFacade : IDisposable
{
    IScenarioExecutor Scenaries { get; }

    IInitializatorExecutor Initializators { get; }
}
