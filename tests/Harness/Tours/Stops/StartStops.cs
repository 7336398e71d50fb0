/*
 * Covers the screens on the way into the game, the notices in the hall and the developer tools.
 * Routes that stop before the hall use Launch and wait for the screens themselves, while those
 * that begin in the hall use Start. After Launch, a route calls WaitForStart once it has clicked
 * past the last of these screens and needs the running game.
 */
using System.Text.Json.Nodes;
using Client.Screens.Meta;
using Client.Startup;
using Engine.Loop;

namespace Harness.Tours;

/// <summary>What can come before the hall, and the developer tools.</summary>
internal static class StartStops
{
    [TourRoute]
    public static void FirstStart(Tour tour)
    {
        var player = tour.Launch(new(NamedPlayer.New) { HasAcceptedTerms = false });
        player.WaitFor("loading_terms");
        tour.Stop("terms");
        player.Click("loading_accept");
        // The loading screen passes quickly, so the stop waits just 0.05 seconds after the click.
        tour.Stop("loading", seconds: 0.05);
        player.Game.WaitForStart();
        player.PointOf("talk");
        tour.Stop("first-talk", seconds: 5);
        tour.Visit<ErrorDialogModel>("error", model => model.SetError("Something broke"));
    }

    [TourRoute]
    public static void Updates(Tour tour)
    {
        // Each pair launches a game of its own. The design names 1.1.0 as the current version and
        // adds a build with that version, whose "strict" flag decides the outcome: false offers
        // loading_go_on, true leaves loading_quit.
        foreach (var (name, isRequired, button) in new[] { ("update-offered", false, "loading_go_on"), ("update-required", true, "loading_quit") })
        {
            var player = tour.Launch(new()
            {
                PrepareDesign = design =>
                {
                    design["settings"]!["android_client_version_current"] = "1.1.0";
                    design["builds"]!["2"] = new JsonObject { ["id"] = 2, ["version"] = "1.1.0", ["size"] = 120, ["strict"] = isRequired };
                },
            });
            player.PointOf(button);
            tour.Stop(name);
        }
    }

    [TourRoute]
    public static void Notices(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Beginner));
        var notices = player.Game.Services.Resolve<GamePlatform>().Notices;
        foreach (var label in (string[])["notice_restored", "notice_lost", "notice_retired", "notice_not_saving", "notice_saving_again", "notice_run_lost", "notice_run_again"])
        {
            // The same age of 12 days, 10 hours and 45 minutes goes with each label, so the stops
            // differ only in their text.
            notices.Add(label, age: new TimeSpan(days: 12, hours: 10, minutes: 45, seconds: 0));
            player.PointOf("notice");
            tour.Stop(label);
            player.Click("notice");
            // The old notice must be gone before the next one is added, since both answer to the
            // name "notice" and the look-up could find the wrong one.
            player.WaitUntilGone("notice");
        }
    }

    [TourRoute]
    public static void DeveloperTools(Tour tour)
    {
        var player = tour.Launch(new(NamedPlayer.Beginner) { IsDevelopment = true });
        player.PointOf("dev_login");
        tour.Stop("login");
        player.Click("dev_login");
        player.Game.WaitForStart();
        // Written after the start so that the overlay has a message to show at the next stop.
        player.Game.Loop.Enter(() => EngineLog.Warning("A warning on the overlay"));
        tour.Stop("debug-messages");
        player.Click("Читы");
        tour.Visit("cheats", "Мета");
    }
}
