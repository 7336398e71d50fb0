/*
 * Sets out what a mob can be made to play and how long its moves last. Unlike a unit it has states
 * and can move to a position.
 */
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>Animates a mob; see <see cref="IUnitAnimator"/>.</summary>
public interface IMobAnimator
{
    /// <inheritdoc cref="IUnitAnimator.Ability"/>
    IEnumerator<Wait?> Ability(
        int mainTarget, string id, Action<string>? eventCallback, Action<string>? meleeEventCallback, RangeEventCallback? rangeEventCallback,
        Action? forceTurnOver, List<FrameAbility>? externalEvents);

    IEnumerator<Wait?> GettingHit(Action<string>? eventCallback);

    /// <inheritdoc cref="IUnitAnimator.Death"/>
    IEnumerator<Wait?> Death(Action<string>? eventCallback);

    IEnumerator<Wait?> MoveToPosition(Action<string>? eventCallback);

    /// <summary>
    /// Worth asking before Ability, which reports an id without a trigger.
    /// </summary>
    bool AbilityAnimationExist(string? id);

    void Action();

    /// <inheritdoc cref="IUnitAnimator.Refuse"/>
    void Refuse();

    /// <summary>
    /// State 0 is the normal one; in any other, Action plays nothing.
    /// </summary>
    void ChangeState(float id);

    float GetMoveToUnitTime(string id);

    float GetMoveFromUnitTime();

    float GetMoveToPositionTime();

    float GetAbilityDuration(string id);

    float GetDeathDuration();
}
