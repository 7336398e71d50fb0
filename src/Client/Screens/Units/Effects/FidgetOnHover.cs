using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>Makes a figure stir when the pointer enters this object.</summary>
public sealed class FidgetOnHover : Component, IPointerEnter
{
    private readonly LivingFigure _figure = null!;

    void IPointerEnter.OnPointerEnter(PointerData pointer) => _figure.Fidget();
}
