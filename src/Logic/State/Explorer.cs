using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

/// <summary>The player's location, the current run's loot and every stage visited so far.</summary>
[StateData(typeof(ExplorerAccessor))]
public interface IExplorerState
{
    /// <summary>-1 outside a run.</summary>
    [SerializableId("current_stage_id")] int StageId { get; set; }
    [SerializableId("current_room_id")] int RoomId { get; set; }
    [SerializableId("stages")] ILogicDictionary<int, IStageData> Stages { get; }

    /// <summary>The items found in this run.</summary>
    [SerializableId("inventory")] ILogicDictionary<int, int> Inventory { get; }
    [SerializableId("position")] ExplorerPositionData? Position { get; set; }
    [SerializableId("last_interactive_id")] int LastInteractiveId { get; set; }
    [SerializableId("player_buffs")] ILogicDictionary<int, int> PlayerBuffs { get; }
    bool IsRun { get; set; }
    [SerializableId("refresh_number")] int RefreshNumber { get; set; }
}

[StateRecord]
public interface IStageData
{
    [SerializableId("stage_id")] int StageId { get; }
    [SerializableId("unlock")] bool IsUnlock { get; set; }

    /// <summary>The scorers that belong to this stage only.</summary>
    [SerializableId("scorers")] ILogicDictionary<int, long> Values { get; }

    /// <summary>The objects whose state differs from the design data.</summary>
    [SerializableId("interactive_objects")] ILogicDictionary<int, InteractiveObjectData> ObjectAvailibility { get; }
    [SerializableId("rooms")] ILogicDictionary<int, int> Rooms { get; }

    /// <summary>The runs left today.</summary>
    [SerializableId("daily_number")] int DailyNumber { get; set; }
    [SerializableId("refresh_number")] int RefreshNumber { get; set; }
}
