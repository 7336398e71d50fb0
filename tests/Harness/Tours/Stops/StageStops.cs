/*
 * Plays one run from the curtain to the result, and a second one that ends in defeat. StageWalker
 * moves the team and Fighter handles the battle, while the tour stops at windows in between. Each
 * window has to be closed before the walker or the fighter goes on, which Visit does through its
 * way out and VisitPopup by a click at the edge.
 */
using System.Numerics;
using Client.Explorer;
using Client.Screens.Explorer;

namespace Harness.Tours;

/// <summary>A run: the HUD, its panels, a battle and the windows at the end.</summary>
internal static class StageStops
{
    private const int PaperWind = 113, LamplightersStair = 124;

    [TourRoute]
    public static void Run(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        tour.Visit<Client.Screens.Meta.LoadingExploreModel>("curtain");
        player.Game.EnterStage(PaperWind);
        var walker = new StageWalker(player).WaitForStage();
        tour.Stop("walking");
        tour.Visit("map", "minimap", wayOut: "exit");
        tour.Visit("reserve", "reserve", wayOut: "exit");
        tour.Visit("leave", "exit", wayOut: "stay");
        VisitPopup(tour, "room", () => player.Click("info"));
        VisitPopup(tour, "bag", () => player.Click("bag"));
        VisitPanel(tour, "traveller", memberIndex: 0);
        tour.Visit<ExplorerEndModel>("no-energy", model => model.Init(LeaveCode.NullStamina, PaperWind));

        // Walking ends as soon as a battle begins. The fighter then waits first for the battle and
        // then for a turn, so the stops below show a battle that is ready for input.
        walker.Hold(1, until: () => Fighter.IsInBattle);
        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        fighter.WaitForTurn();
        tour.Stop("battle");
        VisitPopup(tour, "battle-goal", () => player.Click("info"));
        VisitPopup(tour, "battle-ability", () => player.Click("unit"));
        VisitPanel(tour, "battle-traveller", memberIndex: 1);
        // The index ^1 is the last member of the battle, here a foe, while index 1 above is the
        // second member from the front.
        VisitPanel(tour, "battle-foe", memberIndex: ^1);
        tour.Visit<BattleEndModel>("battle-leave", model => model.Init(2));
        fighter.Fight();
        walker.Settle();

        walker.Tap("mill");
        tour.Stop("choices");
        tour.Leave();
        walker.Finish();
        tour.Stop("complete", seconds: 3);
        player.Click("home");
        tour.Stop("result", seconds: 3);
    }

    [TourRoute]
    public static void Defeat(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Beginner) { DownloadsBundles = true });
        player.Game.EnterStage(LamplightersStair);
        new StageWalker(player).WaitForStage().Finish();
        player.WaitFor("deadTitle");
        tour.Stop("defeat", seconds: 3);
        player.Click("home");
        tour.Stop("empty-bag");
    }

    /// <summary>
    /// A panel opens on a long press, not on a click, so the member is held for 0.8 seconds at its
    /// place on the screen. The list must hold the given index at that moment.
    /// </summary>
    private static void VisitPanel(Tour tour, string name, Index memberIndex) =>
        VisitPopup(tour, name, () => tour.Player.HoldAt(tour.Player.PointOf(Fighter.Members[memberIndex].Object), seconds: 0.8));

    // Any click beside a popup closes it.
    private static void VisitPopup(Tour tour, string name, Action open)
    {
        open();
        tour.Stop(name);
        // The point is half the width and a hundredth of the height: on a screen of 1000 by 500 it
        // is (500, 5). A popup that reached there would stay open.
        tour.Player.ClickAt(tour.Player.ScreenSize * new Vector2(0.5f, 0.01f));
        tour.Player.Wait(0.3);
    }
}
