namespace Client.Framework.Windows;

/// <summary>The sorting orders of the canvases in the window container, from back to front.</summary>
public static class WindowLayers
{
    /// <summary>Persistent windows are drawn with the container itself. Canvases inside them stay below <see cref="Screens"/>.</summary>
    public const int Persistent = 0;

    /// <summary>The oldest open screen; each newer one is <see cref="ScreenStep"/> higher, so the fade fits under the newest.</summary>
    public const int Screens = 300;
    public const int ScreenStep = 10;
    public const int Tooltips = 800;
    public const int Highlight = 900;
    public const int Loading = 1000;
    public const int Debug = 1100;
    public const int InputLock = 1200;
}
