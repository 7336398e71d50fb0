using Engine.Loop;
using Engine.Objects;

namespace Client.Personages;

/// <summary>A character's battle behaviour other than abilities: idling, hit reactions, death and leaving.</summary>
public interface IBattleModule
{
    Transform? AttackPoint { get; }

    Transform? GettingHitPoint { get; }

    /// <summary>Ends when the character is idle, or after 3 seconds.</summary>
    IEnumerator<Wait?> WaitForAllActionCompleted();

    void UpdateBattleTurn();

    /// <summary>Sets or clears the busy flag.</summary>
    void ActiveAction(bool state);

    /// <summary>Arms or cancels the timer of the idle action.</summary>
    void DowntimeAction(bool cancel);

    void GettingHit();

    /// <summary>Shakes the head, because the player has pressed a character that can't be chosen.</summary>
    void Refuse();

    void Death();

    /// <summary>Takes the character out of the battle.</summary>
    void Exit(bool force);
}
