using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Screens.Meta;

/// <summary>Buys an offer, shows what it brought and announces new travellers. The result is true once all that is over.</summary>
public sealed class BuyOfferScenario(int offerId) : BaseYieldDataScenario<bool>
{
    private IGuiService _gui = null!;
    private IClientLogicContext _context = null!;
    private ITransactionService _transactions = null!;
    private WidgetModel _widget = null!;
    private DropCalculator _drop = null!;

    [Inject]
    public void Init(IGuiService gui, IClientLogicContext context, ITransactionService transactions, WidgetModel widget, DropCalculator drop)
    {
        _gui = gui;
        _context = context;
        _transactions = transactions;
        _widget = widget;
        _drop = drop;
    }

    protected override IEnumerator<Wait?> Run(ScenarioYieldData<bool> data)
    {
        var offer = _context.Static.ShopStatic.Offers[offerId];
        var announcement = ShowNewUnitScenario.FromNow(_context.State);
        // An offer can be bought during a run, whose finds are listed at its end.
        var bringBackFinds = _drop.SetAside();
        _context.Commands.Buy(offerId);

        var result = _gui.GetData<ShopResultModel>();
        result.Model.SetData(offer.GoodId);
        yield return Wait.For(_gui.WaitWindowClose(result));
        bringBackFinds();
        _widget.UpdateOffers();
        yield return Wait.For(_transactions.ExecuteAsync(announcement));
        data.SetResult(true);
    }
}
