using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A world.</summary>
[StaticRecord]
public interface IWorld
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A zone of a world.</summary>
[StaticRecord]
public interface IZone
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>The full name, for places with room for it.</summary>
    [SerializableId("ui_title_full")] string? TitleFull { get; }
    [SerializableId("world_id")] int WorldId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("zone_numbler")] int Number { get; }

    /// <summary>No screen shows it yet.</summary>
    [SerializableId("portal")] bool Portal { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A stage of a zone: a run through rooms.</summary>
[StaticRecord]
public interface IStage
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("zone_id")] int ZoneId { get; }

    /// <summary>Units that can join during the run, so that their figures are loaded.</summary>
    [SerializableId("units_add")] IReadOnlyDictionary<int, int> UnitsAdd { get; }

    /// <summary>Its place in the zone.</summary>
    [SerializableId("stage_number")] int StageNumber { get; }

    /// <summary>Its place in the story. The counter <c>plot_stage</c> holds the number of the current one.</summary>
    [SerializableId("plot_chapter")] int PlotChapter { get; }
    [SerializableId("ui_title")] string? Title { get; }

    /// <summary>What the story says about the stage. No screen shows it yet.</summary>
    [SerializableId("plot_phrase")] string? PlotPhrase { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("start_room_id")] int StartRoomId { get; }

    /// <summary>The point of that room where the team starts.</summary>
    [SerializableId("start_room_position_id")] string? StartRoomPositionId { get; }

    /// <summary>Runs at the start of each run.</summary>
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }

    /// <summary>Runs at the end of each completed run, while the stage is still the current one.</summary>
    [SerializableId("impact_finish")] IImpact? ImpactFinish { get; }
    [SerializableId("star_1_description")] string? Star1Description { get; }
    [SerializableId("star_2_description")] string? Star2Description { get; }
    [SerializableId("star_3_description")] string? Star3Description { get; }
    [SerializableId("goal_description")] string? GoalDescription { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("interactive_object_list")] IReadOnlyDictionary<int, int> InteractiveObjectList { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Has no effect: the possible rewards come from <c>impact_autowin</c>.</summary>
    [SerializableId("reward_money_types")] IReadOnlyDictionary<int, int> RewardMoneyTypes { get; }

    /// <summary>
    /// The shards of the travellers who join when it is completed for the first time and whom nothing else can complete before: their pages
    /// name the stage. It is <c>impact_finish</c> that gives the shards.
    /// </summary>
    [SerializableId("reward_units")] IReadOnlyDictionary<int, int> RewardUnits { get; }

    /// <summary>Has no effect: the possible rewards come from <c>impact_autowin</c>.</summary>
    [SerializableId("reward_items")] IReadOnlyDictionary<int, int> RewardItems { get; }

    /// <summary>What each run costs, also a quick one.</summary>
    [SerializableId("price")] IPrice? Price { get; }

    /// <summary>Whether it can be played again once it is completed.</summary>
    [SerializableId("repeatable")] bool Repeatable { get; }

    /// <summary>The map shows no tries for it, and it is never suggested as a source of rewards.</summary>
    [SerializableId("transfer")] bool IsTransfer { get; }

    /// <summary>The player can't leave the run, and it takes none of the day's tries.</summary>
    [SerializableId("no_exit")] bool NoExit { get; }

    /// <summary>Gives the rewards of a quick run. The map lists them as the stage's possible rewards.</summary>
    [SerializableId("impact_autowin")] IImpact? ImpactAutowin { get; }

    /// <summary>Announces a stage that can't be played yet. It needs no rooms.</summary>
    [SerializableId("coming_soon")] bool ComingSoon { get; }
    [SerializableId("ui_specialgoal_desc")] string? SpecDiscription { get; }

    /// <summary>Names the special goal that the stage can have for a day; empty for none.</summary>
    [SerializableId("ui_specialgoal_title")] string? SpecTitle { get; }
}

/// <summary>A room of a stage.</summary>
[StaticRecord]
public interface IRoom
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("stage_id")] int StageId { get; }

    /// <summary>Its drawing in <c>art/places</c>.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Runs each time the team enters the room.</summary>
    [SerializableId("impact_init")] IImpact? Impact { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>Keeps the room off the map, except while the team is in it.</summary>
    [SerializableId("hidden")] bool Hidden { get; }
}

