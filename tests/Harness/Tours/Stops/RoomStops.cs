using Client.Flow;
using Client.Framework.Windows;

namespace Harness.Tours;

/// <summary>Every room of every stage, as the team finds it on entering.</summary>
internal static class RoomStops
{
    [TourRoute]
    public static void All(Tour tour)
    {
        var game = tour.Start(new(NamedPlayer.Late)).Game;
        var design = game.Logic.Static.ExplorerStatic;
        foreach (var rooms in design.Rooms.Values.GroupBy(room => room.StageId))
        {
            game.EnterStage(rooms.Key);
            var walker = new StageWalker(tour.Player).WaitForStage();
            foreach (var room in rooms)
            {
                game.EnterRoom(room.Id);
                walker.Settle();

                // A stage without a map parks the reserve button outside the screen.
                tour.Stop($"{design.Stages[rooms.Key].OrvanId}-{room.OrvanId}", seconds: 0.5, allowed: "reserve is off screen");
            }

            game.Loop.Enter(() =>
            {
                game.Logic.Commands.CheatEndExplorer();
                game.Services.Resolve<ITransactionService>().Initialize(new LobbyInitalizer(needActivateImpact: false), _ => { });
            });
            game.WaitForLevel();
        }
    }
}
