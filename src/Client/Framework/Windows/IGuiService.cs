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

    /// <summary>Destroys the parked views and forgets the covered persistent windows; calls back in a later frame.</summary>
    void ClearCache(Action callback);

    /// <summary>Does nothing: a click on the fade closes no window.</summary>
    void Back();
}
