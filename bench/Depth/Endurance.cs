using System.Text;
using System.Text.Json.Nodes;
using RiziVuder.Data;
using Simulation;
using Simulation.Fighters;

namespace Bench.Depth;

/// <summary>
/// Measures how strong a stage's foes may be for a thinking player on first arriving there to win every second run. With the usual foes
/// nearly all runs end alike, and a small upgrade wouldn't show.
/// </summary>
internal sealed class Endurance
{
    private const int Players = 6;

    // The foes' strength changes by this part after each run, up after a victory and down after a defeat.
    private const double Change = 0.05;

    // Close to that point, foes that are 1 % stronger win 4 % more of the runs.
    private const double Steepness = 4;

    private readonly byte[] _design = DesignArchive.Read("en");
    private readonly JsonNode _changedDesign;
    private readonly JsonNode _danger;
    private readonly JsonNode _usualDanger;
    private readonly List<Arrival> _arrivals;

    public Endurance(string stage)
    {
        _changedDesign = JsonNode.Parse(_design)!;
        _danger = _changedDesign["consts"]!.AsObject().Select(formula => formula.Value!).First(formula => (string?)formula["title"] == "danger");
        _usualDanger = _danger["value"]!.DeepClone();
        _arrivals = [.. Enumerable.Range(1, Players).Select(seed => Arrival.Grow(_design, seed, stage).First(arrival => arrival.Stage.OrvanId == stage))];
    }

    /// <summary>Returns twice the standard deviation of a difference between two measurements.</summary>
    public static double EstimateError(int runs) => Math.Sqrt(2.0 / runs) / Steepness;

    /// <summary>Returns the natural logarithm of the foes' strength, as a multiple of the stage's own.</summary>
    public double Measure(Upgrade upgrade, int runs)
    {
        var (strength, sum) = (0.0, 0.0);

        // The first runs only find the point.
        for (var run = -Players; run < runs; run++)
        {
            sum += run < 0 ? 0 : strength;
            strength += IsWon(_arrivals[(run + Players) % Players], upgrade, strength, run) ? Change : -Change;
        }

        return sum / runs;
    }

    /// <summary>Returns what the next step costs a member of the team on average, by the money's art id.</summary>
    public Dictionary<string, double> FindPrice(Upgrade upgrade)
    {
        var prices = new List<(string Money, int Amount)>();
        foreach (var arrival in _arrivals)
        {
            var game = new ContentGame(_design, 0, arrival.State);
            game.ChangeTeam(unit => prices.AddRange(upgrade.FindPrices(game, unit)
                .Select(price => (game.Rules.ScorersAccessor.Static.Moneys[price.MoneyType].IconId!, game.Calculate(price.Value)))));
        }

        return prices.GroupBy(price => price.Money).ToDictionary(price => price.Key, price => price.Sum(part => part.Amount) / (double)(Players * HardCodeIds.TeamSlots));
    }

    private bool IsWon(Arrival arrival, Upgrade upgrade, double strength, int seed)
    {
        _danger["value"] = Multiply(_usualDanger, Math.Exp(strength));
        var game = new ContentGame(Encoding.UTF8.GetBytes(_changedDesign.ToJsonString()), seed, arrival.State);
        game.ChangeTeam(unit =>
        {
            // So that a piece is new to everybody.
            unit.Equipment.Clear();
            upgrade.Add(unit);
        });
        return new Walk(game, arrival.Stage.Id, isCurious: false, new ThinkingFighter(new Random(seed))).Play();
    }

    private static JsonObject Multiply(JsonNode formula, double factor) => new()
    {
        ["template_id"] = (int)FormulaType.FormulaMult,
        ["mult"] = new JsonObject
        {
            ["0"] = formula.DeepClone(),
            ["1"] = new JsonObject { ["template_id"] = (int)FormulaType.FormulaFloat, ["value"] = factor },
        },
    };
}
