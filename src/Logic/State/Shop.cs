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

    /// <summary>How often the player has paid for fresh goods.</summary>
    [SerializableId("refresh_number")] int RefreshNumber { get; set; }

    /// <summary>From then on, in UTC seconds, fresh goods cost nothing.</summary>
    [SerializableId("refresh_time")] long FinishTime { get; set; }
}

/// <summary>The goods that a group offers now; fresh goods come as a new record.</summary>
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
