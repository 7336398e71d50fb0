using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using Client.Scenes;
using CoreGameplay;

namespace Harness;

/// <summary>Takes a test from the hall straight into a stage, past the zone and the pier.</summary>
public static class StageShortcut
{
    /// <summary>Starts a run with the last team, even on a locked stage, and runs frames until the curtain has opened.</summary>
    public static void EnterStage(this OffscreenGame game, int stageId)
    {
        game.Loop.Enter(() => game.Logic.Commands.CheatStartExplorer(stageId));
        game.EnterStartedRun();
    }

    /// <summary>Enters the stage of a run that a command has just started, and runs frames until the curtain has opened.</summary>
    public static void EnterStartedRun(this OffscreenGame game, int? roomId = null)
    {
        game.Loop.Enter(() => game.Services.Resolve<ITransactionService>().Initialize(new ExplorerInitalizer(roomId), _ => { }));
        game.WaitForLevel();
    }

    /// <summary>Puts the team at an entrance of another room of the open stage, and runs frames until the room is in view.</summary>
    public static void EnterRoom(this OffscreenGame game, int roomId)
    {
        var rooms = IIC.Get<IEnviromentControl>();
        game.RunUntil(() => !rooms.IsChangingRoom, "the room to appear");
        game.Loop.Enter(() =>
        {
            var explorer = IIC.Get<IExplorerData>();
            explorer.SetCurrentRoom(roomId);
            rooms.ChangeRoom(explorer.RoomData.CurrentRoom.OrvanId!, "", null, orientation: 1, isStart: true, isRestore: false, 0);
            IIC.Get<IUnitsControl>().UpdatePlace(rooms.CurrentRoom.PlacePoints.MinBy(point => point.Value)!.Id);
        });
        game.RunUntil(() => !rooms.IsChangingRoom, "the room to appear");
    }

    /// <summary>Runs frames until the hall or stage that is being entered stands and no loading window covers it.</summary>
    public static void WaitForLevel(this OffscreenGame game)
    {
        var transactions = game.Services.Resolve<ITransactionService>();
        var windows = game.Services.Resolve<IGuiService>().Logic;
        game.RunUntil(() => !transactions.IsInitialized && windows.CurrentLoading == null && !windows.IsBlocked, "the level to open", seconds: 60);
    }
}
