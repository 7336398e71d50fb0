/*
 * Changes stamina, stars or the battle by command, or brings a run to a chosen end. The methods
 * that end a run first put the state in order and then leave, either through the explorer with a
 * leave code or by loading the lobby. They need a run in progress.
 */
using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.DevTools;

/// <summary>Cheats that end a battle or a run.</summary>
public sealed class ExplorerCheatLogic(ITransactionService transaction, ExplorerFacade explorer, IClientLogicContext context)
{
    public void SetStamina(int value) => context.Commands.SetStamina(value);

    [OpensWindow]
    public void ShowStamina() => explorer.ShowStamina(() => LogUtility.Trace("Exit", LogSystemType.Default));

    public void WinCurrentBattle() => context.Commands.CheatEndBattle();

    [OpensWindow(ChangesLevel = true)]
    public void WinCurrentExplorer()
    {
        context.Commands.CheatEndExplorer();
        transaction.InitializeAsync(new LobbyInitalizer(needActivateImpact: true));
    }

    [OpensWindow(ChangesLevel = true)]
    public void WinOnlyMainTarget()
    {
        // Sets only the first star's scorer, so the stage counts one target, whereas WinAllTargets
        // completes the stage in full. The scorer must exist in the state.
        context.Commands.SetScorerValue(context.State.ScorersState.GetScorer(HardCodeIds.ScorerStars[0])!.Id, 1);
        LeaveWithoutStamina(LeaveCode.CompleteStage);
    }

    [OpensWindow(ChangesLevel = true)]
    public void WinAllTargets()
    {
        context.Commands.CompleteStageFull(explorer.ExplorerData.RoomData.CurrentStage.Id);
        LeaveWithoutStamina(LeaveCode.CompleteStage);
    }

    [OpensWindow(ChangesLevel = true)]
    public void LoseForNullStamina() => LeaveWithoutStamina(LeaveCode.NullStamina);

    /// <summary>
    /// Leaves the stamina as it is, unlike the other exits with a leave code.
    /// </summary>
    [OpensWindow(ChangesLevel = true)]
    public void LoseForAllDead() => explorer.LeaveExplorer(LeaveCode.AllDead, () => { });

    /// <summary>
    /// The stamina is set to zero before leaving, so that the exit already finds it spent, for a
    /// completed stage as well as for a lost one.
    /// </summary>
    private void LeaveWithoutStamina(LeaveCode code)
    {
        context.Commands.SetScorerValue(context.State.ScorersState.StaminaIdStatic, 0);
        explorer.LeaveExplorer(code, () => { });
    }
}
