/*
 * Queues callbacks from other code and runs them when the loop calls Run, up to the number
 * BeginFrame counted, so callbacks that post again cannot keep a frame from ending.
 */
using System.Collections.Concurrent;

namespace Engine.Loop;

/// <summary>Runs async continuations on the loop's thread at a fixed point in the frame.</summary>
internal sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> _waiting = new();
    private int _due;

    public override void Post(SendOrPostCallback callback, object? state) => _waiting.Enqueue((callback, state));

    public override void Send(SendOrPostCallback callback, object? state)
    {
        // Queueing here would block the thread that has to empty the queue.
        if (Current == this)
        {
            callback(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Post(_ =>
        {
            try
            {
                callback(state);
            }
            finally
            {
                // Releases the sender even if the callback throws; the exception ends up in Run's
                // log, not with the sender.
                done.Set();
            }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Callbacks posted after this call run in the next frame.</summary>
    public void BeginFrame() => _due = _waiting.Count;

    public void Run()
    {
        // With three due, a fourth posted by one of them stays queued.
        for (; _due > 0 && _waiting.TryDequeue(out var next); _due--)
        {
            try
            {
                next.Callback(next.State);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
