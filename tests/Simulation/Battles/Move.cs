using RiziVuder.Logic.Static;

namespace Simulation.Battles;

/// <summary>What a unit does in its turn.</summary>
/// <param name="Ability">Null if the unit can only pass.</param>
/// <param name="TargetId">The chosen member, or <see cref="NoTarget"/>.</param>
public readonly record struct Move(IAbility? Ability, int TargetId)
{
    public const int NoTarget = -1;

    public static readonly Move Pass = new(null, NoTarget);
}