/// <summary>An object in a room that the team can use; five of its fields are only the initial values of its state.</summary>
[StaticRecord]
public interface IInteractiveObject
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("room_id")] int RoomId { get; }

    /// <summary>Its point in the room's drawing, where its picture stands.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Whether the thing is visible and usable at first.</summary>
    [SerializableId("availibility")] AvailibilityType Availibility { get; }

    /// <summary>Highlights the thing while the team can reach it.</summary>
    [SerializableId("backlight")] bool Backlight { get; }

    /// <summary>Its icon on the name plate and the map. <c>Exit</c> also marks the way out of the stage.</summary>
    [SerializableId("icon_type")] IconType IconType { get; }

    /// <summary>Shows the thing on the map.</summary>
    [SerializableId("minimap_visibility")] bool MinimapVisability { get; }

    /// <summary>Keeps the thing visible in battles.</summary>
    [SerializableId("battle_view")] bool BattleVisibility { get; }

    /// <summary>Bars the way: the team can neither pass it nor use what lies behind.</summary>
    [SerializableId("impassable")] bool Impassable { get; }

    /// <summary>What it offers, with the keys 0, 1, 2.</summary>
    [SerializableId("activations")] IReadOnlyDictionary<int, IExplorerActivation> Activations { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>Makes it a way, with an arrow in this direction.</summary>
    [SerializableId("jump_direction")] JumpDirectionType JumpDirection { get; }

    /// <summary>Warns of danger on the name plate.</summary>
    [SerializableId("danger")] bool Danger { get; }

    /// <summary>Each run starts with the thing as it is written here. Otherwise it stays as scripts have left it.</summary>
    [SerializableId("revert")] bool Revert { get; }

    /// <summary>Turns the figure towards the team when the room opens.</summary>
    [SerializableId("autorotate")] bool AutoRotate { get; }
}

/// <summary>What an interactive object offers.</summary>
[StaticRecord]
public interface IExplorerActivation
{
    /// <summary>Is only shown; <c>impact</c> must take it.</summary>
    [SerializableId("cost")] IActivationCost? Cost { get; }
    [SerializableId("id")] int Id { get; }
    [SerializableId("settings")] IActivationSettings? Settings { get; }

    /// <summary>The perk that it needs. Omitted, it needs none.</summary>
    [SerializableId("source")] IActivationSource? Source { get; }
    [SerializableId("desc")] IActivationDescription? Description { get; }
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>It is offered only while this holds; omitted, always.</summary>
    [SerializableId("visibility")] ICondition? Actable { get; }
}

/// <summary>What an activation costs, as the screens show it.</summary>
[StaticRecord]
public interface IActivationCost
{
    /// <summary>The text on the button.</summary>
    [SerializableId("btn_title")] string? BtnTitle { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("item_number")] IFormula? ItemCount { get; }

    /// <summary>Energy, as a negative number.</summary>
    [SerializableId("stamina")] IFormula? Stamina { get; }
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }
}

/// <summary>The text of an activation in the list.</summary>
[StaticRecord]
public interface IActivationDescription
{
    [SerializableId("description")] string? Description { get; }

    /// <summary>An item that the activation makes; it is shown beside the text.</summary>
    [SerializableId("item_id")] int ItemId { get; }

    /// <summary>How many of that item.</summary>
    [SerializableId("item_number")] IFormula? ItemCount { get; }

    /// <summary>Hides which item it is. No screen reads it yet.</summary>
    [SerializableId("unknown_item")] bool UnknownItem { get; }
}

/// <summary>How an activation starts.</summary>
[StaticRecord]
public interface IActivationSettings
{
    /// <summary>What starts it: a tap, the team's arrival, or a script.</summary>
    [SerializableId("triggers")] IReadOnlyDictionary<int, ActivationTriggerType> Triggers { get; }

    /// <summary>Runs it at once. Otherwise a window lists it with the others.</summary>
    [SerializableId("auto")] bool Auto { get; }

    /// <summary>The animation that the thing plays.</summary>
    [SerializableId("orvan_id")] string? AnumOrvanId { get; }

    /// <summary>The effect that appears at the thing.</summary>
    [SerializableId("fx_id")] string? FxOrvanId { get; }
}

/// <summary>The perk that an activation needs.</summary>
[StaticRecord]
public interface IActivationSource
{
    [SerializableId("perk_class_id")] int PerkClassId { get; }

    /// <summary>The stars that the perk needs.</summary>
    [SerializableId("perk_level")] int PerkLevel { get; }

    /// <summary>The number of an icon for an activation without a perk; 0 means none.</summary>
    [SerializableId("icon_type")] int IconType { get; }

    /// <summary>The only unit whose perk counts; 0 means any in the team.</summary>
    [SerializableId("unit_id")] int UnitId { get; }
}
