using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;

namespace RiziVuder.Logic;

/// <summary>The real logic context as the client uses it.</summary>
public interface IClientLogicContext
{
    IStateData State { get; }

    IStaticData Static { get; }

    ICommands Commands { get; }

    ILogicAPI Logic { get; }
}

/// <summary>The owner's interface to the real context; adds loading and saving.</summary>
public interface IClientLogicFacade
{
    IClientLogicContext Context { get; }

    IChangesApplier ChangesApplier { get; }

    void InitStatic();

    /// <summary>Reloads the state. An existing sandbox keeps following the old one.</summary>
    void RefreshState();

    /// <summary>Optional: skipping it affects only the stored state, so hosts that just simulate battles never call it.</summary>
    void Save();
}

/// <summary>The sandbox: a copy of the game in which every change can be rolled back.</summary>
public interface IEmulateLogicContext
{
    IStaticData Static { get; }

    IEmulateStateData State { get; }

    ICommands Commands { get; }

    ILogicAPI Logic { get; }

    /// <summary>Rolls back all writes since the last call, from any source.</summary>
    void BackState();
}

/// <summary>The owner's interface to the sandbox.</summary>
public interface IEmulateLogicFacade
{
    IEmulateLogicContext Context { get; }

    void InitStatic();

    /// <summary>Makes the sandbox follow this state. Call it exactly once, before anything else; a second call throws.</summary>
    void RefreshState(IStateData clientState);
}
