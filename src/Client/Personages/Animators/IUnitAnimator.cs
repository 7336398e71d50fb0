using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>Animates a team unit. Event callbacks receive the names of the clip's events; times are seconds of game time.</summary>
public interface IUnitAnimator
{
    void Motion(bool state, Action<string>? eventCallback);

    void Battle(bool state);

    void ExplorerAction();

    void BattleAction();

    void Action(string id);

    /// <summary>Shakes the head, interrupting any idle action.</summary>
    void Refuse();

    bool AbilityAnimationExist(string? id);

    /// <summary>Plays the ability and executes every frame of <paramref name="externalEvents"/>, even if the animation is cut short.</summary>
    IEnumerator<Wait?> Ability(
        int mainTarget, string id, Action<string>? eventCallback, Action<string>? meleeEventCallback, Action<string>? familiarEventCallback,
        RangeEventCallback? rangeEventCallback, Action? forceTurnOver, List<FrameAbility>? externalEvents);

    IEnumerator<Wait?> GettingHit(Action<string>? eventCallback);

    /// <summary>Ends when the death state is entered; the clip's events keep firing.</summary>
    IEnumerator<Wait?> Death(Action<string>? eventCallback);

    float GetAbilityMoveTime(string id);

    float GetAbilityDuration(string id);

    float GetDeathDuration();

    float GetMoveFromMobTime();
}
