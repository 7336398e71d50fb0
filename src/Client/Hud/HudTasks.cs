using Client.Scenes;
using Engine.Loop;

namespace Client.Hud;

/// <summary>Starts the HUD's timers and tweens: standalone tasks in game time that end with the scene.</summary>
internal static class HudTasks
{
    /// <summary>Stopping the returned task skips <paramref name="finished"/>.</summary>
    public static CoroutineTaskManager.ITask Run(IEnumerator<Wait?> steps, Action? finished = null) =>
        CoroutineTaskManager.Task.Create(steps).Subscribe(() => finished?.Invoke()).Start();

    public static CoroutineTaskManager.ITask After(float seconds, Action action) =>
        CoroutineTaskManager.Task.Create(Wait.Seconds(seconds)).Subscribe(action).Start();

    /// <summary>For input timing, such as a long press, which must not get shorter at a higher battle speed.</summary>
    public static CoroutineTaskManager.ITask AfterRealSeconds(float seconds, Action action) =>
        CoroutineTaskManager.Task.Create(Wait.RealSeconds(seconds)).Subscribe(action).Start();
}
