using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>Tuning values for the player's rules.</summary>
[StaticRecord]
public interface IPlayerSettings
{
    /// <summary>The player's level from which the hall shows the daily tasks.</summary>
    [SerializableId("daily_task_level")] float DailyTaskLevel { get; }

    /// <summary>The percentage of health below which the health bar warns.</summary>
    [SerializableId("hp_crit")] float HpCrit { get; }

    /// <summary>The points that the mana bar has room for. Change it together with <c>mana_max</c>.</summary>
    [SerializableId("mana_ui_max")] float ManaUIMax { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("exp_max")] int ExpMax { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("unit_max")] int UnitMax { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("inventory_max")] int InventoryMax { get; }

    /// <summary>The most mana that a run can collect. Change it together with <c>mana_ui_max</c>.</summary>
    [SerializableId("mana_max")] int ManaMax { get; }

    /// <summary>The currencies in a stage's purse; the number is their place in it.</summary>
    [SerializableId("resources_head")] IReadOnlyDictionary<int, int> ResourcesHead { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("reserve_cost")] int ReserveCost { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("escape_cost")] int EscapeCost { get; }

    /// <summary>The shards for a unit that the player gets a second time.</summary>
    [SerializableId("unit_duplicate_cost")] int UnitDuplicateCost { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("shards_currency")] int ShardsCurrency { get; }

    /// <summary>The first entry that the maximum health reaches counts, so begin with the largest.</summary>
    [SerializableId("hp_segments")] IReadOnlyDictionary<int, IHpSegment> HpSegments { get; }

    /// <summary>The price of new tries for a stage. Key 0 is the first purchase of the day; the last price stays.</summary>
    [SerializableId("stage_refresh_cost")] IReadOnlyDictionary<int, IChangePrice> StageRefreshCost { get; }

    /// <summary>The runs that a day allows for each stage.</summary>
    [SerializableId("stage_daily_number")] int StageDailyNumber { get; }

    /// <summary>The price of more energy in a run. Key 0 is the first purchase of the day; the last price stays.</summary>
    [SerializableId("explore_stamina_cost")] IReadOnlyDictionary<int, IChangePrice> ExploreRefreshCost { get; }

    /// <summary>The energy that such a purchase adds.</summary>
    [SerializableId("explore_buy_stamina")] int BuyStamina { get; }

    /// <summary>Which picture shows a gained amount of a currency.</summary>
    [SerializableId("money_type_segments")] IReadOnlyDictionary<int, IMoneySegment> MoneySegments { get; }
}

/// <summary>The number of segments in a health bar, from a given health upwards.</summary>
[StaticRecord]
public interface IHpSegment
{
    [SerializableId("segments")] int Segments { get; }

    /// <summary>The smallest maximum health for this number of segments.</summary>
    [SerializableId("Hp")] int Hp { get; }
}

/// <summary>Tuning values for the client.</summary>
[StaticRecord]
public interface IGameSettings
{
    /// <summary>Runs every second, but not during a run.</summary>
    [SerializableId("ticker")] IImpact? Ticker { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("android_client_version_min")] string? AndroidClientVersion { get; }

    /// <summary>The version of these data. Saves of older versions run the <c>impact</c> of each build in between.</summary>
    [SerializableId("android_client_version_current")] string? AndroidClientVersionCurrent { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("default_lang")] string? Languge { get; }

    /// <summary>After so many seconds in the background the game loads anew.</summary>
    [SerializableId("finish_battle_timeout")] int FinishBattleTimeout { get; }

    /// <summary>The seconds between two uploads of the player's data.</summary>
    [SerializableId("timeout_user_save_success")] int TimeoutUserSaveSuccess { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("timeout_user_save_fail")] int TimeoutUserSaveFail { get; }

    /// <summary>The fewest seconds until a waiting character moves a little.</summary>
    [SerializableId("anim_special_min")] int AnimSpecialMin { get; }

    /// <summary>The most seconds until a waiting character moves a little.</summary>
    [SerializableId("anim_special_max")] int AnimSpecialMax { get; }

    /// <summary>The units that a running character covers in a second.</summary>
    [SerializableId("anim_run_speed")] int AnimRunSpeed { get; }

