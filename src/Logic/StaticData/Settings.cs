using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>Tuning values for the player's rules.</summary>
[StaticRecord]
public interface IPlayerSettings
{
    [SerializableId("daily_task_level")] float DailyTaskLevel { get; }
    [SerializableId("hp_crit")] float HpCrit { get; }

    /// <summary>The points that the mana bar has room for.</summary>
    [SerializableId("mana_ui_max")] float ManaUIMax { get; }
    [SerializableId("exp_max")] int ExpMax { get; }
    [SerializableId("unit_max")] int UnitMax { get; }
    [SerializableId("inventory_max")] int InventoryMax { get; }

    /// <summary>The most mana that a run can collect.</summary>
    [SerializableId("mana_max")] int ManaMax { get; }
    [SerializableId("resources_head")] IReadOnlyDictionary<int, int> ResourcesHead { get; }
    [SerializableId("reserve_cost")] int ReserveCost { get; }
    [SerializableId("escape_cost")] int EscapeCost { get; }
    [SerializableId("unit_duplicate_cost")] int UnitDuplicateCost { get; }
    [SerializableId("shards_currency")] int ShardsCurrency { get; }
    [SerializableId("hp_segments")] IReadOnlyDictionary<int, IHpSegment> HpSegments { get; }
    [SerializableId("stage_refresh_cost")] IReadOnlyDictionary<int, IChangePrice> StageRefreshCost { get; }
    [SerializableId("stage_daily_number")] int StageDailyNumber { get; }
    [SerializableId("explore_stamina_cost")] IReadOnlyDictionary<int, IChangePrice> ExploreRefreshCost { get; }
    [SerializableId("explore_buy_stamina")] int BuyStamina { get; }
    [SerializableId("money_type_segments")] IReadOnlyDictionary<int, IMoneySegment> MoneySegments { get; }
}

/// <summary>The number of segments in a health bar, from a given health upwards.</summary>
[StaticRecord]
public interface IHpSegment
{
    [SerializableId("segments")] int Segments { get; }
    [SerializableId("Hp")] int Hp { get; }
}

/// <summary>Tuning values for the client.</summary>
[StaticRecord]
public interface IGameSettings
{
    [SerializableId("ticker")] IImpact? Ticker { get; }
    [SerializableId("android_client_version_min")] string? AndroidClientVersion { get; }
    [SerializableId("android_client_version_current")] string? AndroidClientVersionCurrent { get; }
    [SerializableId("default_lang")] string? Languge { get; }
    [SerializableId("finish_battle_timeout")] int FinishBattleTimeout { get; }
    [SerializableId("timeout_user_save_success")] int TimeoutUserSaveSuccess { get; }
    [SerializableId("timeout_user_save_fail")] int TimeoutUserSaveFail { get; }
    [SerializableId("anim_special_min")] int AnimSpecialMin { get; }
    [SerializableId("anim_special_max")] int AnimSpecialMax { get; }
    [SerializableId("anim_run_speed")] int AnimRunSpeed { get; }
    [SerializableId("battle_zoom")] float BattleZoom { get; }
    [SerializableId("motion_screen_board")] float MotionScreenBoard { get; }
    [SerializableId("swipe_threshold")] float SwipeThreshold { get; }
    [SerializableId("time_for_change_snap_point")] float TimeForChangeSnapPoint { get; }
    [SerializableId("zoom_time")] float ZoomTime { get; }
    [SerializableId("zoom_step_time")] float ZoomStepTime { get; }
    [SerializableId("zoom_shift_transition")] float ZoomShiftTransition { get; }
    [SerializableId("bubble_show_time")] float BubbleShowTime { get; }
    [SerializableId("long_touch_time")] float LongTouchTime { get; }
    [SerializableId("wait_hide_familiar")] float WaitHideFamiliar { get; }
    [SerializableId("wait_time_when_mob_cant_move")] float WaitTimeWhenMobCantMove { get; }
    [SerializableId("wait_time_before_mob_move")] float WaitTimeBeforeMobMove { get; }
    [SerializableId("wait_time_autoreceive_drop")] float WaitTimeAutoreceiveDrop { get; }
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
    [SerializableId("label")] string? Label { get; }
    [SerializableId("ui")] int UnlockLevel { get; }
    [SerializableId("text")] string? Text { get; }
    [SerializableId("font")] string? Font { get; }
}

/// <summary>A window's header contents and the impact that runs when it opens.</summary>
[StaticRecord]
public interface IUIWindow
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("resources")] IReadOnlyDictionary<int, int> Resources { get; }
    [SerializableId("ui_title")] string? Title { get; }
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
    [SerializableId("locale")] string? Locale { get; }
    [SerializableId("ui_title")] int Title { get; }
}

/// <summary>A building of the lobby.</summary>
[StaticRecord]
public interface IBuilding
{
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("unlock_level")] int UnlockLevel { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("resource")] int Resource { get; }
    [SerializableId("hide")] bool Hide { get; }
}

/// <summary>A game version and its one-time change to the player's state.</summary>
[StaticRecord]
public interface IBuild
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("version")] string? Version { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("size")] int Size { get; }
    [SerializableId("in_store")] bool InStore { get; }
    [SerializableId("confirm")] bool Confirm { get; }
    [SerializableId("strict")] bool Strict { get; }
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
    [SerializableId("impact_init")] IImpact? Impact { get; }
    [SerializableId("energy_max")] IFormula? EnergyMax { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("reward_money_types")] IReadOnlyDictionary<int, int> RewardMoney { get; }
    [SerializableId("reward_units")] IReadOnlyDictionary<int, int> RewardShards { get; }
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
    [SerializableId("availibility")] ICondition? Avaibility { get; }
    [SerializableId("type")] TaskType Type { get; }
    [SerializableId("end_time")] IFormula? Time { get; }
    [SerializableId("scorer_limit")] IFormula? Value { get; }
    [SerializableId("scorer_id")] int ScorerId { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
    [SerializableId("items")] IReadOnlyDictionary<int, IDropItem> Items { get; }
    [SerializableId("window_id")] string? WindowId { get; }
    [SerializableId("notif_prepare")] int NotificationPrepare { get; }
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("slot")] int SlotId { get; }
}
