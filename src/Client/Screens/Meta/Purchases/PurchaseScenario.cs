using Client.Framework.App;
using Client.Models;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Screens.Meta;

/// <summary>A command that grants something, and the presentation of what it granted.</summary>
public abstract class PurchaseScenario : BaseYieldScenario
{
    protected IClientLogicContext Context { get; private set; } = null!;

    protected DropCalculator Drop { get; private set; } = null!;

    [Inject]
    public void InitPurchase(IClientLogicContext context, DropCalculator drop)
    {
        Context = context;
        Drop = drop;
    }
}
