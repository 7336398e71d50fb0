/*
 * Takes a beginner and a late player through the hall and makes a named stop at each dialog. Each
 * route starts its own player and stays in that one session, so a visit with wayOut: null leaves
 * its window open as the ground for the next step. The late route opens its dialogs by model type
 * and fills them through a callback.
 */
using Client.Screens.Meta;
using Client.Startup;
using RiziVuder.Data;

namespace Harness.Tours;

/// <summary>The hall and its dialogs.</summary>
internal static class HallStops
{
    [TourRoute]
    public static void Beginner(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Beginner));
        tour.Stop("beginner");
        tour.Visit("help", "help", wayOut: null);
        tour.Visit("help-building", "help-travellers", wayOut: null);
        player.ClickAt(player.ScreenSize / 10);
        tour.Leave("help-close");
        tour.Visit("first-steps", "first-steps/door", wayOut: "back");
        tour.Visit("locked-building", "awards/lock");
        tour.Visit("locked-tasks", "daily-lock");
        tour.Visit("settings", "settings");
        // Set between the two visits, so the same dialog is seen first without and then with a
        // support mail.
        player.Game.Services.Resolve<CommonSettings>().SupportMail = "post@game.test";
        tour.Visit("settings-with-support", "settings");
    }

    [TourRoute]
    public static void Late(Tour tour)
    {
        tour.Start(new(NamedPlayer.Late));
        tour.Stop("late");
        tour.Visit<NewLevelUserModel>("new-level", model => model.SetData(3));
        tour.Visit<NewLevelUserModel>("top-level", model => model.SetData(20));
        tour.Visit<UniversalDialogModel>("question", model => model.Init(HardCodeIds.PushRequestTitle, HardCodeIds.PushRequestDesc));
        tour.Visit<RateAppModel>("rating");
    }
}
