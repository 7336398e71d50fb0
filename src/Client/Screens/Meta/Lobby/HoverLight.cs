using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>Lightens a picture elsewhere in the window while the pointer is over this object.</summary>
public sealed class HoverLight : Component, IReachable, IPointerEnter, IPointerExit
{
    private readonly Image _picture = null!;

    public event Action? Reached;

    void IPointerEnter.OnPointerEnter(PointerData pointer)
    {
        _picture.Shade = Shade.Light;
        Reached?.Invoke();
    }

    void IPointerExit.OnPointerExit(PointerData pointer) => _picture.Shade = Shade.None;

    protected override void OnDisabled() => _picture.Shade = Shade.None;
}
