using Client.Framework.App;
using Client.Models;
using Engine.Objects;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>A self-contained part of a window. It starts again with every show, after its earlier subscriptions have ended.</summary>
public abstract class BaseWidget : Component, IInjecteble, IDisposable
{
    protected WidgetModel Model { get; private set; } = null!;

    protected ViewDataHandler Handler { get; private set; } = null!;

    protected DisposableList Disposables { get; } = [];

    [Inject]
    public void Init(WidgetModel model, ViewDataHandler handler)
    {
        Model = model;
        Handler = handler;
        Disposables.Dispose();
        Init();
    }

    public virtual void Dispose() => Disposables.Dispose();

    /// <summary>Runs at injection, before the <c>[Inject]</c> methods of the derived class.</summary>
    protected abstract void Init();

    protected override void OnDestroyed() => Dispose();
}
