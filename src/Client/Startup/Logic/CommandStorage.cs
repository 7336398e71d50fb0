using RiziVuder.Logic;
using Systems.Common;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>Saves the player's state after each command that changed it.</summary>
public sealed class CommandStorage(LogicDataStorage storage, InitSettings settings) : ICommandStorage, IDisposable
{
    private IClientLogicFacade _facade = null!;
    private bool _wasLogClear;
    private bool _isDisposed;

    public ILogicStorage Storage => storage;

    public long Now => 0;

    /// <summary>Raised with the reason when a command fails.</summary>
    public event Action<string>? Failed;

    /// <summary>
    /// A command that throws leaves half of its writes in the state. They must not be saved: the game goes on from the last
    /// saved state, after a reload.
    /// </summary>
    public bool HasFailed { get; private set; }

    /// <summary>Records that this version of the game has been run.</summary>
    public void SetContext(IClientLogicFacade facade)
    {
        _facade = facade;
        settings.SaveVersion(facade.Context.Static.SettingsStatic.GameSettings!.AndroidClientVersionCurrent!);
    }

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
        if (HasFailed)
        {
            LogicLog.IsClear = _wasLogClear;
            return;
        }

        if (!hasStateChanges || _isDisposed)
        {
            return;
        }

        var line = $" Execute command = {data.NameCommand}({string.Join(", ", data.Args)})";
        LogUtility.Info(line, LogSystemType.SystemLogic);
        LogUtility.LogChannel(line, Channel.DebugLogic);
        _facade.Save();
    }

    public void ChangeServerState()
    {
    }

    /// <summary>After a reload the saved state belongs to the new logic: a late command to the old one must not overwrite it.</summary>
    public void Dispose() => _isDisposed = true;

    public void PreCommand() => _wasLogClear = LogicLog.IsClear;

    internal void Fail(string reason)
    {
        // The command's log entries are discarded with its other writes.
        HasFailed = true;
        LogicLog.IsClear = _wasLogClear;
        Failed?.Invoke(reason);
    }
}
