using Engine.Loop;
using Systems.Common;

/// <summary>The channel of a log line. Its name is printed in the line.</summary>
public enum LogSystemType
{
    Default = 0,
    BattleController = 1,
    UnitsController = 2,
    InteractiveController = 3,
    EnemyController = 4,
    Unit_AbilityModule = 5,
    Unit_ExploreModule = 6,
    Unit_BattleModule = 7,
    Personage_ViewModule = 8,
    Personage_BuffModule = 9,
    Personage_AbilityModule = 10,
    Personage_HealthModule = 11,
    Personage_BattleModule = 12,
    Mob_BattleModule = 13,
    EnviromentController_Camera = 14,
    BuffsView = 15,
    Abilities = 16,
    SystemInit = 17,
    SystemGui = 18,
    SystemResources = 19,
    SystemLogic = 20,
    SystemNetwork = 21,
    Personage_MotionModule = 22,
    MapPresenter = 23,
    GameplayController = 24,
    Mob_AbilityModule = 25,
    AudioEngine = 26,
    EnviromentController = 27,
    SystemStatistic = 28,
}

/// <summary>Writes lines to the log, each on a channel.</summary>
public static class LogUtility
{
    /// <summary>Marks a place in the code; nothing is written.</summary>
    public static void Trace(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Trace, type);

    public static void Info(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Info, type);

    public static void Warning(string message, LogSystemType type) => LogHandler.Log(message, LogPriority.Warning, type);

    /// <summary>Hands the bare message to whoever listens on the channel, not to the log.</summary>
    public static void LogChannel(string message, Channel channel) => LogHandler.LogChannel(message, channel);
}

namespace Systems.Common
{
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
}
