namespace TurnBasedLogic.Contracts;

/// <summary>Supplies a context with the design data.</summary>
public interface IStaticInitializator
{
    T GetStatic<T>();

    /// <summary>The design data of each A/B test by its id. The game has none.</summary>
    IReadOnlyDictionary<string, T> GetTests<T>() => new Dictionary<string, T>();
}

/// <summary>Stores a context's state.</summary>
public interface ILogicStorage : IStaticInitializator
{
    T GetState<T>();

    T? GetServerState<T>();

    void SaveState<TState, TServerState>(TState clientState, TServerState? serverState);
}

/// <summary>Implemented by the host: it is notified of each real command and stores the changes.</summary>
public interface ICommandStorage
{
    ILogicStorage Storage { get; }

    /// <summary>Called after the state has changed and before any view is updated.</summary>
    void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges);

    void ChangeServerState();

    void PreCommand();

    long Now { get; }
}
