using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>Buys the good in a slot of the shop and announces the travellers that it brought.</summary>
public sealed class BuyGoodScenario(int groupId, int slotId) : PurchaseScenario
{
    private ITransactionService _transactions = null!;

    [Inject]
    public void Init(ITransactionService transactions) => _transactions = transactions;

    protected override IEnumerator<Wait?> Run()
    {
        Drop.Refresh();
        var announcement = ShowNewUnitScenario.FromNow(Context.State);
        Context.Commands.Buy(groupId, slotId);
        if (_transactions.ExecuteAsync(announcement) is { KeepWaiting: true } announcing)
        {
            yield return Wait.For(announcing);
        }
    }
}
