using Client.Framework.Widgets;

namespace Client.Screens.Meta;

/// <summary>The information on an inventory item.</summary>
public sealed class InfoInventoryDialog : InfoDialog<IInfoInventoryModel>
{
    private readonly InventoryItemView _itemView = null!;

    protected override float ShowSubject(IInfoInventoryModel model)
    {
        _itemView.SetItemData(model.Id);
        ShowUsers(UnitsModel.GetUnitsForItem(model.Id));
        return model.Needed;
    }
}
