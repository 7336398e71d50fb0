using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A named counter; its value is part of the player's state.</summary>
[StaticRecord]
public interface IScorer
{
    [SerializableId("id")] int Id { get; }

    /// <summary>For authors only.</summary>
    [SerializableId("title")] string? Title { get; }

    /// <summary>The name for scripts, and for the rules if they know it.</summary>
    [SerializableId("label")] string? Label { get; }

    /// <summary>Starts each run at 0.</summary>
    [SerializableId("temporary")] bool Temporary { get; }
    [SerializableId("domain")] ScorerType Domain { get; }

    /// <summary>Writes each change to the player's log.</summary>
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

    /// <summary>Has no effect.</summary>
    [SerializableId("limit")] int Limit { get; }

    /// <summary>The counter that holds the player's balance.</summary>
    [SerializableId("scorer_id")] int ScorerId { get; }

    /// <summary>The advertisement to watch to pay with this currency; empty for all others.</summary>
    [SerializableId("advert_id")] string? AdvertId { get; }

    /// <summary>A counter of all that the player has ever gained; 0 for none.</summary>
    [SerializableId("achiev_scorer_id")] int AchievScorerId { get; }

    /// <summary>Its window lists the units that need it.</summary>
    [SerializableId("unit_suggest")] bool UnitSuggest { get; }
}

/// <summary>The icon that a currency shows from a given amount upwards.</summary>
[StaticRecord]
public interface IMoneySegment
{
    /// <summary>The number at the end of the picture's name.</summary>
    [SerializableId("icon")] int Icon { get; }

    /// <summary>The picture is for larger amounts than this. Of several, the one with the highest key counts.</summary>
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

    /// <summary>Has no effect: this game has no store.</summary>
    [SerializableId("product_id")] string? StoreId { get; }
}

/// <summary>A conditional price of a gacha.</summary>
[StaticRecord]
public interface IUniversalPrice
{
    /// <summary>Empty: the draw is free.</summary>
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }

    /// <summary>Runs once after the draws have been paid.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>Of several prices, the first whose condition holds counts.</summary>
    [SerializableId("availability")] ICondition? Condition { get; }

    /// <summary>Marks the wish while the player can pay this price.</summary>
    [SerializableId("notif")] bool IsNotify { get; }
}

/// <summary>The price of the n-th purchase.</summary>
[StaticRecord]
public interface IChangePrice
{
    /// <summary>For the shelves of the shop: which purchase it is since the last daily reset, from 1.</summary>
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

    /// <summary>A picture behind the icon; empty for none.</summary>
    [SerializableId("back_orvan_id")] string? BackOrvanId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("stack")] string? Stack { get; }

    /// <summary>For chests: gives what is inside.</summary>
    [SerializableId("impact_unit")] IImpact? Impact { get; }

    /// <summary>For chests: runs when the player starts to open one that takes time.</summary>
    [SerializableId("impact_activate")] IImpact? ImpactActivate { get; }

    /// <summary><c>Chest</c> makes each piece a chest that can be opened.</summary>
    [SerializableId("type")] InventoryType ItemType { get; }

    /// <summary>For chests: the seconds until one opens; 0 opens it at once.</summary>
    [SerializableId("duration")] IFormula? Time { get; }
    [SerializableId("id")] int Id { get; }
}

/// <summary>What a reward gives.</summary>
[StaticRecord]
public interface IDrop
{
    /// <summary>Which of the other three fields counts.</summary>
    [SerializableId("template_id")] DropType Type { get; }

    /// <summary>Gives shards of this unit.</summary>
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("money_type_id")] int MoneyId { get; }
    [SerializableId("item_id")] int InventoryId { get; }
}

/// <summary>A reward: what, and how much.</summary>
[StaticRecord]
public interface IDropItem
{
    [SerializableId("item")] IDrop? Item { get; }

    /// <summary>The amount.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}
