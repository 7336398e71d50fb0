using TurnBasedLogic.Core;

namespace RiziVuder.Logic.State;

/// <summary>
/// The whole player state as the rules see it. The client observes it through <see cref="IStateData"/> and previews changes through
/// <see cref="IEmulateStateData"/>.
/// </summary>
[StateRoot]
public interface IStateAreas
{
    IBattleState BattleState { get; }
    ICutSceneState CutSceneState { get; }
    IExplorerState ExplorerState { get; }
    IInventoryState InventoryState { get; }
    ILogState LogState { get; }
    IPlayerState PlayerState { get; }
    IScorersState ScorersState { get; }
    ISettingsState SettingsState { get; }
    IShopState ShopState { get; }
    ITaskState TaskState { get; }
    IUnitsState UnitsState { get; }
}
