namespace Base;

/// <summary>A repeating event; a subscriber receives only values raised after it subscribed.</summary>
public sealed class ObservableEvent<T> : IObservable<T>
{
    private Broadcast<T>? _broadcast;

    public void Publish(T value) => _broadcast?.Send(value);

    public IDisposable Subscribe(IObserver<T> observer) => (_broadcast ??= new()).Add(observer);
}
