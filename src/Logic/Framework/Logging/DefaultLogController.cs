/*
 * Ignores log lines, changes and the exceptions of failed commands.
 */
using System.Runtime.ExceptionServices;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>A silent log controller for hosts that don't supply one.</summary>
public sealed class DefaultLogController : ILogController
{
    /// <summary>
    /// At this level Logger skips building Trace and Info text but still hands over change strings.
    /// </summary>
    public LogLogicType LogType => LogLogicType.Change;

    public void Log(string message, bool hasError)
    {
    }

    public void LogChanges(string[] mes)
    {
    }

    public void Exeption(Exception exception, string nameCommand, object[] args)
    {
    }

    /// <summary>
    /// Rethrows with the stack trace kept, unlike the interface's silent overload.
    /// </summary>
    public void Exeption(Exception error) => ExceptionDispatchInfo.Throw(error);

    public void LogImmediately(string message, LogLogicType type)
    {
    }

    public bool TakesImmediately(LogLogicType type) => false;
}
