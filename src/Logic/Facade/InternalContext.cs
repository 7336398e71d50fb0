/*
 * Wires one saved context together: accessors, rule logics and commands all work on the same
 * container, whose journal also serves as the changes applier. The constructor supplies static
 * data but no state, so RefreshState must load one before State is read or Save is called. Calling
 * it again replaces the state behind the same accessors.
 */
using RiziVuder.Client.Internal.State;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>The context whose state is saved.</summary>
public sealed class InternalContext : BaseClientContext<Internal_StateData, Internal_StaticData, S_Internal_StaticData>, IClientLogicFacade, IClientLogicContext
{
    public InternalContext(LogicInitData data, IServerAPI? api)
        : base(data, isEmulate: false)
    {
        // The order follows the dependencies: Logics takes the accessors, and Commands takes both.
        Accessors = new(_container.Data, new Internal_IStateFactory());
        Logics = new(Accessors, _container, data, api);
        Commands = new InternalCommands(new(Accessors, Logics, _container, api), _container.Changes, data);
        Accessors.SetStaticData(_static);
        Logics.PostInit();
    }

    public IClientLogicContext Context => this;

    public IChangesApplier ChangesApplier => _container.Changes;

    /// <summary>Null until <see cref="RefreshState"/> is called.</summary>
    public IStateData State => _state!;

    public IStaticData Static => _static;

    public ICommands Commands { get; }

    public ILogicAPI Logic => Logics;

    /// <summary>Exposed for tests and benchmarks of the rules.</summary>
    public InternalAccessors Accessors { get; }

    /// <inheritdoc cref="Accessors"/>
    public InternalAdditionalLogics Logics { get; }

    public void RefreshState()
    {
        _state = _dataStorage!.GetState<Internal_StateData>();
        // Binds the loaded state to the journal before the accessors receive it, so they are never
        // handed an unbound state.
        _state.InitData(_container.Changes, Accessors);
        Accessors.SetStateData(_state);
    }

    public void Save()
    {
        _state!.PreSave();
        _dataStorage!.SaveState<Internal_StateData, object>(_state, null);
    }
}
