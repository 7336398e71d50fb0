using Engine.Loop;

namespace Harness;

/// <summary>Collects the log of an off-screen game and separates the errors that a test expects from the others.</summary>
public sealed class GameLog : IDisposable
{
    // Downloads and bundle reads log from other threads.
    private readonly Lock _lock = new();
    private readonly List<LogEntry> _entries = [];
    private readonly List<LogEntry> _unexpected = [];
    private readonly List<string> _expected = [];

    public GameLog() => EngineLog.Written += Add;

    public IReadOnlyList<LogEntry> Entries
    {
        get
        {
            lock (_lock)
            {
                return [.. _entries];
            }
        }
    }

    /// <summary>From now on errors and exceptions whose text contains <paramref name="part"/> don't fail the test.</summary>
    public void Expect(string part)
    {
        lock (_lock)
        {
            _expected.Add(part);
        }
    }

    public int Count(string part) => Entries.Count(entry => entry.Text.Contains(part, StringComparison.Ordinal));

    /// <summary>Forgets the entries so far. Unexpected errors among them still fail the test.</summary>
    public void Clear()
    {
        lock (_lock)
        {
            _entries.Clear();
        }
    }

    public void Dispose() => EngineLog.Written -= Add;

    /// <summary>Returns the unexpected errors since the last call as one text, or null if there were none.</summary>
    internal string? TakeErrors()
    {
        lock (_lock)
        {
            if (_unexpected.Count == 0)
            {
                return null;
            }

            var text = string.Join('\n', _unexpected.Take(5).Select(Describe));
            _unexpected.Clear();
            return text;
        }
    }

    internal string LastLines(int count) => string.Join('\n', Entries.TakeLast(count).Select(entry => Shorten($"{entry.Level}: {entry.Text}", 200)));

    private static string Describe(LogEntry entry)
    {
        var ownFrames = entry.StackTrace.Split('\n').Where(line => line.Contains(".cs:line") && !line.Contains("Log.cs") && !line.Contains("LogHandler.cs"));
        return string.Join('\n', ownFrames.Take(10).Prepend(Shorten($"{entry.Level}: {entry.Text}", 1500)));
    }

    private static string Shorten(string text, int length) => text.Length > length ? text[..length] + "…" : text;

    private void Add(LogEntry entry)
    {
        lock (_lock)
        {
            _entries.Add(entry);
            if (entry.Level is not (LogLevel.Log or LogLevel.Warning) && !_expected.Exists(entry.Text.Contains))
            {
                _unexpected.Add(entry);
            }
        }
    }
}
