/*
 * Stores the injected model and data handler, then calls a hook for derived classes; disposables
 * that they collect are released when the component is destroyed.
 */
using Client.Framework.App;
using Client.Models;
using Engine.Objects;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>A part that its owner fills with data and that can open other windows.</summary>
public abstract class BaseWidgetComponent : Component, IInjecteble
{
    protected WidgetModel Model { get; private set; } = null!;

    protected ViewDataHandler Handler { get; private set; } = null!;

    protected DisposableList Disposables { get; } = [];

    [Inject]
    public void Init(WidgetModel model, ViewDataHandler handler)
    {
        Model = model;
        Handler = handler;
        // Comes last so that an override can use both properties. A repeated injection runs it
        // again without emptying Disposables.
        OnIniting();
    }

    protected virtual void OnIniting()
    {
    }

    protected override void OnDestroyed() => Disposables.Dispose();
}
