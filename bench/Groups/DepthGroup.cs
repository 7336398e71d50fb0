/*
 * Plays simulated runs with several ways to fight and prints how often each wins, how long foes
 * last, which moves are used and where runs end. The same `Run` serves two roles: called normally,
 * it starts one worker for each player, and a worker finds `player` among its options, plays its
 * share and hands the trials back through `Workers.Answer`. The parent joins these lists into one,
 * and the four print methods only group and average it. Fighter and stage names are plain strings
 * that must agree with those in the trials.
 */
using System.Globalization;
using Bench.Depth;
using Simulation;

namespace Bench.Groups;

/// <summary>
/// Compares four ways to fight, from tapping at random to thinking ahead: <c>depth [STAGE] [RUNS]</c>, with the stage's art id and the
/// number of runs for each player, stage and way.
/// </summary>
internal sealed class DepthGroup : IGroup
{
    /// <summary>
    /// Player numbers run from 1 to this and serve as seeds of `TrialPlayer`, so raising it adds
    /// new players and keeps the earlier ones.
    /// </summary>
    private const int Players = 16;
    private const int Runs = 8;

    // In points: less than this is not counted as missed.
    private const int Tolerance = 10;

    private const int GoalTurns = 2;

    // Two full counts to three.
    private const int GoalTurnsOfMasters = 6;

    // The one foe that needs no turns of its own.
    private const string Commoner = "sootling";

    /// <summary>
    /// Foes held to `GoalTurnsOfMasters`; a name that is neither here nor `Commoner` is held to
    /// `GoalTurns`.
    /// </summary>
    private static readonly string[] Masters = ["doorkeeper", "snuffer"];

    /// <summary>Won runs in percent, in the order of <see cref="TrialPlayer.Fighters"/>.</summary>
    private static readonly Dictionary<string, int[]> Goals = new()
    {
        ["landing"] = [100, 100, 100, 100],
        ["gatehouse"] = [100, 100, 100, 100],
        ["bell"] = [85, 80, 100, 100],
        ["still_water"] = [65, 60, 95, 100],
        ["paper_wind"] = [45, 40, 90, 100],
        ["threshold"] = [15, 15, 75, 95],
        ["sorting_hall"] = [35, 30, 85, 98],
        ["tethered_docks"] = [25, 20, 80, 95],
        ["cold_kiln"] = [20, 10, 70, 95],
        ["lamplighters_stair"] = [0, 0, 60, 95],
    };

    public string Name => "depth";

    public string Measures => "how much thinking helps in battles; 'depth cold_kiln 20' plays one stage, 20 times for each player and way";

    public void Run(Figures figures)
    {
        // Takes only what follows the group's own name on the command line: `depth cold_kiln 20`
        // leaves `cold_kiln` and `20`. A worker reads its options here too, which is why its
        // arguments below start with `Name`.
        string[] options = [.. Environment.GetCommandLineArgs().SkipWhile(argument => argument != Name).Skip(1)];
        // The order is fixed for a worker: `player 3 20 cold_kiln` means seed 3, 20 runs and that
        // stage. Without a stage, the option at index 3 is missing and `Play` gets null.
        if (options is ["player", var seed, var count, ..])
        {
            Workers.Answer(new TrialPlayer(ReadNumber(seed)).Play(ReadNumber(count), options.ElementAtOrDefault(3)));
            return;
        }

        // Number and stage are told apart by their digits, so they may come in either order. The
        // first number wins, and without one `Runs` applies.
        var runs = options.Where(IsNumber).Select(ReadNumber).FirstOrDefault(Runs);
        var stage = options.Where(option => !IsNumber(option));
        var trials = Workers.Run<List<Trial>>(Enumerable.Range(1, Players).Select(player => (string[])[Name, "player", $"{player}", $"{runs}", .. stage]))
            .SelectMany(list => list)
            .ToList();
        // Must come before the printing, which would otherwise show empty tables without saying
        // why.
        if (trials.Count == 0)
        {
            figures.Note("no player reaches the stage", string.Join(' ', stage));
            return;
        }

        PrintVictories(figures, trials, runs);
        PrintFoes(figures, trials);
        PrintMoves(figures, trials);
        PrintDefeats(figures, trials);
    }

    private static bool IsNumber(string option) => option.All(char.IsAsciiDigit);

    private static int ReadNumber(string option) => int.Parse(option, CultureInfo.InvariantCulture);

