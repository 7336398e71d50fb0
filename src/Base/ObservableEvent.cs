namespace Base;

/// <summary>Something that happens again and again; a new observer hears of what comes after.</summary>
public sealed class ObservableEvent<T> : IObservable<T>
{
    private Broadcast<T>? _broadcast;

    public void Publish(T value) => _broadcast?.Send(value);

    public IDisposable Subscribe(IObserver<T> observer) => (_broadcast ??= new()).Add(observer);
}
