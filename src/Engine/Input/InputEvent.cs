namespace Engine.Input;

/// <summary>An input event from the window. Positions are pixels of the drawing surface, from its upper left corner.</summary>
public abstract record InputEvent;

public sealed record PointerMoved(float X, float Y) : InputEvent;

/// <summary><see cref="Clicks"/> is 2 for a double click.</summary>
public sealed record PointerPressed(PointerButton Button, float X, float Y, int Clicks = 1) : InputEvent;

public sealed record PointerReleased(PointerButton Button, float X, float Y) : InputEvent;

/// <summary>Notches of the wheel; up and right are positive.</summary>
public sealed record WheelTurned(float Right, float Up, float X, float Y) : InputEvent;

public sealed record PointerLeft : InputEvent;

public sealed record KeyPressed(Key Key, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeated = false) : InputEvent;

public sealed record KeyReleased(Key Key, KeyModifiers Modifiers = KeyModifiers.None) : InputEvent;

/// <summary>Sent only while a text field has started text input.</summary>
public sealed record TextTyped(string Text) : InputEvent;

/// <summary>Text that an input method has not yet committed, with its caret; empty when it is done.</summary>
public sealed record TextComposed(string Text, int Caret) : InputEvent;

/// <summary>Without focus every button and key counts as released.</summary>
public sealed record FocusChanged(bool HasFocus) : InputEvent;

/// <summary><see cref="Scale"/> is the number of pixels to a point of the system: 2 on a high-density screen.</summary>
public sealed record Resized(int Width, int Height, float Scale) : InputEvent;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,

    /// <summary>The Windows or Command key.</summary>
    Super = 8,
}
