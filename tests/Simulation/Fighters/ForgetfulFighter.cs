using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Plays like another fighter, but never uses one ability.</summary>
public sealed class ForgetfulFighter(IFighter fighter, int abilityId) : IFighter
{
    public Move Choose(ContentGame game, List<Move> moves) => fighter.Choose(game, moves.FindAll(move => move.Ability?.Id != abilityId));
}
