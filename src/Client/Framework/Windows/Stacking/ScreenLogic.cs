namespace Client.Framework.Windows;

/// <summary>Dialogs and overlays: any number can be open, the newest in front.</summary>
public sealed class ScreenLogic : IProgressWindowLogic
{
    private readonly List<IGuiServiceData> _screens = [];

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<IGuiServiceData> AllScreens => _screens;

    public IReadOnlyList<IGuiServiceData> UpdateShowData(IGuiServiceData window)
    {
        var displaced = _screens.FindAll(screen => screen.Context!.AutoClose);
        _screens.RemoveAll(displaced.Contains);
        _screens.Add(window);
        return displaced;
    }

    public IReadOnlyList<IGuiServiceData> UpdateHideData(IGuiServiceData window)
    {
        _screens.Remove(window);
        return [];
    }
}
