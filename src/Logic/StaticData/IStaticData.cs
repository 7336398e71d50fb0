/*
 * Joins the sections of the design data under a single root, so code that holds this object can
 * reach each section by subject.
 */
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder;

/// <summary>The read-only design data of one language.</summary>
[StaticRoot]
public interface IStaticData
{
    /// <summary>
    /// No section is nullable, so whatever implements this must supply them all.
    /// </summary>
    IBattleStatic BattleStatic { get; }
    ICutScenesStatic CutScenesStatic { get; }
    IExplorerStatic ExplorerStatic { get; }
    IInventoryStatic InventoryStatic { get; }
    ILogStatic LogStatic { get; }
    IPlayerStatic PlayerStatic { get; }
    IScorerStatic ScorerStatic { get; }
    ISettingsStatic SettingsStatic { get; }
    IShopStatic ShopStatic { get; }
    ITasksStatic TasksStatic { get; }
    IUnitsStatic UnitsStatic { get; }
}
