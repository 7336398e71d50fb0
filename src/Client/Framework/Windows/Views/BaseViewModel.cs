using Systems.Common;

namespace Client.Framework.Windows;

/// <summary>A window model, as the window engine sees it.</summary>
public interface IWindowViewModel : IDisposable
{
    void SetCloseCallback(Action callback);
}

/// <summary>A model that can ask its window to close.</summary>
public abstract class BaseViewModel<TModel> : IWindowViewModel
    where TModel : BaseViewModel<TModel>
{
    private Action? _callback;

    /// <summary>Disposed when the window closes and before the model is injected again.</summary>
    protected DisposableList Disposables { get; } = [];

    public void SetCloseCallback(Action callback) => _callback = callback;

    public void Close() => _callback?.Invoke();

    /// <summary>Ends the subscriptions. Don't reset results here: callers read them after the window has closed.</summary>
    public virtual void Dispose() => Disposables.Dispose();
}
