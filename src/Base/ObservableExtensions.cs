/*
 * Lets callers observe with plain delegates instead of writing an IObserver. The two filtered
 * helpers wrap the caller's callback in a lambda and pass it to Subscribe, which wraps it in an
 * ActionObserver; the returned IDisposable is the source's own subscription.
 */
namespace Base;

public static class ObservableExtensions
{
    public static IDisposable Subscribe<T>(this IObservable<T> source, Action<T> onNext) => source.Subscribe(new ActionObserver<T>(onNext));

    /// <summary>Subscribes to future values only, skipping the current one.</summary>
    public static IDisposable SubscribeToChanges<T>(this IObservableValue<T> source, Action<T> onNext)
    {
        // The lambda captures this variable itself, so a value delivered while Subscribe is still
        // running is dropped, and clearing the flag afterwards lets later ones through.
        var isCurrent = true;
        var subscription = source.Subscribe(value =>
        {
            if (!isCurrent)
            {
                onNext(value);
            }
        });
        isCurrent = false;
        return subscription;
    }

    /// <summary>Calls back with the key and value of every later addition or replacement.</summary>
    public static IDisposable SubscribeToWrites<TKey, TValue>(this IObservableDictionary<TKey, TValue> source, Action<TKey, TValue> onWrite)
        where TKey : notnull =>
        source.Changes.Subscribe(change =>
        {
            // A Reset carries a default key and value, which must not be reported as a write.
            if (change.Kind is CollectionChangeKind.Add or CollectionChangeKind.Replace)
            {
                onWrite(change.Key, change.Value);
            }
        });

    private sealed class ActionObserver<T>(Action<T> onNext) : IObserver<T>
    {
        public void OnNext(T value) => onNext(value);

        public void OnCompleted()
        {
        }

        public void OnError(Exception error) => throw error;
    }
}
