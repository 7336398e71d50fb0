using Client.Flow;
using Client.Framework.Windows;

namespace Harness;

/// <summary>Takes a test from the hall straight into a stage, past the zone and the pier.</summary>
public static class StageShortcut
{
    /// <summary>Starts a run with the last team, even on a locked stage, and runs frames until the curtain has opened.</summary>
    /// <param name="roomId">Where the team starts, if not in the stage's first room.</param>
    public static void EnterStage(this OffscreenGame game, int stageId, int? roomId = null)
    {
        game.Loop.Enter(() =>
        {
            game.Logic.Commands.CheatStartExplorer(stageId);
            game.Services.Resolve<ITransactionService>().Initialize(new ExplorerInitalizer(roomId), _ => { });
        });
        game.WaitForLevel();
    }

    /// <summary>Runs frames until the hall or stage that is being entered stands and no loading window covers it.</summary>
    public static void WaitForLevel(this OffscreenGame game)
    {
        var transactions = game.Services.Resolve<ITransactionService>();
        var windows = game.Services.Resolve<IGuiService>().Logic;
        game.RunUntil(() => !transactions.IsInitialized && windows.CurrentLoading == null && !windows.IsBlocked, "the level to open", seconds: 60);
    }
}
