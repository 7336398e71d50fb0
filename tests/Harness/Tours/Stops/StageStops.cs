using Client.Screens.Explorer;

namespace Harness.Tours;

/// <summary>A run: the HUD, its panels, a battle and the windows at the end.</summary>
internal static class StageStops
{
    private const int PaperWind = 113;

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

        walker.Hold(1, until: () => Fighter.IsInBattle);
        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        fighter.WaitForTurn();
        tour.Stop("battle");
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
}
