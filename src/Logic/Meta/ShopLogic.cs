using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Fills the shop's groups with goods.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ShopLogic(SettingsAccessor settings, ShopAccessor shop, FormulaController formula)
{
    public static ShopLogic CreateClient(SettingsAccessor settings, ShopAccessor shop, FormulaController formula) => new(settings, shop, formula);

    /// <summary>Opens a group that the player doesn't have yet.</summary>
    public void OpenGroup(int groupId, long now)
    {
        RefillGroup(groupId, now);
        if (shop.State.Groups.TryGetValue(groupId, out var group))
        {
            group.RefreshNumber = 1;
        }
    }

    /// <summary>Restocks a group for one period. A group without a period never expires and sells each good any number of times.</summary>
    public void RefillGroup(int groupId, long now)
    {
        var period = shop.GetGroup(groupId).Period;
        UpdateGroups(groupId, period == 0 ? 0 : now + period);
    }

    /// <summary>Draws a good for each slot; <paramref name="currentTime"/> is when they expire.</summary>
    public void UpdateGroups(int groupId, long currentTime)
    {
        var slots = shop.GetGroup(groupId).Slots;
        if (slots.Count == 0)
        {
            return;
        }

        var groups = shop.State.Groups;
        if (!groups.ContainsKey(groupId))
        {
            groups[groupId] = shop.Factory.CreateGroup();
        }

        var group = groups[groupId];
        group.FinishTime = currentTime;
        var goods = new List<IGoodSlotItem>();
        foreach (var (number, slot) in slots.OrderBy(slot => slot.Key))
        {
            if (slot.Goods.Count == 0)
            {
                Logger.Error($"groupId = {groupId} slot = {number} groups = null", this);
                continue;
            }

            goods.Add(shop.Factory.CreateSlot(DrawGood(slot)));
        }

        group.CurrentSlots = shop.Factory.CreateGroupSlot([.. goods]);
    }

    private int DrawGood(IGoodGroupSlot slot) => settings.GetWeightRandom(
        [.. slot.Goods.Values.Select(good => ((int)formula.Calculate(good.Weight, formula.EmptyContext), good.GoodId))]).Item;
}
