namespace Systems.Transitions;

public interface IBaseTransaction;

/// <summary>A piece of the game's flow that may take several frames.</summary>
public interface IBaseScenario : IBaseTransaction
{
    /// <summary>Runs the scenario and calls back once when it has finished, possibly within this call.</summary>
    void Execute(Action? callback);
}

/// <summary>A scenario that returns a result.</summary>
public interface IBaseYieldScenario<T> : IBaseScenario
{
    void SetData(ScenarioYieldData<T> data);
}

public interface IBaseYieldScenario : IBaseYieldScenario<Sample>;
