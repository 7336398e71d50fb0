/*
 * Passes scenarios and initialisers through the injection container and then to the facade's
 * executors, so they have their services before they run. Windows use it as ITransactionService,
 * while visual states reach the explicitly implemented methods through IStateTransitionExecutor.
 * Both ways of starting an initialiser share IsInitialized, which is true during a run and not
 * after it, and which makes a second start fail until the first has ended.
 */
using Client.Framework.App;
using Client.Framework.Windows.States;
using Engine.Loop;
using Engine.Objects;
using Systems.Transitions;

namespace Client.Framework.Windows;

/// <summary>Injects scenarios and initialisers before the executors run them, and allows one initialiser at a time.</summary>
public sealed class TransactionService(ITransactionFacade facade, InjectionContainer container) : ITransactionService, IStateTransitionExecutor
{
    public bool IsInitialized { get; private set; }

    public void Execute<T>(IBaseYieldScenario<T> scenario, Action<T?>? callback = null) => facade.Scenaries.Execute(Inject(scenario), callback);

    public ScenarioYieldData<T> ExecuteAsync<T>(IBaseYieldScenario<T> scenario) => facade.Scenaries.Execute(Inject(scenario), null);

    public void PushWaitingScenario(IWaitingScenario scenario) => facade.Scenaries.PushWaitingScenario(Inject(scenario), null, null);

    public void Initialize(IInitializator initializator, Action<bool>? callback = null)
    {
        if (IsInitialized)
        {
            callback?.Invoke(false);
            return;
        }

        IsInitialized = true;
        facade.Initializators.Initialize(Inject(initializator), isSuccess =>
        {
            // Cleared before the callback, so that the callback can start the next initialiser
            // without being refused.
            IsInitialized = false;
            callback?.Invoke(isSuccess);
        });
    }

    public InitializatorYieldData InitializeAsync(IInitializator initializator)
    {
        if (IsInitialized)
        {
            // The refused caller gets a token that has already failed, and the flag stays with the
            // initialiser that is running.
            var refused = new InitializatorYieldData(_ => { });
            refused.Fail();
            return refused;
        }

        IsInitialized = true;
        var running = facade.Initializators.InitializeAsync(Inject(initializator));
        // It may have ended within the call, too early for the callback.
        IsInitialized = running.KeepWaiting;
        // Covers an initialiser that is still running here: the flag falls when its token ends.
        running.SetCallback(() => IsInitialized = false);
        return running;
    }

    void IStateTransitionExecutor.Execute(IBaseScenario scenario, Action? callback) => facade.Scenaries.Execute(Inject(scenario), callback);

    IEnumerator<Wait?> IStateTransitionExecutor.ExecuteAsync(IBaseScenario scenario)
    {
        // Being an iterator, this does not inject or start the scenario until the routine is first
        // advanced.
        yield return GuiProgressData.WaitForCallback(done => facade.Scenaries.Execute(Inject(scenario), done));
    }

    /// <summary>
    /// Returns the same object in its static type, so the call can stand inside an Execute call and
    /// T is still inferred.
    /// </summary>
    private T Inject<T>(T target)
        where T : class
    {
        container.Inject(target);
        return target;
    }
}

/// <summary>Leaves every visual state as it is.</summary>
public sealed class StateModifier : IStateModifier
{
    public string UpdateState(SceneObject owner, string stateId) => stateId;
}
