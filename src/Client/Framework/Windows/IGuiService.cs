using Engine.Canvas;

namespace Client.Framework.Windows;

/// <summary>Opens windows by the type of their model.</summary>
public interface IGuiService
{
    IWindowLogic Logic { get; }

    GuiFacade Facade { get; }

    /// <summary>Returns a new handle and injects the model again. Don't use it to look at the model of an open window.</summary>
    GuiServiceData<T> GetData<T>()
        where T : class, IWindowViewModel, new();

    /// <summary>Shows the window and returns a token that finishes when it is hidden.</summary>
    GuiProgressData WaitWindowClose<T>(GuiServiceData<T> data)
        where T : class, IWindowViewModel;

    /// <summary>Builds the view ahead of its first show.</summary>
    void CacheView<T>()
        where T : class, IWindowViewModel;

    /// <summary>
    /// Makes the next opening quick: rehearses it while the player is idle, and decodes its pictures when the pointer reaches the control. May
    /// be repeated for every show of the control.
    /// </summary>
    /// <param name="way">The control that opens the window.</param>
    /// <param name="initModel">Gives the model the data that an opening would.</param>
    void Prepare<T>(IReachable way, Action<T>? initModel = null)
        where T : class, IWindowViewModel, new();

    /// <summary>Builds the view while the player is idle, for a window whose data are not known before it opens.</summary>
    void PrepareView<T>()
        where T : class, IWindowViewModel, new();

    /// <summary>Destroys the parked views and forgets the covered persistent windows; calls back in a later frame.</summary>
    void ClearCache(Action callback);

    /// <summary>Does nothing: a click on the fade closes no window.</summary>
    void Back();
}
