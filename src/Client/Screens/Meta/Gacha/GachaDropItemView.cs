/*
 * Turns a gacha prize, or a gain that has already been drawn, into the id, type and count that the
 * drop component needs.
 */
using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>One prize of a gacha with its chance in percent.</summary>
public sealed class GachaDropItemView : BaseElement
{
    private readonly LogicTextComponent? _chance = null;
    private readonly DropComponent _drop = null!;

    public void SetData(IGachaItem item)
    {
        _chance?.SetArgs(item.Chance);
        // The first positive id decides, in the order unit, money, item. A prize with unit id 7
        // and count 10 is shown as 10 shards of unit 7.
        if (item.UnitId > 0)
        {
            _drop.SetData(item.UnitId, DropType.Shard, item.Count);
        }
        else if (item.MoneyTypeId > 0)
        {
            // Money is shown by its scorer id, not by its money type id.
            _drop.SetData(Handler.GetMoney(item.MoneyTypeId).ScorerId, DropType.Money, item.Count);
        }
        else if (item.ItemId > 0)
        {
            _drop.SetData(item.ItemId, DropType.Inventory, item.Count);
        }
    }

    public void SetData(DropEntry gain) => _drop.SetData(gain.Id, gain.Type, gain.Count);
}
