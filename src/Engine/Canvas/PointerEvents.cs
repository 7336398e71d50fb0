using Engine.Objects;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>Forwards presses on its object or its descendants to methods bound in a template.</summary>
public sealed class PointerEvents : Component, IPointerDown, IPointerUp, IPointerClick
{
    public TemplateEvent<PointerData> Down { get; } = new();

    public TemplateEvent<PointerData> Up { get; } = new();

    public TemplateEvent<PointerData> Click { get; } = new();

    void IPointerDown.OnPointerDown(PointerData pointer) => Down.Invoke(pointer);

    void IPointerUp.OnPointerUp(PointerData pointer) => Up.Invoke(pointer);

    void IPointerClick.OnPointerClick(PointerData pointer) => Click.Invoke(pointer);
}

/// <summary>Forwards drags that begin on its object to methods that a template binds.</summary>
public sealed class DragEvents : Component, IBeginDrag, IDrag, IEndDrag
{
    public TemplateEvent<PointerData> Begin { get; } = new();

    public TemplateEvent<PointerData> Drag { get; } = new();

    public TemplateEvent<PointerData> End { get; } = new();

    void IBeginDrag.OnBeginDrag(PointerData pointer) => Begin.Invoke(pointer);

    void IDrag.OnDrag(PointerData pointer) => Drag.Invoke(pointer);

    void IEndDrag.OnEndDrag(PointerData pointer) => End.Invoke(pointer);
}
