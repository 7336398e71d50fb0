namespace Base;

/// <summary>An observable value: a new subscriber receives the current value immediately, then each later one in order.</summary>
public interface IObservableValue<out T> : IObservable<T>
{
    T Value { get; }
}

public sealed class ObservableValue<T>(T value) : IObservableValue<T>
{
    // Allocated for the first subscriber: the player's state holds thousands of values that have none.
    private Broadcast<T>? _broadcast;
    private T _value = value;

    /// <summary>Setting an equal value does not notify subscribers.</summary>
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

    /// <summary>Notifies subscribers even if the value is unchanged.</summary>
    public void Publish(T value)
    {
        _value = value;
        _broadcast?.Send(value);
    }

    public IDisposable Subscribe(IObserver<T> observer) => (_broadcast ??= new()).Add(observer, _value);
}
