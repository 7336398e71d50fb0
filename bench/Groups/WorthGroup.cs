using System.Globalization;
using Bench.Depth;

namespace Bench.Groups;

/// <summary>
/// Shows whether a traveller or a move is a must or useless: <c>worth [STAGE] [RUNS]</c>, with the stage's art id and the number of runs
/// that each player makes with any team, and without each move.
/// </summary>
internal sealed class WorthGroup : IGroup
{
    private const int Players = 16;
    private const int Runs = 2;
    private const string Stage = "lamplighters_stair";

    public string Name => "worth";

    public string Measures => "what each traveller and move is worth to a thinking player, in teams that are equally grown";

    public void Run(Figures figures)
    {
        string[] options = [.. Environment.GetCommandLineArgs().SkipWhile(argument => argument != Name).Skip(1)];
        if (options is ["player", var seed, var count, var place])
        {
            Workers.Answer(new TrialPlayer(ReadNumber(seed)).PlayTeams(ReadNumber(count), place));
            return;
        }

        var runs = options.Where(option => option.All(char.IsAsciiDigit)).Select(ReadNumber).FirstOrDefault(Runs);
        var stage = options.FirstOrDefault(option => !option.All(char.IsAsciiDigit), Stage);
        var trials = Workers.Run<List<TeamTrial>>(Enumerable.Range(1, Players).Select(player => (string[])[Name, "player", $"{player}", $"{runs}", stage]))
            .SelectMany(list => list)
            .ToList();
        Print(figures, trials, stage, runs);
    }

    private static int ReadNumber(string option) => int.Parse(option, CultureInfo.InvariantCulture);

    private static void Print(Figures figures, List<TeamTrial> trials, string stage, int runs)
    {
        // A team that has all moves counts for each of its members.
        var whole = trials.FindAll(trial => trial.Forbidden == null);
        figures.Note($"won runs of {stage} in %", $"{CountWon(whole)} with any team; those without a move vary by chance by up to {100 / Math.Sqrt(Players * runs):0}");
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

    private static string CountWon(IEnumerable<TeamTrial> trials) => $"{100 * trials.Average(trial => trial.IsWon ? 1 : 0):0}";
}
