using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the player's items, chests and gachas.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class InventoryAccessor
{
    [Query]
    public IInventoryStatic Static { get; set; } = null!;

    public IInventoryState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    /// <summary>An item of which nothing is left is forgotten.</summary>
    public void AddItem(int itemId, int count)
    {
        State.Inventories.TryGetValue(itemId, out var held);
        State.Inventories[itemId] = held + count;
        if (held + count < 1)
        {
            State.Inventories.Remove(itemId);
        }
    }

    /// <summary>Unlike <see cref="AddItem"/> it remembers an item of which nothing is left. Whether there is enough is the caller's business.</summary>
    public void SpendItem(int itemId, int count) => State.Inventories[itemId] -= count;

    public bool HasItem(int currentEquipmentItemId) => State.Inventories.TryGetValue(currentEquipmentItemId, out var count) && count > 0;

    /// <summary>The earliest time of a gacha, or 0.</summary>
    [Query]
    public long GetNextUpdate() => State.Gacha.Count == 0 ? 0 : State.Gacha.Min(gacha => gacha.Value);

    /// <summary>The price is the first, by its id, whose condition holds; there may be none.</summary>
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

    /// <summary>Takes the number of a chest that is held.</summary>
    public void RemoveChest(int id)
    {
        SpendItem(State.Chests[id].ItemId, 1);
        State.Chests.Remove(id);
    }

    /// <summary>How many there are of an item that is worn; its record lies with the unit.</summary>
    public (int Count, IEquipment? Equipment) GetEquipment(int itemId) => (State.Inventories[itemId], null);
}
