using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Buying in the shop, and getting fresh goods into it.</summary>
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

    /// <summary>Each good of a group is there once, until fresh ones come; only a group without end sells on and on.</summary>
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

    /// <summary>Whoever pays with real money has done so before.</summary>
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
            var price = shop.GetRefreshPrice(groupId) ?? throw new InvalidOperationException($"Group {groupId} has no price for fresh goods");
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

    /// <summary>A new day: whatever can be refreshed for money is refreshed for nothing, and costs the first price again.</summary>
    [Command]
    public void RefreshAllShopGroups()
    {
        foreach (var (groupId, group) in shop.State.Groups)
        {
            // A group that an update has taken out of the shop must not keep the others from their new day.
            if (shop.Static.GoodGroups.TryGetValue(groupId, out var design)
                && design.RechargePrices.Values.FirstOrDefault(step => step.Numbler == group.RefreshNumber) is { Price: not null })
            {
                group.RefreshNumber = 1;
                shopLogic.RefillGroup(groupId, data.Environment.Now);
            }
        }
    }

    /// <summary>Gives nothing: an advertisement is the price of something that is bought after it.</summary>
    [Command]
    public void CompleteAdReward(string advertId)
    {
    }

    /// <summary>Fails before anything is paid, or the slot marked as sold.</summary>
    private void Sell(IGood good, IGoodSlotItem? slot = null)
    {
        if (!good.Items.Values.All(drops.CanDrop))
        {
            throw new InvalidOperationException($"Good {good.Id} can be had only during a run");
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
    }
}
