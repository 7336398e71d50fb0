using Client.Battle;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>Holds a character's abilities in a battle and plays them.</summary>
public interface IAbilityModule
{
    int Count { get; }

    /// <summary>True from the start of an ability until it has ended and the character is back in its place.</summary>
    bool IsPlaying { get; }

    IAblilityBattleData? GetAbility(AbilityType abilityType);

    IAblilityBattleData? GetAbility(int id);

    IAblilityBattleData? GetAbility(string animationId);

    /// <summary>Plays the ability and executes its result frames at their times.</summary>
    /// <param name="additionalParams">Empty unless the ability is melee: then the world point to reach, and the sorting layer and order there.</param>
    IEnumerator<Wait?> UseAbility(
        IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams);
}
