using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for choosing a team and for starting and ending a run.</summary>
[LogicElement(ElementType.Module)]
public sealed class ExplorerProgressModule(
    ExplorerAccessor explorer,
    DropLogic drops,
    UnitsAccessor units,
    SettingsAccessor settings,
    ScorersAccessor scorers,
    BattleAccessor battle,
    ExplorerLogic explorerLogic,
    FormulaController formula)
{
    private const int MostItems = 100;

    public static ExplorerProgressModule CreateClient(
        ExplorerAccessor explorer,
        DropLogic drops,
        UnitsAccessor units,
        SettingsAccessor settings,
        ScorersAccessor scorers,
        BattleAccessor battle,
        ExplorerLogic explorerLogic,
        FormulaController formula,
        ImpactController impact) => new(explorer, drops, units, settings, scorers, battle, explorerLogic, formula);

    /// <summary>Removes the slot's previous unit; unit 0 leaves it empty. The units' own positions are set when the run starts.</summary>
    [Command]
    public void SetUnitExplorer(int unitId, int slotExplorer)
    {
        if (unitId != 0 && !units.TryGetUnit(unitId, assist: false, out _))
        {
            // A caller that adds the whole roster also passes shards-only entries, which would prevent the team from ever starting a run.
            Logger.Error($"Unit id {unitId} missing", this);
            return;
        }

        var team = units.State.LastTeam;
        if (team.Where(member => member.Value == slotExplorer).Select(member => (int?)member.Key).FirstOrDefault() is { } holder)
        {
            units.GetUnit(holder).Data.ExplorerPosition = -1;
            team.Remove(holder);
        }

        if (unitId != 0)
        {
            team[unitId] = slotExplorer;
        }
    }

    [Command]
    public void StartExplorer(int stage)
    {
        explorer.CheckNoRun();
        var progress = explorer.GetStage(stage);
        var design = explorer.Stages[stage];

        // Assign positions before the other checks, which read the team from them.
        explorerLogic.PlaceTeam();
        if (units.ExplorerUnits.Length == 0)
        {
            throw new InvalidOperationException("The number of selected units in exploration should be: 0 < count < 3");
        }

        if (!progress.IsUnlock)
        {
            throw new InvalidOperationException($"Stage is locked. stage_id = {stage}");
        }

        if (progress.DailyNumber <= 0)
        {
            throw new InvalidOperationException($"Ended up trying for today. stage_id = {stage}.");
        }

        scorers.CheckPrices([design.Price], formula);
        if (!design.NoExit)
        {
            progress.DailyNumber--;
        }

        scorers.Spend(design.Price, formula);
        explorerLogic.StartExplorer(stage);
        LogicLog.SetExplorer(stage, LogExplorerType.Start);
    }

    /// <summary>Starts a run with a full team if there are enough units.</summary>
    [Command]
    public void MoveToExplorer(int stage)
    {
        explorer.CheckNoRun();
        units.UpdateLastTeamSlots();
        StartExplorer(stage);
    }

    /// <summary>Buys stamina during a run; each purchase in a day costs more.</summary>
    [Command]
    public void RefreshStamina()
    {
        var state = explorer.State;
        if (!state.IsRun)
        {
            Logger.Error("Attempting to record stamina for stage outside of explorer", this);
            return;
        }

        var price = settings.GetPriceStamina(state.RefreshNumber);
        scorers.CheckPrices([price], formula);
        explorer.GetStage(state.StageId).Values[scorers.StaminaId] += settings.Settings.PlayerSettings!.BuyStamina;
        scorers.Spend(price, formula);
        state.RefreshNumber++;
        LogicLog.ExploreRenew(state.StageId, state.RefreshNumber);
        LogicLog.SetExplorer(state.StageId, LogExplorerType.BuyStamina);
    }

    /// <summary>Buys a refill of a stage's daily runs; each purchase costs more.</summary>
    [Command]
    public void RefreshDaily(int stageId)
    {
        var stage = explorer.GetStage(stageId);
        var price = settings.GetPriceRefresh(stage.RefreshNumber);
        scorers.CheckPrices([price], formula);
        stage.DailyNumber = settings.Settings.PlayerSettings!.StageDailyNumber;
        scorers.Spend(price, formula);
        stage.RefreshNumber++;
    }

    /// <summary>Daily reset: restores all runs and resets refill prices to the first step.</summary>
    [Command]
    public void RefreshAllDaily()
    {
        foreach (var (_, stage) in explorer.State.Stages)
        {
            stage.DailyNumber = settings.Settings.PlayerSettings!.StageDailyNumber;
            stage.RefreshNumber = 0;
        }

        explorer.State.RefreshNumber = 0;
    }

    /// <summary>The player keeps the items found in the run only after a victory.</summary>
    [Command]
    public void EndExplorer(int[] inventoryIds, LogExplorerType result)
    {
        if (result == LogExplorerType.Start)
        {
            throw new InvalidOperationException("Invalid exploration end state");
        }

        explorer.CheckIsRunning();
        var victory = result == LogExplorerType.FinishImpact;
        if (victory)
        {
            KeepItems(inventoryIds);
        }

        battle.State.Data = null;
        LogicLog.SetExplorer(explorer.State.StageId, result);
        explorerLogic.FinishExplorer(victory);
    }

    private void KeepItems(int[] inventoryIds)
    {
        if (inventoryIds.Length > MostItems)
        {
            throw new InvalidOperationException($"The number of selected items must not exceed {MostItems}");
        }

        var counts = Array.ConvertAll(inventoryIds, id => explorer.State.Inventory[id]);
        for (var index = 0; index < counts.Length; index++)
        {
            drops.AddInventoryItem(inventoryIds[index], counts[index]);
        }
    }
}
