/*
 * Binds a row to an item id: the static part is filled once, while the count follows the inventory
 * property until SetData runs again.
 */
using Base;
using Client.Framework.Widgets;
using Client.Models;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>One row of the storage window: an item with the player's live count.</summary>
public sealed class OldInventoryItemView : BaseElement
{
    private readonly InventoryStaticView _staticView = new();
    private readonly LogicTextComponent _count = null!;

    public OldInventoryItemView Init(int id) => SetData(id).SetStatic(id);

    public OldInventoryItemView SetData(int id)
    {
        // Ends the previous item's subscription first, or two items would write to one count.
        DisposableList.Dispose();
        DisposableList.Add(Handler.Inventory.GetInventoriesProperty(id).Subscribe(count => SetValue(count ?? 0)));
        return this;
    }

    public OldInventoryItemView SetStatic(int id)
    {
        _staticView.SetData(Handler.GetInventoryItem(id));
        return this;
    }

    public OldInventoryItemView SetValue(float value)
    {
        // The cast cuts the fraction off: 2.9 shows as 2.
        _count.SetArgs((int)value);
        return this;
    }
}
