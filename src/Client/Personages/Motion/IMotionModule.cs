using Engine.Loop;
using static Client.Scenes.InputController;

namespace Client.Personages;

/// <summary>Moves and turns a character.</summary>
public interface IMotionModule
{
    /// <summary>Starts or stops the walking animation.</summary>
    void Move(bool value);

    void TurnAround(DirectionType direction);

    /// <summary>Runs from beyond the screen's edge to the character's place.</summary>
    void MoveToPosition(Action? callback = null);

    /// <summary>Runs off the screen.</summary>
    void MoveFromPosition(Action? callback = null);

    void SetMotionMeleeParameters(MeleeParameters? meleeParameters);

    MeleeParameters? GetMotionMeleeParameter();

    /// <summary>The way back of a melee attack.</summary>
    IEnumerator<Wait?> MoveFromTarget(float time);

    /// <summary>The run-in of a melee attack.</summary>
    IEnumerator<Wait?> MoveToTarget(float time);
}
