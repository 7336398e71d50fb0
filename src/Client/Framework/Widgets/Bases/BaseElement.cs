using Client.Framework.App;
using Client.Models;
using Engine.Objects;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>The base of item views and panels. Their subscriptions end when they are disposed or destroyed.</summary>
public abstract class BaseElement : Component, IInjecteble, IDisposable
{
    protected ViewDataHandler Handler { get; private set; } = null!;

    protected IElementsManager ElementsManager { get; private set; } = null!;

    protected DisposableList DisposableList { get; } = [];

    [Inject]
    public void Init(ViewDataHandler handler, IElementsManager elements)
    {
        Handler = handler;
        ElementsManager = elements;
    }

    public virtual void Dispose() => DisposableList.Dispose();

    protected override void OnDestroyed() => Dispose();
}
