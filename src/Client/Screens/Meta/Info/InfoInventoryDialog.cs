using Base;
using Client.Framework.Widgets;

namespace Client.Screens.Meta;

/// <summary>The information on an inventory item.</summary>
public sealed class InfoInventoryDialog : InfoDialog<IInfoInventoryModel>
{
    private readonly InventoryItemView _itemView = null!;

    protected override void ShowSubject(IInfoInventoryModel model)
    {
        _itemView.SetItemData(model.Id);
        ShowUsers(UnitsModel.GetUnitsForItem(model.Id));
        Disposable.Add(Handler.Inventory.GetInventoriesProperty(model.Id).Subscribe(_ => ShowMissing(model.Needed)));
    }
}
