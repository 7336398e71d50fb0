using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.DevTools;

/// <summary>Cheats for working on stages and battles.</summary>
public sealed class KordumlCheatLogic(IClientLogicContext context, ITransactionService transactionService, ExplorerFacade explorer)
{
    [OpensWindow(ChangesLevel = true)]
    public void OpenTestScene() => LeaveRun(() =>
    {
        MetaCheatLogic.GrantGodModeUnit(context);
        context.Commands.SetUnitExplorer(MetaCheatLogic.GodModeUnitId, 1);
        if (context.Static.ExplorerStatic.Stages.Values.FirstOrDefault(one => one is { OrvanId: "SampleScene", StageNumber: 2 }) is { } stage)
        {
            EnterStage(stage.Id);
        }
    });

    /// <summary>Starts a run with the current team, even on a locked stage. It ends the run that the player is in.</summary>
    [OpensWindow(ChangesLevel = true)]
    public void OpenStage(int stageId) => LeaveRun(() => EnterStage(stageId));

    /// <summary>Logs what an ability would do to each member's health.</summary>
    public void Calculate(int unitId, int abilityId, int targetId) => EngineLog.Log(
        "calculate damage:" + string.Concat(explorer.CalculateResultAbility(unitId, abilityId, targetId).Select(one => $"id = {one.Key} value = {one.Value}")));

    [OpensWindow]
    public void ShowInteractive(int interactiveId) => explorer.InteractiveActivation(interactiveId, ActivationTriggerType.TapObject, _ => { });

    // A stage can be entered only from the hall.
    private void LeaveRun(Action then)
    {
        if (transactionService.IsInitialized)
        {
            return;
        }

        if (!context.State.ExplorerState.IsRun.Value)
        {
            then();
            return;
        }

        context.Commands.EndExplorer([], LogExplorerType.FinishInterface);
        transactionService.Initialize(new LobbyInitalizer(needActivateImpact: false), _ => then());
    }

    private void EnterStage(int stageId)
    {
        // The zone window, which would fetch the stage's art, is skipped.
        if (explorer.Resource.NeedViewDownload.Value)
        {
            explorer.Resource.DownloadAll(needed: true, Start);
        }
        else
        {
            Start();
        }

        void Start()
        {
            context.Commands.CheatStartExplorer(stageId);
            transactionService.Initialize(new ExplorerInitalizer());
        }
    }
}
