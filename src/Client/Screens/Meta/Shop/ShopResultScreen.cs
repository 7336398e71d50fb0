/*
 * Fills the result window from two places: the model only names the source for the picture, while
 * the gains are read from the drop calculator, which must already hold them when the window is
 * initialised.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>Shows the opened chest or offer and lists what it has brought: items first, then moneys, then shards.</summary>
public sealed class ShopResultScreen : BaseWindow<ShopResultModel>
{
    private const string OpenChestSuffix = "_open";

    private readonly SimpleContainerHandler _itemContainer = null!;
    private readonly Image _source = null!;
    private DropCalculator _drop = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(DropCalculator drop, ViewDataHandler handler)
    {
        _drop = drop;
        _handler = handler;
    }

    protected override void OnIniting(ShopResultModel model)
    {
        ItemViewUtility.SetValue(_source, GetSourcePictureName(model), ResourceType.Default, isNeed: model.ChestItemId != null || model.GoodId != 0);
        // OrderBy is stable, so gains of the same type keep the calculator's order.
        _itemContainer.ShowDrops([.. _drop.SumDrop.OrderBy(gain => gain.Type)]);
    }

    /// <summary>
    /// The chest is tested first because SetChest leaves GoodId as it was: with good 7 still set
    /// from an offer, a chest opened afterwards shows its own picture.
    /// </summary>
    private string GetSourcePictureName(ShopResultModel model) => model.ChestItemId is { } itemId
        ? ResourceUtility.BuildId(_handler.GetInventoryItem(itemId).IconOrvanId, ResourceType.Content) + OpenChestSuffix
        : ResourceUtility.BuildId(_handler.Shop.StaticStatic.Offers.Values.FirstOrDefault(offer => offer.GoodId == model.GoodId)?.OrvanId, ResourceType.MiniBanner);
}
