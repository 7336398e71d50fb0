/*
 * Turns a set of prices into cost lines and decides what the apply button does. SetData totals the
 * prices, fills the list and records a shortfall; Click later acts on that record, either opening
 * the window for missing money or running the callback. The record is not refreshed in between, so
 * call SetData again when balances change.
 */
using Client.Framework.Widgets;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Lists money costs and guards an apply button with them.</summary>
public sealed class ActivationPriceComponent : BaseWidgetComponent
{
    private readonly Button _apply = null!;
    private readonly StaticContainerHandler _cost = null!;
    private readonly bool _customManageInteractable = false;
    private Action? _callback;
    /// <summary>
    /// Null when the balances cover the costs.
    /// </summary>
    private (int ScorerId, int Missing)? _shortfall;

    public void SetData(IReadOnlyDictionary<int, IPrice> prices, Action? callback) => SetData(prices.Values, callback);

    public void SetData(IEnumerable<IPrice> prices, Action? callback)
    {
        _callback = callback;
        // Prices of one money type share a line: 30 and 20 show as 50. Each price is cast to int
        // before the sum.
        var costs = prices
            .GroupBy(price => price.MoneyType, price => (int)Handler.Calculator.Calculate(price.Value))
            .Select(amounts => (Money: Handler.GetMoney(amounts.Key), Amount: amounts.Sum()))
            .ToList();
        _cost.SetData(Enumerable.Range(0, costs.Count), (index, item) =>
        {
            var (money, amount) = costs[index];
            item.GetItemComponent<StatViewComponent>().SetData(money.Title, money.Description, money.IconId).SetValue(amount);
        });

        _shortfall = null;
        // Groups again because several moneys can draw on one scorer: costs of 50 and 30 against a
        // balance of 60 leave 20 missing, though each alone is covered.
        foreach (var amounts in costs.GroupBy(cost => cost.Money.ScorerId, cost => cost.Amount))
        {
            if (amounts.Sum() - Handler.GetScorer(amounts.Key) is > 0 and var missing)
            {
                // With several shortfalls the last one is kept, so Click offers one money at a
                // time.
                _shortfall = (amounts.Key, missing);
            }
        }

        // An empty price list disables the button. The custom flag keeps it enabled despite a
        // shortfall, which is how a click can reach the missing money window.
        _apply.Interactable = costs.Count > 0 && (_customManageInteractable || _shortfall == null);
    }

    public void Click()
    {
        if (_shortfall is var (scorerId, missing))
        {
            Model.OpenMoneyNeeded(Handler.GetMoneyForScorer(scorerId).Id, missing);
        }
        else
        {
            _callback?.Invoke();
        }
    }

    protected override void OnCreated() => _apply.Click.Add(Click);
}
