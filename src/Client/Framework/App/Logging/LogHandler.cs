using Engine.Loop;

namespace Systems.Common;

public enum LogPriority
{
    Trace,
    Info,
    Warning,
}

/// <summary>The channels that developer tools can subscribe to.</summary>
public enum Channel
{
    DebugLogic,
}

public static class LogHandler
{
    private static readonly Dictionary<Channel, List<Action<string>>> Listeners = [];

    /// <summary>The enabled channels; if null, all are enabled.</summary>
    public static LogTraceData? Settings { get; set; }

    /// <summary>Development mode: channels can be switched off, the logic traces everything and no log is uploaded.</summary>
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

/// <summary>Switches log channels on and off in development mode.</summary>
public sealed class LogTraceData(params IReadOnlyList<LogTraceData.Data> types)
{
    /// <summary>The first matching entry wins; a channel without an entry is enabled.</summary>
    public bool IsEnable(LogSystemType type) => types.FirstOrDefault(entry => entry.Type == type)?.Enable ?? true;

    public sealed record Data(LogSystemType Type, bool Enable);
}
