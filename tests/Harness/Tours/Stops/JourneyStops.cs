/*
 * Follows the way from the hall over the map and a zone to the pier or the quick run, with players
 * in different states. Spent tries and a told story are put in place through PrepareState before
 * the first click. From there the routes click on from window to window, which wayOut: null keeps
 * open. The download route also stops and restarts the game server.
 */
using RiziVuder.Data;

namespace Harness.Tours;

/// <summary>The way from the hall to a stage: map, zone, quick run and pier.</summary>
internal static class JourneyStops
{
    private const int Bell = 111;
    private const int Vetta = 1901;
    /// <summary>
    /// The key of a counter in the scorer state, whereas Bell is passed to StartExplorer and Vetta
    /// is looked up among the units.
    /// </summary>
    private const int PlotStage = 5026;

    [TourRoute]
    public static void Beginner(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Beginner) { DownloadsBundles = true });
        tour.Visit("map-harbour-closed", "map", wayOut: null);
        tour.Visit("zone-coming-soon", "harbour", wayOut: null);
        tour.Visit("zone-first-run", "to-story", wayOut: null);
        tour.Visit("quick-run-locked", "zone_quick");
        tour.Visit("zone-locked", "still_water", wayOut: null);
        tour.Visit("zone-finished", "gatehouse", wayOut: null);
        player.Click("to-story");
        tour.Visit("pier", "go", wayOut: null);
        tour.Visit("pier-card-picked", player.Game.Logic.Static.UnitsStatic.Units[Vetta].Title!, wayOut: null);
        tour.Visit("pier-reserve", "seat-1", wayOut: null);
        tour.Visit("pier-map", "whole-map", wayOut: null);
    }

    [TourRoute]
    public static void NoTries(Tour tour)
    {
        tour.Start(new(NamedPlayer.Beginner)
        {
            PrepareState = game =>
            {
                // Three runs are started and ended before the first visit, which uses up the tries
                // that the stop below shows as gone. Each start is paired with its end before the
                // next one.
                for (var run = 0; run < 3; run++)
                {
                    game.Send(commands => commands.StartExplorer(Bell));
                    game.Send(commands => commands.EndExplorer([], LogExplorerType.FinishInterface));
                }
            },
        });
        tour.Visit("zone-no-tries", "set_out", wayOut: null);
    }

    [TourRoute]
    public static void Download(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Midgame));
        tour.Stop("hall");
        tour.Visit("map", "map", wayOut: null);
        tour.Visit("download-offered", "harbour", wayOut: null);
        // The order matters: the server goes down and both log texts are announced as expected
        // before the click that makes the download fail.
        player.Game.StopServer();
        player.Game.Log.Expect("127.0.0.1");
        player.Game.Log.Expect("Failed to download");
        player.Click("download");
        player.WaitFor("loading_failed", seconds: 120);
        tour.Stop("download-failed");
        // The server has to be back before the second click. The wait of only 0.1 seconds aims the
        // stop at a download still under way.
        player.Game.StartServer();
        player.Click("download");
        tour.Stop("downloading", seconds: 0.1);
    }

    [TourRoute]
    public static void Late(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        player.Click("map");
        player.Click("harbour");
        player.ScrollTo("cold_kiln");
        tour.Visit("zone-all-stars", "cold_kiln", wayOut: null);
        tour.Visit("pier-ship", "go", wayOut: "back");
        tour.Visit("quick-run", "quick", wayOut: null);
        player.Click("runs/some");
        tour.Stop("quick-run-no-tries", seconds: 6);
    }

    [TourRoute]
    public static void AfterTheStory(Tour tour)
    {
        tour.Start(new(NamedPlayer.Late) { PrepareState = game => game.Rules.ScorersAccessor.State.Values[PlotStage] = 12 });
        tour.Visit("zone-story-told", "set_out", wayOut: null);
    }
}
