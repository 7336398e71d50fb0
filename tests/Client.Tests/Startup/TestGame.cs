using System.Diagnostics;
using Client.Startup;
using Engine.Loop;
using Engine.Storage;
using RiziVuder.Logic;
using Systems.Contracts;

namespace Client.Tests.Startup;

/// <summary>The whole game without a window, on a player's folder that outlives it, and with a network that a test controls.</summary>
internal sealed class TestGame : IDisposable
{
    private static readonly Lazy<GameContent> Content = new(() => new GameContent(Path.Combine(AppContext.BaseDirectory, "content"), "ru"));

    private readonly PreferenceStore _preferences;
    private readonly Game _game;

    public TestGame(string folder, INetwork? network = null, string language = "ru", Uri? server = null)
    {
        LogicLog.IsClear = false;
        EngineLog.Written += Log.Add;
        ReloaderManager.Started += CountStart;
        _preferences = PreferenceStore.TryOpen(folder)!;
        _preferences.SetNumber("terms_1", 1);
        _game = new Game(Content.Value, _preferences, new GamePlatform
        {
            Language = language,
            Environment = new() { AppVersion = "1.0.0" },
            OwnServer = Task.FromResult(server ?? new Uri("http://game.test")),
            Network = network ?? new TestNetwork(),
        });
    }

    public GameLoop Loop => _game.Loop;

    public Game Game => _game;

    public IElementsManager Services => ReloaderManager.Services!;

    public PreferenceStore Preferences => _preferences;

    public List<LogEntry> Log { get; } = [];

    /// <summary>How often the game has started, reloads included.</summary>
    public int Starts { get; private set; }

    public IEnumerable<string> Lines => Log.Select(entry => entry.Text);

    /// <summary>Plays until the next start-up is done.</summary>
    public TestGame Start()
    {
        var starts = Starts;
        return PlayUntil(() => Starts > starts);
    }

    public TestGame PlayUntil(Func<bool> isDone)
    {
        // Some of the work runs on other threads and takes real time.
        for (var waited = Stopwatch.StartNew(); !isDone(); Thread.Sleep(1))
        {
            Loop.Advance(0.001);
            if (waited.Elapsed.TotalSeconds > 60)
            {
                Dispose();
                Assert.Fail("The game does not come so far:\n" + string.Join('\n', Lines.TakeLast(20)));
            }
        }

        return this;
    }

    public void Advance(double seconds)
    {
        for (var passed = 0.0; passed < seconds; passed += 0.25)
        {
            Loop.Advance(0.25);
        }
    }

    public void Dispose()
    {
        _game.Dispose();
        _preferences.Dispose();
        EngineLog.Written -= Log.Add;
        ReloaderManager.Started -= CountStart;
    }

    private void CountStart() => Starts++;
}
