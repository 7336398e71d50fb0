/*
 * Calls its callbacks in the order they were added; disposing a subscription removes it at once
 * between passes, but during a pass only marks it for Run to sweep out at the end.
 */
namespace Engine.Loop;

/// <summary>The callbacks of one frame phase. Subscribing or unsubscribing during a pass takes effect on the next pass.</summary>
internal sealed class CallbackList
{
    private readonly List<Subscription> _subscriptions = [];
    private bool _isRunning;
    private bool _hasEnded;

    public IDisposable Add(Action callback)
    {
        var subscription = new Subscription(this, callback);
        _subscriptions.Add(subscription);
        return subscription;
    }

    public void Run()
    {
        _isRunning = true;
        // Taken once, so a callback added during the pass lies beyond the count and waits.
        var count = _subscriptions.Count;
        for (var index = 0; index < count; index++)
        {
            _subscriptions[index].Call();
        }

        _isRunning = false;
        if (_hasEnded)
        {
            _hasEnded = false;
            _subscriptions.RemoveAll(subscription => subscription.HasEnded);
        }
    }

    private sealed class Subscription(CallbackList owner, Action callback) : IDisposable
    {
        /// <summary>
        /// Not readonly, because Report would then change a copy and log a repeating fault every
        /// frame.
        /// </summary>
        private RepeatedFault _fault;

        public bool HasEnded { get; private set; }

        public void Call()
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                _fault.Report(exception);
            }
        }

        public void Dispose()
        {
            HasEnded = true;
            if (owner._isRunning)
            {
                // Removing it here would shift later entries down, and the loop would skip one.
                owner._hasEnded = true;
            }
            else
            {
                owner._subscriptions.Remove(this);
            }
        }
    }
}
