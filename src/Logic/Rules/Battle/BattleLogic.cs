using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Creates a battle, advances its waves and clears it.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BattleLogic(
    ApplyChangeLogic frames,
    ContextLogic context,
    ConditionController conditions,
    FormulaController formulas,
    ImpactController impacts,
    BattleAccessor battle,
    ScorersAccessor scorers,
    UnitsAccessor units,
    ExplorerAccessor explorer,
    SettingsAccessor settings)
{
    // Cached per unit and mob; rebuilt when the design data changes.
    private readonly Dictionary<(BattleMemberType Type, int Id), (IAbility[] All, IAbility[] Answers)> _abilities = [];
    private IAbility[] _allAbilities = [];

    public static BattleLogic CreateClient(
        ApplyChangeLogic frames,
        ContextLogic context,
        ConditionController conditions,
        FormulaController formulas,
        ImpactController impacts,
        BattleAccessor battle,
        ScorersAccessor scorers,
        UnitsAccessor units,
        ExplorerAccessor explorer,
        SettingsAccessor settings) =>
        new(frames, context, conditions, formulas, impacts, battle, scorers, units, explorer, settings);

    private IBattleStateData Data => battle.State.Data!;

    /// <summary>Sets up a battle with its first wave. Mobs are numbered consecutively across all waves, from 0.</summary>
    public void GenerateBattleState(IReadOnlyDictionary<int, IImpactMobData> dataMobs, string? formation, string? description)
    {
        var mobs = dataMobs.Values.OrderBy(mob => mob.Wave).ToList();
        CheckMobs(mobs);

        context.MobImpacts.Clear();
        battle.State.Data = battle.Factory.CreateBattleData(formation, description);
        for (var id = 0; id < mobs.Count; id++)
        {
            var mob = mobs[id];
            if (id == 0 || mob.Wave != mobs[id - 1].Wave)
            {
                Data.StackMobs[mob.Wave] = battle.Factory.CreateWave();
            }

            context.MobImpacts[id] = mob.Impact;
            Data.StackMobs[mob.Wave].MobData[id] = battle.Factory.CreateMobWaveData(mob.MobId, mob.Position);
        }

        Data.CurrentId = mobs.Count;
        Data.CurrentWave = mobs[0].Wave - 1;
        GenerateNewWave();

        foreach (var unit in units.State.Units)
        {
            if (unit is { ExplorerPosition: >= 1, Level: >= 1 })
            {
                Data.Allies[unit.Id] = CreateBattleUnit(unit, assist: false);
            }
        }

        if (units.State.Assist is { ExplorerPosition: > 0, CurrentHp: > 0 } assist)
        {
            Data.Allies[assist.Id] = CreateBattleUnit(assist, assist: true);
        }
    }

    public void StartBattle()
    {
        var data = battle.State.Data ?? throw new InvalidOperationException("There is no battle to start");
        BeginTurn();
        data.Status = BattleStatus.Running;
        scorers.State.Values[scorers.ManaId] = 0;
        scorers.State.BattleValues.Clear();
    }

    /// <summary>Closes the frames of the battle's start or of the end of a turn.</summary>
    public void BatchEventBattle()
    {
        frames.BatchBattle();
        frames.SetMode(ApplyMode.Auto);
    }

    /// <summary>
    /// Starts a turn; from here on, changes reach the client frame by frame. A mob's start phase also includes what its script does
    /// before it chooses an ability.
    /// </summary>
    public IMemberBattleData? StartTurn(int memberId, int? targetId, bool isEnemy)
    {
        BeginTurn();
        if (targetId is { } target)
        {
            frames.SetAbilityTarget(target);
        }

        if (!isEnemy)
        {
            frames.BatchBattle();
        }

        return battle.GetMember(memberId);
    }

    /// <summary>Closes the start phase of a mob's turn when its script chose no ability.</summary>
    public void FinishStart() => frames.BatchBattle();

    public void SetApplyMode(ApplyMode mode) => frames.SetMode(mode);

    public void FinishTurn() => BatchEventBattle();

    /// <summary>Whether the member may use the ability now. Mana is checked separately by <see cref="CanPay"/>.</summary>
    public bool HasExecuteAbility(int id, int abilityId)
    {
        var ability = units.Static.Abilities[abilityId];
        if (ability.Actable != null && !conditions.Check(ability.Actable, new ConditionContext { TargetData = new(id) }))
        {
            return false;
        }

        var used = battle.GetMember(id)!.Abilities[abilityId];
        return (ability.LimitTurn <= 0 || used.CountTurn < ability.LimitTurn) && (ability.LimitBattle < 1 || used.CountBattle < ability.LimitBattle);
    }

    /// <summary>Returns the member's abilities in the order they were added.</summary>
    public IAbility[] GetAbilities(int memberId) => battle.GetMember(memberId) is { } member ? FindAbilities(member.MemberType, member.StaticId).All : [];

    /// <summary>Returns the member's abilities that are triggered by events.</summary>
    public IAbility[] GetAnswers(int memberId) => battle.GetMember(memberId) is { } member ? FindAbilities(member.MemberType, member.StaticId).Answers : [];

    public bool CanPay(int owner, int abilityId)
    {
        var mana = GetMana(owner, abilityId);
        return mana >= 0 || GetManaAfter(mana, out _) >= 0;
    }

    /// <summary>Throws if there is not enough mana for the ability. Call it before the ability runs.</summary>
    public void CheckMana(int owner, int abilityId)
    {
        var mana = GetMana(owner, abilityId);
        if (mana < 0 && GetManaAfter(mana, out var present) is < 0 and var after)
        {
            throw NotEnoughMana(present, after);
        }
    }

    /// <summary>Charges for an ability that has run, counts the use and closes its frames.</summary>
    public void UpdateAbility(int owner, int abilityId)
    {
        if (GetMana(owner, abilityId) is not 0 and var mana)
        {
            // The ability can't be refused any more. If its script has taken mana too, it costs what is left.
            GetManaAfter(mana, out var present);
            SpendManaAction(Math.Max(mana, -present));
        }

        // A member that left the battle through its own ability no longer has counters.
        if (battle.GetMember(owner) is { } member)
        {
            var used = member.Abilities[abilityId];
            used.CountTurn++;
            used.CountBattle++;
        }

        frames.BatchBattleAbility(owner, abilityId);
    }

    /// <summary>Adds to or subtracts from the stage's mana.</summary>
    public void SpendManaAction(int value)
    {
        var after = GetManaAfter(value, out var present);
        if (after < 0)
        {
            throw NotEnoughMana(present, after);
        }

        explorer.GetStage(explorer.CurrentStage).Values[scorers.ManaId] = after;
    }

    /// <summary>
    /// Ends the turn for all members, then decides the battle or starts the next wave. Returns true if a new wave started.
    /// </summary>
    public bool UpdateMobs()
    {
        if (!UpdateSide(Data.Allies))
        {
            Data.Status = BattleStatus.Lose;
            return false;
        }

        if (UpdateSide(Data.Enemies))
        {
            return false;
        }

        if (GenerateNewWave())
        {
            return true;
        }

        Data.Status = BattleStatus.Win;
        return false;
    }

    /// <summary>Replaces the enemies by the next wave, if there is one.</summary>
    public bool GenerateNewWave()
    {
        if (Data.CurrentWave == Data.StackMobs.Count)
        {
            return false;
        }

        var wave = Data.StackMobs[Data.CurrentWave + 1];
        Data.Enemies.Clear();
        foreach (var (id, mob) in wave.MobData)
        {
            Data.Enemies[id] = CreateBattleMob(mob.Id, mob.Position, isAssist: false);
        }

        Data.CurrentWave++;
        return true;
    }

    /// <summary>Returns the script for the mob's turn.</summary>
    public IImpact? GetMobImpact(int mobId) => explorer.GetMob(battle.GetMember(mobId)!.StaticId).Impact;

    public IMemberBattleData CreateBattleUnit(IUnitData unit, bool assist)
    {
        var (maxHp, strength, initiative) = CalculateUnitStats(unit, new FormulaContext { TargetData = new(unit.Id) });
        var member = battle.Factory.CreateBattleMember(unit.Id, unit.ExplorerPosition, maxHp, strength, initiative, BattleMemberType.Unit);
        member.Assist = assist;
        member.CurrentHp = unit.CurrentHp;
        UpdateParams(member, FindAbilities(BattleMemberType.Unit, unit.Id).All);
        return member;
    }

    /// <summary>Returns the unit's base stats for a battle, even while it is in one.</summary>
    public (BattleParamData MaxHp, BattleParamData Strength, BattleParamData Initiative) CalculateUnitStats(IUnitData unit, FormulaContext target)
    {
        context.NeedExploreParam = true;
        try
        {
            return (
                units.CalculateMaxHp(unit, formulas, target),
                units.CalculateStrength(unit, formulas, target),
                units.CalculateInitiative(unit, formulas, target));
        }
        finally
        {
            context.NeedExploreParam = false;
        }
    }

    /// <summary>Summoned mobs are created the same way.</summary>
    public IMemberBattleData CreateBattleMob(int mobId, int position, bool isAssist)
    {
        _ = isAssist;
        var target = new FormulaContext { TargetData = new(mobId) };
        var member = battle.Factory.CreateBattleMember(
            mobId,
            position,
            explorer.CalculateMaxHp(mobId, formulas, target),
            explorer.CalculateStreath(mobId, formulas, target),
            explorer.CalculateInitiative(mobId, formulas, target),
            BattleMemberType.Mob);
        member.CurrentHp = (float)member.HpMax!.Value;
        UpdateParams(member, FindAbilities(BattleMemberType.Mob, mobId).All);
        return member;
    }

    /// <summary>Initializes the counters of the member's abilities.</summary>
    public void UpdateParams(IMemberBattleData data, IAbility[] abilities)
    {
        foreach (var ability in abilities)
        {
            data.Abilities[ability.Id] = battle.Factory.CreateAbilityData(spendMana: false);
        }
    }

    /// <summary>Copies the remaining health and buffs back to the units, then removes the battle.</summary>
    public void ClearBattle()
    {
        foreach (var (id, member) in Data.Allies.ToArray())
        {
            var isGuest = member.Assist && units.FindUnit(member.StaticId) == null;

            // A unit may have left the roster since the battle began.
            if (!isGuest && units.TryGetUnit(member.StaticId, assist: true, out var unit))
            {
                // A unit that fled or fell got its health when it went to the reserve.
                unit.CurrentHp = unit.Reserve ? unit.CurrentHp : member.CurrentHp;
                TakeBuffsHome(id, member, unit);
            }
        }

        battle.State.Data = null;
    }

    /// <summary>Sends a unit from the reserve into the battle.</summary>
    public void SetSlotUnit(int unitId, int slotId)
    {
        var member = Data.ReserveAllies[unitId];
        units.CheckUnitSlot(unitId, slotId);
        Data.ReserveAllies.Remove(unitId);
        Data.Allies[unitId] = member;
        units.SetUnitSlot(unitId, slotId);
    }

    /// <summary>Takes a unit out of the battle into the reserve.</summary>
    public void SetReserveUnit(int unitId)
    {
        var member = Data.Allies[unitId];
        units.CheckUnitReserve(unitId);
        Data.Allies.Remove(unitId);
        Data.ReserveAllies[unitId] = member;
        units.SetUnitReserve(unitId, isDeath: false);
    }

    // Validate first: a half-built battle in the state would block all later ones.
    private void CheckMobs(List<IImpactMobData> mobs)
    {
        if (mobs.Count == 0)
        {
            throw new InvalidOperationException("A battle needs mobs");
        }

        if (mobs[0].Wave == 0)
        {
            throw new KeyNotFoundException("Wave numbers start at 1");
        }

        mobs.ForEach(mob => explorer.GetMob(mob.MobId));
    }

    private void BeginTurn()
    {
        frames.StartBattleTurn();
        frames.SetMode(ApplyMode.Manual);
    }

    private (IAbility[] All, IAbility[] Answers) FindAbilities(BattleMemberType type, int id)
    {
        var design = units.Static.Abilities.InContentOrder();
        if (_allAbilities != design)
        {
            _allAbilities = design;
            _abilities.Clear();
        }

        return _abilities.TryGetValue((type, id), out var own) ? own : _abilities[(type, id)] = SortOut(design, type, id);
    }

    private static (IAbility[] All, IAbility[] Answers) SortOut(IAbility[] design, BattleMemberType type, int id)
    {
        var all = Array.FindAll(design, ability => (type == BattleMemberType.Unit ? ability.Params?.UnitId : ability.Params?.MobId) == id);
        return (all, Array.FindAll(all, ability => ability.Activation is { Type: not TriggerType.TriggerManual, Events.Count: > 0 }));
    }

    private int GetMana(int owner, int abilityId) =>
        units.Static.Abilities[abilityId].Mana is { } mana ? (int)formulas.Calculate(mana, new FormulaContext { TargetData = new(owner) }) : 0;

    private int GetManaAfter(int change, out int present)
    {
        explorer.GetStage(explorer.CurrentStage).Values.TryGetValue(scorers.ManaId, out var stored);
        present = (int)stored;
        return Math.Min(present + change, settings.Settings.PlayerSettings!.ManaMax);
    }

    private static InvalidOperationException NotEnoughMana(int present, int after) =>
        new($"Unable to summon the ability. Not enough mana. present value = {present} value for calling an ability = {after}");

    /// <summary>Clears the per-turn state of a side's members and returns whether any of them is alive.</summary>
    private static bool UpdateSide(ILogicDictionary<int, IMemberBattleData> members)
    {
        var hasLive = false;
        foreach (var (_, member) in members)
        {
            hasLive |= member.Status == UnitBattleStatus.Live;
            if (member.Status == UnitBattleStatus.Dead)
            {
                continue;
            }

            member.TurnBuffs.Clear();
            member.TurnBuffTypes.Clear();
            member.TurnInfluence.Clear();
            member.TurnFamiliarSummoned = false;
            foreach (var (_, ability) in member.Abilities)
            {
                ability.CountTurn = 0;
            }

            if (member.Status == UnitBattleStatus.DeadInTern)
            {
                member.Status = UnitBattleStatus.Dead;
            }
        }

        return hasLive;
    }

    private void TakeBuffsHome(int memberId, IMemberBattleData member, IUnitData unit)
    {
        List<int> spent = [];
        foreach (var (buffId, buff) in member.Buffs.ToArray())
        {
            var design = battle.Static.Buffs[buffId];
            var left = Math.Max(0, buff.CountStack - design.WithdrawFinish);
            unit.Buffs[buffId] = left;
            if (left > 0)
            {
                continue;
            }

            if (buff.CountStack >= 1)
            {
                impacts.ExecuteImpact(design.ImpactTakeOff, new ImpactContext { TargetData = new(memberId) }, checkCondition: true);
            }

            spent.Add(buffId);
        }

        spent.ForEach(buffId => member.Buffs.Remove(buffId));
    }
}
