using Engine.Graphics;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Turns the pointer into taps and long touches on scene objects, and into walking directions.</summary>
public interface IInputController
{
    /// <summary>Without a camera, the one in the run-time storage is used.</summary>
    void Initialize(Camera? camera = null);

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
    void Move(InputController.DirectionType direction);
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
