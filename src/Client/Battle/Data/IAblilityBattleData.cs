using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <summary>An ability of a battle member.</summary>
public interface IAblilityBattleData
{
    IAbility Ability { get; }

    /// <summary>The lines of the description whose condition holds for the owner now.</summary>
    List<IAbilityAction> Actions { get; }

    int Id { get; }

    AbilityType Mode { get; }

    string? AnimationId { get; }

    TargetActivationType Target { get; }

    IReadOnlyList<InfluenceType> Influence { get; }
}
