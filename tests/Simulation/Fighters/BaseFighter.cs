using RiziVuder.Data;
using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Strikes the foe with the least health with the base attack, and never uses anything else.</summary>
public sealed class BaseFighter : IFighter
{
    public Move Choose(ContentGame game, List<Move> moves) => moves
        .Where(move => move.Ability?.Params!.Mode is null or AbilityType.BaseAttack)
        .MinBy(move => game.Field.GetHealth(move.TargetId));
}
