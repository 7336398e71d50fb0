/*
 * Simulates players over many days and prints how their progress, victories, new travellers and
 * defeats spread over that time. Run hands each player to a worker, which is this program with
 * other arguments; there Play fills a Diary and Workers.Answer returns it. The parent then
 * combines the diaries into averages per day and, through GetDays, into the typical day of each
 * event.
 */
using System.Globalization;
using RiziVuder.Data;
using Simulation;
using Simulation.Fighters;

namespace Bench.Groups;

internal sealed class DaysGroup : IGroup
{
    private const int Players = 10;

    /// <summary>
    /// Must ascend: the last entry is also the number of days played, and the day after it stands
    /// for "not yet".
    /// </summary>
    private static readonly int[] Days = [1, 2, 3, 5, 7, 10, 14, 21, 30, 45, 60, 100, 150, 200];

    public string Name => "days";

    public string Measures => $"how far {Players} simulated players of {Arrival.MinutesPerDay:0} minutes a day come with the content's balance";

    public void Run(Figures figures)
    {
        // A worker has the arguments program, group, "player" and seed. Without the return it
        // would start workers itself.
        if (Environment.GetCommandLineArgs() is [_, _, "player", var seed])
        {
            Workers.Answer(Play(int.Parse(seed, CultureInfo.InvariantCulture)));
            return;
        }

        var diaries = Workers.Run<Diary>(Enumerable.Range(1, Players).Select(player => (string[])[Name, "player", $"{player}"]));
        foreach (var day in Days)
        {
            // Averages only over the players whose diaries have the part: if 4 of 10 have it, the
            // sum is divided by 4.
            var parts = diaries.SelectMany(diary => diary.Progress[day]).GroupBy(part => part.Key, part => part.Value);
            figures.Note($"day {day}", string.Join(", ", parts.Select(part => $"{part.Key} {part.Average():0.#}")));
        }

        PrintNews(figures, diaries);
        PrintDefeats(figures, diaries);
    }

    /// <summary>Prints each stage and traveller on the day on which the typical player wins or meets it.</summary>
    private static void PrintNews(Figures figures, List<Diary> diaries)
    {
        // Of ten sorted days this takes the sixth. If only five players got something, that is
        // already the substitute day 201, so it is listed there.
        var days = diaries.SelectMany(diary => diary.News.Keys).Distinct().ToLookup(name => GetDays(diaries, name)[Players / 2]);
        for (var day = 1; day <= days.Max(news => news.Key); day++)
        {
            figures.Note($"new on day {day}", days.Contains(day) ? string.Join(", ", days[day]) : "nothing");
        }
    }

    private static void PrintDefeats(Figures figures, List<Diary> diaries)
    {
        foreach (var stage in diaries.SelectMany(diary => diary.WorstLosses.Keys).Distinct())
        {
            // A player without a defeat on the stage counts as 0 and lowers the average.
            var losses = diaries.ConvertAll(diary => diary.WorstLosses.GetValueOrDefault(stage));
            figures.Note($"runs lost in a row on {stage}", $"{losses.Average():0.#} on average, {losses.Max()} at most");
        }

        // All players get the same design, so the first diary's last master serves for all. Day
        // 201 means that a player didn't win within the 200 days.
        var days = GetDays(diaries, diaries[0].LastMaster);
        figures.Note("the last master falls", $"on day {days[Players / 2]}, the first player's on day {days[0]}, the last one's on day {days[^1]}");
    }

    /// <summary>Returns the day on which each player first had it, the earliest first.</summary>
    private static List<int> GetDays(List<Diary> diaries, string name) =>
        [.. diaries.Select(diary => diary.News.GetValueOrDefault(name, Days[^1] + 1)).Order()];

    private static Diary Play(int seed)
    {
        var player = new Player(DesignArchive.Read("en"), seed, new PreviewFighter(new Random(seed)), Arrival.MinutesPerDay);
        var (explorer, units) = (player.Game.Rules.ExplorerAccessor, player.Game.Rules.UnitsAccessor);
        // Goes from each boss to its room and on to the stage, and takes the stage with the
        // highest chapter.
        var lastMaster = explorer.Objects.Values
            .Where(thing => thing.IconType == IconType.Boss)
            .Select(thing => explorer.Stages[explorer.Rooms[thing.RoomId].StageId])
            .MaxBy(stage => stage.PlotChapter)!;
        var diary = new Diary([], [], [], lastMaster.OrvanId!);
        for (var day = 1; day <= Days[^1]; day++)
        {
            player.PlayDay();
            // Looks through everything won or joined so far after each day; TryAdd keeps the first
            // day and ignores later ones. What a player has from the beginning therefore counts as
            // day 1.
            foreach (var stage in player.Stages.Where(stage => player.Game.Count("goal", stage.Id) > 0))
            {
                diary.News.TryAdd(stage.OrvanId!, day);
            }

            foreach (var unit in units.State.Units.Where(unit => unit.Level > 0))
            {
                diary.News.TryAdd(units.Units[unit.Id].OrvanId!, day);
            }

            if (Days.Contains(day))
            {
                diary.Progress[day] = player.Measure().ToDictionary(part => part.What, part => part.Amount);
            }
        }

        // Leaves out stages without a defeat, so PrintDefeats lists only those on which some
        // player lost.
        foreach (var (stage, losses) in player.WorstLosses.Where(stage => stage.Value > 0))
        {
            diary.WorstLosses[explorer.Stages[stage].OrvanId!] = losses;
        }

        return diary;
    }

    /// <param name="Progress">What the player had after some of the days.</param>
    /// <param name="News">The day on which each stage was won and each traveller joined, by art id.</param>
    /// <param name="WorstLosses">The most runs lost in a row, by the stage's art id.</param>
    /// <param name="LastMaster">The stage of the last master.</param>
    private sealed record Diary(Dictionary<int, Dictionary<string, long>> Progress, Dictionary<string, int> News, Dictionary<string, int> WorstLosses, string LastMaster);
}
