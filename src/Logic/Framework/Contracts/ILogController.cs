namespace TurnBasedLogic.Contracts;

/// <summary>The kinds of log lines, from the least to the most detailed.</summary>
public enum LogLogicType
{
    Error = 0,
    Change = 1,
    Info = 2,
    Trace = 3,
}

/// <summary>Where the logic of one context logs to; the host decides how much it wants and where it ends up.</summary>
public interface ILogController
{
    LogLogicType LogType { get; }

    /// <summary>The trace of a whole command or query.</summary>
    void Log(string message, bool hasError);

    void LogChanges(string[] mes);

    /// <summary>May throw: whatever it throws reaches the caller of the command.</summary>
    void Exeption(Exception exception, string nameCommand, object[] args);

    void LogImmediately(string message, LogLogicType type);

    /// <summary>Whether <see cref="LogImmediately"/> does anything with such lines; else nobody need write them.</summary>
    bool TakesImmediately(LogLogicType type) => true;
}
