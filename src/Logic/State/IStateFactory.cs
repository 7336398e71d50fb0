/*
 * Declares the factory through which rules get new state records. Values without a setter, such as
 * a stage's StageId or a buff's OwnerId, have to be passed in at creation.
 */
using RiziVuder.Data;

namespace RiziVuder.Logic.State;

/// <summary>Creates records that are not attached to a state until a rule stores them.</summary>
public interface IStateFactory
{
    IStageData CreateStage(int stageId);
    IUnitData CreateUnit(int id);
    IUnitData CreateUnit(int id, int shards, int stars, int exp, int level, int equipmentStars, bool familiarUnlock);
    /// <summary>
    /// The static id and position are fixed from here on, while the three stats can be replaced
    /// later. Current health is not a parameter and has to be set separately.
    /// </summary>
    IMemberBattleData CreateBattleMember(int staticId, int position, BattleParamData hpMax, BattleParamData strength, BattleParamData initiative, BattleMemberType memberType);
    IMobWave CreateWave();
    IAbilityBattleData CreateAbilityData(bool spendMana);
    IBattleStateData CreateBattleData(string? formation, string? description);
    IMobWaveData CreateMobWaveData(int id, int position);
    IBuffBattleData CreateBuff(int ownerId, bool neededRemove);
    IGoodSlotItem CreateSlot(int goodId);
    IGoodGroupItem CreateGroup();
    IGoodGroupSlotItem CreateGroupSlot(IGoodSlotItem[] value);
    ITaskData CreateAchievement();
    /// <summary>
    /// The id is the chest's number in the inventory, not its item id.
    /// </summary>
    IChestProgress CreateChestProgress(int id, long finishTime);
    IChestData CreateChestData(int itemId);
}
