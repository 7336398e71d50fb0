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
    private readonly InternalAccessors _accessors;
    private readonly InternalAdditionalLogics _additionalLogics;

    public EmulateContext(LogicInitData data, IServerAPI? api)
        : base(data, isEmulate: true)
    {
        _accessors = new(_container.Data, new Emulate_IStateFactory(new(), _container.Changes));
        _additionalLogics = new(_accessors, _container, data, api);
        Commands = new EmulateCommands(new(_accessors, _additionalLogics, _container, api), data);
        _state = new();
        _accessors.SetStaticData(_static);
        _additionalLogics.PostInit();
    }

    public IEmulateLogicContext Context => this;

    public IEmulateStateData State => _state!;

    public IStaticData Static => _static;

    public ICommands Commands { get; }

    public ILogicAPI Logic => _additionalLogics;

    public void RefreshState(IStateData clientState)
    {
        _state!.InitData(clientState, _accessors, _container.Changes);
        _accessors.SetStateData(_state);
    }
}
