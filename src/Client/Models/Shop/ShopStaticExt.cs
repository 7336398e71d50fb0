using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Models;

internal static class ShopStaticExt
{
    /// <summary>The ids of the offers whose good is visible, checked anew at each enumeration.</summary>
    public static IEnumerable<int> GetActiveOffers(this IShopStatic shop, ILogicAPI logic, bool includeCommon) => shop.Offers.Values
        .Where(offer => logic.CheckUnit(shop.Goods[offer.GoodId].Visibility, 0) && (includeCommon || !offer.IsCommon))
        .Select(offer => offer.Id);
}
