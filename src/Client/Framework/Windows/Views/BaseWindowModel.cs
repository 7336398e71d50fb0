using Client.Framework.App;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>The base of all window models. One instance serves every opening and is injected again for each.</summary>
public abstract class BaseWindowModel<TModel> : BaseViewModel<TModel>
    where TModel : BaseWindowModel<TModel>
{
    protected IGuiService _gui = null!;

    protected IElementsManager Container { get; private set; } = null!;

    /// <summary>Blocks all input until it is called with false, a window change ends or the lock times out.</summary>
    public void LockInputWindow(bool lockWindow) => _gui.Logic.Block(lockWindow);

    [Inject]
    private protected void InitWindowModel(IGuiService gui, IElementsManager container)
    {
        _gui = gui;
        Container = container;
    }
}
