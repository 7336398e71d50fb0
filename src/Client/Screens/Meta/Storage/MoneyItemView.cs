/*
 * Shows a money's static data and keeps its count current through a subscription to the scorer
 * that the money names, with 0 for a missing value.
 */
using Base;
using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>One money with the player's live amount.</summary>
public sealed class MoneyItemView : BaseElement
{
    private readonly MoneyStaticView? _moneyView = null;
    private readonly LogicTextComponent _count = null!;

    public IMoney? Static { get; private set; }

    public void SetData(int moneyId)
    {
        // Ends the previous money's subscription, which would otherwise keep writing to the same
        // text.
        DisposableList.Dispose();
        Static = Handler.GetMoney(moneyId);
        _moneyView?.SetData(Static);
        DisposableList.Add(Handler.GetScorerProperty(Static.ScorerId).Subscribe(value => _count.SetNumberArgs(value ?? 0)));
    }
}
