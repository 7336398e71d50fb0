using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Startup;

/// <summary>Tracks when the player leaves the game for a while, and reloads the game after a long absence.</summary>
public sealed class AppPaused(ICommands commands, int sleepSeconds) : Component
{
    private double _startPauseTime;

    public static SceneObject Create(ICommands contextCommands, int timeout)
    {
        var watcher = new SceneObject(nameof(AppPaused));
        watcher.Loop.Scenes.Keep(watcher);
        watcher.Add(new AppPaused(contextCommands, timeout));
        return watcher;
    }

    protected override void OnCreated() => Object.Loop.Paused += Pause;

    protected override void OnDestroyed() => Object.Loop.Paused -= Pause;

    private void Pause(bool isPaused)
    {
        commands.SetSession(isPaused ? LogSessionType.LockScreen : LogSessionType.UnlockScreen);
        // Game time is paused meanwhile.
        var now = Object.Loop.Time.RealSeconds;
        if (isPaused)
        {
            _startPauseTime = now;
        }
        else if (now - _startPauseTime > sleepSeconds)
        {
            ReloaderManager.Reload();
        }
    }
}
