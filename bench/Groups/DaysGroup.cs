using Simulation;

namespace Bench.Groups;

internal sealed class DaysGroup : IGroup
{
    private const int Players = 10;

    private static readonly int[] Days = [1, 2, 3, 5, 7, 10, 14, 21, 30, 45, 60, 100, 150, 200];

    public string Name => "days";

    public string Measures => $"how far {Players} simulated players come with the content's balance, on average";

    public void Run(Figures figures)
    {
        var design = DesignArchive.Read("en");
        var players = Enumerable.Range(1, Players).Select(seed => new Player(design, seed)).ToList();
        for (var day = 1; day <= Days[^1]; day++)
        {
            players.ForEach(player => player.PlayDay());
            if (!Days.Contains(day))
            {
                continue;
            }

            var parts = players.SelectMany(player => player.Measure()).GroupBy(part => part.What, part => part.Amount);
            figures.Note($"day {day}", string.Join(", ", parts.Select(part => $"{part.Key} {part.Sum() / (double)Players:0.#}")));
        }
    }
}
