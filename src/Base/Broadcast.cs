using System.Runtime.ExceptionServices;

namespace Base;

/// <summary>Delivers each value to all subscribers before the next one, even if a subscriber sends a value from its callback.</summary>
internal sealed class Broadcast<T>
{
    private readonly List<Subscription> _subscriptions = [];
    private readonly Queue<(T Value, long Number)> _waiting = new();
    private List<Exception>? _failures;
    private long _lastNumber;
    private bool _isTelling;
    private bool _hasEnded;

    public IDisposable Add(IObserver<T> observer)
    {
        var subscription = new Subscription(this, observer, _lastNumber);
        _subscriptions.Add(subscription);
        return subscription;
    }

    /// <summary>The subscriber receives the current value during this call; values it sends meanwhile are delivered afterwards.</summary>
    public IDisposable Add(IObserver<T> observer, T current)
    {
        var subscription = Add(observer);
        var isOutermost = !_isTelling;
        _isTelling = true;
        try
        {
            observer.OnNext(current);
        }
        catch
        {
            subscription.Dispose();
            throw;
        }
        finally
        {
            if (isOutermost)
            {
                TellWaiting();
            }
        }

        return subscription;
    }

    /// <summary>Notifies every subscriber even if one throws; the exception then reaches the outermost caller.</summary>
    public void Send(T value)
    {
        _lastNumber++;
        if (_subscriptions.Count == 0)
        {
            return;
        }

        _waiting.Enqueue((value, _lastNumber));
        if (!_isTelling)
        {
            _isTelling = true;
            TellWaiting();
        }
    }

    private void TellWaiting()
    {
        while (_waiting.TryDequeue(out var next))
        {
            var count = _subscriptions.Count;
            for (var index = 0; index < count; index++)
            {
                TellOne(_subscriptions[index], next.Value, next.Number);
            }
        }

        _isTelling = false;
        if (_hasEnded)
        {
            _hasEnded = false;
            _subscriptions.RemoveAll(subscription => subscription.HasEnded);
        }

        if (_failures is not { } failures)
        {
            return;
        }

        _failures = null;
        if (failures.Count == 1)
        {
            ExceptionDispatchInfo.Throw(failures[0]);
        }

        throw new AggregateException(failures).Flatten();
    }

    private void TellOne(Subscription subscription, T value, long number)
    {
        // A subscriber added while the value was queued has already received it or a newer one.
        if (subscription.HasEnded || subscription.Since >= number)
        {
            return;
        }

        try
        {
            subscription.Observer.OnNext(value);
        }
        catch (Exception failure)
        {
            (_failures ??= []).Add(failure);
        }
    }

    private sealed class Subscription(Broadcast<T> owner, IObserver<T> observer, long since) : IDisposable
    {
        public IObserver<T> Observer => observer;
        public long Since => since;
        public bool HasEnded { get; private set; }

        public void Dispose()
        {
            if (HasEnded)
            {
                return;
            }

            HasEnded = true;
            if (owner._isTelling)
            {
                owner._hasEnded = true;
            }
            else
            {
                owner._subscriptions.Remove(this);
            }
        }
    }
}