    private static void PrintVictories(Figures figures, List<Trial> trials, int runs)
    {
        // Twice the standard deviation at 50 %, where it is largest.
        var chance = 100 / Math.Sqrt(Players * runs);
        // With 16 players and 8 runs there are 128 runs for each way and stage, and 100 / √128
        // gives about 9 points.
        figures.Note(
            "won runs in %",
            $"with the team of a player of {Arrival.MinutesPerDay:0} minutes a day on first arriving there; in brackets the goal, * if missed by more than {Tolerance}; "
            + string.Create(CultureInfo.InvariantCulture, $"{Players} players, {runs} runs each, so chance moves a figure by up to {chance:0}"));
        figures.Table(
        [
            ["", .. TrialPlayer.Fighters.Keys],
            .. trials.GroupBy(trial => trial.Stage).Select(stage => (string[])
            [
                stage.Key,
                .. TrialPlayer.Fighters.Keys.Select((fighter, column) =>
                {
                    // A run counts as won when `LostIn` is null. `Average` throws on an empty
                    // sequence, so each stage in the trials needs at least one trial of each
                    // fighter.
                    var won = 100 * stage.Where(trial => trial.Fighter == fighter).Average(trial => trial.LostIn == null ? 1 : 0);
                    // The column is the fighter's place among the keys, so a row of `Goals` needs
                    // a number for each of them, in that order. The distance counts in both
                    // directions: with a goal of 85, both 72 and 98 get a star. A stage without
                    // goals shows its bare figure.
                    return Goals.TryGetValue(stage.Key, out var goals) ? Rate($"{won:0}", goals[column], Math.Abs(won - goals[column]) > Tolerance) : $"{won:0} ";
                }),
            ]),
        ]);
    }

    private static void PrintFoes(Figures figures, List<Trial> trials)
    {
        // Compared with `Trial.Fighter` as text: a name that matches no trial gives dashes instead
        // of an error.
        string[] fighters = ["preview", "thinks"];
        figures.Note("turns of a foe before it falls", "in won fights; in brackets the goal for all but sootlings, * if missed; 'early' is how often a foe fell before it, in %");
        figures.Table(
        [
            ["", .. fighters.SelectMany(fighter => (string[])[fighter, "early"])],
            .. trials.SelectMany(trial => trial.Foes).Select(foe => foe.Foe).Distinct().Order(StringComparer.Ordinal)
                .Select(foe => (string[])[foe, .. fighters.SelectMany(fighter => RateTurns(foe, trials.Where(trial => trial.Fighter == fighter)))]),
        ]);
    }

    /// <summary>Returns the average turns of a foe, and how often it got fewer than the goal.</summary>
    private static string[] RateTurns(string name, IEnumerable<Trial> trials)
    {
        var turns = trials.SelectMany(trial => trial.Foes).Where(foe => foe.Foe == name).Select(foe => foe.Turns).ToList();
        if (turns.Count == 0)
        {
            // Two cells, like the other result below, because the header gives each fighter two
            // columns.
            return ["- ", "- "];
        }

        // Rounded before the comparison, so that the star agrees with the printed figure: 1.96
        // shows as 2.0 and meets a goal of 2.
        var average = Math.Round(turns.Average(), 1);
        var text = string.Create(CultureInfo.InvariantCulture, $"{average:0.0}");
        var goal = Masters.Contains(name) ? GoalTurnsOfMasters : GoalTurns;
        // The average can meet the goal while single foes miss it: turns of 1, 2 and 3 average
        // 2.0, which gets no star, yet 33 % fell early.
        return name == Commoner ? [text + " ", "- "] : [Rate(text, goal, average < goal), $"{100.0 * turns.Count(count => count < goal) / turns.Count:0} "];
    }

    private static void PrintMoves(Figures figures, List<Trial> trials)
    {
        var uses = trials.Where(trial => trial.Fighter == "thinks").SelectMany(trial => trial.Moves).ToList();
        figures.Note("moves of the player who thinks ahead", "in % of the traveller's turns; 'worth' shows teams of all travellers");
        // The header follows `Use.Moves`, so `Use.ListShares` has to return its cells in that same
        // order.
        figures.Table(
        [
            ["", .. Use.Moves.Select(move => move.Name)],
            .. uses.Select(use => use.Traveller).Distinct().Order(StringComparer.Ordinal).Select(traveller => (string[])[traveller, .. Use.ListShares(uses, traveller)]),
        ]);
    }

    private static void PrintDefeats(Figures figures, List<Trial> trials)
    {
        figures.Note("where lost runs end", "the room of the fight, in % of the lost runs");
        foreach (var stage in trials.GroupBy(trial => trial.Stage))
        {
            foreach (var lost in stage.Where(trial => trial.LostIn != null).GroupBy(trial => trial.Fighter))
            {
                // The shares are of this fighter's lost runs on this stage, not of all its runs.
                // The filter above leaves only groups with a lost run, so the divisor is at least
                // 1.
                var rooms = lost.GroupBy(trial => trial.LostIn).OrderByDescending(room => room.Count()).Select(room => $"{room.Key} {100.0 * room.Count() / lost.Count():0}");
                figures.Note($"  {stage.Key}, {lost.Key}", string.Join(", ", rooms));
            }
        }
    }

    /// <summary>
    /// Ends in a star or a space, so that figures with and without a star have equally long endings
    /// and line up.
    /// </summary>
    private static string Rate(string value, int goal, bool isMissed) => $"{value} ({goal}){(isMissed ? "*" : " ")}";
}
