using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

/// <summary>What the player owns between runs.</summary>
[StateData(typeof(InventoryAccessor))]
public interface IInventoryState
{
    /// <summary>How many there are of each item.</summary>
    [SerializableId("storage")] ILogicDictionary<int, int> Inventories { get; }

    /// <summary>Times in UTC seconds.</summary>
    [SerializableId("gacha")] ILogicDictionary<int, long> Gacha { get; }
    [SerializableId("chests")] ILogicDictionary<int, IChestData> Chests { get; }

    /// <summary>The one chest that is being opened.</summary>
    [SerializableId("chest_progress")] IChestProgress? ChestProgress { get; set; }
}

[StateRecord]
public interface IChestData
{
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("need_hack")] bool NeedHack { get; set; }
}

[StateRecord]
public interface IChestProgress
{
    /// <summary>The chest's number in <see cref="IInventoryState.Chests"/>.</summary>
    [SerializableId("id")] int Id { get; }

    /// <summary>In UTC seconds.</summary>
    [SerializableId("finish_time")] long FinishTime { get; }
}
