using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace Client.Models;

/// <summary>Holds one model for every zone and every stage of the design data.</summary>
public sealed class StagesModel : IStagesModel, IDisposable
{
    private readonly ModelHelper _helper;
    private readonly Dictionary<int, ZoneItemModel> _zones;
    private readonly Dictionary<int, StageItemModel> _stages;
    private int? _storyStageOnEntry;
    private int _enteredStage;

    public StagesModel(ModelHelper helper, GameLoop loop, HostEnvironment environment)
    {
        _helper = helper;
        _zones = Design.Zones.ToDictionary(zone => zone.Key, zone => new ZoneItemModel(zone.Value, OrderStages(zone.Value)));
        _stages = Design.Stages.ToDictionary(
            stage => stage.Key,
            stage => new StageItemModel(stage.Value, _zones[stage.Value.ZoneId], helper, loop, environment));
    }

    public int CurrentZoneId => CurrentStage?.ZoneId ?? 0;

    public int CurrentStageId => CurrentStage?.Id ?? 0;

    private IExplorerStatic Design => _helper.Static.ExplorerStatic;

    private IStage? CurrentStage
    {
        get
        {
            var scorers = _helper.State.ScorersState;
            return scorers.GetScorer(HardCodeIds.CurrentStage) is { } plot && scorers.Values.TryGetValue(plot.Id, out var chapter)
                ? Design.Stages.Values.FirstOrDefault(stage => stage.PlotChapter == chapter)
                : null;
        }
    }

    public IReadOnlyList<int> GetOrderedStages(int zone) => _zones[zone].OrderedStages;

    public IStageModel GetStage(int id) => _stages[id];

    public IZoneModel GetZone(int id) => _zones[id];

    public int? GetSpecTaskStage(int zoneId) =>
        GetOrderedStages(zoneId).Select(GetStage).FirstOrDefault(stage => stage.SpecState.Value == SpecTargetState.Progress)?.Id;

    public void SaveCurrent()
    {
        _storyStageOnEntry = CurrentStageId;
        _enteredStage = _helper.State.ExplorerState.StageId.Value;
    }

    public (EndWindowType Type, IStageModel? Stage) GetNextLocation()
    {
        if (_storyStageOnEntry == null || !GetStage(_enteredStage).Static.Repeatable)
        {
            return (EndWindowType.Lobby, null);
        }

        var hasMovedStoryOn = _enteredStage == _storyStageOnEntry && CurrentStageId != _storyStageOnEntry;
        return hasMovedStoryOn ? (EndWindowType.CurrentStage, null) : (EndWindowType.Stage, GetStage(_enteredStage));
    }

    public void RefreshDrops()
    {
        foreach (var stage in _stages.Values)
        {
            stage.RefreshPossibleDrop();
        }
    }

    public IEnumerable<int> GetForItem(int id, DropType dropType)
    {
        var isWanted = _helper.MatchDrop(id, dropType);
        return _stages.Values
            .Where(stage => CanBePlayed(stage) && stage.PossibleDrop.Any(isWanted))
            .OrderBy(stage => stage.Static.StageNumber)
            .Select(stage => stage.Id);
    }

    public void Dispose()
    {
        foreach (var stage in _stages.Values)
        {
            stage.Dispose();
        }
    }

    private static bool CanBePlayed(IStageModel stage) => !stage.IsLocked.Value
        && stage.Static is { IsTransfer: false, ComingSoon: false }
        && (stage.Static.Repeatable || !stage.CompleteDifficulty[0].Value);

    private int[] OrderStages(IZone zone) => Design.Worlds.ContainsKey(zone.WorldId)
        ? [.. Design.Stages.Values.Where(stage => stage.ZoneId == zone.Id).OrderBy(stage => stage.StageNumber).Select(stage => stage.Id)]
        : [];
}
