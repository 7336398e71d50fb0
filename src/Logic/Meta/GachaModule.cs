/*
 * Sells draws from a gacha and keeps its stored times tidy. Drop looks up the gacha, its price and
 * the number of draws, runs the gacha's impact once per draw, and only then charges and runs the
 * price's own impact. An exception part-way leaves the later steps undone, so the checks stand
 * before the first draw.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Draws prizes.</summary>
[LogicElement(ElementType.Module)]
public sealed class GachaModule(
    ScorersAccessor scorers,
    InventoryAccessor inventory,
    DropLogic drops,
    ImpactController impact,
    ConditionController condition,
    FormulaController formula,
    LogicData data)
{
    public static GachaModule CreateClient(
        ScorersAccessor scorers,
        InventoryAccessor inventory,
        UnitsAccessor units,
        ExplorerAccessor explorer,
        DropLogic drops,
        ImpactController impact,
        ConditionController condition,
        FormulaController formula,
        LogicData data) => new(scorers, inventory, drops, impact, condition, formula, data);

    /// <summary>Prizes are granted before payment, so the price must be checked before the first draw.</summary>
    [Command]
    public void Drop(int gachaId, GachaCountType count)
    {
        var (gacha, price, draws) = inventory.GetGacha(gachaId, count, condition);
        if (price == null)
        {
            // Thrown before anything is granted or charged, so a refused command changes nothing
            // here.
            throw new InvalidOperationException($"Gacha {gachaId} has no price for {draws} draws now");
        }

        scorers.CheckPrices(price.Prices.Values, formula);
        for (var draw = 0; draw < draws; draw++)
        {
            impact.ExecuteImpact(gacha.Impact, impact.Empty, checkCondition: true);
            // Runs inside the loop so that units completed by one draw have joined before the next
            // draw's impact and conditions are evaluated.
            drops.UpdateUnitsDrop();
        }

        scorers.SpendAll(price.Prices.Values, formula);
        // Belongs to the purchase, not to a draw: ten draws still run it once.
        impact.ExecuteImpact(price.Impact, impact.Empty, checkCondition: true);
        LogicLog.Gacha(gachaId, draws);
        drops.UpdateUnitsDrop();
    }

    /// <summary>Removes expired gacha times.</summary>
    [Command]
    public void UpdateGacha()
    {
        var now = data.Environment.Now;
        var times = inventory.State.Gacha;
        // The ids are copied to a list first because the loop removes from the same map. A time
        // equal to now is kept.
        foreach (var id in times.Where(time => time.Value < now).Select(time => time.Key).ToList())
        {
            times.Remove(id);
        }
    }

    [Command]
    public void UpdateDropItems() => drops.UpdateUnitsDrop();
}
