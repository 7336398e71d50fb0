/*
 * Routes the messages of the game logic. The base class drops empty ones, reports errors through
 * ErrorUtility and leaves ordinary text to the subclass's Write. The sandbox version writes to the
 * engine log, and so do its change lists and command exceptions.
 */
using Client.Framework.App;
using Engine.Loop;
using Systems.Common;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>Log handling shared by the real game logic and its sandbox.</summary>
public abstract class BaseLogController(LogLogicType type)
{
    /// <summary>
    /// Settled once at construction; in development the type passed in is ignored in favour of
    /// Trace.
    /// </summary>
    public LogLogicType LogType { get; } = LogHandler.IsDevelopment ? LogLogicType.Trace : type;

    public void Log(string message, bool hasError)
    {
        if (message == "")
        {
            return;
        }

        if (hasError)
        {
            // The text is wrapped in an exception because ErrorUtility is given exceptions here;
            // Write is not called as well.
            ErrorUtility.SendError(new ClientException(message));
        }
        else
        {
            Write(message);
        }
    }

    protected abstract void Write(string message);
}

/// <summary>The log controller for the sandbox, whose failures do not affect the game.</summary>
public sealed class EmulateLogController(LogLogicType type) : BaseLogController(type), ILogController
{
    public void LogChanges(string[] mes) => EngineLog.Log("Changes: " + string.Join('\n', mes));

    /// <summary>
    /// Goes straight to the engine log, bypassing ErrorUtility, so a failed trial command stays a
    /// log entry.
    /// </summary>
    public void Exeption(Exception exception, string nameCommand, object[] args) => EngineLog.Error(
        $"Error emulate command = {nameCommand}({string.Join(",", args)})\nmessage ={exception.Message}\nstackTrace = {exception.StackTrace}");

    public void LogImmediately(string message, LogLogicType type)
    {
    }

    protected override void Write(string message) => EngineLog.Log($"Emulate Context Log:\n {message} ");
}
