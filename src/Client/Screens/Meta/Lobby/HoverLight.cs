using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>Lightens a picture elsewhere in the window while the pointer is over this object.</summary>
public sealed class HoverLight : Component, IPointerEnter, IPointerExit
{
    private readonly Image _picture = null!;

    void IPointerEnter.OnPointerEnter(PointerData pointer) => _picture.Shade = Shade.Light;

    void IPointerExit.OnPointerExit(PointerData pointer) => _picture.Shade = Shade.None;

    protected override void OnDisabled() => _picture.Shade = Shade.None;
}
