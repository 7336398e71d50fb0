/*
 * Builds a second copy of the game's rules over its own state object. The constructor wires
 * accessors, then logics, then commands, since each takes the ones before it, and leaves the state
 * empty. RefreshState later ties that state to a client's state and only then hands it to the
 * accessors, so commands and queries have player data only after it.
 */
using RiziVuder.Client.Internal.State;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>The sandbox: it follows the views of a real state and runs the same rules on its copy.</summary>
public sealed class EmulateContext : BaseClientContext<Emulate_StateData, Internal_StaticData, S_Internal_StaticData>, IEmulateLogicFacade, IEmulateLogicContext
{
    private bool _isFollowing;

    public EmulateContext(LogicInitData data, IServerAPI? api)
        : base(data, isEmulate: true)
    {
        Accessors = new(_container.Data, new Emulate_IStateFactory(new(), _container.Changes));
        Logics = new(Accessors, _container, data, api);
        Commands = new EmulateCommands(new(Accessors, Logics, _container, api), data);
        _state = new();
        Accessors.SetStaticData(_static);
        Logics.PostInit();
    }

    public IEmulateLogicContext Context => this;

    public IEmulateStateData State => _state!;

    public IStaticData Static => _static;

    public ICommands Commands { get; }

    public ILogicAPI Logic => Logics;

    /// <summary>Exposed for tests and benchmarks of the rules.</summary>
    public InternalAccessors Accessors { get; }

    /// <inheritdoc cref="Accessors"/>
    public InternalAdditionalLogics Logics { get; }

    public void RefreshState(IStateData clientState)
    {
        if (_isFollowing)
        {
            throw new InvalidOperationException("The sandbox is already bound to a state; create a new sandbox for another one");
        }

        // Set before the binding starts, so if InitData throws, a later call is still refused and
        // the half-bound sandbox has to be replaced by a new one.
        _isFollowing = true;
        _state!.InitData(clientState, Accessors, _container.Changes);
        Accessors.SetStateData(_state);
    }
}