    /// <summary>By how many percent the camera comes closer for an attack, and when the team leaves a room.</summary>
    [SerializableId("battle_zoom")] float BattleZoom { get; }

    /// <summary>The part of the screen's width at each side where a press makes the team walk: 0.06 is 6%.</summary>
    [SerializableId("motion_screen_board")] float MotionScreenBoard { get; }

    /// <summary>The part of the screen's width from which a movement counts as a swipe.</summary>
    [SerializableId("swipe_threshold")] float SwipeThreshold { get; }

    /// <summary>The seconds in which the team and the camera take their new places when the team turns.</summary>
    [SerializableId("time_for_change_snap_point")] float TimeForChangeSnapPoint { get; }

    /// <summary>
    /// The seconds that the camera needs to come back after an attack, and at most to approach it. When the team leaves a room, it takes
    /// twice as long.
    /// </summary>
    [SerializableId("zoom_time")] float ZoomTime { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("zoom_step_time")] float ZoomStepTime { get; }

    /// <summary>The units by which the camera moves ahead when the team leaves a room.</summary>
    [SerializableId("zoom_shift_transition")] float ZoomShiftTransition { get; }

    /// <summary>The seconds that a speech bubble stays.</summary>
    [SerializableId("bubble_show_time")] float BubbleShowTime { get; }

    /// <summary>The seconds after which a press shows details.</summary>
    [SerializableId("long_touch_time")] float LongTouchTime { get; }

    /// <summary>The seconds that a familiar stays after its attack.</summary>
    [SerializableId("wait_hide_familiar")] float WaitHideFamiliar { get; }

    /// <summary>The seconds that the turn of a stunned mob takes.</summary>
    [SerializableId("wait_time_when_mob_cant_move")] float WaitTimeWhenMobCantMove { get; }

    /// <summary>The seconds before a mob acts, at normal speed.</summary>
    [SerializableId("wait_time_before_mob_move")] float WaitTimeBeforeMobMove { get; }

    /// <summary>The seconds until loot is collected by itself.</summary>
    [SerializableId("wait_time_autoreceive_drop")] float WaitTimeAutoreceiveDrop { get; }

    /// <summary>The seconds between a hit and its number.</summary>
    [SerializableId("wait_getting_hit_digits")] float WaitGettingHitDigits { get; }
}

/// <summary>A notification.</summary>
[StaticRecord]
public interface IPush
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("title")] string? Title { get; }
}

/// <summary>An element of the interface.</summary>
[StaticRecord]
public interface IUI
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("title")] string? Title { get; }
}

/// <summary>A text of the interface, found by its label.</summary>
[StaticRecord]
public interface IUIText
{
    [SerializableId("id")] int Id { get; }

    /// <summary>The name by which templates and screens find the text.</summary>
    [SerializableId("label")] string? Label { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("ui")] int UnlockLevel { get; }
    [SerializableId("text")] string? Text { get; }

    /// <summary>Omitted, the usual one.</summary>
    [SerializableId("font")] string? Font { get; }
}

/// <summary>A window's header contents and the impact that runs when it opens.</summary>
[StaticRecord]
public interface IUIWindow
{
    [SerializableId("id")] int Id { get; }

    /// <summary>Runs each time the window opens.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>The currencies in the window's header.</summary>
    [SerializableId("resources")] IReadOnlyDictionary<int, int> Resources { get; }

    /// <summary>For authors only.</summary>
    [SerializableId("ui_title")] string? Title { get; }

    /// <summary>The window's id, as its template names it.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>An emoji.</summary>
[StaticRecord]
public interface IEmoji
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A language.</summary>
[StaticRecord]
public interface ILocale
{
    [SerializableId("id")] int Id { get; }

    /// <summary>The folder of the language's texts, such as <c>en</c>.</summary>
    [SerializableId("locale")] string? Locale { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("ui_title")] int Title { get; }
}

/// <summary>A building of the lobby.</summary>
[StaticRecord]
public interface IBuilding
{
    [SerializableId("ui_title")] string? Title { get; }

