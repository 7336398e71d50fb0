/*
 * Declares the read-only shape of the game's design data, split by subject into interfaces that
 * hold no logic. A property is bound to its data by the string in `SerializableId`, which often
 * differs from the C# name, so renaming that string also means renaming the section in the data.
 * Sections are tables keyed by number, except the two settings records. Records point at one
 * another by plain numbers, as a task does at its counter, and the types here don't check that the
 * target exists.
 */
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>The design data for battles.</summary>
[StaticData]
public interface IBattleStatic
{
    [SerializableId("buffs")] IReadOnlyDictionary<int, IBuff> Buffs { get; }
    [SerializableId("buff_types")] IReadOnlyDictionary<int, IBuffType> BuffType { get; }
    [SerializableId("mods")] IReadOnlyDictionary<int, IModifier> Modifiers { get; }
    [SerializableId("params")] IReadOnlyDictionary<int, IBattleParam> BattleParams { get; }
}

/// <summary>The cut-scenes.</summary>
[StaticData]
public interface ICutScenesStatic
{
    [SerializableId("cutscenes")] IReadOnlyDictionary<int, ICutScene> CutScenes { get; }
}

/// <summary>The worlds and their contents.</summary>
[StaticData]
public interface IExplorerStatic
{
    [SerializableId("interactive_objects")] IReadOnlyDictionary<int, IInteractiveObject> Objects { get; }
    /// <summary>
    /// How many runs a day allows is not set per stage: `StageDailyNumber` in the player settings
    /// holds one number for all stages.
    /// </summary>
    [SerializableId("stages")] IReadOnlyDictionary<int, IStage> Stages { get; }
    [SerializableId("rooms")] IReadOnlyDictionary<int, IRoom> Rooms { get; }
    [SerializableId("zones")] IReadOnlyDictionary<int, IZone> Zones { get; }
    [SerializableId("mobs")] IReadOnlyDictionary<int, IMob> Mobs { get; }
    [SerializableId("worlds")] IReadOnlyDictionary<int, IWorld> Worlds { get; }
}

/// <summary>Items and gachas.</summary>
[StaticData]
public interface IInventoryStatic
{
    [SerializableId("gacha")] IReadOnlyDictionary<int, IGacha> GachaItems { get; }
    [SerializableId("items")] IReadOnlyDictionary<int, IInventory> Inventories { get; }
}

/// <summary>Analytics events.</summary>
[StaticData]
public interface ILogStatic
{
    /// <summary>
    /// An event record carries no id of its own, so the key is its only number.
    /// </summary>
    [SerializableId("events")] IReadOnlyDictionary<int, ILogEvent> Events { get; }
}

/// <summary>The levels of the player.</summary>
[StaticData]
public interface IPlayerStatic
{
    /// <summary>
    /// `ExpMin` is a running total, not a step: with 0, 100 and 250 for levels 1 to 3, level 3
    /// takes 150 more than level 2.
    /// </summary>
    [SerializableId("player_levels")] IReadOnlyDictionary<int, IPlayerLevel> Levels { get; }
}

/// <summary>Counters, currencies and constants.</summary>
[StaticData]
public interface IScorerStatic
{
    /// <summary>
    /// A task's `ScorerId` picks the counter whose value is measured against the task's
    /// `scorer_limit`.
    /// </summary>
    [SerializableId("scorers")] IReadOnlyDictionary<int, IScorer> Scorers { get; }
    [SerializableId("money_types")] IReadOnlyDictionary<int, IMoney> Moneys { get; }
    [SerializableId("consts")] IReadOnlyDictionary<int, IConstant> Consts { get; }
}

/// <summary>Settings, texts and what the screens look up.</summary>
[StaticData]
public interface ISettingsStatic
{
    [SerializableId("pushes")] IReadOnlyDictionary<int, IPush> Pushes { get; }
    [SerializableId("ui")] IReadOnlyDictionary<int, IUI> UiElements { get; }
    [SerializableId("emoji")] IReadOnlyDictionary<int, IEmoji> Emojies { get; }
    [SerializableId("buildings")] IReadOnlyDictionary<int, IBuilding> Buildings { get; }
    /// <summary>
    /// Texts are looked up by label, not by this key, and unique keys don't keep two labels from
    /// being equal.
    /// </summary>
    [SerializableId("ui_text")] IReadOnlyDictionary<int, IUIText> Texts { get; }
    [SerializableId("ui_locale")] IReadOnlyDictionary<int, ILocale> Locales { get; }
    [SerializableId("ui_windows")] IReadOnlyDictionary<int, IUIWindow> Windows { get; }
    [SerializableId("abl_action_info_types")] IReadOnlyDictionary<int, IAbilityActionInfo> AbilityActionInfo { get; }
    /// <summary>
    /// A single record, null if absent, so check it before use.
    /// </summary>
    [SerializableId("settings")] IGameSettings? GameSettings { get; }
    /// <summary>
    /// Order matters in `HpSegments`: with entries for 1000, 500 and 0, a maximum health of 700
    /// takes the second; with 0 first, it would take that one.
    /// </summary>
    [SerializableId("player_settings")] IPlayerSettings? PlayerSettings { get; }

    /// <summary>Scripts that others use. Each has an <c>impact</c> and a <c>description</c>, which is its name.</summary>
    [SerializableId("embed_impacts")] IReadOnlyDictionary<int, IImpact> Impacts { get; }
    /// <summary>
    /// Keep old builds: a save that skipped several versions still needs the impact of each one in
    /// between.
    /// </summary>
    [SerializableId("builds")] IReadOnlyDictionary<int, IBuild> Builds { get; }
}

/// <summary>The shop.</summary>
[StaticData]
public interface IShopStatic
{
    [SerializableId("goods")] IReadOnlyDictionary<int, IGood> Goods { get; }
    [SerializableId("good_groups")] IReadOnlyDictionary<int, IGoodGroup> GoodGroups { get; }
    [SerializableId("real_prices")] IReadOnlyDictionary<int, IRealPrice> RealPrices { get; }
    [SerializableId("offers")] IReadOnlyDictionary<int, IOffer> Offers { get; }
}

/// <summary>The tasks.</summary>
[StaticData]
public interface ITasksStatic
{
    /// <summary>
    /// Holds the tasks of all lists together; `Type` tells them apart.
    /// </summary>
    [SerializableId("achievements")] IReadOnlyDictionary<int, ITask> Tasks { get; }
}

/// <summary>Units and their upgrades.</summary>
[StaticData]
public interface IUnitsStatic
{
    [SerializableId("units")] IReadOnlyDictionary<int, IUnit> Units { get; }
    [SerializableId("unit_classes")] IReadOnlyDictionary<int, IUnitClass> UnitClasses { get; }
    [SerializableId("unit_levels")] IReadOnlyDictionary<int, IUnitLevel> UnitLevels { get; }
    [SerializableId("ability_levels")] IReadOnlyDictionary<int, IAbilityLevel> AbilityLevels { get; }
    [SerializableId("abilities")] IReadOnlyDictionary<int, IAbility> Abilities { get; }
    [SerializableId("perks")] IReadOnlyDictionary<int, IPerk> Perks { get; }
    [SerializableId("perk_classes")] IReadOnlyDictionary<int, IPerkClass> PerkClasses { get; }
    [SerializableId("familiars")] IReadOnlyDictionary<int, IFamiliar> Familiars { get; }
}
