namespace Engine.Loop;

public enum LogLevel
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>Which entries are printed to the console. Subscribers of the log get all of them.</summary>
public enum ConsoleOutput
{
    Nothing,
    Warnings,
    Everything,
}

public sealed record LogEntry(LogLevel Level, string Text, string StackTrace)
{
    public override string ToString() => $"{Level}: {(Level == LogLevel.Exception ? StackTrace : Text)}";
}

/// <summary>Reports an exception that repeats every frame only once, until it has not occurred for per second.</summary>
internal struct RepeatedFault
{
    private string? _text;
    private long _ticks;

    public void Report(Exception exception)
    {
        var (text, ticks) = (exception.ToString(), Environment.TickCount64);
        var isNew = text != _text || ticks - _ticks > 1000;
        (_text, _ticks) = (text, ticks);
        if (isNew)
        {
            EngineLog.Exception(exception);
        }
    }
}

/// <summary>The log of the engine and the game. Subscribe to store or display its entries.</summary>
public static class EngineLog
{
    [ThreadStatic]
    private static bool _isNotifying;

    [ThreadStatic]
    private static bool _isIdleWork;

    /// <summary>Raised on the thread that reports, which need not be the main one.</summary>
    public static event Action<LogEntry>? Written;

    public static ConsoleOutput ConsoleOutput { get; set; } = ConsoleOutput.Warnings;

    public static void Log(string text) => Write(LogLevel.Log, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Exception(Exception exception)
    {
        if (_isIdleWork)
        {
            Warning($"Idle work has failed: {exception}");
            return;
        }

        Write(new LogEntry(LogLevel.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString()));
    }

    /// <summary>
    /// Runs something ahead of its use. All exceptions in it, also those that are caught further down, are only warnings: the player has asked
    /// for nothing yet, and a fault that matters throws again when the thing is used.
    /// </summary>
    internal static void GuardIdleWork(Action action)
    {
        var isNested = _isIdleWork;
        _isIdleWork = true;
        Guard(action);
        _isIdleWork = isNested;
    }

    /// <summary>Runs an action and logs any exception instead of propagating it.</summary>
    public static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Exception(exception);
        }
    }

    public static void Write(LogLevel level, string text) =>
        Write(new LogEntry(level, text, level is LogLevel.Error or LogLevel.Assert ? Environment.StackTrace : ""));

    private static void Write(LogEntry entry)
    {
        if (ConsoleOutput >= (entry.Level == LogLevel.Log ? ConsoleOutput.Everything : ConsoleOutput.Warnings))
        {
            (entry.Level == LogLevel.Log ? Console.Out : Console.Error).WriteLine(entry);
        }

        // Prevents infinite recursion when a subscriber itself writes to the log.
        if (_isNotifying || Written is not { } listeners)
        {
            return;
        }

        _isNotifying = true;
        try
        {
            foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            {
                Notify(listener, entry);
            }
        }
        finally
        {
            _isNotifying = false;
        }
    }

    private static void Notify(Action<LogEntry> listener, LogEntry entry)
    {
        try
        {
            listener(entry);
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine(exception);
        }
    }
}
