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
    public void OpenTestScene()
    {
        MetaCheatLogic.GrantGodModeUnit(context);
        context.Commands.SetUnitExplorer(MetaCheatLogic.GodModeUnitId, 1);
        if (context.Static.ExplorerStatic.Stages.Values.FirstOrDefault(one => one is { OrvanId: "SampleScene", StageNumber: 2 }) is { } stage)
        {
            OpenStage(stage.Id);
        }
    }

    /// <summary>Starts a run with the current team, even on a locked stage.</summary>
    public void OpenStage(int stageId)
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

    /// <summary>Logs what an ability would do to each member's health.</summary>
    public void Calculate(int unitId, int abilityId, int targetId) => EngineLog.Log(
        "calculate damage:" + string.Concat(explorer.CalculateResultAbility(unitId, abilityId, targetId).Select(one => $"id = {one.Key} value = {one.Value}")));

    public void ShowInteractive(int interactiveId) => explorer.InteractiveActivation(interactiveId, ActivationTriggerType.TapObject, _ => { });
}
