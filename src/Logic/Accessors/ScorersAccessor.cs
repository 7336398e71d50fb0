using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the counters and moneys.</summary>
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

    /// <summary>Finds a scorer that the game can't do without.</summary>
    public int FindId(string label) =>
        GetScorer(label)?.Id ?? throw new InvalidOperationException($"The design data has no scorer with the label \"{label}\"");

    /// <summary>
    /// Fails as paying all these prices would, but writes nothing. A command that fails keeps what it wrote: so first it asks
    /// here, then it writes.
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

    /// <summary>Charges a whole list of prices, or fails before it takes anything.</summary>
    public void SpendAll(IEnumerable<IPrice> prices, FormulaController logic)
    {
        CheckPrices(prices, logic);
        foreach (var price in prices)
        {
            Spend(price, logic);
        }
    }

    /// <summary>Charges a price. Money that stands for an advertisement is never charged, and what has no price is free.</summary>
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
