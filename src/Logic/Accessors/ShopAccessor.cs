/*
 * Looks up shop groups, slots and goods by joining the player's shop state with the design data;
 * it only reads, and unknown ids are not handled here.
 */
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the shop.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class ShopAccessor
{
    public IShopState State { get; set; } = null!;

    [Query]
    public IShopStatic Static { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    /// <summary>The slot id is a zero-based index into the group's current slots.</summary>
    [Query]
    public IGoodSlotItem GetSlot(int groupId, int slotId) => State.Groups[groupId].CurrentSlots!.Value[slotId];

    [Query]
    public IPrice? GetRefreshPrice(int groupId)
    {
        var number = State.Groups[groupId].RefreshNumber;
        // Matches the step's own number, not its dictionary key. Unlike the price ladders in
        // SettingsAccessor, there is no fallback to the last step, so a refresh number without a
        // step throws.
        var step = GetGroup(groupId).RechargePrices.Values.FirstOrDefault(price => price.Numbler == number);
        return step == null ? throw new InvalidOperationException("No price in number = ") : step.Price;
    }

    public IGoodGroup GetGroup(int groupId) => Static.GoodGroups[groupId];

    public IGood GetGood(int goodId) => Static.Goods[goodId];
}
