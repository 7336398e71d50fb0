using Systems.Common;

/// <summary>Writes lines to the log, each on a channel.</summary>
public static class LogUtility
{
    /// <summary>Marks a place in the code; nothing is written.</summary>
    public static void Trace(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Trace, type);

    public static void Info(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Info, type);

    public static void Warning(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Warning, type);

    /// <summary>Sends the bare message to the channel's subscribers, not to the log.</summary>
    public static void LogChannel(string message, Channel channel) => LogHandler.LogChannel(message, channel);
}
