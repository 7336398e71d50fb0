using Systems.Transitions;

namespace Client.Framework.Windows;

/// <summary>Runs scenarios and level initialisers, after injecting them.</summary>
public interface ITransactionService
{
    /// <summary>True while an initialiser is running.</summary>
    bool IsInitialized { get; }

    void Execute<T>(IBaseYieldScenario<T> scenario, Action<T?>? callback = null);

    ScenarioYieldData<T> ExecuteAsync<T>(IBaseYieldScenario<T> scenario);

    /// <summary>Reports false immediately if another initialiser is running.</summary>
    void Initialize(IInitializator initializator, Action<bool>? callback = null);

    /// <summary>Returns a failed token if another initialiser is running.</summary>
    InitializatorYieldData InitializeAsync(IInitializator initializator);

    /// <summary>Queues the scenario; queued scenarios run one at a time.</summary>
    void PushWaitingScenario(IWaitingScenario scenario);
}
