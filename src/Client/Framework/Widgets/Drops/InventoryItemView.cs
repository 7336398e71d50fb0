/*
 * Shows an item's static look together with a count label that follows the inventory through a
 * subscription.
 */
using Base;
using Client.Models;

namespace Client.Framework.Widgets;

/// <summary>An item with the live count of it that the player owns.</summary>
public sealed class InventoryItemView : BaseElement
{
    private readonly InventoryStaticView _inventoryView = new();
    private readonly LogicTextComponent? _count = null;
    private readonly LogicTextComponent? _value = null;

    public void SetItemData(int id, int? value = null)
    {
        // Ends the subscription to the previous item, whose changes would otherwise keep
        // overwriting the count.
        DisposableList.Dispose();
        _inventoryView.SetData(Handler.GetInventoryItem(id));
        DisposableList.Add(Handler.Inventory.GetInventoriesProperty(id).Subscribe(count => _count?.SetArgs(count ?? 0)));
        // Without a value the label keeps its present text.
        if (value != null)
        {
            _value?.SetArgs(value);
        }
    }
}
