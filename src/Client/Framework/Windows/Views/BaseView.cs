using Engine.Objects;
using Systems.Common;

namespace Client.Framework.Windows;

/// <summary>A view of a model. The object is reused: it is bound and unbound once per show.</summary>
public abstract class BaseView<TModel> : Component, IWindow
    where TModel : class, IWindowViewModel
{
    private Action? _closeCallback;

    public SceneObject gameObject => Object;

    /// <summary>Disposed when the view is unbound.</summary>
    protected DisposableList Disposable { get; } = [];

    public virtual void Bind(IWindowViewModel viewModel, Action closeCallback)
    {
        _closeCallback = closeCallback;
        OnIniting((TModel)viewModel);
    }

    public virtual void Show(Action callback) => OnShowing(callback);

    public virtual void Hide(Action callback) => OnHiding(callback);

    public void Unbind()
    {
        OnDisposing();
        Disposable.Dispose();
    }

    public void Close() => _closeCallback?.Invoke();

    public abstract T? GetContext<T>()
        where T : class;

    /// <summary>Binds the parts of the view to the model. A reused view is still inactive here.</summary>
    protected virtual void OnIniting(TModel model)
    {
    }

    /// <summary>Overrides must invoke the callback: the window engine waits for it.</summary>
    protected virtual void OnShowing(Action callback)
    {
        Object.SetActive(true);
        callback();
    }

    /// <summary>Overrides must invoke the callback: the window engine waits for it.</summary>
    protected virtual void OnHiding(Action callback)
    {
        Object.SetActive(false);
        callback();
    }

    /// <summary>Runs after each hide, and once more when the view is destroyed, even if it was never bound.</summary>
    protected virtual void OnDisposing()
    {
    }

    protected override void OnDestroyed() => Unbind();
}
