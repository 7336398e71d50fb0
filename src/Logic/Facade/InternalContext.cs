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
    private readonly InternalAccessors _accessors;
    private readonly InternalAdditionalLogics _additionalLogics;

    public InternalContext(LogicInitData data, IServerAPI? api)
        : base(data, isEmulate: false)
    {
        _accessors = new(_container.Data, new Internal_IStateFactory());
        _additionalLogics = new(_accessors, _container, data, api);
        Commands = new InternalCommands(new(_accessors, _additionalLogics, _container, api), _container.Changes, data);
        _accessors.SetStaticData(_static);
        _additionalLogics.PostInit();
    }

    public IClientLogicContext Context => this;

    public IChangesApplier ChangesApplier => _container.Changes;

    /// <summary>Absent until <see cref="RefreshState"/>.</summary>
    public IStateData State => _state!;

    public IStaticData Static => _static;

    public ICommands Commands { get; }

    public ILogicAPI Logic => _additionalLogics;

    public void RefreshState()
    {
        _state = _dataStorage!.GetState<Internal_StateData>();
        _state.InitData(_container.Changes, _accessors);
        _accessors.SetStateData(_state);
    }

    public void Save()
    {
        _state!.PreSave();
        _dataStorage!.SaveState<Internal_StateData, object>(_state, null);
    }
}
