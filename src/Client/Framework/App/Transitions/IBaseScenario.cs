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

/// <summary>A scenario whose routine can be watched: one that fails never says that it has finished.</summary>
internal interface IRoutineScenario
{
    Routine? Routine { get; }
}
