/*
 * Learns the average result of each ability against each kind of target and picks moves by it.
 * Play measures both sides before and after a move and updates the averages in _known; Choose
 * turns them into a worth for each move through Estimate. Gains are stored in units of the actor's
 * strength, so what one member learns can be scaled to another.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Simulation.Battles;
using TurnBasedLogic.Core.Collections;

namespace Simulation.Fighters;

/// <summary>Chooses sensible moves quickly, by what each ability has brought so far. It knows nothing of the content beforehand.</summary>
internal sealed class Experience
{
    // In blows, that is in units of the acting member's strength.
    private const double ManaWorth = 0.2;
    private const double FallWorth = 0.8;

    // Of the damage: wounded foes first.
    private const double Focus = 0.6;

    /// <summary>
    /// Gain and Mana are running averages over Count plays, per play of the ability.
    /// </summary>
    private readonly Dictionary<(int Ability, int TargetKind), (double Gain, double Mana, int Count)> _known = [];

    public Move Choose(Battlefield field, List<Move> moves)
    {
        if (moves.Count == 1)
        {
            return moves[0];
        }

        var strength = field.Battle.Allies[field.Acting].Strength!.Value;
        var (best, most) = (moves[0], double.MinValue);
        foreach (var move in moves)
        {
            var worth = Estimate(field, move, strength);
            if (worth > most)
            {
                (best, most) = (move, worth);
            }
        }

        return best;
    }

    /// <summary>Plays the move and remembers what it has brought.</summary>
    public void Play(Battlefield field, Move move)
    {
        if (move.Ability == null)
        {
            field.Play(move);
            return;
        }

        var battle = field.Battle;
        // Everything is read before the move, which can change the acting member, the wave and the
        // health.
        var (strength, wave) = (battle.Allies[field.Acting].Strength!.Value, battle.CurrentWave);
        var key = GetKey(field, move);
        var (team, foes, mana) = (Count(battle.Allies), Count(battle.Enemies), field.Mana);
        field.Play(move);
        // Health gained by allies plus health lost by foes. With strength 100, allies going from
        // 300 to 280 and foes from 500 to 380 give (-20 + 120) / 100 = 1. After a change of wave
        // the new foes are left out, so all the old foes' health counts as taken.
        var gain = (Count(battle.Allies) - team + foes - (battle.CurrentWave == wave ? Count(battle.Enemies) : 0)) / strength;
        var (oldGain, oldMana, count) = _known.GetValueOrDefault(key);

        // A blow that fells its target shows only a part of its strength.
        var isCut = move.TargetId != Move.NoTarget && gain < oldGain && field.GetHealth(move.TargetId) == 0;
        // A second result of 2 after a first of 1 gives 1 + (2 - 1) / 2 = 1.5. A cut blow keeps
        // the old average but still raises the count.
        var newGain = isCut ? oldGain : oldGain + ((gain - oldGain) / (count + 1));
        _known[key] = (newGain, oldMana + ((field.Mana - mana - oldMana) / (count + 1)), count + 1);
    }

    private double Estimate(Battlefield field, Move move, double strength)
    {
        if (!_known.TryGetValue(GetKey(field, move), out var known))
        {
            // An untried pair beats any known one, so everything is tried once before averages
            // decide.
            return double.MaxValue;
        }

        var (gain, mana) = (known.Gain * strength, known.Mana * ManaWorth * strength);
        if (field.Battle.Enemies.TryGetValue(move.TargetId, out var foe))
        {
            var left = foe.CurrentHp;
            // With strength 100, felling a foe that has 30 left is worth 30 + 80 = 110. A blow of
            // 40 on a foe at 50 of 200 is worth 40 * 1.45 = 58.
            return mana + (gain >= left ? left + (FallWorth * strength) : gain * (1 + (Focus * (1 - (left / foe.HpMax!.Value)))));
        }

        if (move.Ability!.Influence.Values.Contains(InfluenceType.Heal))
        {
            // Healing beyond the missing health is worth nothing.
            gain = Math.Min(gain, CountMissing(field, move.TargetId));
        }

        return mana + gain;
    }

    /// <summary>
    /// Foes with the same StaticId share one record; allies and moves without a target share kind
    /// 0.
    /// </summary>
    private static (int Ability, int TargetKind) GetKey(Battlefield field, Move move) =>
        (move.Ability!.Id, field.Battle.Enemies.TryGetValue(move.TargetId, out var foe) ? foe.StaticId : 0);

    private static double Count(ILogicDictionary<int, IMemberBattleData> members)
    {
        var health = 0.0;
        foreach (var (_, member) in members)
        {
            health += member.Status == UnitBattleStatus.Live ? member.CurrentHp : 0;
        }

        return health;
    }

    /// <summary>
    /// Without a target, the missing health of all living allies is summed.
    /// </summary>
    private static double CountMissing(Battlefield field, int target)
    {
        var missing = 0.0;
        foreach (var (id, ally) in field.Battle.Allies)
        {
            if (ally.Status == UnitBattleStatus.Live && (target == Move.NoTarget || target == id))
            {
                missing += ally.HpMax!.Value - ally.CurrentHp;
            }
        }

        return missing;
    }
}
