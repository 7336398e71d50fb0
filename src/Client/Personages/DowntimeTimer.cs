using Client.Explorer;
using Client.Scenes;
using Engine.Loop;

namespace Client.Personages;

/// <summary>Waits a random time, taken from the game settings, before a character's next idle action.</summary>
public sealed class DowntimeTimer(Action onElapsed)
{
    private const int DefaultMinSeconds = 20;
    private const int DefaultMaxSeconds = 60;

    private CoroutineTaskManager.ITask? _wait;

    /// <summary>Starts a new wait in place of a pending one.</summary>
    public void Arm()
    {
        Cancel();
        var settings = IIC.Find<IExplorerData>()?.Game;
        var seconds = float.Lerp(settings?.AnimSpecialMin ?? DefaultMinSeconds, settings?.AnimSpecialMax ?? DefaultMaxSeconds, Random.Shared.NextSingle());
        _wait = CoroutineTaskManager.Task.Create(Wait.Seconds(seconds)).Subscribe(onElapsed).Start();
    }

    public void Cancel()
    {
        _wait?.Stop();
        _wait = null;
    }

    public void Set(bool cancel)
    {
        if (cancel)
        {
            Cancel();
        }
        else
        {
            Arm();
        }
    }
}
