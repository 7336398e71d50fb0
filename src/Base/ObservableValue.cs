namespace Base;

/// <summary>A value that can be watched: a new observer gets it at once, then each later one in order.</summary>
public interface IObservableValue<out T> : IObservable<T>
{
    T Value { get; }
}

public sealed class ObservableValue<T>(T value) : IObservableValue<T>
{
    // Made for the first observer: the player's state holds thousands of values that nobody watches.
    private Broadcast<T>? _broadcast;
    private T _value = value;

    /// <summary>Setting an equal value tells nobody.</summary>
    public T Value
    {
        get => _value;
        set
        {
            if (!EqualityComparer<T>.Default.Equals(_value, value))
            {
                Publish(value);
            }
        }
    }

    /// <summary>Tells the observers, also when the value is equal to the one before.</summary>
    public void Publish(T value)
    {
        _value = value;
        _broadcast?.Send(value);
    }

    public IDisposable Subscribe(IObserver<T> observer) => (_broadcast ??= new()).Add(observer, _value);
}
