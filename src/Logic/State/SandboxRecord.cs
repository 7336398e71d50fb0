using Base;
using TurnBasedLogic.Core;

namespace RiziVuder.Client.Internal.State;

/// <summary>
/// The sandbox's copy of a record. It follows the live one, and every write to it leaves a way back, nothing else.
/// </summary>
public abstract class SandboxRecord : IDisposable
{
    private List<IDisposable>? _disposables;

    /// <summary>Set before anybody writes.</summary>
    protected ChangeStorage _storage = null!;

    /// <summary>The values stay and follow nothing any more.</summary>
    public void Dispose()
    {
        DisposeContent();
        _disposables?.ForEach(subscription => subscription.Dispose());
        _disposables = null;
    }

    protected virtual void DisposeContent()
    {
    }

    /// <summary>An unchanged value leaves a way back too.</summary>
    protected void Set<TRecord, T>(TRecord record, ref T field, T value, Action<TRecord, T> restore)
        where TRecord : SandboxRecord
    {
        _storage.AddBackAction(record, field, restore);
        field = value;
    }

    /// <summary>Takes the live value of now and each later one; these are no writes of the sandbox.</summary>
    protected void Follow<T>(IObservableValue<T> live, Action<T> take) => (_disposables ??= []).Add(live.Subscribe(take));

    /// <summary>A missing record stays missing.</summary>
    protected static TCopy[] CopyAll<TSource, TCopy>(TSource[] records, Func<TSource, TCopy> copy) =>
        Array.ConvertAll(records, record => record == null ? default! : copy(record));
}
