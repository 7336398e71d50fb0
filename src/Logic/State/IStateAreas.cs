using TurnBasedLogic.Core;

namespace RiziVuder.Logic.State;

/// <summary>
/// All that is known of the player, as the rules see it. For the client there is <see cref="IStateData"/>, to watch, and
/// <see cref="IEmulateStateData"/>, to try things out.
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
