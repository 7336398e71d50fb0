using System.Numerics;
using Engine.Graphics;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace Client.Scenes;

/// <summary>Turns the pointer into taps and long touches on scene objects, and into walking directions.</summary>
public interface IInputController
{
    /// <summary>Without a camera, the one in the run-time storage is used.</summary>
    void Initialize(Camera? camera = null);

    /// <summary>The direction in which a press at a pixel walks; <see cref="DirectionType.None"/> away from the screen's edges.</summary>
    DirectionType EdgeAt(Vector2 position);

    /// <summary>The object that a tap at a pixel would reach, if no canvas lies over it.</summary>
    SceneObject? TargetAt(Vector2 position);

    void RegisterIMovable(IMovable movable);

    void UnregisterIMovable(IMovable movable);

    void RegisterITap(ITap tap);

    void UnregisterITap(ITap tap);

    void RegisterILongTouchable(ILongTouchable touchable);

    void UnregisterILongTouchable(ILongTouchable touchable);
}

/// <summary>Walks when the player swipes or presses a screen edge.</summary>
public interface IMovable
{
    void Move(DirectionType direction);
}

/// <summary>Receives short presses on the collider of its scene object. Where several overlap, the highest sorting order wins.</summary>
public interface ITap
{
    int GetSortingOrder();

    SceneObject GetGameObjectInstance();

    void Tap();
}

/// <summary>Receives long presses on the collider of its scene object.</summary>
public interface ILongTouchable
{
    SceneObject GetGameObjectInstance();

    void Touch();
}
