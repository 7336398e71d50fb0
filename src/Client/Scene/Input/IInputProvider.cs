using System.Numerics;

namespace Client.Scenes;

public enum InputEventType
{
    Up = 0,
    Down = 1,
    Hold = 2,
    Move = 3,
}

/// <summary>Reads the pointer once per frame and reports to its subscribers.</summary>
public interface IInputProvider
{
    /// <summary>Whether the press that is being reported followed quickly on another in the same place. A slow frame may hold several.</summary>
    bool IsRepeatedPress { get; }

    void Initialize();

    void Subscribe(IInputHandler handler);

    void Unsubscribe(IInputHandler handler);
}

/// <summary>Receives raw pointer events; positions are screen pixels.</summary>
public interface IInputHandler
{
    void HandleEvent(InputEventType eventType, Vector2 position);
}
