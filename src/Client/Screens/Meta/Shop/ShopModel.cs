using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Logic;
using Systems.Counters.Core;

namespace Client.Screens.Meta;

public interface IShopViewModel
{
    /// <summary>The open tab: <see cref="ShopModel.OffersTab"/>, <see cref="ShopModel.ChestsTab"/> or the id of a good group.</summary>
    ObservableValue<int> CurrentGroupId { get; }

    /// <summary>Buys the good in a slot of the open group.</summary>
    void Buy(int slotId);

    /// <summary>Pays for new goods before they are due.</summary>
    void RefreshGroup(int groupId);

    void Select(int id);
}

/// <summary>A window model that reports when its content has been rebuilt.</summary>
public interface IContextRefresh
{
    Action? Refresh { get; set; }
}

/// <summary>The window model of the shop: its open tab, and buying goods and offers and opening chests.</summary>
public sealed class ShopModel : BaseWindowModel<ShopModel>, IShopViewModel, IContextRefresh
{
    public const int OffersTab = 0;
    public const int ChestsTab = 1;

    private IClientLogicContext _context = null!;
    private ITransactionService _transaction = null!;
    private IGoodsModel _goods = null!;
    private ICounterHandler _counters = null!;

    /// <summary>Raised after a good was bought, while the drop calculator holds its gains.</summary>
    public event Action? GetDrop;

    public ObservableValue<int> CurrentGroupId { get; } = new(OffersTab);

    public Action? Refresh { get; set; }

    [Inject]
    public void Init(IClientLogicContext context, ITransactionService transaction, IGoodsModel goods, ICounterHandler counters)
    {
        _context = context;
        _transaction = transaction;
        _goods = goods;
        _counters = counters;
        // Goods may have become visible since the last visit.
        goods.RefreshGroups();
        CurrentGroupId.Value = context.State.ShopState.Groups.Keys.FirstOrDefault(OffersTab);
    }

    /// <summary>Rebuilds the open tab whenever a chest starts or finishes unlocking. The view owns the subscription.</summary>
    public IDisposable FollowChestProgress() => _context.State.InventoryState.ChestProgress.SubscribeToChanges(_ =>
    {
        RebuildTab();
        Refresh?.Invoke();
    });

    public void Select(int id)
    {
        CurrentGroupId.Value = id;
        Refresh?.Invoke();
    }

    /// <summary>Opens the tab that the signs outside speak of: the chests, or a shelf with something free. Without any, the open tab stays.</summary>
    public void SelectNews() => Select(_context.State.ShopState.Groups.Keys.Prepend(ChestsTab).FirstOrDefault(HasBadge, CurrentGroupId.Value));

    public void Buy(int slotId) => _transaction.Execute(new BuyGoodScenario(CurrentGroupId.Value, slotId), _ =>
    {
        GetDrop?.Invoke();
        _goods.RefreshGroups();
    });

    public void BuyOffer(int offerId) => _transaction.Execute(new BuyOfferScenario(offerId));

    public void RefreshGroup(int groupId) => _context.Commands.RefreshGroup(groupId, force: true);

    /// <summary>Opens a chest and shows what it held, or starts picking its lock.</summary>
    public void ProcessChest(int chestId, bool open)
    {
        if (!open)
        {
            _context.Commands.StartHackChest(chestId);
            return;
        }

        _transaction.Execute(new OpenChestScenario(chestId));
        RebuildTab();
    }

    public override void Dispose()
    {
        base.Dispose();
        Refresh = null;
    }

    private bool HasBadge(int tab)
    {
        var node = tab == ChestsTab ? $"{CounterNodeId.Chest}" : $"{tab}";
        return _counters.GetNotification(CounterCreator.Builder.AddNode($"{CounterNodeId.ShopContainer}").AddNode(node).Build()).Value > 0;
    }

    private void RebuildTab() => CurrentGroupId.Publish(CurrentGroupId.Value);
}
