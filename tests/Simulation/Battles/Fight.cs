using RiziVuder.Data;
using Simulation.Fighters;

namespace Simulation.Battles;

/// <summary>Plays a battle to its end.</summary>
public sealed class Fight(ContentGame game, IFighter fighter)
{
    // Two healers can stall forever, so the player eventually gives up.
    private const int MaxTurns = 1000;

    private readonly Dictionary<int, (int Kind, int Turns)> _foes = [];
    private readonly Dictionary<int, int> _moves = [];

    /// <summary>All turns, of units and foes.</summary>
    public int Turns { get; private set; }

    /// <summary>Every foe that took part, with its id in the design data and the turns in which it acted.</summary>
    public IEnumerable<(int Kind, int Turns)> Foes => _foes.Values;

    /// <summary>How often the team used each ability, by its id.</summary>
    public IReadOnlyDictionary<int, int> Moves => _moves;

    /// <summary>The share of the team's health that was left at the end.</summary>
    public double HealthLeft { get; private set; }

    /// <summary>Returns whether the team won.</summary>
    public bool Play()
    {
        var field = game.Field;
        field.Start();
        for (; field.IsRunning && Turns < MaxTurns; Turns++)
        {
            CountFoes(field);
            if (field.IsFoesTurn)
            {
                field.PlayFoe();
            }
            else
            {
                var move = fighter.Choose(game, field.FindMoves(field.Acting));
                CountMove(move);
                field.Play(move);
            }
        }

        HealthLeft = field.Battle.Allies.Sum(ally => field.GetHealth(ally.Key)) / field.Battle.Allies.Sum(ally => ally.Value.HpMax!.Value);
        var isWon = field.Battle.Status == BattleStatus.Win;
        game.Send(commands => commands.FinishBattle());
        return isWon;
    }

    private void CountMove(Move move)
    {
        if (move.Ability is { } ability)
        {
            _moves[ability.Id] = _moves.GetValueOrDefault(ability.Id) + 1;
        }
    }

    private void CountFoes(Battlefield field)
    {
        foreach (var (id, foe) in field.Battle.Enemies)
        {
            _foes.TryAdd(id, (foe.StaticId, 0));
        }

        if (field.IsFoesTurn && !field.IsStunned)
        {
            var (kind, turns) = _foes[field.Acting];
            _foes[field.Acting] = (kind, turns + 1);
        }
    }
}
