using System.Numerics;
using Engine.Input;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>The state of one pointer press. Positions are screen pixels from the upper left corner.</summary>
public sealed class PointerData
{
    public PointerButton Button { get; init; }

    /// <summary>2 for a double click.</summary>
    public int Clicks { get; init; } = 1;

    public Vector2 PressPosition { get; init; }

    /// <summary>Whether the control under the pointer took the press. If not, the release doesn't click it, even if it can be used by then.</summary>
    public bool CouldPressControl { get; internal set; }

    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last call.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The object that was hit, before the event bubbled up.</summary>
    public SceneObject? Hit { get; internal set; }
}

/// <summary>
/// A component receives the events whose interfaces it implements when its object or a descendant is hit and no nearer object handles
/// them.
/// </summary>
public interface IPointerTarget;

public interface IPointerEnter : IPointerTarget
{
    void OnPointerEnter(PointerData pointer);
}

public interface IPointerExit : IPointerTarget
{
    void OnPointerExit(PointerData pointer);
}

public interface IPointerDown : IPointerTarget
{
    void OnPointerDown(PointerData pointer);
}

public interface IPointerUp : IPointerTarget
{
    void OnPointerUp(PointerData pointer);
}

public interface IPointerClick : IPointerTarget
{
    void OnPointerClick(PointerData pointer);
}

public interface IBeginDrag : IPointerTarget
{
    void OnBeginDrag(PointerData pointer);
}

public interface IDrag : IPointerTarget
{
    void OnDrag(PointerData pointer);
}

/// <summary>Passes a drag on to the next handler up the tree when it goes in the wrong direction.</summary>
public interface IDragFilter
{
    bool WantsDrag(Vector2 way);
}

public interface IEndDrag : IPointerTarget
{
    void OnEndDrag(PointerData pointer);
}

public interface IWheel : IPointerTarget
{
    /// <summary>Returns true if it handled the wheel event; otherwise the event bubbles up.</summary>
    bool OnWheel(Vector2 notches);
}

/// <summary>Gets keys and typed text while it has the focus.</summary>
public interface IKeyHandler
{
    /// <summary>Returns true if it handled the event.</summary>
    bool OnKey(InputEvent next);
}
