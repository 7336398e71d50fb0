using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Takes any ability, then any target, like somebody who taps at random.</summary>
public sealed class RandomFighter(Random random) : IFighter
{
    public Move Choose(ContentGame game, List<Move> moves) => Choose(moves, random);

    public static Move Choose(List<Move> moves, Random random)
    {
        // The moves of an ability follow one another.
        var starts = Enumerable.Range(0, moves.Count).Where(index => index == 0 || moves[index].Ability != moves[index - 1].Ability).Append(moves.Count).ToList();
        var ability = random.Next(starts.Count - 1);
        return moves[random.Next(starts[ability], starts[ability + 1])];
    }
}
