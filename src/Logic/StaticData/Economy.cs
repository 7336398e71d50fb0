using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A named counter; its value is part of the player's state.</summary>
[StaticRecord]
public interface IScorer
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("title")] string? Title { get; }
    [SerializableId("label")] string? Label { get; }
    [SerializableId("temporary")] bool Temporary { get; }
    [SerializableId("domain")] ScorerType Domain { get; }
    [SerializableId("log")] bool Log { get; }
}

/// <summary>A currency; a scorer holds its balance.</summary>
[StaticRecord]
public interface IMoney
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? IconId { get; }
    [SerializableId("limit")] int Limit { get; }
    [SerializableId("scorer_id")] int ScorerId { get; }
    [SerializableId("advert_id")] string? AdvertId { get; }
    [SerializableId("achiev_scorer_id")] int AchievScorerId { get; }
    [SerializableId("unit_suggest")] bool UnitSuggest { get; }
}

/// <summary>The icon that a currency shows from a given amount upwards.</summary>
[StaticRecord]
public interface IMoneySegment
{
    [SerializableId("icon")] int Icon { get; }
    [SerializableId("min_value")] int MinValue { get; }
}

/// <summary>A formula that other formulas use by its id.</summary>
[StaticRecord]
public interface IConstant
{
    [SerializableId("title")] string? Title { get; }
    [SerializableId("value")] IFormula? Formula { get; }
}

/// <summary>An amount of one currency.</summary>
[StaticRecord]
public interface IPrice
{
    [SerializableId("value")] IFormula? Value { get; }
    [SerializableId("money_type")] int MoneyType { get; }
}

/// <summary>A price in real money.</summary>
[StaticRecord]
public interface IRealPrice
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("product_id")] string? StoreId { get; }
}

/// <summary>A conditional price of a gacha.</summary>
[StaticRecord]
public interface IUniversalPrice
{
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("availability")] ICondition? Condition { get; }
    [SerializableId("notif")] bool IsNotify { get; }
}

/// <summary>The price of the n-th purchase.</summary>
[StaticRecord]
public interface IChangePrice
{
    [SerializableId("number")] int Numbler { get; }
    [SerializableId("price")] IPrice? Price { get; }
}

/// <summary>A stackable item.</summary>
[StaticRecord]
public interface IInventory
{
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? IconOrvanId { get; }
    [SerializableId("back_orvan_id")] string? BackOrvanId { get; }
    [SerializableId("stack")] string? Stack { get; }
    [SerializableId("impact_unit")] IImpact? Impact { get; }
    [SerializableId("impact_activate")] IImpact? ImpactActivate { get; }
    [SerializableId("type")] InventoryType ItemType { get; }
    [SerializableId("duration")] IFormula? Time { get; }
    [SerializableId("id")] int Id { get; }
}

/// <summary>What a reward gives.</summary>
[StaticRecord]
public interface IDrop
{
    [SerializableId("template_id")] DropType Type { get; }
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("money_type_id")] int MoneyId { get; }
    [SerializableId("item_id")] int InventoryId { get; }
}

/// <summary>A reward: what, and how much.</summary>
[StaticRecord]
public interface IDropItem
{
    [SerializableId("item")] IDrop? Item { get; }
    [SerializableId("value")] IFormula? Value { get; }
}
