using System.Text;
using Client.Framework.App;
using RiziVuder.Logic;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>Logs what the real game logic does. A failed command throws to its caller.</summary>
public sealed class MetaLogController(CommandStorage commands, LogLogicType type) : BaseLogController(type), ILogController
{
    // The last few commands are enough to explain an error; keeping more would only use up memory.
    private const int MaxChangeLength = 100_000;

    private readonly StringBuilder _applyMessage = new();

    public void LogChanges(string[] mes) => LogUtility.Info("Changes: \n" + string.Join('\n', mes), LogSystemType.SystemLogic);

    public void Exeption(Exception exception, string nameCommand, object[] args)
    {
        var message = $"Error command = {nameCommand}({string.Join(",", args)})\nmessage ={exception.Message}\nstackTrace = {exception.StackTrace}";
        if (CanWrite(nameCommand))
        {
            commands.Fail(message);
        }

        throw new InvalidOperationException(message, exception);
    }

    /// <summary>Change lines are buffered, and written only when an error follows.</summary>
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
                if (_applyMessage.Length > MaxChangeLength)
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

    // A failed query leaves the state whole, so saving can go on.
    private static bool CanWrite(string call) =>
        call is nameof(ILogicAPI.ExecuteImpact) or nameof(ILogicAPI.BatchAction) || typeof(ICommands).GetMethods().Any(command => command.Name == call);
}
