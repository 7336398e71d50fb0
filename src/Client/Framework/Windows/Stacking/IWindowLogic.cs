using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>The stack of open windows and the input lock.</summary>
public interface IWindowLogic
{
    /// <summary>The model type of the current persistent window, or <see cref="WindowLogic"/> if there is none.</summary>
    Type CurrentPersistentId { get; }

    /// <summary>The handle of the loading window that is shown, if any.</summary>
    IGuiServiceData? CurrentLoading { get; }

    RectTransform Root { get; }

    bool HasScreens { get; }

    bool IsBlocked { get; }

    /// <summary>True extends the input lock by its maximum time. False clears it, however often it was set.</summary>
    void Block(bool isBlock);

    void CloseAllScreens();

    /// <summary>Whether the object is a part of the current persistent window. While one follows another, both are visible but only one is current.</summary>
    bool IsInCurrentPersistent(SceneObject part);
}
