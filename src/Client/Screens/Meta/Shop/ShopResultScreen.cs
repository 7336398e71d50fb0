using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Lists what a chest or an offer has brought: items first, then moneys, then shards.</summary>
public sealed class ShopResultScreen : BaseWindow<ShopResultModel>
{
    private readonly SimpleContainerHandler _itemContainer = null!;
    private DropCalculator _drop = null!;

    [Inject]
    public void Init(DropCalculator drop) => _drop = drop;

    protected override void OnIniting(ShopResultModel model) => _itemContainer.ShowDrops([.. _drop.SumDrop.OrderBy(gain => gain.Type)]);
}
