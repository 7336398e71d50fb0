/*
 * Lets one tooltip content be filled repeatedly. Subclasses implement the protected Init and put
 * their subscriptions into Disposables, which is emptied before new data and on destruction.
 */
using Client.Framework.App;
using Client.Models;
using Engine.Objects;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>The content of a tooltip bubble.</summary>
public interface ITooltipBehaviour<in TData>
{
    void Init(TData data, Action closeCallback);
}

/// <summary>The base of tooltip contents. New data ends the subscriptions of the previous data.</summary>
public abstract class BaseTooltip<TData> : Component, IInjecteble, ITooltipBehaviour<TData>, IDisposable
{
    private Action? _closeCallback;

    protected ViewDataHandler Handler { get; private set; } = null!;

    protected DisposableList Disposables { get; } = [];

    [Inject]
    public void Init(ViewDataHandler handler) => Handler = handler;

    public void Init(TData data, Action closeCallback)
    {
        // Must come before the protected Init, or it would end the subscriptions that Init has
        // just made.
        Dispose();
        _closeCallback = closeCallback;
        Init(data);
    }

    /// <summary>
    /// Does nothing until data has been set, as there is no callback before.
    /// </summary>
    public void Close() => _closeCallback?.Invoke();

    public virtual void Dispose() => Disposables.Dispose();

    protected abstract void Init(TData data);

    protected override void OnDestroyed() => Dispose();
}
