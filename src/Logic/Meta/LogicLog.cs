/*
 * Turns game events into log entries through one shared, static accessor. Each event method passes
 * its key and value pairs to Add, which copies them into a map in the order given; Create then
 * adds the template id and the current time, and the accessor stores the result. SetAccessor must
 * run before the first entry, and again whenever another context becomes the running one, because
 * entries go to whichever accessor was set last. Reordering the pairs in a method changes the
 * entry even if its values stay the same.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;

namespace RiziVuder.Logic;

/// <summary>
/// Writes the player's actions to the running context's log. Client and server both read the keys, and the keys and their order are part
/// of the state's hash.
/// </summary>
public static class LogicLog
{
    /// <summary>
    /// Null until the first SetAccessor call; writing an entry before that throws a
    /// NullReferenceException, since Create reads the time through it.
    /// </summary>
    private static LogAccessor _inst = null!;

    /// <summary>Set once all entries have been sent to the server; the next entry then clears the log first.</summary>
    public static bool IsClear { get; set; }

    /// <summary>Entries buffered by the sandbox are written to the new context first.</summary>
    public static void SetAccessor(LogAccessor inst, SettingsAccessor settings)
    {
        // Setting the same accessor again must do nothing, otherwise its entries would be taken
        // out and added back to itself.
        if (_inst == inst)
        {
            return;
        }

        var old = _inst;
        _inst = inst;
        // On the first call there is no old accessor, so nothing is moved. Taking the entries also
        // clears them from the old accessor, so switching back later does not copy them twice.
        old?.GetAndClearLogs().ForEach(inst.AddLog);
    }

    /// <summary>
    /// Writes into the map it is given instead of a copy, so the caller should pass a fresh one.
    /// Add fills the map first, which puts template_id after the entry's own keys.
    /// </summary>
    public static LogData Create(UserLogType template, SlotMap<string, object> parameters)
    {
        parameters["template_id"] = (int)template;
        return new() { Time = _inst.Data.Environment.Now, Params = parameters };
    }

    public static void SetSession(LogSessionType type) => Add(UserLogType.LogSession, ("type", (int)type));

    /// <summary>
    /// The pairs are not in the order of the arguments: type comes first. Keep the order of the
    /// pairs, not that of the signature, when changing this.
    /// </summary>
    public static void SetTutorial(int tutorialId, LogTutorialType type, int block) =>
        Add(UserLogType.LogTutorial, ("type", (int)type), ("cutscene_id", tutorialId), ("block", block));

    public static void SetChest(int itemId, LogChestType type) => Add(UserLogType.LogChest, ("action", (int)type), ("item_id", itemId));

    public static void SetBattle(LogBattleType type, int interactiveObject, int roomId, int stageId) =>
        Add(UserLogType.LogBattle, ("type", (int)type), ("room_id", roomId), ("stage_id", stageId), ("interactive_object_id", interactiveObject));

    /// <summary>
    /// Used for the start of a run and for stamina purchases as well as for its end, despite the
    /// template's name; type tells them apart. Write it before the run is closed, while the current
    /// stage id can still be read.
    /// </summary>
    public static void SetExplorer(int stateId, LogExplorerType type) => Add(UserLogType.LogEndExplore, ("type", (int)type), ("stage_id", stateId));

    public static void DeathUnit(int unitId) => Add(UserLogType.LogUnitDeath, ("unit_id", unitId));

    public static void MobDeath(int mobId, int wave, int position) =>
        Add(UserLogType.LogMobDeath, ("mob_id", mobId), ("wave", wave), ("position", position));

    /// <summary>
    /// Here ability_id holds a perk id, while UpgradeAbilityLevel stores an ability type under the
    /// same key, so a reader must look at the template first.
    /// </summary>
    public static void ExecuteAbility(int perkId) => Add(UserLogType.LogAbilities, ("ability_id", perkId));

    public static void ChangePerkCharge(int perkId, int value) => Add(UserLogType.LogPerk, ("perk_id", perkId), ("value", value));

    /// <summary>
    /// The value key holds the battle flag as a bool, not a number as in most other entries with
    /// that key.
    /// </summary>
    public static void ChangeReserve(int fromUnitId, int toUnitId, bool battle) =>
        Add(UserLogType.LogReseive, ("from_unit_id", fromUnitId), ("to_unit_id", toUnitId), ("value", battle));

    public static void UpdatePlayerLevel(int level, int exp) => Add(UserLogType.LogUserLevel, ("level", level), ("exp", exp));

    public static void StageAccess(int stateId, AccessType dataAccess) =>
        Add(UserLogType.LogStageAccess, ("stage_id", stateId), ("access", (int)dataAccess));

    public static void Activate(int objectId, int activationId) =>
        Add(UserLogType.LogIntObject, ("activation_id", activationId), ("int_object_id", objectId));

    public static void SetEquip(int unitId, int itemId, int slot, int equipmentLevel) =>
        Add(UserLogType.LogEquip, ("item_id", itemId), ("slot", slot), ("unit_id", unitId), ("equipment_level", equipmentLevel));

    public static void ChangeItemValue(int itemId, int value) => Add(UserLogType.LogItems, ("item_id", itemId), ("value", value));

    /// <summary>
    /// The first argument is stored as unit_id, so pass a unit's id, not a player's.
    /// </summary>
    public static void AddUnitShard(int userId, int value) => Add(UserLogType.LogShards, ("unit_id", userId), ("value", value));

    public static void UpdateUnitLevel(int userId, int level, int exp) =>
        Add(UserLogType.LogUnitLevel, ("unit_id", userId), ("level", level), ("exp", exp));

    public static void UnlockFamiliar(int unitId) => Add(UserLogType.LogFamiliarUnlock, ("unit_id", unitId));

    public static void UpgradePerkLevel(int unitId, int perkId, int stars) =>
        Add(UserLogType.LogPerkUp, ("perk_id", perkId), ("stars", stars), ("unit_id", unitId));

    public static void UpgradeRarityUnit(int unitId, int stars) => Add(UserLogType.LogUnitStarsUp, ("stars", stars), ("unit_id", unitId));

    /// <summary>The only entry that stores an enum member's name instead of its number.</summary>
    public static void UpgradeAbilityLevel(int unitId, AbilityType abilityType, int level) =>
        Add(UserLogType.LogAbilityUp, ("ability_id", abilityType), ("level", level), ("unit_id", unitId));

    public static void UpgradeEquipRarity(int unitId, int level) => Add(UserLogType.LogEquipmentUp, ("equipment_level", level), ("unit_id", unitId));

    public static void UnitAdd(int unitId, bool assist) => Add(UserLogType.LogUnitAdd, ("assist", assist), ("unit_id", unitId));

    public static void SoundSettings(bool sound, bool music) => Add(UserLogType.LogSoundSettings, ("sound", sound), ("music", music));

    /// <summary>
    /// A scorer change that belongs to a stage carries stage_id; otherwise the key is left out
    /// altogether. With stageId 5 the keys are parameter, operator, value, stage_id and
    /// template_id; with 0 or -1 stage_id is missing.
    /// </summary>
    public static void ChangeScorer(int parameter, OperationType operatorType, long value, int stageId)
    {
        if (stageId > 0)
        {
            Add(UserLogType.LogChangeData, ("parameter", parameter), ("operator", (int)operatorType), ("value", value), ("stage_id", stageId));
        }
        else
        {
            Add(UserLogType.LogChangeData, ("parameter", parameter), ("operator", (int)operatorType), ("value", value));
        }
    }

    public static void AssistUnsummon(int unitId) => Add(UserLogType.LogAssistUnsummon, ("unit_id", unitId));

    public static void Warn(int unitId) => Add(UserLogType.LogWarn, ("unit_id", unitId));

    /// <summary>
    /// RefreshStamina passes the counter after raising it, so the first purchase after a daily
    /// reset logs try 1.
    /// </summary>
    public static void ExploreRenew(int stageId, int tryNumber) => Add(UserLogType.LogExploreRenew, ("stage_id", stageId), ("try", tryNumber));

    /// <summary>
    /// One entry covers a whole Drop command, with num as its number of draws.
    /// </summary>
    public static void Gacha(int gachaId, int num) => Add(UserLogType.LogGacha, ("gacha_id", gachaId), ("num", num));

    public static void BuyGood(int goodId) => Add(UserLogType.LogBuyGood, ("good_id", goodId));

    /// <summary>
    /// Holds the offer's id, not that of the good it delivers. ShopModule writes it whether the
    /// offer was paid in the game or with real money.
    /// </summary>
    public static void BuyOffer(int offerId) => Add(UserLogType.LogBuyOffer, ("offer_id", offerId));

    public static void ChangeMoneyType(int moneyTypeId, OperationType operatorType, int value) =>
        Add(UserLogType.LogChangeMoneyType, ("operator", (int)operatorType), ("money_type_id", moneyTypeId), ("value", value));

    public static void Event(int eventId, int value) => Add(UserLogType.LogEvent, ("event_id", eventId), ("event_value", value));

    public static void CompleteAchievement(int achievementId) => Add(UserLogType.LogAchievement, ("achievement_id", achievementId));

    /// <summary>The only entry that the client writes itself, between commands.</summary>
    public static void LogRating(int stars, int action) => Add(UserLogType.LogRating, ("rating", stars), ("action", action));

    /// <summary>
    /// The single path by which the event methods reach the accessor. Values are stored as objects
    /// with the type the caller passed, so enums are cast to int by the callers, not here. A pair
    /// with the key template_id would be overwritten by Create.
    /// </summary>
    private static void Add(UserLogType type, params ReadOnlySpan<(string Key, object Value)> values)
    {
        var parameters = new SlotMap<string, object>();
        foreach (var (key, value) in values)
        {
            parameters[key] = value;
        }

        _inst.AddLog(Create(type, parameters));
    }
}
