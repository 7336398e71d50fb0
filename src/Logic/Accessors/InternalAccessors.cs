/*
 * Creates the accessors up front and wires them to data later, so references to an accessor stay
 * valid while the data behind it is replaced. The constructor sets only the factory and the log's
 * LogicData. The accessors' State, static sections and factories stay null until SetStaticData and
 * SetStateData have both run, in either order, or SetData has run both. Using an accessor earlier
 * can fail on a null property.
 */
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>All accessors of one logic context, and its registries of conditions and formulas.</summary>
public sealed class InternalAccessors
{
    public readonly IStateFactory Factory;
    public readonly BattleAccessor BattleAccessor = new();
    public readonly CutSceneAccessor CutSceneAccessor = new();
    public readonly ExplorerAccessor ExplorerAccessor = new();
    public readonly InventoryAccessor InventoryAccessor = new();
    public readonly LogAccessor LogAccessor = new();
    public readonly PlayerAccessor PlayerAccessor = new();
    public readonly ScorersAccessor ScorersAccessor = new();
    public readonly SettingsAccessor SettingsAccessor = new();
    public readonly ShopAccessor ShopAccessor = new();
    public readonly TaskAccessor TaskAccessor = new();
    public readonly UnitsAccessor UnitsAccessor = new();
    /// <summary>
    /// Neither controller is assigned to an accessor here; accessor methods that need one take it
    /// as an argument, as InventoryAccessor.GetGacha does.
    /// </summary>
    public readonly ConditionController ConditionController = new();
    public readonly FormulaController FormulaController = new();

    public InternalAccessors(LogicData logicData, IStateFactory factory)
    {
        Factory = factory;
        LogAccessor.Data = logicData;
    }

    public void SetData(IStateAreas stateData, IStaticData staticData)
    {
        SetStaticData(staticData);
        SetStateData(stateData);
    }

    /// <summary>The sections may still be empty: loading fills them in place.</summary>
    public void SetStaticData(IStaticData staticData)
    {
        // Each accessor keeps the section object read at this moment, so if staticData later
        // exposes a different object, this method must run again.
        BattleAccessor.Static = staticData.BattleStatic;
        CutSceneAccessor.Static = staticData.CutScenesStatic;
        ExplorerAccessor.Static = staticData.ExplorerStatic;
        InventoryAccessor.Static = staticData.InventoryStatic;
        LogAccessor.Static = staticData.LogStatic;
        PlayerAccessor.Static = staticData.PlayerStatic;
        ScorersAccessor.Static = staticData.ScorerStatic;
        SettingsAccessor.Settings = staticData.SettingsStatic;
        ShopAccessor.Static = staticData.ShopStatic;
        TaskAccessor.Static = staticData.TasksStatic;
        UnitsAccessor.Static = staticData.UnitsStatic;

        // Factories are handed out here and not in SetStateData, so attaching state alone leaves
        // them null. The cut-scene, player, scorers and settings accessors have no Factory
        // property.
        BattleAccessor.Factory = Factory;
        ExplorerAccessor.Factory = Factory;
        InventoryAccessor.Factory = Factory;
        LogAccessor.Factory = Factory;
        ShopAccessor.Factory = Factory;
        TaskAccessor.Factory = Factory;
        UnitsAccessor.Factory = Factory;
    }

    /// <summary>
    /// Replaces only the State references, so another state can be attached while static data and
    /// factories stay as they are.
    /// </summary>
    public void SetStateData(IStateAreas stateData)
    {
        BattleAccessor.State = stateData.BattleState;
        CutSceneAccessor.State = stateData.CutSceneState;
        ExplorerAccessor.State = stateData.ExplorerState;
        InventoryAccessor.State = stateData.InventoryState;
        LogAccessor.State = stateData.LogState;
        PlayerAccessor.State = stateData.PlayerState;
        ScorersAccessor.State = stateData.ScorersState;
        SettingsAccessor.State = stateData.SettingsState;
        ShopAccessor.State = stateData.ShopState;
        TaskAccessor.State = stateData.TaskState;
        UnitsAccessor.State = stateData.UnitsState;
    }
}
