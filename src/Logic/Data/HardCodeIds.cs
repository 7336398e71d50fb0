/*
 * Gathers the fixed strings and numbers by which code refers to content, together with small
 * stateless mappings from enum values to such strings or to other enum values. Nothing here looks
 * anything up: the constants are plain text, so a mistyped id still compiles. The mappings differ
 * in how they treat a value they don't list: the text lookups fall back to a default string, while
 * the upgrade mapping throws. HardCodeIds.GetAbilityType handles passive abilities itself and
 * hands the other types on to UpgradeTypeUtility.
 */
namespace RiziVuder.Data;

/// <summary>The ids and labels that rules and client look up in the content.</summary>
public static class HardCodeIds
{
    /// <summary>
    /// Holds the same text as ParamType.UnitStamina, but the two constants are independent, so
    /// changing one leaves the other as it was.
    /// </summary>
    public const string Stamina = "stamina";
    public const string Mana = "mana";
    public const string Exp = "exp";
    public const string CurrentStage = "plot_stage";
    public const string TutorialZone = "zone_Temples";
    public const string EndBattleLabel = "battle_popup_quit_title";
    public const string EndBattleLabelTitle = "battle_popup_quit_text";
    public const string ExpIcon = "exp_icon";
    public const string SpecialGoalEndtime = "special_goal_endtime";
    public const string SpecialGoalComplete = "special_goal_complete";
    public const string TimeMinSec = "timeout_m_s";
    public const string TimeHourMin = "timeout_h_m";
    public const string TimeDayHourMin = "timeout_d_h_m";
    public const int EmptyEmoji = 0;
    public const int TeamSlots = 3;
    /// <summary>
    /// One above TeamSlots (3 + 1 = 4) and equal to MaxBattleSlots. The three numbers are written
    /// out separately, so changing one does not move the others.
    /// </summary>
    public const int BattleAssistSlot = 4;
    public const int MaxBattleSlots = 4;
    public const string PushRequestTitle = "info_wait_push_title";
    public const string PushRequestDesc = "info_wait_push_desc";
    public const string AutoWinWarningTitle = "info_lock_autowin_title";
    public const string AutoWinWarningDesc = "info_lock_autowin_desc";

    /// <summary>A stage's goal scorers: reaching its end, then one for each star.</summary>
    public static readonly string[] ScorerStars = ["goal", "star_1_goal", "star_2_goal", "star_3_goal"];

    /// <summary>
    /// Being static readonly and not const, this is read at run time, so it can't serve as a case
    /// label, an attribute argument or a default parameter value.
    /// </summary>
    public static readonly string ExpTitle = "";

    /// <summary>
    /// Only a passive ability has its own text. The other values, None included, share the general
    /// title, so this never throws, unlike GetAbilityType.
    /// </summary>
    public static string GetTextId(AbilityType type) =>
        type == AbilityType.Passive ? "profile_popup_ability_passive_attack" : "profile_popup_ability_title";

    /// <summary>Unlike <see cref="UpgradeTypeUtility.ToUpgradeType"/> it counts a passive ability as a base attack.</summary>
    public static UpgradeType GetAbilityType(AbilityType type) =>
        type == AbilityType.Passive ? UpgradeType.AbilityAttackLevel : UpgradeTypeUtility.ToUpgradeType(type);
}

/// <summary>The labels of the parameters of units and of the player.</summary>
public static class ParamType
{
    public const string UnitStrength = "strength";
    public const string UnitStrBase = "str_base";
    public const string UnitStrEquip = "str_equip";
    public const string UnitHp = "hp";
    public const string UnitHpMax = "hp_max";
    public const string UnitHpBase = "hp_base";
    public const string UnitHpEquip = "hp_equip";
    public const string UnitInitiative = "initiative";
    public const string UnitAblBase = "abl_base";
    public const string UnitAblFamiliar = "abl_familiar";
    public const string UnitAblUlta = "abl_ulta";
    public const string UserLevel = "level";
    public const string UnitInitBase = "init_base";
    public const string UnitInitEquip = "init_equip";
    public const string UnitStamina = "stamina";
    /// <summary>
    /// The name says stars but the label says rarity, as with UnitStars; search the content for the
    /// label.
    /// </summary>
    public const string UnitEquipStars = "equip_rarity";
    public const string UnitStars = "unit_rarity";
    public const string EnergyMax = "energy_max";
}

