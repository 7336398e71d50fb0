using Client.Screens.Meta;
using RiziVuder.Data;

namespace Harness.Tours;

/// <summary>The hall, its dialogs, and the way to a stage.</summary>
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
        tour.Visit("settings", "settings");
        tour.Visit("locked-building", "shop/lock");
        tour.Visit("locked-tasks", "daily-lock");
        tour.Visit("zone", "set_out", wayOut: null);
        tour.Visit("quick-run-locked", "zone_quick");
        tour.Visit("pier-first", "go", wayOut: null);
    }

    [TourRoute]
    public static void Midgame(Tour tour)
    {
        tour.Start(new(NamedPlayer.Midgame));
        tour.Stop("midgame");
        tour.Visit("map", "map", wayOut: null);
        tour.Visit("download", "harbour", wayOut: null);
    }

    [TourRoute]
    public static void Late(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        tour.Stop("late");
        tour.Visit<NewLevelUserModel>("new-level", model => model.SetData(3));
        tour.Visit<RateAppModel>("rating");
        tour.Visit<UniversalDialogModel>("question", model => model.Init(HardCodeIds.PushRequestTitle, HardCodeIds.PushRequestDesc));
        tour.Visit<AutowinModel>("quick-run", model => model.Init(111));
        player.Click("map");
        tour.Visit("harbour", "harbour", wayOut: null);
        player.ScrollTo("cold_kiln");
        player.Click("cold_kiln");
        tour.Visit("pier-ship", "go", wayOut: null);
    }
}
