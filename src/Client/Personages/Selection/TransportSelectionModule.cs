using Client.Scenes;
using Engine.Objects;

namespace Client.Personages;

/// <summary>Makes a character a tap target while it is armed. Units on the pier need nothing more.</summary>
public class TransportSelectionModule(ModuleContainer container) : ISelectionModule, ITap, IDisposable
{
    protected readonly ModuleContainer modules = container;

    private Action? _currentSelectionCallback;

    // Kept, because a tutorial may still hold this control after the character's modules are gone.
    protected IViewModule View { get; } = container.Require<IViewModule>();

    public void CanBeSelected(bool value, bool withoutSelection = false, Action? callback = null)
    {
        if (value && callback != null)
        {
            _currentSelectionCallback = callback;
            IIC.Get<IInputController>().RegisterITap(this);
        }
        else if (!value && _currentSelectionCallback != null)
        {
            _currentSelectionCallback = null;
            IIC.Get<IInputController>().UnregisterITap(this);
        }

        if (!withoutSelection)
        {
            View.Selection(value);
        }
    }

    public virtual void SetTutorialData(object data)
    {
    }

    public int GetSortingOrder() => View.SortingOrder;

    public SceneObject GetGameObjectInstance() => View.Instance;

    public void Tap() => _currentSelectionCallback?.Invoke();

    /// <summary>Returns an action that runs whichever callback is armed when it is called.</summary>
    public Action GetAction() => Tap;

    public virtual void Dispose() => IIC.Find<IInputController>()?.UnregisterITap(this);
}
