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
    [SerializableId("ui_title_full")] string? TitleFull { get; }
    [SerializableId("world_id")] int WorldId { get; }
    [SerializableId("zone_numbler")] int Number { get; }
    [SerializableId("portal")] bool Portal { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A stage of a zone: a run through rooms.</summary>
[StaticRecord]
public interface IStage
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("zone_id")] int ZoneId { get; }
    [SerializableId("units_add")] IReadOnlyDictionary<int, int> UnitsAdd { get; }
    [SerializableId("stage_number")] int StageNumber { get; }
    [SerializableId("plot_chapter")] int PlotChapter { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("plot_phrase")] string? PlotPhrase { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("start_room_id")] int StartRoomId { get; }
    [SerializableId("start_room_position_id")] string? StartRoomPositionId { get; }
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }
    [SerializableId("impact_finish")] IImpact? ImpactFinish { get; }
    [SerializableId("star_1_description")] string? Star1Description { get; }
    [SerializableId("star_2_description")] string? Star2Description { get; }
    [SerializableId("star_3_description")] string? Star3Description { get; }
    [SerializableId("goal_description")] string? GoalDescription { get; }
    [SerializableId("interactive_object_list")] IReadOnlyDictionary<int, int> InteractiveObjectList { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("reward_money_types")] IReadOnlyDictionary<int, int> RewardMoneyTypes { get; }
    [SerializableId("reward_units")] IReadOnlyDictionary<int, int> RewardUnits { get; }
    [SerializableId("reward_items")] IReadOnlyDictionary<int, int> RewardItems { get; }
    [SerializableId("price")] IPrice? Price { get; }
    [SerializableId("repeatable")] bool Repeatable { get; }
    [SerializableId("transfer")] bool IsTransfer { get; }
    [SerializableId("no_exit")] bool NoExit { get; }
    [SerializableId("impact_autowin")] IImpact? ImpactAutowin { get; }
    [SerializableId("coming_soon")] bool ComingSoon { get; }
    [SerializableId("ui_specialgoal_desc")] string? SpecDiscription { get; }
    [SerializableId("ui_specialgoal_title")] string? SpecTitle { get; }
}

/// <summary>A room of a stage.</summary>
[StaticRecord]
public interface IRoom
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("stage_id")] int StageId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("impact_init")] IImpact? Impact { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("hidden")] bool Hidden { get; }
}

/// <summary>An object in a room that the team can use; five of its fields are only the initial values of its state.</summary>
[StaticRecord]
public interface IInteractiveObject
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("room_id")] int RoomId { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("availibility")] AvailibilityType Availibility { get; }
    [SerializableId("backlight")] bool Backlight { get; }
    [SerializableId("icon_type")] IconType IconType { get; }
    [SerializableId("minimap_visibility")] bool MinimapVisability { get; }
    [SerializableId("battle_view")] bool BattleVisibility { get; }
    [SerializableId("impassable")] bool Impassable { get; }
    [SerializableId("activations")] IReadOnlyDictionary<int, IExplorerActivation> Activations { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("jump_direction")] JumpDirectionType JumpDirection { get; }
    [SerializableId("danger")] bool Danger { get; }
    [SerializableId("revert")] bool Revert { get; }
    [SerializableId("autorotate")] bool AutoRotate { get; }
}

/// <summary>What an interactive object offers.</summary>
[StaticRecord]
public interface IExplorerActivation
{
    [SerializableId("cost")] IActivationCost? Cost { get; }
    [SerializableId("id")] int Id { get; }
    [SerializableId("settings")] IActivationSettings? Settings { get; }
    [SerializableId("source")] IActivationSource? Source { get; }
    [SerializableId("desc")] IActivationDescription? Description { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("visibility")] ICondition? Actable { get; }
}

/// <summary>What an activation costs, as the screens show it.</summary>
[StaticRecord]
public interface IActivationCost
{
    [SerializableId("btn_title")] string? BtnTitle { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("item_number")] IFormula? ItemCount { get; }
    [SerializableId("stamina")] IFormula? Stamina { get; }
    [SerializableId("price")] IReadOnlyDictionary<int, IPrice> Prices { get; }
}

/// <summary>The text of an activation in the list.</summary>
[StaticRecord]
public interface IActivationDescription
{
    [SerializableId("description")] string? Description { get; }
    [SerializableId("item_id")] int ItemId { get; }
    [SerializableId("item_number")] IFormula? ItemCount { get; }
    [SerializableId("unknown_item")] bool UnknownItem { get; }
}

/// <summary>How an activation starts.</summary>
[StaticRecord]
public interface IActivationSettings
{
    [SerializableId("triggers")] IReadOnlyDictionary<int, ActivationTriggerType> Triggers { get; }
    [SerializableId("auto")] bool Auto { get; }
    [SerializableId("orvan_id")] string? AnumOrvanId { get; }
    [SerializableId("fx_id")] string? FxOrvanId { get; }
}

/// <summary>The perk that an activation needs.</summary>
[StaticRecord]
public interface IActivationSource
{
    [SerializableId("perk_class_id")] int PerkClassId { get; }
    [SerializableId("perk_level")] int PerkLevel { get; }
    [SerializableId("icon_type")] int IconType { get; }
    [SerializableId("unit_id")] int UnitId { get; }
}
