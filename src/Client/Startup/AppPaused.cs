using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Startup;

/// <summary>Tracks when the player leaves the game for a while, and reloads the game after a long absence.</summary>
public sealed class AppPaused : Component
{
    private ICommands _commands = null!;
    private int _sleepSeconds;
    private double _startPauseTime;

    public static SceneObject Create(ICommands contextCommands, int timeout)
    {
        var watcher = new SceneObject(nameof(AppPaused));
        watcher.Loop.Scenes.Keep(watcher);
        watcher.Add<AppPaused>().Init(timeout, contextCommands);
        return watcher;
    }

    /// <param name="sleepTime">An absence longer than this many seconds causes a reload.</param>
    public void Init(int sleepTime, ICommands contextCommands)
    {
        _sleepSeconds = sleepTime;
        _commands = contextCommands;
    }

    protected override void OnCreated() => Object.Loop.Paused += Pause;

    protected override void OnDestroyed() => Object.Loop.Paused -= Pause;

    private void Pause(bool isPaused)
    {
        _commands.SetSession(isPaused ? LogSessionType.LockScreen : LogSessionType.UnlockScreen);
        // Game time is paused meanwhile.
        var now = Object.Loop.Time.RealSeconds;
        if (isPaused)
        {
            _startPauseTime = now;
        }
        else if (now - _startPauseTime > _sleepSeconds)
        {
            ReloaderManager.Reload();
        }
    }
}
