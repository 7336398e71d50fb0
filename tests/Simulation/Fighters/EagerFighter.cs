using RiziVuder.Data;
using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>Reads what the abilities do and uses the strongest one that it can pay, on the weakest target, but doesn't plan ahead.</summary>
public sealed class EagerFighter : IFighter
{
    // Heals only when an ally needs it.
    private const double Wounded = 0.7;

    public Move Choose(ContentGame game, List<Move> moves) => Choose(game.Field, moves);

    public static Move Choose(Battlefield field, List<Move> moves)
    {
        var hasWounded = HasWounded(field);
        var (best, strength, health) = (moves[0], AbilityType.None, 0f);
        foreach (var move in moves)
        {
            if (move.Ability is not { } ability || (!hasWounded && ability.Influence.Values.Contains(InfluenceType.Heal)))
            {
                continue;
            }

            var (mode, left) = (ability.Params!.Mode, field.GetHealth(move.TargetId));
            if (mode > strength || (mode == strength && left < health))
            {
                (best, strength, health) = (move, mode, left);
            }
        }

        return best;
    }

    private static bool HasWounded(Battlefield field)
    {
        foreach (var (_, ally) in field.Battle.Allies)
        {
            if (ally.Status == UnitBattleStatus.Live && ally.CurrentHp < Wounded * ally.HpMax!.Value)
            {
                return true;
            }
        }

        return false;
    }
}
