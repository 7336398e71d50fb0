using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>Opens a chest, shows what it held and announces the travellers that it brought.</summary>
/// <param name="chestId">The chest's number.</param>
public sealed class OpenChestScenario(int chestId) : PurchaseScenario
{
    private IGuiService _gui = null!;
    private ITransactionService _transactions = null!;

    [Inject]
    public void Init(IGuiService gui, ITransactionService transactions)
    {
        _gui = gui;
        _transactions = transactions;
    }

    protected override IEnumerator<Wait?> Run()
    {
        var itemId = Context.State.InventoryState.Chests[chestId].ItemId;
        var announcement = ShowNewUnitScenario.FromNow(Context.State);
        Drop.Refresh();
        Context.Commands.OpenChest(chestId);

        var result = _gui.GetData<ShopResultModel>();
        result.Model.SetChest(itemId);
        yield return Wait.For(_gui.WaitWindowClose(result));
        yield return Wait.For(_transactions.ExecuteAsync(announcement));
    }
}
