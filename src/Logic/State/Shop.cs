using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

[StateData(typeof(ShopAccessor))]
public interface IShopState
{
    [SerializableId("good_groups")] ILogicDictionary<int, IGoodGroupItem> Groups { get; }
    [SerializableId("offers")] ILogicDictionary<int, IGoodSlotItem> Offers { get; }
}

[StateRecord]
public interface IGoodGroupItem
{
    [SerializableId("slots")] IGoodGroupSlotItem? CurrentSlots { get; set; }

    /// <summary>How many restocks the player has paid for.</summary>
    [SerializableId("refresh_number")] int RefreshNumber { get; set; }

    /// <summary>The time, in UTC seconds, from which a restock is free.</summary>
    [SerializableId("refresh_time")] long FinishTime { get; set; }
}

/// <summary>A group's current goods; a restock creates a new record.</summary>
[StateRecord]
public interface IGoodGroupSlotItem
{
    IGoodSlotItem[] Value { get; }
}

[StateRecord]
public interface IGoodSlotItem
{
    [SerializableId("good_id")] int GoodId { get; }
    [SerializableId("buy")] bool IsBuy { get; set; }
    [SerializableId("refresh_time")] long WaitTime { get; set; }
}
