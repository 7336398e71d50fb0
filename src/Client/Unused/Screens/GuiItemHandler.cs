using Engine.Canvas;
using Engine.Objects;

namespace Client.Models;

/// <summary>Raises <see cref="OnClick"/> when the pointer goes down on a list item.</summary>
public sealed class GuiItemHandler : Component, IPointerDown
{
    public event Action? OnClick;

    /// <summary>Swallows the next press.</summary>
    public bool IsDrag { get; set; }

    public void OnPointerDown(PointerData pointer)
    {
        if (IsDrag)
        {
            IsDrag = false;
            return;
        }

        OnClick?.Invoke();
    }
}
