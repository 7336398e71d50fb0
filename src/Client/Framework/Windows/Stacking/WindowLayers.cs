using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>The sorting orders of the canvases in the window container, from back to front.</summary>
public static class WindowLayers
{
    /// <summary>Persistent windows are drawn with the container itself. Canvases inside them stay below <see cref="Screens"/>.</summary>
    public const int Persistent = 0;

    /// <summary>The oldest open screen; each newer one is <see cref="ScreenStep"/> higher, so the fade fits under the newest.</summary>
    public const int Screens = 300;
    public const int ScreenStep = 10;
    public const int Highlight = 900;
    public const int Loading = 1000;
    public const int Debug = 1100;
    public const int Notice = 1150;
    public const int InputLock = 1200;

    /// <summary>The order for a tooltip or a flying drop: over the window that holds the object, under the next screen and its fade.</summary>
    public static int Above(SceneObject inWindow)
    {
        var order = Screens - ScreenStep;
        for (var above = inWindow; above != null; above = above.Parent)
        {
            order = Math.Max(order, above.Get<UiCanvas>()?.SortingOrder ?? order);
        }

        return order + (ScreenStep / 2);
    }

    /// <summary>Whether a press on this object must not reach the stage: it hit the input lock, the shield or a loading window.</summary>
    public static bool BlocksStage(SceneObject hit) => hit.Get<LockGuiObject>() != null || hit.Get<InputShield>() != null
        || hit.GetInParents<IGuiView>()?.GetContext<BaseWindowContext>()?.SortWindowType == SortWindowType.Loading;
}
