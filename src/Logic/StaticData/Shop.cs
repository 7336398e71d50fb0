using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>What the shop sells.</summary>
[StaticRecord]
public interface IGood
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Price { get; }

    /// <summary>A price in real money, for offers. 0 means that <c>price</c> counts.</summary>
    [SerializableId("price_real")] int RealPrice { get; }

    /// <summary>When the shown countdown ends, in Unix seconds; 0 shows none.</summary>
    [SerializableId("end_time")] IFormula? EndTime { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("quantity")] IFormula? Quantity { get; }

    /// <summary>Runs after a purchase, besides giving the <c>items</c>.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>The good can be seen and bought only while this holds; omitted, always.</summary>
    [SerializableId("visibility")] ICondition? Visibility { get; }

    /// <summary>What the player gets.</summary>
    [SerializableId("items")] IReadOnlyDictionary<int, IDropItem> Items { get; }

    /// <summary>A label on the good.</summary>
    [SerializableId("badge")] GoodLabelType GoodType { get; }
}

/// <summary>A shelf of the shop; its slots are filled at random.</summary>
[StaticRecord]
public interface IGoodGroup
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>The seconds until new goods come. 0: the goods stay and can be bought again and again.</summary>
    [SerializableId("period")] int Period { get; }

    /// <summary>Shows the goods in wide slots.</summary>
    [SerializableId("wide_slots")] bool WideSlots { get; }
    [SerializableId("slots")] IReadOnlyDictionary<int, IGoodGroupSlot> Slots { get; }

    /// <summary>What new goods cost ahead of time; the last price stays. Only shelves that have them are refilled by the daily reset.</summary>
    [SerializableId("recharge_prices")] IReadOnlyDictionary<int, IChangePrice> RechargePrices { get; }

    /// <summary>The currency that the shelf sells: whoever lacks it is led here.</summary>
    [SerializableId("money_type_id")] int MoneyId { get; }
}

/// <summary>A slot of a shelf.</summary>
[StaticRecord]
public interface IGoodGroupSlot
{
    [SerializableId("slot")] int Slot { get; }
    [SerializableId("elements")] IReadOnlyDictionary<int, IGoodGroupElement> Goods { get; }
}

/// <summary>A good that a slot may hold.</summary>
[StaticRecord]
public interface IGoodGroupElement
{
    [SerializableId("good_id")] int GoodId { get; }

    /// <summary>The chance in relation to the other goods of the slot.</summary>
    [SerializableId("weight")] IFormula? Weight { get; }
}

/// <summary>A good presented on its own.</summary>
[StaticRecord]
public interface IOffer
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("good_id")] int GoodId { get; }

    /// <summary>Shows the offer in the hall, too.</summary>
    [SerializableId("promo")] bool IsLobby { get; }

    /// <summary>Keeps the offer out of the shop's own list; only banners show it.</summary>
    [SerializableId("common")] bool IsCommon { get; }
}

/// <summary>A draw of prizes.</summary>
[StaticRecord]
public interface IGacha
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("default_item")] bool DefaultView { get; }

    /// <summary>The available wish with the highest number is selected first.</summary>
    [SerializableId("default_priority")] IFormula? DefaultPriority { get; }

    /// <summary>Gives one prize; runs for each draw.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>The look of its page.</summary>
    [SerializableId("type")] GachaType GachaType { get; }

    /// <summary>A unit that the page promises; 0 for none.</summary>
    [SerializableId("bonus_unit_id")] int BonusUnitId { get; }

    /// <summary>The number in that promise.</summary>
    [SerializableId("bonus_quantity")] IFormula? BonusQuantity { get; }

    /// <summary>In seconds from now, like <see cref="StartFreeTime"/>; 0 or less means no end.</summary>
    [SerializableId("end_time")] IFormula? EndTime { get; }

    /// <summary>The wish is offered only while this holds; omitted, always.</summary>
    [SerializableId("availability")] ICondition? Visibility { get; }

    /// <summary>The seconds until the next free draw, for the countdown.</summary>
    [SerializableId("start_free_time")] IFormula? StartFreeTime { get; }

    /// <summary>The prizes that players see. The <c>impact</c> decides what they get.</summary>
    [SerializableId("items")] IReadOnlyDictionary<int, IGachaItem> Items { get; }

    /// <summary>Advertises the wish in the hall.</summary>
    [SerializableId("promo")] bool IsPromo { get; }

    /// <summary>The prices of one draw.</summary>
    [SerializableId("prices1")] IReadOnlyDictionary<int, IUniversalPrice> Prices1 { get; }

    /// <summary>The prices of ten draws.</summary>
    [SerializableId("prices10")] IReadOnlyDictionary<int, IUniversalPrice> Prices10 { get; }

    /// <summary>The currencies in the window's header.</summary>
    [SerializableId("resources")] IReadOnlyDictionary<int, int> Resources { get; }
}

/// <summary>A prize in the list that a gacha shows.</summary>
[StaticRecord]
public interface IGachaItem
{
    /// <summary>Shards of this unit.</summary>
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("money_type_id")] int MoneyTypeId { get; }

    /// <summary>The percentage that players see.</summary>
    [SerializableId("chance")] int Chance { get; }

    /// <summary>The place in the list.</summary>
    [SerializableId("number")] int Number { get; }

    /// <summary>Shows the prize on the wish's page, not only in the list.</summary>
    [SerializableId("promo")] bool IsPromo { get; }

    /// <summary>The amount.</summary>
    [SerializableId("count")] int Count { get; }
}
