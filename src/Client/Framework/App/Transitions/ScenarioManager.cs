/*
 * Runs scenarios in two ways. Execute starts one at once, beside whatever else is running, and
 * raises events at its start and finish. PushWaitingScenario only adds an entry to a queue;
 * Update, subscribed to the update provider, later picks an entry that may begin and makes it the
 * running one. Its completion goes through Finish, which notifies listeners, frees the slot and
 * tries the next entry in the same call. TransactionFacade pairs this manager with one for levels
 * on the same update provider.
 */
using Engine.Loop;
using Systems.Contracts;

namespace Systems.Transitions;

public sealed class ScenarioManager : IScenarioExecutor, IDisposable
{
    private readonly IUpdateProvider _updateProvider;
    private readonly List<Entry> _scenaries = [];
    private Entry? _running;

    public ScenarioManager(IUpdateProvider updateProvider)
    {
        _updateProvider = updateProvider;
        _updateProvider.SubscribeUpdate(Update);
    }

    public event Action<IBaseScenario>? StartScenario;

    public event Action<IBaseScenario>? FinishScenario;

    public event Action<IBaseScenario>? StartWaitingScenario;

    public event Action<IBaseScenario>? FinishWaitingScenario;

    /// <summary>
    /// Covers the queue only; scenarios started through Execute do not count.
    /// </summary>
    public bool IsRunningScenario => _running != null;

    public bool IsWaiting => _scenaries.Count > 0;

    public ScenarioYieldData<T> Execute<T>(IBaseYieldScenario<T> scenario, Action<T?>? callback)
    {
        var data = new ScenarioYieldData<T>();
        StartScenario?.Invoke(scenario);
        scenario.SetData(data);
        scenario.Execute(() =>
        {
            FinishScenario?.Invoke(scenario);
            callback?.Invoke(data.Result);
        });
        return data;
    }

    public void Execute(IBaseScenario scenario, Action? callback)
    {
        StartScenario?.Invoke(scenario);
        scenario.Execute(() =>
        {
            FinishScenario?.Invoke(scenario);
            callback?.Invoke();
        });
    }

    public void PushWaitingScenario(IBaseScenario scenario, IScenarioCondition? condition, Action? callback) =>
        _scenaries.Add(new(scenario, condition, callback));

    /// <summary>Forgets the running queued scenario and starts the next one immediately.</summary>
    public void FinishUpdate()
    {
        Refresh();
        Update();
    }

    /// <summary>Forgets the running queued scenario.</summary>
    public void Refresh() => _running = null;

    public void Dispose() => _updateProvider.UnSubscribeUpdate(Update);

    private void Update()
    {
        // The loop has reported the failure; the queued scenarios must not wait forever.
        if (_running is { Scenario: RoutineScenario { IsAborted: true } })
        {
            Finish(_running);
        }

        // A missing condition counts as met. With A blocked and B unconditional behind it, B runs
        // first and A keeps its place.
        if (IsRunningScenario || _scenaries.Find(entry => entry.Condition?.IsCompleted ?? true) is not { } next)
        {
            return;
        }

        _scenaries.Remove(next);
        // Set before Execute, because a scenario may complete within that call and Finish ignores
        // an entry that is not the running one.
        _running = next;
        try
        {
            StartWaitingScenario?.Invoke(next.Scenario);
            next.Scenario.Execute(() => Finish(next));
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            Finish(next);
        }
    }

    private void Finish(Entry entry)
    {
        // A completion that comes twice, or after Refresh has dropped the entry, ends here and
        // cannot free the slot of a later scenario.
        if (_running != entry)
        {
            return;
        }

        try
        {
            FinishWaitingScenario?.Invoke(entry.Scenario);
            entry.Callback?.Invoke();
        }
        finally
        {
            // In a finally block, so the queue moves on even when a listener or the callback
            // throws.
            FinishUpdate();
        }
    }

    private sealed class Entry(IBaseScenario scenario, IScenarioCondition? condition, Action? callback)
    {
        public IBaseScenario Scenario => scenario;

        public IScenarioCondition? Condition => condition;

        public Action? Callback => callback;
    }
}

/// <summary>Runs scenarios and levels.</summary>
public sealed class TransactionFacade(IUpdateProvider updateProvider) : ITransactionFacade
{
    public IScenarioExecutor Scenaries { get; } = new ScenarioManager(updateProvider);

    public IInitializatorExecutor Initializators { get; } = new InitializatorManager(updateProvider);

    public void Dispose()
    {
    }
}
