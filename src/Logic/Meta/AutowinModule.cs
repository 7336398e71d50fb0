using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Wins an already mastered stage without playing it.</summary>
[LogicElement(ElementType.Module)]
public sealed class AutowinModule(ImpactController impact, FormulaController formula, ExplorerAccessor explorer, ScorersAccessor scorers, ExplorerLogic explorerLogic)
{
    public static AutowinModule CreateClient(
        ImpactController impact, FormulaController formula, ExplorerAccessor explorer, ScorersAccessor scorers, ExplorerLogic explorerLogic) =>
        new(impact, formula, explorer, scorers, explorerLogic);

    [Command]
    public void StageAutowin(int selectedStageId, int tryCount)
    {
        var design = explorer.Stages[selectedStageId];
        var stage = explorer.GetStage(selectedStageId);
        if (tryCount <= 0)
        {
            return;
        }

        explorer.CheckNoRun();
        scorers.CheckPrices(Enumerable.Repeat(design.Price, tryCount), formula);

        // The last run may have ended with members in the reserve, and the player may have chosen another team since.
        explorerLogic.PlaceTeam();
        var won = 0;
        try
        {
            for (; won < tryCount; won++)
            {
                Win(selectedStageId, design);
            }
        }
        finally
        {
            stage.DailyNumber = Math.Max(0, stage.DailyNumber - won);
        }
    }

    /// <summary>The rewards count as won on the stage, so this opens a run, which must always be closed again.</summary>
    private void Win(int stageId, IStage design)
    {
        explorer.SetCurrentStage(stageId);
        try
        {
            impact.ExecuteImpact(design.ImpactAutowin, impact.Empty, checkCondition: true);
            scorers.Spend(design.Price, formula);
        }
        finally
        {
            explorerLogic.CloseRun();
        }

        LogicLog.SetExplorer(stageId, LogExplorerType.AutoWin);
    }
}
