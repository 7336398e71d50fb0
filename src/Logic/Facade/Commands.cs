using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>Runs the commands on the real state.</summary>
public sealed partial class InternalCommands(InternalModules modules, ChangeStorage changeStorage, LogicInitData data)
    : BaseClientCommands(changeStorage, data), ICommands
{
    protected override void PreCommand()
    {
        base.PreCommand();
        modules.StartSessionModule.SetAccessors();
    }
}

/// <summary>Runs the commands in the sandbox, where their changes accumulate until they are rolled back.</summary>
public sealed partial class EmulateCommands(InternalModules modules, LogicInitData data) : BaseEmulateCommands(data), ICommands
{
    protected override void PreCommand()
    {
        base.PreCommand();
        modules.StartSessionModule.SetAccessors();
    }
}
