using RiziVuder.Data;
using RiziVuder.Logic.State;
using Simulation.Battles;
using TurnBasedLogic.Core.Collections;

namespace Simulation.Fighters;

/// <summary>Estimates how well a battle will end for the team.</summary>
internal sealed class Outlook
{
    // A living traveller counts for this much of a healthy one.
    private const double Alive = 0.25;

    // What health and mana are worth after a victory, compared with the victory.
    private const double HealthWorth = 0.6;
    private const double ManaWorth = 0.01;

    // How much stronger one mana makes the team's blows.
    private const double ManaStrength = 0.03;

    private readonly Dictionary<int, (double Health, double Strength)> _waves = [];

    public Outlook(Battlefield field)
    {
        foreach (var (number, wave) in field.Battle.StackMobs)
        {
            if (number > field.Battle.CurrentWave)
            {
                var foes = wave.MobData.Select(mob => field.CreateFoe(mob.Value.Id)).ToList();
                _waves[number] = (foes.Sum(foe => (double)foe.CurrentHp), foes.Sum(GetStrength));
            }
        }
    }

    /// <summary>Returns 0 for a lost battle and 1 to 2 for a won one; a running battle is rated by its chance.</summary>
    public double Rate(Battlefield field)
    {
        var battle = field.Battle;
        if (battle.Status == BattleStatus.Lose)
        {
            return 0;
        }

        var victory = 1 + (HealthWorth * GetShare(battle.Allies)) + (ManaWorth * field.Mana);
        if (battle.Status == BattleStatus.Win)
        {
            return victory;
        }

        var (health, strength) = Measure(battle.Allies);
        var (foesHealth, foesStrength) = Measure(battle.Enemies);
        foreach (var (number, wave) in _waves)
        {
            if (number > battle.CurrentWave)
            {
                // They strike only during a part of the rest of the battle.
                foesHealth += wave.Health;
                foesStrength += wave.Strength / 2;
            }
        }

        // How long each side lasts under the other's blows. Equal sides have a little less than an even chance.
        var ours = health / Math.Max(0.01, foesStrength);
        var theirs = foesHealth / Math.Max(0.01, strength * (1 + (ManaStrength * field.Mana)));
        return victory / (1 + Math.Exp(0.6 - (3 * Math.Log((ours + 1) / (theirs + 1)))));
    }

    /// <summary>Returns the health and the strength of a side's living members.</summary>
    private static (double Health, double Strength) Measure(ILogicDictionary<int, IMemberBattleData> members)
    {
        var (health, strength) = (0.0, 0.0);
        foreach (var (_, member) in members)
        {
            if (member.Status == UnitBattleStatus.Live)
            {
                health += member.CurrentHp;
                strength += GetStrength(member);
            }
        }

        return (health, strength);
    }

    /// <summary>Returns how much of the team is left: 1 if everybody is healthy.</summary>
    private static double GetShare(ILogicDictionary<int, IMemberBattleData> team)
    {
        var share = 0.0;
        foreach (var (_, ally) in team)
        {
            share += ally.Status == UnitBattleStatus.Live ? Alive + ((1 - Alive) * ally.CurrentHp / ally.HpMax!.Value) : 0;
        }

        return share / team.Count;
    }

    /// <summary>The strength per unit of time.</summary>
    private static double GetStrength(IMemberBattleData member) => member.Strength!.Value / member.Initiative!.Value;
}
