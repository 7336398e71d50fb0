using System.Text;
using Engine.Loop;
using TurnBasedLogic.Core;

namespace Client.Services;

/// <summary>Writes the engine log to a file in the player's folder: one file per run of the game, across reloads.</summary>
public sealed class WriterOfOrvanLogsToFile
{
    /// <summary>At start, the oldest log files beyond this total size are deleted.</summary>
    public const long MaxFolderBytes = 50_000_000;

    private const int InitialCapacity = 8192;
    private const int FlushAboveLength = 4096;

    private readonly GameLoop _loop;
    private readonly TimeProvider _clock;

    // Locked: the engine log is also written from worker threads.
    private readonly StringBuilder _buffer = new(InitialCapacity);

    private WriterOfOrvanLogsToFile(GameLoop loop, HostEnvironment environment)
    {
        _loop = loop;
        _clock = environment.Clock;
        var folder = Path.Combine(loop.Preferences.Folder, "Logs");
        TryFileAccess(() => DeleteOldFiles(Directory.CreateDirectory(folder)));
        var name = Path.Combine(folder, $"log-{_clock.GetLocalNow():yyyy-MM-dd-HH-mm}");
        while (File.Exists(name + ".txt"))
        {
            name += "(new)";
        }

        LogFile = name + ".txt";
        Append($"Game started at {_clock.GetLocalNow():yyyy-MM-dd HH:mm:ss.fff}\nGame version = {environment.AppVersion}", flush: true);
        SetActive(true);
    }

    /// <summary>The writer of the running game; null before <see cref="Open"/> and after the game has quit.</summary>
    public static WriterOfOrvanLogsToFile? Instance { get; private set; }

    public string LogFile { get; }

    /// <summary>Returns the writer of this game, creating it on first use.</summary>
    public static WriterOfOrvanLogsToFile Open(GameLoop loop, HostEnvironment environment)
    {
        if (Instance?._loop != loop)
        {
            Instance?.SetActive(false);
            Instance = new WriterOfOrvanLogsToFile(loop, environment);
        }

        return Instance;
    }

    /// <summary>Appends the buffered lines to the file. If that fails, they are dropped.</summary>
    public void Flush()
    {
        lock (_buffer)
        {
            if (_buffer.Length > 0)
            {
                TryFileAccess(() => File.AppendAllText(LogFile, _buffer.ToString()));
                _buffer.Clear();
            }
        }
    }

    public void SetActive(bool isActive)
    {
        EngineLog.Written -= OnWritten;
        _loop.FocusChanged -= OnFocusChanged;
        _loop.Quitting -= OnQuitting;
        if (isActive)
        {
            EngineLog.Written += OnWritten;
            _loop.FocusChanged += OnFocusChanged;
            _loop.Quitting += OnQuitting;
        }
    }

    private static void DeleteOldFiles(DirectoryInfo folder)
    {
        long totalBytes = 0;
        foreach (var file in folder.GetFiles("log-*.txt").OrderByDescending(file => file.LastWriteTimeUtc))
        {
            totalBytes += file.Length;
            if (totalBytes > MaxFolderBytes)
            {
                file.Delete();
            }
        }
    }

    private static void TryFileAccess(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Not through the engine log, which would try to write this file again.
            Console.Error.WriteLine($"The log file cannot be written: {exception.Message}");
        }
    }

    private void OnWritten(LogEntry entry)
    {
        var isError = entry.Level is LogLevel.Error or LogLevel.Exception;
        var stackTrace = isError && entry.StackTrace != "" ? "\n" + entry.StackTrace : "";
        Append($"{_clock.GetLocalNow():HH:mm:ss.fff} | {entry.Level} | {entry.Text}{stackTrace}", flush: isError);
    }

    private void OnFocusChanged(bool hasFocus) => Append($"Application focus changed to {hasFocus}", flush: true);

    private void OnQuitting(GameLoop loop)
    {
        Append("Exit from application", flush: true);
        SetActive(false);
        Instance = null;
    }

    private void Append(string line, bool flush)
    {
        lock (_buffer)
        {
            _buffer.Append(line).Append('\n');
            if (flush || _buffer.Length > FlushAboveLength)
            {
                Flush();
            }
        }
    }
}
