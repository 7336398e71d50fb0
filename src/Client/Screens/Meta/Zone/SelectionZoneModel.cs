/*
 * Keeps the selected stage of one zone and turns the window's actions into commands and
 * transactions. The injected Init must run before Init(int), which reads the stages model to fix
 * the zone, the opening stage and the first selection. Go, Buy, AutoWin and the price then work on
 * SelectedStageId, and views follow that value by subscribing to it.
 */
using Base;
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Engine.Loop;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The stages of one zone, one of which is selected.</summary>
public interface ISelectionZoneModel
{
    int ZoneId { get; }

    /// <summary>Whether the story is in this zone.</summary>
    bool IsZoneCurrent { get; }

    /// <summary>The stage on which the zone opens.</summary>
    int Current { get; }

    /// <summary>
    /// Also published again, with the same id, after the tries are bought back.
    /// </summary>
    IObservableValue<int> SelectedStageId { get; }

    IReadOnlyList<int> OrderedStages { get; }

    void Init(int zoneId);

    /// <summary>
    /// The id is not checked against the zone's stages.
    /// </summary>
    void SetStage(int id);

    IStageModel GetStageModel(int stageId);

    /// <summary>The units that have a mission in the stage; no stage has any.</summary>
    IReadOnlyList<int> GetMissionUnits(int stageId);

    bool IsCompleteMissionUnit(int unitId);

    /// <summary>Goes to the story's stage, in whichever zone it is.</summary>
    void SetCurrent();

    void Go();

    /// <summary>Buys today's tries back.</summary>
    void Buy();

    IPrice? GetRefreshDailyPrice();

    void AutoWin();
}

public sealed class SelectionZoneModel : BaseWindowModel<SelectionZoneModel>, ISelectionZoneModel
{
    private readonly ObservableValue<int> _selectedStageId = new(0);
    private ICommands _commands = null!;
    private ITransactionService _transaction = null!;
    private IStagesModel _stages = null!;

    public int ZoneId { get; private set; }

    public bool IsZoneCurrent { get; private set; }

    /// <summary>
    /// Worked out once in Init(int), not read live.
    /// </summary>
    public int Current { get; private set; }

    public IObservableValue<int> SelectedStageId => _selectedStageId;

    public IReadOnlyList<int> OrderedStages => _stages.GetOrderedStages(ZoneId);

    [Inject]
    public void Init(ICommands commands, ITransactionService transaction, IStagesModel stages)
    {
        _commands = commands;
        _transaction = transaction;
        _stages = stages;
    }

    public void Init(int zoneId)
    {
        ZoneId = zoneId;
        IsZoneCurrent = zoneId == _stages.CurrentZoneId;
        // A zone without the story opens on its last stage: 13 for the stages 11, 12, 13. An empty
        // list would throw here.
        Current = IsZoneCurrent ? _stages.CurrentStageId : OrderedStages[^1];
        SetStage(Current);
    }

    public void SetStage(int id) => _selectedStageId.Value = id;

    public IStageModel GetStageModel(int stageId) => _stages.GetStage(stageId);

    public IReadOnlyList<int> GetMissionUnits(int stageId) => [];

    public bool IsCompleteMissionUnit(int unitId) => true;

    public void SetCurrent()
    {
        // This model is bound to one zone, so a story in another zone needs a scenario that opens
        // that zone, not just a new selection.
        if (_stages.CurrentZoneId == ZoneId)
        {
            SetStage(Current);
        }
        else
        {
            _transaction.Execute(new OpenSelectionScenario(_stages.CurrentZoneId), null);
        }
    }

    public void Go() => _transaction.Execute(new GoToExplorer(SelectedStageId.Value), null);

    public void Buy()
    {
        _commands.RefreshDaily(SelectedStageId.Value);
        // The selected id has not changed, but its stage has. Publishing it again makes
        // subscribers such as SelectionZoneScreen.ShowStage redraw.
        _selectedStageId.Publish(SelectedStageId.Value);
    }

    public IPrice? GetRefreshDailyPrice() => GetStageModel(SelectedStageId.Value).RefreshDailyPrice;

    public void AutoWin()
    {
        EngineLog.Log($"AutoWin stage = {SelectedStageId.Value}");
        _gui.GetData<AutowinModel>().Show(model => model.Init(SelectedStageId.Value));
    }
}
