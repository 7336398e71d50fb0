using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the player's items, chests and gachas.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class InventoryAccessor
{
    [Query]
    public IInventoryStatic Static { get; set; } = null!;

    public IInventoryState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    /// <summary>Removes the item's entry when none are left.</summary>
    public void AddItem(int itemId, int count)
    {
        State.Inventories.TryGetValue(itemId, out var held);
        State.Inventories[itemId] = held + count;
        if (held + count < 1)
        {
            State.Inventories.Remove(itemId);
        }
    }

    /// <summary>Unlike <see cref="AddItem"/>, keeps the entry when none are left. The caller must check that there are enough.</summary>
    public void SpendItem(int itemId, int count) => State.Inventories[itemId] -= count;

    public bool HasItem(int currentEquipmentItemId) => State.Inventories.TryGetValue(currentEquipmentItemId, out var count) && count > 0;

    /// <summary>Returns the earliest gacha time, or 0.</summary>
    [Query]
    public long GetNextUpdate() => State.Gacha.Count == 0 ? 0 : State.Gacha.Min(gacha => gacha.Value);

    /// <summary>The price is the one with the lowest id whose condition holds, or null.</summary>
    public (IGacha Gacha, IUniversalPrice? Price, int Draws) GetGacha(int gachaId, GachaCountType count, ConditionController condition)
    {
        var gacha = Static.GachaItems[gachaId];
        var (prices, draws) = count switch
        {
            GachaCountType.One => (gacha.Prices1, 1),
            GachaCountType.Ten => (gacha.Prices10, 10),
            _ => throw new ArgumentOutOfRangeException(nameof(count), count, null),
        };
        var price = prices.OrderBy(price => price.Key).FirstOrDefault(price => condition.Check(price.Value.Condition, condition.EmptyContext)).Value;
        return (gacha, price, draws);
    }

    /// <summary>The id is the owned chest's number.</summary>
    public void RemoveChest(int id)
    {
        SpendItem(State.Chests[id].ItemId, 1);
        State.Chests.Remove(id);
    }

    /// <summary>Returns the count of an equipment item and its record, which the unit's design data holds.</summary>
    public (int Count, IEquipment? Equipment) GetEquipment(int itemId) => (State.Inventories[itemId], null);
}
