/*
 * Drives the real game through a test player and reports its start, windows, loading, memory,
 * walking and a master's battle. `PlayGroup.Run` first measures the start and the first click,
 * then keeps one window, player and meter for all the other steps. The order matters: the hub and
 * the runs end back at home, and the walk ends in the room where the battle begins. `FrameMeter`
 * wraps each stretch of play: the code uses the frames from `Paint` and `Record`, while `Skim`
 * covers the ways in between.
 */
using System.Diagnostics;
using Harness;

namespace Bench.Groups;

/// <summary>The real game, played by the test player from the save of a player's second day.</summary>
internal sealed class PlayGroup : IGroup
{
    private const int MasterStage = 114;
    private const string MasterRoom = "last_door", Master = "doorkeeper";
    private const int Runs = 20, FastestSpeed = 3;
    private const double FrameGoal = 16.7, SampleSeconds = 1.5;

    // The fifth run and the twentieth are on the same stage.
    private static readonly int[] RunStages = [101, 111, 112, 113, 101];

    public string Name => "play";

    public string Measures => "frames, windows, loading and memory of the real game, played by the test player";

    public void Run(Figures figures)
    {
        figures.AtMost("process start to a usable hall, median", StartGroup.Measure(NamedPlayer.Midgame).Ready, "s", 1.2);

        // Runs in a process of its own, because this one goes on to open many windows and the
        // first click has to come right after a start.
        FirstClickGroup.RunApart();
        var (window, player, meter) = WindowsGroup.Start();
        using (window)
        using (player)
        {
            WindowsGroup.Measure(figures, player, meter);
            MeasureWholeFrame(figures, "hall", meter.Paint(() => player.Wait(SampleSeconds)));
            MeasureHub(figures, player, meter);
            MeasureRuns(figures, player, meter);
            MeasureWalking(figures, player, meter);
            MeasureBattle(figures, player, meter);
        }
    }

    private static void MeasureHub(Figures figures, TestPlayer player, FrameMeter meter)
    {
        meter.Skim(() =>
        {
            player.Click("travellers");
            player.Click("Vetta");
            player.Wait(1);
        });
        MeasureWholeFrame(figures, "traveller's hub", meter.Paint(() => player.Wait(SampleSeconds)));
        meter.Skim(() => WindowsGroup.ReturnToHall(player));
    }

    private static void MeasureRuns(Figures figures, TestPlayer player, FrameMeter meter)
    {
        var loadingSeconds = new List<double>();
        var megabytes = new List<double>();
        for (var run = 0; run < Runs; run++)
        {
            // Goes through the five stages four times. Index 4 and the last index must fall on the
            // same entry for the memory comparison, so `Runs` has to stay a multiple of the
            // array's length.
            var stage = RunStages[run % RunStages.Length];
            var loading = Stopwatch.StartNew();
            meter.Record(() => player.Game.EnterStage(stage));
            // Time on the real clock, unlike the game time that ends the walk below.
            loadingSeconds.Add(loading.Elapsed.TotalSeconds);
            meter.Skim(() =>
            {
                // The walker calls `Fight` for a battle on its way, so each one begins with the
                // speed set by `StartBattle`.
                var walker = new StageWalker(player) { Fight = () => StartBattle(player).Fight() }.WaitForStage();
                walker.Finish();
                walker.GoHome();
                player.Game.WaitForLevel();
            });

            // The harness keeps the whole log, which the game does not.
            player.Game.Log.Clear();
            megabytes.Add(Environment.WorkingSet / 1e6);
        }

        // The curtain's frames run without waiting for the clock, so only their work is counted.
        figures.AtMost("loading a stage, longest", loadingSeconds.Max(), "s", 0.5);
        figures.AtMost("process memory after twenty runs", megabytes[^1], "MB", 500);
        // Compares run 20 with run 5 rather than run 1, so that what is loaded once during the
        // first round does not count as growth. From 400 to 416 MB gives 4 %.
        figures.AtMost("its growth from the fifth run", 100 * ((megabytes[^1] / megabytes[4]) - 1), "%", 5);
    }

    private static void MeasureWalking(Figures figures, TestPlayer player, FrameMeter meter)
    {
        var walker = new StageWalker(player);
        meter.Skim(() =>
        {
            player.Game.EnterStage(MasterStage);
            walker.WaitForStage();
            // Not on foot: the player might lose a fight on the way.
            player.Game.EnterRoom(player.Game.Logic.Static.ExplorerStatic.Rooms.Values.Single(room => room.OrvanId == MasterRoom).Id);
            walker.Settle();
        });
        // Taken after the skimmed way, in game time, so the sample covers 1.5 seconds of walking
        // however long the frames take.
        var end = player.Game.Loop.Time.Seconds + SampleSeconds;
        var frames = meter.Paint(() => walker.Hold(1, () => player.Game.Loop.Time.Seconds > end));
        MeasureWholeFrame(figures, "walking", frames);
        // A mean and not a median, so that a few frames with large allocations still show.
        figures.AtMost($"allocation per frame while walking, mean of {frames.Count}", frames.Average(frame => frame.AllocatedBytes) / 1024, "KB", 20);
    }

    // Continues in the master's room, where the walk has ended.
    private static void MeasureBattle(Figures figures, TestPlayer player, FrameMeter meter)
    {
        // Filled by the local `Fight`, which runs inside `Use`. They must not be read before that
        // call returns, and if no battle took place they stay empty and `Percentile` throws.
        List<MeasuredFrame> painted = [], recorded = [];
        new StageWalker(player) { Fight = Fight }.Use(Master);
        MeasureWholeFrame(figures, "battle", painted);
        // Own work is taken from painted and recorded frames together, which gives the high
        // percentile more values; the whole frame can come only from the painted ones.
        var own = painted.Concat(recorded).Select(frame => frame.OwnMilliseconds).ToList();
        figures.AtMost($"own work per frame in a master's battle at speed 3, median of {own.Count}", Percentile(own, 50), "ms", 2);
        figures.AtMost("own work per frame in a master's battle at speed 3, 99.9th percentile", Percentile(own, 99.9), "ms", 4);

        void Fight()
        {
            var fighter = new Fighter(player);
            meter.Record(() => StartBattle(player));
            // Paints only one turn and the 1.5 seconds after it; the rest of the battle is
            // recorded.
            painted = meter.Paint(() =>
            {
                fighter.TakeTurn();
                player.Wait(SampleSeconds);
            });
            recorded = meter.Record(fighter.Fight);
        }
    }

    /// <summary>Waits for the player's first turn and sets the fastest speed.</summary>
    private static Fighter StartBattle(TestPlayer player)
    {
        var fighter = new Fighter(player);
        // If no turn comes or the speed button cannot be clicked, the speed stays as it is and the
        // fighter is returned all the same.
        if (fighter.WaitForTurn() && player.CanClick("speed"))
        {
            fighter.SetSpeed(FastestSpeed);
        }

        return fighter;
    }

    private static void MeasureWholeFrame(Figures figures, string place, List<MeasuredFrame> frames) =>
        figures.AtMost($"whole frame in software, {place}, median", Percentile(frames.Select(frame => frame.WholeMilliseconds), 50), "ms", FrameGoal);

    /// <summary>
    /// Picks a value that occurred, without interpolating: of 300 values, 50 gives index 150 and
    /// 99.9 gives index 299, the longest. The list must not be empty and `percent` must stay below
    /// 100, or the index lies outside it.
    /// </summary>
    private static double Percentile(IEnumerable<double> values, double percent)
    {
        var sorted = values.Order().ToList();
        return sorted[(int)(sorted.Count * percent / 100)];
    }
}
