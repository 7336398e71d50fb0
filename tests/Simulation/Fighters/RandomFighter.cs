using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Takes any ability, then any target, like somebody who taps at random.</summary>
public sealed class RandomFighter(Random random) : IFighter
{
    public Move Choose(ContentGame game, List<Move> moves) => Choose(moves, random);

    public static Move Choose(List<Move> moves, Random random)
    {
        var ability = random.GetItems(moves.Select(move => move.Ability).Distinct().ToArray(), 1)[0];
        return random.GetItems(moves.Where(move => move.Ability == ability).ToArray(), 1)[0];
    }
}