public static class UpgradeTypeUtility
{
    /// <summary>
    /// Matches by name, although the numbers of the three listed pairs agree (Ultimate and
    /// AbilityUltLevel are both 3). A cast would not do: Passive is 4, which is UnitLevel among the
    /// upgrades. None and Passive throw here, so code that may hold a passive ability should call
    /// HardCodeIds.GetAbilityType, which still throws for None.
    /// </summary>
    public static UpgradeType ToUpgradeType(AbilityType type) => type switch
    {
        AbilityType.BaseAttack => UpgradeType.AbilityAttackLevel,
        AbilityType.UpgradeAttack => UpgradeType.AbilitySpecLevel,
        AbilityType.Ultimate => UpgradeType.AbilityUltLevel,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}

/// <summary>
/// Labels can't be derived from the enum names: LogTutorial gives "log_cutscene" and LogChest gives
/// "log_box". Nor can a label be turned back into its type, since three types share "log_gacha". A
/// new log type without its own arm raises no error and is reported as "none", just like None.
/// </summary>
public static class UserLogTypeUtility
{
    /// <summary>The name under which the client reports a log entry.</summary>
    public static string GetLabel(UserLogType type) => type switch
    {
        UserLogType.LogSession => "log_session",
        UserLogType.LogTutorial => "log_cutscene",
        UserLogType.LogEndExplore => "log_explore",
        UserLogType.LogPerk => "log_perk",
        UserLogType.LogBattle => "log_battle",
        UserLogType.LogAbilities => "log_abilities",
        UserLogType.LogUnitDeath => "log_unit_death",
        UserLogType.LogMana => "log_mana",
        UserLogType.LogReseive => "log_reserve",
        UserLogType.LogIntObject => "log_int_object",
        UserLogType.LogShards => "log_shards",
        UserLogType.LogUserLevel => "log_user_level",
        UserLogType.LogUnitLevel => "log_unit_level",
        UserLogType.LogItems => "log_items",
        UserLogType.LogEquip => "log_equip",
        UserLogType.LogEquipmentUp => "log_equipment_up",
        UserLogType.LogPerkUp => "log_perk_up",
        UserLogType.LogAbilityUp => "log_ability_up",
        UserLogType.LogUnitStarsUp => "log_unit_shards_up",
        UserLogType.LogFamiliarUnlock => "log_familiar_unlock",
        UserLogType.LogStageAccess => "log_stage_access",
        UserLogType.LogUnitAdd => "log_unit_add",
        UserLogType.LogSoundSettings => "log_sound_settings",
        UserLogType.LogChangeData => "log_scorer",
        UserLogType.LogAssistUnsummon => "log_assist_unsummon",
        UserLogType.LogWarn => "log_warn",
        UserLogType.LogMobDeath => "log_mob_death",
        UserLogType.LogExploreRenew => "log_explore_renew",
        UserLogType.LogGacha or UserLogType.LogChangeMoneyType or UserLogType.LogEvent => "log_gacha",
        UserLogType.LogBuyGood => "log_buy_good",
        UserLogType.LogBuyOffer => "log_buy_offer",
        UserLogType.LogAchievement => "log_achievement",
        UserLogType.LogRating => "log_rating",
        UserLogType.LogChest => "log_box",
        _ => "none",
    };
}

/// <summary>Placeholder for server services that a context may be given; there are none yet.</summary>
public sealed class IServerAPI;
