using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Plays each move on for a few turns, many times, and makes the one that ends best on average.</summary>
public sealed class ThinkingFighter(Random random) : IFighter
{
    // Two or three turns of everybody.
    private const int Horizon = 12;

    // In a playout, units make one move in so many at random.
    private const int Whim = 8;

    // After each round only the better half of the moves is tried further.
    private static readonly int[] TriesOfRound = [8, 8, 8];

    private readonly Experience _experience = new();

    public Move Choose(ContentGame game, List<Move> moves)
    {
        var sums = moves.ToDictionary(move => move, _ => 0.0);
        var outlook = new Outlook(game.Field);
        foreach (var tries in TriesOfRound)
        {
            if (moves.Count == 1)
            {
                break;
            }

            for (var attempt = 0; attempt < tries; attempt++)
            {
                moves.ForEach(move => sums[move] += game.Sandbox.Try(game.Field, field => PlayOn(field, move, outlook)));
            }

            moves = [.. moves.OrderByDescending(move => sums[move]).Take((moves.Count + 1) / 2)];
        }

        return moves[0];
    }

    private double PlayOn(Battlefield field, Move first, Outlook outlook)
    {
        _experience.Play(field, first);
        for (var turn = 1; turn < Horizon && field.IsRunning; turn++)
        {
            if (field.IsFoesTurn)
            {
                field.PlayFoe();
                continue;
            }

            var moves = field.FindMoves(field.Acting);
            _experience.Play(field, random.Next(Whim) == 0 ? moves[random.Next(moves.Count)] : _experience.Choose(field, moves));
        }

        return outlook.Rate(field);
    }
}
