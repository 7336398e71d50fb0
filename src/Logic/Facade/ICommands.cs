using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>
/// All operations that can change the player's state. The module method with the same name and arguments implements a command; the source
/// generator creates the real and sandbox classes that call it.
/// </summary>
[CommandSurface(typeof(InternalModules))]
public interface ICommands
{
    void Activation(ExplorerImpactType type, int impactId, ExplorerPositionData? position);
    void ActivationObject(int id, int index, PerkExecuteData? data, ExplorerPositionData? position);
    void ActivationTicker(int ticker);
    void ActivationWindow(string windowId);
    void AddAllEquipments();
    void AddMob(int mobId, int slotId);
    void AddPlayerExp(int value);
    void AddUnitExp(int unitId, int value);
    void AddUnitShards(int unitId, int shards);
    void BattleDeathUnit(int slot);
    void Buy(int groupId, int slotId);
    void Buy(int offerId);
    void BuyNoGroup(int id);
    void CheatEndBattle();
    void CheatEndExplorer();
    void CheatExecuteImpact(int impactId);
    void CheatStartExplorer(int stage);
    void ClearOldSession();
    void CompleteAdReward(string advertId);
    void CompleteStageFull(int stageId);
    void CompleteTask(int taskId);
    void DeadAllUnits();
    void Drop(int gachaId, GachaCountType count);
    void EndExplorer(int[] inventoryIds, LogExplorerType result);
    void ExecuteMobAbility(int mobId);

    /// <summary>A target of -1 means no target.</summary>
    void ExecuteUnitAbility(int unitId, int targetId, int ablilityId);
    void FinishBattle();
    void FinishExplore();
    void FinishHackChest();
    void MoveToExplorer(int stage);

    /// <summary>Like <see cref="StartHackChest"/>, takes the owned chest's number, not its item id.</summary>
    void OpenChest(int id);
    void PerkUpgrateRarity(int unitId, int perkId);
    void PlayerLevelUp();

    /// <summary>
    /// The client sends this and <see cref="RefreshAllShopGroups"/> once for each new UTC day; nothing else restores used tries.
    /// </summary>
    void RefreshAllDaily();
    void RefreshAllShopGroups();
    void RefreshDaily(int stageId);

    /// <summary>A forced refresh has a price; an unforced one is refused until it is due.</summary>
    void RefreshGroup(int groupId, bool force);
    void RefreshStamina();

    /// <summary>The index is zero-based and counts the cut-scene's frames in key order.</summary>
    void RunCutSceneImpact(int cutsceneId, int index);
    void SellItem(int itemId, int count);
    void SetActiveUnit(int unitId, int slotId);
    void SetBattleUnit(int unitId, int slotId);
    void SetCutScene(int tutorialId, LogTutorialType type, int block);
    void SetHp(int unitId, bool hp);
    void SetItemValue(int itemId, int value);
    void SetLocale(string locale);
    void SetNotificationStatus(bool status);
    void SetPerkStars(int unitId, int perkId, int value);
    void SetReserveUnit(int unitId);
    void SetRoom(int roomId);
    void SetScorerValue(int scorerId, int value);
    void SetServer(ServerType type);
    void SetSession(LogSessionType type);
    void SetSettingsMusicOff(bool value);
    void SetSettingsSoundOff(bool value);
    void SetStamina(int value);
    void SetUnitEquipment(int unitId, int slot);
    void SetUnitExplorer(int unitId, int slotExplorer);
    void StageAutowin(int selectedStageId, int tryCount);
    void StartBattle(ExplorerPositionData? position);
    void StartExplorer(int stage);

    /// <inheritdoc cref="OpenChest"/>
    void StartHackChest(int id);
    void StartSession();
    void UnitUpgrateAbility(int unitId, AbilityType abilityType);
    void UnitUpgrateLevel(int unitId);
    void UnitUpgrateRarity(int unitId);
    void UpdateBuilds();
    void UpdateDropItems();
    void UpdateGacha();
    void UpdateTime(int achievementId);
    void UpgradeUnitEquipment(int unitId);
}
