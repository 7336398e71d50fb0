namespace Engine.Canvas;

/// <summary>Something that can be clicked, or covers what can be.</summary>
public interface IReachable
{
    /// <summary>Raised when the pointer or the keyboard's focus reaches it, so a click may follow.</summary>
    event Action? Reached;
}
