using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Owns the models of the shop's shelves and searches them.</summary>
public sealed class GoodsModel(ModelHelper helper) : IGoodsModel, IDisposable
{
    private readonly Dictionary<int, GoodGroupItemModel> _groups =
        helper.Static.ShopStatic.GoodGroups.Keys.ToDictionary(id => id, id => new GoodGroupItemModel(id, helper));

    public IReadOnlyDictionary<int, IGood> Goods => helper.Static.ShopStatic.Goods;

    public IGoodItemModel Get(int goodId) => new GoodItemModel(goodId, Goods[goodId]);

    public IGoodGroupItemModel GetGroup(int groupId) => _groups.GetValueOrDefault(groupId) ?? GoodGroupItemModel.CreateError(groupId);

    public void RefreshGroups()
    {
        foreach (var group in _groups.Values)
        {
            group.Refresh();
        }
    }

    public IEnumerable<int> GetActiveOffers(bool isCommon) => helper.Static.ShopStatic.GetActiveOffers(helper.Logic, isCommon);

    public IEnumerable<int> GetOffersForItem(int id, DropType drop)
    {
        var gives = MatchGood(id, drop);
        return GetActiveOffers(isCommon: true).Where(offerId => gives(helper.Static.ShopStatic.Offers[offerId].GoodId));
    }

    public IEnumerable<int> GetGroupsForItem(int id, DropType drop)
    {
        var gives = MatchGood(id, drop);
        return _groups.Values
            .Where(group => (drop != DropType.Money || group.Static!.MoneyId != id) && group.UnsoldGoods.Any(gives))
            .Select(group => group.Id);
    }

    public IEnumerable<int> GetGoodForItem(int id, DropType drop)
    {
        if (drop != DropType.Money)
        {
            return [];
        }

        return helper.GetMoney(id).ScorerId == helper.State.ScorersState.StaminaIdStatic
            ? Goods.Keys.Where(MatchGood(id, drop))
            : _groups.Values.Where(group => group.Static!.MoneyId == id).SelectMany(group => group.UnsoldGoods);
    }

    public (int GroupId, int SlotIndex) FindGroupFromItem(int goodId) => helper.State.ShopState.Groups
        .SelectMany(group => (group.Value.CurrentSlots.Value?.Value ?? []).Select((slot, index) => (Slot: slot, Place: (group.Key, index))))
        .Where(entry => entry.Slot.GoodId == goodId)
        .OrderBy(entry => entry.Slot.IsBuy.Value)
        .FirstOrDefault().Place;

    public void Dispose()
    {
        foreach (var group in _groups.Values)
        {
            group.Dispose();
        }

        _groups.Clear();
    }

    private Func<int, bool> MatchGood(int id, DropType drop)
    {
        Func<IDrop, int> idOf = drop switch
        {
            DropType.Inventory => item => item.InventoryId,
            DropType.Money => item => item.MoneyId,
            DropType.Shard => item => item.UnitId,
            _ => throw new ArgumentOutOfRangeException(nameof(drop), drop, null),
        };
        return goodId => Goods[goodId].Items.Values.Any(entry => entry.Item != null && idOf(entry.Item) == id);
    }
}
