using Engine.Loop;

namespace Systems.Transitions;

public interface IBaseTransaction;

/// <summary>A piece of the game's flow that may take several frames.</summary>
public interface IBaseScenario : IBaseTransaction
{
    /// <summary>Runs it; the callback comes once, when it has finished, perhaps within this call.</summary>
    void Execute(Action? callback);
}

/// <summary>A scenario that gives a result.</summary>
public interface IBaseYieldScenario<T> : IBaseScenario
{
    void SetData(ScenarioYieldData<T> data);
}

public interface IBaseYieldScenario : IBaseYieldScenario<Sample>;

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

/// <summary>A scenario whose routine can be watched: one that fails never says that it has finished.</summary>
internal interface IRoutineScenario
{
    Routine? Routine { get; }
}

/// <summary>A scenario written as a routine.</summary>
public abstract class BaseYieldScenario : IBaseYieldScenario, IRoutineScenario
{
    private ScenarioYieldData<Sample>? _data;
    private Routine? _routine;

    Routine? IRoutineScenario.Routine => _routine;

    public virtual void SetData(ScenarioYieldData<Sample> data) => _data = data;

    public virtual void Execute(Action? callback) => _routine = GameLoop.Current.Start(RunToEnd(callback));

    protected abstract IEnumerator<Wait?> Run();

    private IEnumerator<Wait?> RunToEnd(Action? callback)
    {
        var steps = Run();
        // Stepped here, not waited for: one that needs no time ends within the call.
        while (steps.MoveNext())
        {
            yield return steps.Current;
        }

        _data?.SetResult(null);
        callback?.Invoke();
    }
}

/// <summary>A scenario that says itself when it is done.</summary>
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

/// <summary>A scenario that is finished when its routine stores a result; the routine may then go on.</summary>
public abstract class BaseYieldDataScenario<T> : IBaseYieldScenario<T>, IRoutineScenario
{
    private ScenarioYieldData<T>? _data;
    private Routine? _routine;

    Routine? IRoutineScenario.Routine => _routine;

    public virtual void SetData(ScenarioYieldData<T> data) => _data = data;

    public virtual void Execute(Action? callback)
    {
        _data ??= new();
        _data.SetCallback(callback);
        _routine = GameLoop.Current.Start(Run(_data));
    }

    protected abstract IEnumerator<Wait?> Run(ScenarioYieldData<T> data);
}

/// <summary>A scenario that is finished when somebody stores its result.</summary>
public abstract class BaseCallbackDataScenario<T> : IBaseYieldScenario<T>
{
    private ScenarioYieldData<T>? _data;

    public virtual void SetData(ScenarioYieldData<T> data) => _data = data;

    public virtual void Execute(Action? callback)
    {
        _data ??= new();
        _data.SetCallback(callback);
        Run(_data);
    }

    protected abstract void Run(ScenarioYieldData<T> data);
}

/// <summary>Tells when a queued scenario may begin.</summary>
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

/// <summary>Runs scenarios at once, any number together, or one by one from a queue.</summary>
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

    /// <summary>Something stands in the queue.</summary>
    bool IsWaiting { get; }
}

public interface ITransactionFacade : IDisposable
{
    IScenarioExecutor Scenaries { get; }

    IInitializatorExecutor Initializators { get; }
}
