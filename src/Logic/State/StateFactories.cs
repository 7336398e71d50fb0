/*
 * Builds new state records behind one interface, so code that holds an IStateFactory works the
 * same on the real state and in the sandbox. The real factory fills the fields for which it gets
 * arguments and leaves the others at their initial values. The sandbox factory lets the real one
 * build a record, then turns it into a sandbox copy tied to the shared ChangeStorage, where later
 * writes record their undo actions. Only the copy is returned. Group slots take another path,
 * because their elements are already sandbox records.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Client.Internal.State;

/// <summary>Creates records of the real state.</summary>
public sealed class Internal_IStateFactory : IStateFactory
{
    public IStageData CreateStage(int stageId) => new Internal_IStageData { _StageId = stageId };

    /// <summary>
    /// Sets no level. Until a caller raises Level to 1 or more, the unit counts as not unlocked.
    /// </summary>
    public IUnitData CreateUnit(int id) => new Internal_IUnitData { _Id = id };

    /// <summary>
    /// Five int arguments follow the id, so swapped ones still compile; keep the order shards,
    /// stars, exp, level, equipmentStars. Team slot, reserve flag and current health are not set
    /// here.
    /// </summary>
    public IUnitData CreateUnit(int id, int shards, int stars, int exp, int level, int equipmentStars, bool familiarUnlock) => new Internal_IUnitData
    {
        _Id = id,
        _Shards = shards,
        _Stars = stars,
        _Exp = exp,
        _Level = level,
        _EquipmentStars = equipmentStars,
        _FamiliarUnlock = familiarUnlock,
    };

    public IMemberBattleData CreateBattleMember(
        int staticId, int position, BattleParamData hpMax, BattleParamData strength, BattleParamData initiative, BattleMemberType memberType) => new Internal_IMemberBattleData
        {
            _StaticId = staticId,
            _Position = position,
            _HpMax = hpMax,
            _Strength = strength,
            _Initiative = initiative,
            _MemberType = memberType,
        };

    public IMobWave CreateWave() => new Internal_IMobWave();

    public IAbilityBattleData CreateAbilityData(bool spendMana) => new Internal_IAbilityBattleData { _SpendMana = spendMana };

    public IBattleStateData CreateBattleData(string? formation, string? description) => new Internal_IBattleStateData { _Formation = formation, _Description = description };

    public IMobWaveData CreateMobWaveData(int id, int position) => new Internal_IMobWaveData { _Id = id, _Position = position };

    public IBuffBattleData CreateBuff(int ownerId, bool neededRemove) => new Internal_IBuffBattleData { _OwnerId = ownerId, _NeededRemove = neededRemove };

    /// <summary>
    /// GoodId has no setter on the interface, so it must be given here, while IsBuy and WaitTime
    /// can be changed later.
    /// </summary>
    public IGoodSlotItem CreateSlot(int goodId) => new Internal_IGoodSlotItem { _GoodId = goodId };

    /// <summary>
    /// The group starts without goods: the caller assigns CurrentSlots, with a record from
    /// CreateGroupSlot.
    /// </summary>
    public IGoodGroupItem CreateGroup() => new Internal_IGoodGroupItem();

    /// <summary>A sandbox record can't be stored here; its element becomes null.</summary>
    public IGoodGroupSlotItem CreateGroupSlot(IGoodSlotItem[] value) => new Internal_IGoodGroupSlotItem { _Value = Array.ConvertAll(value, slot => (slot as Internal_IGoodSlotItem)!) };

    /// <summary>
    /// The record holds no id of its own; only its key in ITaskState.Tasks tells which task it
    /// belongs to.
    /// </summary>
    public ITaskData CreateAchievement() => new Internal_ITaskData();

    public IChestProgress CreateChestProgress(int id, long finishTime) => new Internal_IChestProgress { _Id = id, _FinishTime = finishTime };

    public IChestData CreateChestData(int itemId) => new Internal_IChestData { _ItemId = itemId };
}

/// <summary>Creates sandbox records by copying those of the real factory.</summary>
public sealed class Emulate_IStateFactory(Internal_IStateFactory factory, ChangeStorage storage) : IStateFactory
{
    public IStageData CreateStage(int stageId) => Copy<Emulate_IStageData, IStageData>(factory.CreateStage(stageId));

    public IUnitData CreateUnit(int id) => Copy<Emulate_IUnitData, IUnitData>(factory.CreateUnit(id));

    /// <summary>
    /// Passes the arguments on by position, so their order must match the real factory's.
    /// </summary>
    public IUnitData CreateUnit(int id, int shards, int stars, int exp, int level, int equipmentStars, bool familiarUnlock) =>
        Copy<Emulate_IUnitData, IUnitData>(factory.CreateUnit(id, shards, stars, exp, level, equipmentStars, familiarUnlock));

    public IMemberBattleData CreateBattleMember(
        int staticId, int position, BattleParamData hpMax, BattleParamData strength, BattleParamData initiative, BattleMemberType memberType) =>
        Copy<Emulate_IMemberBattleData, IMemberBattleData>(factory.CreateBattleMember(staticId, position, hpMax, strength, initiative, memberType));

    public IMobWave CreateWave() => Copy<Emulate_IMobWave, IMobWave>(factory.CreateWave());

    public IAbilityBattleData CreateAbilityData(bool spendMana) => Copy<Emulate_IAbilityBattleData, IAbilityBattleData>(factory.CreateAbilityData(spendMana));

    public IBattleStateData CreateBattleData(string? formation, string? description) =>
        Copy<Emulate_IBattleStateData, IBattleStateData>(factory.CreateBattleData(formation, description));

    public IMobWaveData CreateMobWaveData(int id, int position) => Copy<Emulate_IMobWaveData, IMobWaveData>(factory.CreateMobWaveData(id, position));

    public IBuffBattleData CreateBuff(int ownerId, bool neededRemove) => Copy<Emulate_IBuffBattleData, IBuffBattleData>(factory.CreateBuff(ownerId, neededRemove));

    public IGoodSlotItem CreateSlot(int goodId) => Copy<Emulate_IGoodSlotItem, IGoodSlotItem>(factory.CreateSlot(goodId));

    public IGoodGroupItem CreateGroup() => Copy<Emulate_IGoodGroupItem, IGoodGroupItem>(factory.CreateGroup());

    // Bypasses the real factory, which would drop the sandbox's own slots.
    public IGoodGroupSlotItem CreateGroupSlot(IGoodSlotItem[] value) => Copy<Emulate_IGoodGroupSlotItem, IGoodGroupSlotItem>(new GivenSlots(value));

    public ITaskData CreateAchievement() => Copy<Emulate_ITaskData, ITaskData>(factory.CreateAchievement());

    public IChestProgress CreateChestProgress(int id, long finishTime) => Copy<Emulate_IChestProgress, IChestProgress>(factory.CreateChestProgress(id, finishTime));

    public IChestData CreateChestData(int itemId) => Copy<Emulate_IChestData, IChestData>(factory.CreateChestData(itemId));

    /// <summary>
    /// TRecord is the interface, not the real class, so the source can be a real record or a
    /// GivenSlots.
    /// </summary>
    private TCopy Copy<TCopy, TRecord>(TRecord record)
        where TCopy : TRecord, IInitStateData<TRecord>, new()
    {
        var copy = new TCopy();
        // Must run before the copy is handed out: a new copy has no storage yet, and
        // SandboxRecord.Set would fail on the null field at the first write.
        copy.InitData(record, storage);
        return copy;
    }

    /// <summary>
    /// A bare source for InitData that keeps the caller's array as it is. For example, a slot from
    /// this factory's CreateSlot(5) is an Emulate_IGoodSlotItem; it stays in Value here, whereas
    /// the cast in the real CreateGroupSlot would make it null.
    /// </summary>
    private sealed record GivenSlots(IGoodSlotItem[] Value) : IGoodGroupSlotItem;
}
