using System.Numerics;
using Engine.Input;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>One press of the pointer and what became of it. Places are pixels of the screen from its upper left corner.</summary>
public sealed class PointerData
{
    public PointerButton Button { get; init; }

    /// <summary>2 for a double click.</summary>
    public int Clicks { get; init; } = 1;

    public Vector2 PressPosition { get; init; }

    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last call.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>What was hit, before anything above it was asked.</summary>
    public SceneObject? Hit { get; internal set; }
}

/// <summary>
/// A component gets the calls for which it has an interface, when its object or something below is hit and nothing in between wants the same.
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

/// <summary>Lets a drag pass to the next one further up when it goes the wrong way.</summary>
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
    /// <summary>Answers whether it used the turn; else the next one further up is asked.</summary>
    bool OnWheel(Vector2 notches);
}

/// <summary>Gets keys and typed text while it has the focus.</summary>
public interface IKeyHandler
{
    /// <summary>Answers whether it used the event.</summary>
    bool OnKey(InputEvent next);
}
