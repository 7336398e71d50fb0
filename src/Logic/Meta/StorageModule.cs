using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for discarding items.</summary>
[LogicElement(ElementType.Module)]
public sealed class StorageModule(InventoryAccessor inventory)
{
    public static StorageModule CreateClient(ScorersAccessor scorers, InventoryAccessor inventory) => new(inventory);

    /// <summary>The player receives nothing in return.</summary>
    [Command]
    public void SellItem(int itemId, int count) => inventory.SpendItem(itemId, count);
}
