using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for buying from the shop and restocking it.</summary>
[LogicElement(ElementType.Module)]
public sealed class ShopModule(
    ScorersAccessor scorers,
    ShopAccessor shop,
    ShopLogic shopLogic,
    DropLogic drops,
    FormulaController formula,
    ImpactController impact,
    ConditionController conditions,
    LogicData data)
{
    public static ShopModule CreateClient(
        ScorersAccessor scorers,
        ShopAccessor shop,
        ShopLogic shopLogic,
        DropLogic drops,
        FormulaController formula,
        ImpactController impact,
        ConditionController conditions,
        LogicData data) => new(scorers, shop, shopLogic, drops, formula, impact, conditions, data);

    /// <summary>Each good can be bought once per restock, except in a group that never expires.</summary>
    [Command]
    public void Buy(int groupId, int slotId)
    {
        var slot = shop.GetSlot(groupId, slotId);
        var good = shop.GetGood(slot.GoodId);
        if (!conditions.Check(good.Visibility, conditions.EmptyContext))
        {
            throw new InvalidOperationException($"No buy id = {groupId} slot id = {slotId}. Condition visability = false");
        }

        var isOnce = shop.State.Groups[groupId].FinishTime != 0;
        if (isOnce && slot.IsBuy)
        {
            throw new InvalidOperationException($"Allready buy group id = {groupId} slot id = {slotId}");
        }

        Sell(good, isOnce ? slot : null);
        LogicLog.BuyGood(slot.GoodId);
    }

    /// <summary>A real-money price has already been paid before this command runs.</summary>
    [Command]
    public void Buy(int offerId)
    {
        var good = shop.GetGood(shop.Static.Offers[offerId].GoodId);
        if (good.RealPrice == 0)
        {
            Sell(good);
        }
        else
        {
            Deliver(good);
        }

        LogicLog.BuyOffer(offerId);
    }

    [Command]
    public void BuyNoGroup(int id) => Sell(shop.GetGood(id));

    [Command]
    public void RefreshGroup(int groupId, bool force)
    {
        if (!shop.State.Groups.TryGetValue(groupId, out var group))
        {
            Logger.Error($"no state group id = {groupId}", this);
        }

        if (!shop.Static.GoodGroups.TryGetValue(groupId, out var design))
        {
            Logger.Error($"no static group id = {groupId}", this);
        }

        if (group == null || design == null)
        {
            throw new InvalidOperationException($"The shop has no group {groupId}");
        }

        var now = data.Environment.Now;
        if (force)
        {
            var price = shop.GetRefreshPrice(groupId) ?? throw new InvalidOperationException($"Group {groupId} has no refresh price");
            scorers.Spend(price, formula);
            if (group.RefreshNumber < design.RechargePrices.Count)
            {
                group.RefreshNumber++;
            }
        }
        else if (now < group.FinishTime)
        {
            throw new InvalidOperationException("no time for refresh");
        }

        shopLogic.RefillGroup(groupId, now);
    }

    /// <summary>Daily reset: restocks every group that has a paid refresh for free and resets its price to the first step.</summary>
    [Command]
    public void RefreshAllShopGroups()
    {
        foreach (var (groupId, group) in shop.State.Groups)
        {
            // A group removed by an update must not stop the other groups from resetting.
            if (shop.Static.GoodGroups.TryGetValue(groupId, out var design)
                && design.RechargePrices.Values.FirstOrDefault(step => step.Numbler == group.RefreshNumber) is { Price: not null })
            {
                group.RefreshNumber = 1;
                shopLogic.RefillGroup(groupId, data.Environment.Now);
            }
        }
    }

    /// <summary>Grants nothing: an advertisement is the price of a purchase that follows it.</summary>
    [Command]
    public void CompleteAdReward(string advertId)
    {
    }

    /// <summary>If the sale is refused, throws before charging anything or marking the slot as sold.</summary>
    private void Sell(IGood good, IGoodSlotItem? slot = null)
    {
        if (!good.Items.Values.All(drops.CanDrop))
        {
            throw new InvalidOperationException($"Good {good.Id} is only available during a run");
        }

        scorers.CheckPrices(good.Price.Values, formula);
        if (slot != null)
        {
            slot.IsBuy = true;
        }

        scorers.SpendAll(good.Price.Values, formula);
        Deliver(good);
    }

    private void Deliver(IGood good)
    {
        foreach (var item in good.Items.Values)
        {
            drops.Drop(item);
        }

        impact.ExecuteImpact(good.Impact, impact.Empty, checkCondition: true);
        drops.UpdateUnitsDrop();
    }
}