    /// <summary>The player's level that opens the building.</summary>
    [SerializableId("unlock_level")] int UnlockLevel { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("resource")] int Resource { get; }

    /// <summary>Hides the building until then. Otherwise it shows a lock.</summary>
    [SerializableId("hide")] bool Hide { get; }
}

/// <summary>A game version and its one-time change to the player's state.</summary>
[StaticRecord]
public interface IBuild
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("version")] string? Version { get; }

    /// <summary>Changes the saves of older versions, once.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>The size that the update dialog shows.</summary>
    [SerializableId("size")] int Size { get; }

    /// <summary>The player must update the program before playing.</summary>
    [SerializableId("in_store")] bool InStore { get; }

    /// <summary>Asks the player nothing. Otherwise an older program recommends the update.</summary>
    [SerializableId("confirm")] bool Confirm { get; }

    /// <summary>The player must update the program before playing.</summary>
    [SerializableId("strict")] bool Strict { get; }

    /// <summary>What the update dialog says.</summary>
    [SerializableId("description")] string? Description { get; }
}

/// <summary>A level of the player.</summary>
[StaticRecord]
public interface IPlayerLevel
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("level")] int Level { get; }

    /// <summary>The player's whole experience at which this level is reached.</summary>
    [SerializableId("exp_min")] int ExpMin { get; }

    /// <summary>Runs when the player reaches the level, and gives its rewards. That of level 1 gives what a new player has.</summary>
    [SerializableId("impact_init")] IImpact? Impact { get; }

    /// <summary>The value of the parameter <c>energy_max</c> at this level.</summary>
    [SerializableId("energy_max")] IFormula? EnergyMax { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>Only shown; <c>impact_init</c> must give them.</summary>
    [SerializableId("reward_money_types")] IReadOnlyDictionary<int, int> RewardMoney { get; }

    /// <summary>Shards. Only shown; <c>impact_init</c> must give them.</summary>
    [SerializableId("reward_units")] IReadOnlyDictionary<int, int> RewardShards { get; }

    /// <summary>Only shown; <c>impact_init</c> must give them.</summary>
    [SerializableId("reward_items")] IReadOnlyDictionary<int, int> RewardInventory { get; }
}

/// <summary>The name of an event for each analytics provider.</summary>
[StaticRecord]
public interface ILogEvent
{
    [SerializableId("facebook_id")] string? FacebookId { get; }
    [SerializableId("firebase_id")] string? FirebaseId { get; }
    [SerializableId("appmetrica_id")] string? AppmetricaId { get; }
    [SerializableId("appsflyer_id")] string? AppsFlyerId { get; }
}

/// <summary>A task; its progress is the value of a scorer.</summary>
[StaticRecord]
public interface ITask
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>The task is listed only while this holds; omitted, always.</summary>
    [SerializableId("availibility")] ICondition? Avaibility { get; }

    /// <summary>The list in which the task stands.</summary>
    [SerializableId("type")] TaskType Type { get; }

    /// <summary>The seconds from the player's first start to the end of the shown countdown; 0 shows none.</summary>
    [SerializableId("end_time")] IFormula? Time { get; }

    /// <summary>The value that the counter must reach.</summary>
    [SerializableId("scorer_limit")] IFormula? Value { get; }

    /// <summary>The counter that measures the progress.</summary>
    [SerializableId("scorer_id")] int ScorerId { get; }

    /// <summary>Runs when the player collects the reward, before the <c>items</c> are given.</summary>
    [SerializableId("impact")] IImpact? Impact { get; }

    /// <summary>The rewards. Experience is only shown, so <c>impact</c> must give it.</summary>
    [SerializableId("items")] IReadOnlyDictionary<int, IDropItem> Items { get; }

    /// <summary>Shows the task as one that leads to a window. No click follows it yet.</summary>
    [SerializableId("window_id")] string? WindowId { get; }

    /// <summary>The percentage of progress at which a notice appears; 0 for none.</summary>
    [SerializableId("notif_prepare")] int NotificationPrepare { get; }

    /// <summary>For missions: the unit on whose page the task is marked.</summary>
    [SerializableId("unit_id")] int UnitId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("slot")] int SlotId { get; }
}
