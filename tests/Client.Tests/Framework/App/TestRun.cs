/*
 * Gives a test a real game loop, a temporary player's folder and lists of what was logged,
 * reported and noted. Creating it hooks the shared `EngineLog` and `ErrorHandler`, so a test must
 * call `End` to unhook the log and remove the folder. In between, `Advance` plays a fixed number
 * of frames, while `PlayUntil` keeps playing until a condition holds.
 */
using System.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Engine.Storage;
using Systems.Common;
using Systems.Contracts;

namespace Client.Tests.Framework.App;

/// <summary>A game loop that a test advances, with a player's folder of its own and all that was logged and reported.</summary>
internal sealed class TestRun : IErrorController
{
    public TestRun()
    {
        // `Folder` is ready here because property initializers run before the constructor body.
        Loop = new GameLoop { Preferences = PreferenceStore.TryOpen(Folder)!, ContentFolder = Path.Combine(AppContext.BaseDirectory, "content") };
        Provider = new SceneObject("CommonComponents").Add<OrvanEventProvider>();
        EngineLog.Written += Log.Add;
        ErrorHandler.Init(this);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("run").FullName;

    public GameLoop Loop { get; }

    public OrvanEventProvider Provider { get; }

    public List<LogEntry> Log { get; } = [];

    public List<IError> Errors { get; } = [];

    /// <summary>What a test notes down, in order.</summary>
    public List<string> Notes { get; } = [];

    public void Advance(int frames = 1, double seconds = 0.1)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            Loop.Advance(seconds);
        }
    }

    /// <summary>Waits for work that runs on other threads.</summary>
    public void PlayUntil(IEnumerator<Wait?> steps)
    {
        var routine = Loop.Start(steps);
        PlayUntil(() => !routine.IsRunning);
        // A routine can also stop running without reaching its end, which counts as a failure
        // here.
        Assert.True(routine.IsFinished);
    }

    public void PlayUntil(Func<bool> isDone)
    {
        // The condition is tested first, so no frame is played if it already holds. The pause
        // gives other threads real time to work; the limit of 60 seconds is real time too, not
        // game time.
        for (var waited = Stopwatch.StartNew(); !isDone(); Thread.Sleep(1))
        {
            Loop.Advance(0.01);
            Assert.True(waited.Elapsed.TotalSeconds < 60, string.Join('\n', Log.Select(entry => entry.Text).TakeLast(20)));
        }
    }

    public ErrorHandleResult ProcessErrorResult(IError error)
    {
        Errors.Add(error);
        return ErrorHandleResult.Stop;
    }

    public void ProcessError(IError error) => Errors.Add(error);

    /// <summary>
    /// Required by `IErrorController`, and empty so that disposing the error controller does not
    /// tear down the run; `End` does that.
    /// </summary>
    void IDisposable.Dispose()
    {
    }

    public void End()
    {
        EngineLog.Written -= Log.Add;
        Loop.Dispose();
        Loop.Preferences.Dispose();
        // Background work may still hold files in the folder, so the deletion waits for it, for 60
        // seconds at the longest.
        SpinWait.SpinUntil(() => !Loop.HasBackgroundWork, TimeSpan.FromSeconds(60));
        Directory.Delete(Folder, recursive: true);
    }
}
