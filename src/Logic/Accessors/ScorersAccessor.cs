using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to counters and currencies.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class ScorersAccessor
{
    public IScorersState State { get; set; } = null!;

    [Query]
    public IScorerStatic Static { get; set; } = null!;

    [Query]
    public int StaminaId => FindId(HardCodeIds.Stamina);

    [Query]
    public int ExpId => FindId(HardCodeIds.Exp);

    [Query]
    public int ManaId => FindId(HardCodeIds.Mana);

    [Query]
    public IScorer? GetScorer(string argKey)
    {
        foreach (var scorer in Static.Scorers.InContentOrder())
        {
            if (scorer.Label == argKey)
            {
                return scorer;
            }
        }

        return null;
    }

    /// <summary>Finds a required scorer by its label.</summary>
    public int FindId(string label) =>
        GetScorer(label)?.Id ?? throw new InvalidOperationException($"The design data has no scorer with the label \"{label}\"");

    /// <summary>
    /// Throws if paying all these prices would fail, but writes nothing. A failed command keeps its writes, so commands call this before
    /// writing.
    /// </summary>
    public void CheckPrices(IEnumerable<IPrice?> prices, FormulaController logic)
    {
        var left = new Dictionary<int, long>();
        foreach (var price in prices)
        {
            if (price == null || !IsCharged(price, out var scorerId))
            {
                continue;
            }

            if (!left.TryGetValue(scorerId, out var current))
            {
                current = GetBalance(scorerId);
            }

            var amount = GetAmount(price, logic);
            ThrowIfPoor(price, current, amount);
            left[scorerId] = current - amount;
        }
    }

    /// <summary>Charges all the prices, or throws before charging any.</summary>
    public void SpendAll(IEnumerable<IPrice> prices, FormulaController logic)
    {
        CheckPrices(prices, logic);
        foreach (var price in prices)
        {
            Spend(price, logic);
        }
    }

    /// <summary>Charges a price. A currency that represents an advertisement is never charged, and a null price is free.</summary>
    public void Spend(IPrice? price, FormulaController logic)
    {
        if (price == null)
        {
            return;
        }

        var amount = GetAmount(price, logic);
        if (!IsCharged(price, out var scorerId))
        {
            return;
        }

        var current = GetBalance(scorerId);
        ThrowIfPoor(price, current, amount);
        LogicLog.ChangeMoneyType(price.MoneyType, OperationType.Add, -amount);
        State.Values[scorerId] = current - amount;
    }

    private static int GetAmount(IPrice price, FormulaController logic) => (int)logic.Calculate(price.Value, logic.EmptyContext);

    private static void ThrowIfPoor(IPrice price, long current, int amount)
    {
        if (current < amount)
        {
            throw new InvalidOperationException($"Not enough resources type = {price.MoneyType} to buy ({current} <{amount})");
        }
    }

    private bool IsCharged(IPrice price, out int scorerId)
    {
        var money = Static.Moneys[price.MoneyType];
        scorerId = money.ScorerId;
        return string.IsNullOrEmpty(money.AdvertId);
    }

    private long GetBalance(int scorerId) => State.Values.TryGetValue(scorerId, out var value) ? value : 0;
}
