using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>The game as the client plays it.</summary>
public interface IClientLogicContext
{
    IStateData State { get; }

    IStaticData Static { get; }

    ICommands Commands { get; }

    ILogicAPI Logic { get; }
}

/// <summary>The real context as its owner sees it, who also loads and saves.</summary>
public interface IClientLogicFacade
{
    IClientLogicContext Context { get; }

    IChangesApplier ChangesApplier { get; }

    void InitStatic();

    /// <summary>Loads the state anew. An existing sandbox keeps following the old one.</summary>
    void RefreshState();

    /// <summary>Not saving costs nothing but the stored state: whoever only wants to play battles fast never calls it.</summary>
    void Save();
}

/// <summary>The sandbox: the same game, in which everything can be taken back.</summary>
public interface IEmulateLogicContext
{
    IStaticData Static { get; }

    IEmulateStateData State { get; }

    ICommands Commands { get; }

    ILogicAPI Logic { get; }

    /// <summary>Undoes all that was written since the last call, whoever wrote it.</summary>
    void BackState();
}

/// <summary>The sandbox as its owner sees it.</summary>
public interface IEmulateLogicFacade
{
    IEmulateLogicContext Context { get; }

    void InitStatic();

    /// <summary>Makes the sandbox follow this state. Call it exactly once, before anything else; a second call throws.</summary>
    void RefreshState(IStateData clientState);
}
