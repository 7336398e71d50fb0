/*
 * Lets objects outside the scene run code on each frame, hear of pauses and start routines, all
 * through one component on a scene object. OnUpdate runs the subscribed callbacks, while OnCreated
 * and OnDestroyed tie the loop's Paused event to OnPause. Routines run on the loop of the owning
 * object and end early through the returned handle or StopCoroutineObj.
 */
using System.Collections.Immutable;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;

namespace Systems.Common;

/// <summary>Provides frame callbacks to objects that are not scene objects.</summary>
public sealed class OrvanEventProvider : Component, IUpdateProvider, IPauseProvider
{
    /// <summary>
    /// Callbacks that have already thrown. Unsubscribing clears the entry, so after a new
    /// subscription the next exception is logged again.
    /// </summary>
    private readonly HashSet<Action> _failed = [];

    // Replaced with each change, so that a running dispatch keeps using the old one.
    private ImmutableArray<Action> _updates = [];

    public event Action<bool>? OnPause;

    public void SubscribeUpdate(Action callback)
    {
        // Delegates are equal when target and method match, so subscribing the same method of the
        // same object twice still gives one call per frame.
        if (!_updates.Contains(callback))
        {
            _updates = _updates.Add(callback);
        }
    }

    public void UnSubscribeUpdate(Action callback)
    {
        _updates = _updates.Remove(callback);
        _failed.Remove(callback);
    }

    public void ExecuteOnNextUpdate(Action callback) => throw new NotImplementedException();

    public IDisposable StartCoruntine(IEnumerator<Wait?> routine)
    {
        var started = Object.Loop.Start(routine, Object);
        return new DisposableCoruntine(() => StopCoroutineObj(started));
    }

    public void StopCoroutineObj(Routine routine) => routine.Stop();

    public IDisposable WaitForSeconds(float seconds, Action callback) => StartCoruntine(CallLater(seconds, callback));

    protected override void OnCreated() => Object.Loop.Paused += Pause;

    protected override void OnUpdate()
    {
        // A callback added during this loop first runs on the next frame, and one removed during
        // it may still run once.
        foreach (var callback in _updates)
        {
            try
            {
                callback();
            }
            // Each exception in the log is reported to the server and shown to the player: one is enough.
            catch (Exception exception)
            {
                // Add returns false for a callback already in the set, which keeps running but is
                // no longer logged.
                if (_failed.Add(callback))
                {
                    EngineLog.Exception(exception);
                }
            }
        }
    }

    protected override void OnDestroyed() => Object.Loop.Paused -= Pause;

    private static IEnumerator<Wait?> CallLater(float seconds, Action callback)
    {
        EngineLog.Log($"Wait for seconds {seconds}");
        yield return Wait.Seconds(seconds);
        callback();
    }

    private void Pause(bool isPaused) => OnPause?.Invoke(isPaused);

    public sealed class DisposableCoruntine(Action stop) : IDisposable
    {
        public void Dispose() => stop();
    }
}
