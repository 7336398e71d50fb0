using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the stages and the current run.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class ExplorerAccessor
{
    public IExplorerState State { get; set; } = null!;

    [Query]
    public IExplorerStatic Static { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IInteractiveObject> Objects => Static.Objects;

    [Query]
    public IReadOnlyDictionary<int, IRoom> Rooms => Static.Rooms;

    [Query]
    public IReadOnlyDictionary<int, IStage> Stages => Static.Stages;

    [Query]
    public IReadOnlyDictionary<int, IZone> Zones => Static.Zones;

    /// <summary>-1 outside a run.</summary>
    public int CurrentStage => State.StageId;

    public IMob GetMob(int mobId) => Static.Mobs[mobId];

    public IExplorerActivation GetActivation(int objectId, int index) => Objects[objectId].Activations[index];

    public IImpact? GetRoomImpact(int roomId) => Rooms[roomId].Impact;

    public IImpact? GetStageImpact(int stageId, bool init) => init ? Stages[stageId].ImpactInit : Stages[stageId].ImpactFinish;

    public int GetStageForInteractive(int objectId) => Rooms[Objects[objectId].RoomId].StageId;

    /// <summary>Counts the interactive objects in all rooms of a stage.</summary>
    [Query]
    public int GetCountInteractive(int stageId) =>
        Objects.Values.Count(item => Rooms.TryGetValue(item.RoomId, out var room) && room.StageId == stageId);

    public BattleParamData CalculateMaxHp(int mobId, FormulaController formula, IFormulaContext context) => Calculate(GetMob(mobId).HpMax, formula, context);

    public BattleParamData CalculateStreath(int mobId, FormulaController formula, IFormulaContext context) => Calculate(GetMob(mobId).Strength, formula, context);

    public BattleParamData CalculateInitiative(int mobId, FormulaController formula, IFormulaContext context) => Calculate(GetMob(mobId).Initiative, formula, context);

    /// <summary>Returns the stage's state, creating it on first access.</summary>
    public IStageData GetStage(int stageId)
    {
        if (!Stages.ContainsKey(stageId))
        {
            throw new InvalidOperationException($"Не существует этапа с id = {stageId}");
        }

        if (!State.Stages.ContainsKey(stageId))
        {
            State.Stages[stageId] = Factory.CreateStage(stageId);
        }

        return State.Stages[stageId];
    }

    /// <summary>Throws if a run is open, as starting another one would.</summary>
    public void CheckNoRun()
    {
        if (State.IsRun)
        {
            throw new InvalidOperationException("Attempt to start the explore stage 2 times");
        }
    }

    /// <summary>Begins a run.</summary>
    public void SetCurrentStage(int stageId)
    {
        CheckNoRun();
        State.StageId = stageId;
        State.Position = null;
        State.IsRun = true;
    }

    /// <summary>Throws unless there is a run to end.</summary>
    public void CheckIsRunning()
    {
        if (!State.IsRun)
        {
            throw new InvalidOperationException("Attempt to complete the explore stage 2 times");
        }
    }

    /// <summary>Ends a run. The stage's scorers, including stamina, are kept.</summary>
    public void ClearCurrentStage()
    {
        CheckIsRunning();
        State.Inventory.Clear();
        State.StageId = -1;
        State.IsRun = false;
        State.Position = null;
    }

    /// <summary>Stores the object's state on the current run's stage, whichever stage the object belongs to.</summary>
    public void SetInteractiveObject(int objectId, IImpactInteractiveObject impact) =>
        GetStage(CurrentStage).ObjectAvailibility[objectId] = InteractiveObjectData.Create(impact);

    public InteractiveObjectData GetInteractiveData(int objectId) =>
        GetStage(GetStageForInteractive(objectId)).ObjectAvailibility.TryGetValue(objectId, out var data) ? data : InteractiveObjectData.Create(Objects[objectId]);

    /// <summary>Decreases a stage scorer, clamping at 0.</summary>
    public void SpendScorer(int scorerId, int amount)
    {
        var values = GetStage(CurrentStage).Values;
        values.TryGetValue(scorerId, out var value);
        values[scorerId] = Math.Max(0, (int)value - amount);
    }

    // A mob's stats are rounded to single precision, a unit's to whole numbers.
    private static BattleParamData Calculate(IFormula? value, FormulaController formula, IFormulaContext context) =>
        new() { Value = (float)formula.Calculate(value, context) };
}
