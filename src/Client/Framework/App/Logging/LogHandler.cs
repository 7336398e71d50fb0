using Engine.Loop;

namespace Systems.Common;

public enum LogPriority
{
    Trace,
    Info,
    Warning,
}

/// <summary>What developer tools can listen to.</summary>
public enum Channel
{
    DebugLogic,
}

public static class LogHandler
{
    private static readonly Dictionary<Channel, List<Action<string>>> Listeners = [];

    /// <summary>Which channels a developer wants to see; without it, all.</summary>
    public static LogTraceData? Settings { get; set; }

    /// <summary>The game is being worked on: channels can be switched off, logic traces everything, no log is uploaded.</summary>
    public static bool IsDevelopment { get; set; }

    public static void Log(string message, LogPriority priority, LogSystemType type)
    {
        if (priority == LogPriority.Trace || !IsEnabled(type))
        {
            return;
        }

        EngineLog.Write(priority == LogPriority.Warning ? LogLevel.Warning : LogLevel.Log, $"[{type}]: {message}");
    }

    public static void AddListener(Channel channel, Action<string> listener) => ListenersOf(channel).Add(listener);

    public static void LogChannel(string message, Channel channel) => ListenersOf(channel).ForEach(listener => listener(message));

    public static void Clear() => Listeners.Clear();

    internal static bool IsEnabled(LogSystemType type) => !IsDevelopment || Settings is not { } settings || settings.IsEnable(type);

    private static List<Action<string>> ListenersOf(Channel channel)
    {
        if (!Listeners.TryGetValue(channel, out var listeners))
        {
            Listeners[channel] = listeners = [];
        }

        return listeners;
    }
}

/// <summary>Switches log channels on and off while the game is being worked on.</summary>
public sealed class LogTraceData(params IReadOnlyList<LogTraceData.Data> types)
{
    /// <summary>Of several entries the first one counts; a channel without any is on.</summary>
    public bool IsEnable(LogSystemType type) => types.FirstOrDefault(entry => entry.Type == type)?.Enable ?? true;

    public sealed record Data(LogSystemType Type, bool Enable);
}
