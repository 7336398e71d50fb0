using System.Text;
using Client.Framework.App;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Common;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>Saves the player's state after each command that changed it.</summary>
public sealed class CommandStorage(LogicDataStorage storage, InitSettings settings) : ICommandStorage
{
    private IClientLogicFacade _facade = null!;
    private bool _wasLogClear;

    public ILogicStorage Storage => storage;

    public long Now => 0;

    public event Action? Failed;

    /// <summary>
    /// A command that throws leaves half of its writes in the state. They must not be saved: the game goes on from the last
    /// saved state, after a reload.
    /// </summary>
    public bool HasFailed { get; private set; }

    /// <summary>Notes that this version of the game has played.</summary>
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

        if (!hasStateChanges)
        {
            return;
        }

        LogUtility.Info($" Execute command = {data.NameCommand}({string.Join(", ", data.Args)})", LogSystemType.SystemLogic);
        _facade.Save();
    }

    public void ChangeServerState()
    {
    }

    public void PreCommand() => _wasLogClear = LogicLog.IsClear;

    internal void Fail()
    {
        // What the command has logged is lost with its other writes.
        (HasFailed, LogicLog.IsClear) = (true, _wasLogClear);
        Failed?.Invoke();
    }
}

/// <summary>What the real game and its sandbox do alike with the messages of the rules.</summary>
public abstract class BaseLogController(LogLogicType type)
{
    public LogLogicType LogType { get; } = LogHandler.IsDevelopment ? LogLogicType.Trace : type;

    public void Log(string message, bool hasError)
    {
        if (message == "")
        {
            return;
        }

        if (hasError)
        {
            ErrorUtility.SendError(new ClientException(message));
        }
        else
        {
            Write(message);
        }
    }

    protected abstract void Write(string message);
}

/// <summary>Tells the log what the real game does. A command that fails is an exception for its caller.</summary>
public sealed class MetaLogController(CommandStorage commands, LogLogicType type) : BaseLogController(type), ILogController
{
    // The last few commands tell what led to an error; a whole day of them would only fill the memory.
    private const int MostLetters = 100_000;

    private readonly StringBuilder _applyMessage = new();

    public void LogChanges(string[] mes) => LogUtility.Info("Changes: \n" + string.Join('\n', mes), LogSystemType.SystemLogic);

    public void Exeption(Exception exception, string nameCommand, object[] args)
    {
        commands.Fail();
        throw new InvalidOperationException(
            $"Error command = {nameCommand}({string.Join(",", args)})\nmessage ={exception.Message}\nstackTrace = {exception.StackTrace}", exception);
    }

    /// <summary>Changes are gathered, and written when an error makes them worth reading.</summary>
    public void LogImmediately(string message, LogLogicType type)
    {
        switch (type)
        {
            case LogLogicType.Error:
                LogApply();
                ErrorUtility.Error(message, LogSystemType.SystemLogic);
                break;
            case LogLogicType.Change:
                _applyMessage.Append(message).Append('\n');
                if (_applyMessage.Length > MostLetters)
                {
                    _applyMessage.Remove(0, _applyMessage.Length / 2);
                }

                break;
            case LogLogicType.Info:
                LogUtility.Info(message, LogSystemType.SystemLogic);
                break;
        }
    }

    public void LogApply()
    {
        LogUtility.Info(_applyMessage.ToString(), LogSystemType.SystemLogic);
        _applyMessage.Clear();
    }

    protected override void Write(string message) => LogUtility.Info(message, LogSystemType.SystemLogic);
}

/// <summary>The same for the sandbox, whose failures disturb nobody.</summary>
public sealed class EmulateLogController(LogLogicType type) : BaseLogController(type), ILogController
{
    public void LogChanges(string[] mes) => EngineLog.Log("Changes: " + string.Join('\n', mes));

    public void Exeption(Exception exception, string nameCommand, object[] args) => EngineLog.Error(
        $"Error emulate command = {nameCommand}({string.Join(",", args)})\nmessage ={exception.Message}\nstackTrace = {exception.StackTrace}");

    public void LogImmediately(string message, LogLogicType type)
    {
    }

    protected override void Write(string message) => EngineLog.Log($"Emulate Context Log:\n {message} ");
}
