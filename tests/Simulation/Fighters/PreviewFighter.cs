using RiziVuder.Data;
using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Makes the move for which the game's preview shows the most health taken or given, or one that looks as good.</summary>
public sealed class PreviewFighter(Random random) : IFighter
{
    // People don't compare to the point. A player who does repeats the same battle, so that one point of a foe's health decides all runs.
    private const double Blur = 0.05;

    // Of equal moves the cheaper one.
    public Move Choose(ContentGame game, List<Move> moves) => moves.Count == 1
        ? moves[0]
        : moves.OrderBy(move => move.Ability!.Params!.Mode).MaxBy(move => Preview(game, move) * (1 + (Blur * (random.NextDouble() - 0.5))));

    private static float Preview(ContentGame game, Move move)
    {
        var battle = game.Field.Battle;
        int[] shown = move.Ability!.Activation!.Target switch
        {
            TargetActivationType.Ally or TargetActivationType.Enemy => [move.TargetId],
            TargetActivationType.AllAllies => [.. battle.Allies.Select(ally => ally.Key)],
            TargetActivationType.AllEnemies => [.. battle.Enemies.Select(foe => foe.Key)],
            _ => [],
        };
        var before = Array.ConvertAll(shown, game.Field.GetHealth);
        return game.Sandbox.Preview(game.Field, field =>
        {
            field.Play(move);
            return shown.Zip(before, (id, health) => Math.Abs(field.GetHealth(id) - health)).Sum();
        });
    }
}
