using System.Globalization;
using Bench.Depth;
using RiziVuder.Data;

namespace Bench.Groups;

/// <summary>
/// Shows whether a traveller, a move or an upgrade is a must or useless: <c>worth [STAGE] [RUNS]</c>, with the stage's art id and the
/// number of runs that each player makes with any team, and without each move.
/// </summary>
internal sealed class WorthGroup : IGroup
{
    private const int Players = 16;
    private const int Runs = 2;
    private const string Stage = "lamplighters_stair";

    // For each of the runs without a move: an upgrade changes less.
    private const int UpgradeRuns = 80;

    public string Name => "worth";

    public string Measures => "what each traveller, move and upgrade is worth to a thinking player";

    public void Run(Figures figures)
    {
        string[] options = [.. Environment.GetCommandLineArgs().SkipWhile(argument => argument != Name).Skip(1)];
        if (options is ["player", var seed, var count, var place])
        {
            Workers.Answer(new TrialPlayer(ReadNumber(seed)).PlayTeams(ReadNumber(count), place));
            return;
        }

        if (options is ["upgrade", var index, var upgradeRuns, var upgradeStage])
        {
            var (endurance, upgrade) = (new Endurance(upgradeStage), Upgrade.All[ReadNumber(index)]);
            Workers.Answer(new UpgradeTrial(endurance.Measure(upgrade, ReadNumber(upgradeRuns)), endurance.FindPrice(upgrade)));
            return;
        }

        var runs = options.Where(option => option.All(char.IsAsciiDigit)).Select(ReadNumber).FirstOrDefault(Runs);
        var stage = options.FirstOrDefault(option => !option.All(char.IsAsciiDigit), Stage);
        var trials = Workers.Run<List<TeamTrial>>(Enumerable.Range(1, Players).Select(player => (string[])[Name, "player", $"{player}", $"{runs}", stage]))
            .SelectMany(list => list)
            .ToList();
        PrintTeams(figures, trials, stage, runs);
        PrintUpgrades(figures, stage, UpgradeRuns * runs);
    }

    private static int ReadNumber(string option) => int.Parse(option, CultureInfo.InvariantCulture);

    private static void PrintTeams(Figures figures, List<TeamTrial> trials, string stage, int runs)
    {
        // A team that has all moves counts for each of its members.
        var whole = trials.FindAll(trial => trial.Forbidden == null);
        figures.Note($"won runs of {stage} in %", $"{CountWon(whole)} with any team, equally grown; those without a move vary by chance by up to {100 / Math.Sqrt(Players * runs):0}");
        figures.Table(
        [
            ["", "with", .. Use.Moves.Select(move => $"uses {move.Name}"), .. Use.Moves.Skip(1).Select(move => $"without {move.Name}")],
            .. trials.SelectMany(trial => trial.Team).Distinct().Order(StringComparer.Ordinal).Select(traveller => (string[])
            [
                traveller,
                CountWon(whole.Where(trial => trial.Team.Contains(traveller))),
                .. Use.ListShares(whole.SelectMany(trial => trial.Moves), traveller),
                .. Use.Moves.Skip(1).Select(move => CountWon(trials.Where(trial => trial.Forbidden == new ForbiddenMove(traveller, move.Move)))),
            ]),
        ]);
    }

    private void PrintUpgrades(Figures figures, string stage, int runs)
    {
        var trials = Workers.Run<UpgradeTrial>(Upgrade.All.Select((_, index) => (string[])[Name, "upgrade", $"{index}", $"{runs}", stage]));
        figures.Note("one step for one traveller", $"how much stronger the foes of {stage} may be, in %, with the team that first arrives there");
        figures.Table(
        [
            ["", "gain", "by chance", "price"],
            .. Upgrade.All.Zip(trials).Skip(1).Select(row => (string[])
            [
                row.First.Name,
                FormatGain(row.Second.Strength - trials[0].Strength, row.First),
                FormatGain(Endurance.EstimateError(runs), row.First),
                string.Join(", ", row.Second.Price.Select(price => $"{price.Value:0} {price.Key}")),
            ]),
        ]);
    }

    private static string FormatGain(double gain, Upgrade upgrade) =>
        (100 * gain / (upgrade.Steps * HardCodeIds.TeamSlots)).ToString("0.0#", CultureInfo.InvariantCulture);

    private static string CountWon(IEnumerable<TeamTrial> trials) => $"{100 * trials.Average(trial => trial.IsWon ? 1 : 0):0}";
}
