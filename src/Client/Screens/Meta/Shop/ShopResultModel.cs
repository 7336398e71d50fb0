using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the list of what a chest or an offer has brought. The gains come from the drop calculator.</summary>
public sealed class ShopResultModel : BaseWindowModel<ShopResultModel>
{
    /// <summary>The good of the offer that was bought last.</summary>
    public int GoodId { get; private set; }

    /// <summary>The item id of the chest that was opened; null after an offer.</summary>
    public int? ChestItemId { get; private set; }

    public void SetData(int goodId)
    {
        GoodId = goodId;
        ChestItemId = null;
    }

    public void SetChest(int itemId) => ChestItemId = itemId;
}
