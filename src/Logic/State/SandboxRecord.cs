using Base;
using TurnBasedLogic.Core;

namespace RiziVuder.Client.Internal.State;

/// <summary>The sandbox's copy of a record. It follows the live record, and a write records only an undo action.</summary>
public abstract class SandboxRecord : IDisposable
{
    private List<IDisposable>? _disposables;

    /// <summary>Set before the first write.</summary>
    protected ChangeStorage _storage = null!;

    /// <summary>Unsubscribes from the live record; the copy keeps its values.</summary>
    public void Dispose()
    {
        DisposeContent();
        _disposables?.ForEach(subscription => subscription.Dispose());
        _disposables = null;
    }

    protected virtual void DisposeContent()
    {
    }

    /// <summary>Records an undo action even if the value is unchanged.</summary>
    protected void Set<TRecord, T>(TRecord record, ref T field, T value, Action<TRecord, T> restore)
        where TRecord : SandboxRecord
    {
        _storage.AddBackAction(record, field, restore);
        field = value;
    }

    /// <summary>Copies the current live value and each later one; these are not sandbox writes.</summary>
    protected void Follow<T>(IObservableValue<T> live, Action<T> take) => (_disposables ??= []).Add(live.Subscribe(take));

    /// <summary>Null records stay null.</summary>
    protected static TCopy[] CopyAll<TSource, TCopy>(TSource[] records, Func<TSource, TCopy> copy) =>
        Array.ConvertAll(records, record => record == null ? default! : copy(record));
}
