using Engine.Graphics;
using Harness;
using SDL;
using SkiaSharp;

namespace Bench.Groups;

/// <summary>The windows to which the hall leads.</summary>
internal sealed class WindowsGroup : IGroup
{
    private const double FirstGoal = 33, FrameGoal = 16.7, OpeningSeconds = 0.6;

    // A player looks at the hall, or at the window that leads to the next one, before clicking.
    private const double LookingSeconds = 3;

    // A hand needs at least this long between reaching a control and releasing the button on it.
    private const double AimingSeconds = 0.15;

    /// <summary>Ways from the hall; each click opens a window.</summary>
    private static readonly string[][] Tours = [["settings"], ["shop"], ["wishes"], ["awards"], ["daily"], ["travellers", "Vetta"], ["The Map", "temples"]];

    private static readonly string[] WaysBack = ["close", "back"];

    public string Name => "windows";

    public string Measures => "frames while a window of the hall opens, for the first time and again";

    /// <summary>Starts the real game off screen, painting into a window in software.</summary>
    public static (GameWindow Window, TestPlayer Player, FrameMeter Meter) Start()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        var window = new GameWindow("bench", new SKSizeI(1920, 1080), DrawWith.Processor);
        var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        window.Attach(player.Game.Loop);
        var meter = new FrameMeter(player.Game, window);
        meter.Skim(() => player.PointOf("set-out"));
        // The first frame that is painted scales the pictures; a player has seen it behind the loading window.
        meter.Paint(() => player.Wait(0.1));
        return (window, player, meter);
    }

    public void Run(Figures figures)
    {
        var (window, player, meter) = Start();
        using (window)
        using (player)
        {
            Measure(figures, player, meter);
        }
    }

    public static void Measure(Figures figures, TestPlayer player, FrameMeter meter)
    {
        figures.AtMost($"longest frame in the hall's first {LookingSeconds} s, while it prepares its windows", Longest(meter.Paint(() => player.Wait(LookingSeconds))).WholeMilliseconds, "ms", FrameGoal);
        List<(string Control, MeasuredFrame Longest)> first = [], again = [];
        foreach (var tour in Tours)
        {
            foreach (var openings in new[] { first, again })
            {
                openings.AddRange(tour.Select(control => (control, Open(player, meter, control))));
                meter.Skim(() => ReturnToHall(player));
            }
        }

        Report(figures, $"for the first time, after {LookingSeconds} s", first, FirstGoal);
        Report(figures, "again", again, FrameGoal);
    }

    public static void ReturnToHall(TestPlayer player) => player.WaitUntil(
        () =>
        {
            player.Wait(1);
            if (WaysBack.FirstOrDefault(player.CanClick) is { } control)
            {
                player.Click(control);
                return false;
            }

            return player.CanClick("set-out");
        },
        "the hall",
        seconds: 0.2);

    /// <summary>Aims at a control, clicks it and returns the longest frame until the window is open.</summary>
    public static MeasuredFrame Click(TestPlayer player, FrameMeter meter, string control) => Longest(meter.Paint(() =>
    {
        var point = player.PointOf(control);
        player.MoveTo(point);
        player.Wait(AimingSeconds);
        player.ClickAt(point);
        player.Wait(OpeningSeconds);
    }));

    private static void Report(Figures figures, string occasion, List<(string Control, MeasuredFrame Longest)> openings, double goal)
    {
        figures.AtMost($"longest frame when a window opens {occasion}", openings.Max(opening => opening.Longest.WholeMilliseconds), "ms", goal);
        figures.Note("  by control, whole (own work)", string.Join(", ", openings.Select(opening =>
            $"{opening.Control} {opening.Longest.WholeMilliseconds:0} ({opening.Longest.OwnMilliseconds:0})")));
    }

    private static MeasuredFrame Open(TestPlayer player, FrameMeter meter, string control)
    {
        meter.Record(() =>
        {
            player.PointOf(control);
            player.Wait(LookingSeconds);
        });
        return Click(player, meter, control);
    }

    private static MeasuredFrame Longest(List<MeasuredFrame> frames) => frames.MaxBy(frame => frame.WholeMilliseconds);
}
