namespace TurnBasedLogic.Contracts;

/// <summary>Where a context gets the design data from.</summary>
public interface IStaticInitializator
{
    T GetStatic<T>();

    /// <summary>The design data of each A/B test by its id. The game has none.</summary>
    IReadOnlyDictionary<string, T> GetTests<T>() => new Dictionary<string, T>();
}

/// <summary>Where a context keeps its state.</summary>
public interface ILogicStorage : IStaticInitializator
{
    T GetState<T>();

    T? GetServerState<T>();

    void SaveState<TState, TServerState>(TState clientState, TServerState? serverState);
}

/// <summary>The host's side of the real commands: it is told of each one and stores what changed.</summary>
public interface ICommandStorage
{
    ILogicStorage Storage { get; }

    /// <summary>Comes after the state has changed and before any view does.</summary>
    void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges);

    void ChangeServerState();

    void PreCommand();

    long Now { get; }
}
