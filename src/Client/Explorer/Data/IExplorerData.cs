using Base;
using Client.Battle;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>The observable view of the current run.</summary>
public interface IExplorerData
{
    IObservableValue<bool> IsExplorerRun { get; }

    /// <summary>The stage's mana; this is what the HUD shows and abilities spend.</summary>
    IObservableValue<int> Mana { get; }

    int MaxMana { get; }

    /// <summary>Null until the first stage.</summary>
    IObservableValue<IStaminaData?> Stamina { get; }

    IObservableList<IBuffBattleData> PlayerBuffs { get; }

    /// <summary>The place point named by the last team move that came from outside the stage scene.</summary>
    string? Point { get; }

    IObservableValue<IExplorerUnit?> Assist { get; }

    /// <summary>The units that held a slot of the team or of the reserve when the stage began, and those added since.</summary>
    IReadOnlyList<IExplorerUnit> Units { get; }

    IRoomData RoomData { get; }

    ExplorerPositionData? InitPosition { get; }

    float Zoom { get; }

    IPlayerSettings Player { get; }

    IGameSettings Game { get; }

    bool IsBattle { get; }

    /// <summary>True from the moment a battle is prepared until it is finished. <see cref="IsBattle"/> is true only while it is fought.</summary>
    bool HasBattle { get; }

    /// <summary>Adds one of the player's units to <see cref="Units"/>.</summary>
    IExplorerUnit AddUnit(int unitId);

    /// <summary>The interactive object that is being activated; null at other times.</summary>
    int? TargetObject { get; }

    void SetCurrentRoom(int roomId);

    List<IInteractiveObject> GetCurrentRoomInteractiveObjects();

    List<IInteractiveObject> GetStageInteractiveObjects();

    IObservableValue<InteractiveState> GetInteractiveObjectState(int id);

    IObservableValue<InteractiveObjectData> GetInteractiveObjectData(int id);
}
