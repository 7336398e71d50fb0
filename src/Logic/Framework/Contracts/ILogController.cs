namespace TurnBasedLogic.Contracts;

/// <summary>The kinds of log lines, from the least to the most detailed.</summary>
public enum LogLogicType
{
    Error = 0,
    Change = 1,
    Info = 2,
    Trace = 3,
}

/// <summary>The log sink of one context; the host chooses the level and the destination.</summary>
public interface ILogController
{
    LogLogicType LogType { get; }

    /// <summary>Receives the trace of a whole command or query.</summary>
    void Log(string message, bool hasError);

    void LogChanges(string[] mes);

    /// <summary>May throw; the exception reaches the caller of the command.</summary>
    void Exeption(Exception exception, string nameCommand, object[] args);

    void LogImmediately(string message, LogLogicType type);

    /// <summary>Whether <see cref="LogImmediately"/> handles this level; if not, callers can skip building the line.</summary>
    bool TakesImmediately(LogLogicType type) => true;
}
