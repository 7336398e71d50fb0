using Engine.Loop;

namespace Client.Personages;

/// <summary>Animates a familiar's full form.</summary>
public interface IFamiliarAnimator
{
    /// <summary>Ends when the ability's state is entered; the clip's events keep firing.</summary>
    IEnumerator<Wait?> Ability(string id, Action<string>? eventCallback, Action<string>? meleeEventCallback);

    float GetAbilityMoveTime(string id);

    float GetMoveFromMobTime();
}

/// <summary>Animates a familiar's small form.</summary>
public interface IMiniFamiliarAnimator
{
    void Motion(bool state, Action<string>? eventCallback);

    IEnumerator<Wait?> Action(Action<string>? eventCallback);
}
