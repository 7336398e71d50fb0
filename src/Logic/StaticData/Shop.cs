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
    [SerializableId("price_real")] int RealPrice { get; }
    [SerializableId("end_time")] IFormula? EndTime { get; }
    [SerializableId("quantity")] IFormula? Quantity { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("visibility")] ICondition? Visibility { get; }
    [SerializableId("items")] IReadOnlyDictionary<int, IDropItem> Items { get; }
    [SerializableId("badge")] GoodLabelType GoodType { get; }
}

/// <summary>A shelf of the shop; its slots are filled at random.</summary>
[StaticRecord]
public interface IGoodGroup
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("period")] int Period { get; }
    [SerializableId("wide_slots")] bool WideSlots { get; }
    [SerializableId("slots")] IReadOnlyDictionary<int, IGoodGroupSlot> Slots { get; }
    [SerializableId("recharge_prices")] IReadOnlyDictionary<int, IChangePrice> RechargePrices { get; }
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
    [SerializableId("promo")] bool IsLobby { get; }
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
    [SerializableId("default_item")] bool DefaultView { get; }
    [SerializableId("default_priority")] IFormula? DefaultPriority { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("type")] GachaType GachaType { get; }
    [SerializableId("bonus_unit_id")] int BonusUnitId { get; }
    [SerializableId("bonus_quantity")] IFormula? BonusQuantity { get; }

    /// <summary>In seconds from now, like <see cref="StartFreeTime"/>; 0 or less means no end.</summary>
    [SerializableId("end_time")] IFormula? EndTime { get; }

    [SerializableId("availability")] ICondition? Visibility { get; }
    [SerializableId("start_free_time")] IFormula? StartFreeTime { get; }
    [SerializableId("items")] IReadOnlyDictionary<int, IGachaItem> Items { get; }
    [SerializableId("promo")] bool IsPromo { get; }
    [SerializableId("prices1")] IReadOnlyDictionary<int, IUniversalPrice> Prices1 { get; }
    [SerializableId("prices10")] IReadOnlyDictionary<int, IUniversalPrice> Prices10 { get; }
    [SerializableId("resources")] IReadOnlyDictionary<int, int> Resources { get; }
}

/// <summary>A prize in the list that a gacha shows.</summary>
[StaticRecord]
public interface IGachaItem
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("money_type_id")] int MoneyTypeId { get; }
    [SerializableId("chance")] int Chance { get; }
    [SerializableId("number")] int Number { get; }
    [SerializableId("promo")] bool IsPromo { get; }
    [SerializableId("count")] int Count { get; }
}
