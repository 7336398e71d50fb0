/*
 * Registers the handlers that change the player's roster when a unit impact is executed. Register
 * ties each impact type to its handler, so it has to run before such impacts can be executed. The
 * handlers write to the shared units state and, while context.BattleMode is set, also to the
 * members of the battle state, so that a new assist or a new level takes effect in the running
 * fight. Adding a unit and gaining experience call back into the impact controller, so one impact
 * can run others before it returns.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts on the player's units: joining, leaving, positions and experience.</summary>
internal sealed class RosterImpacts(
    ImpactController impacts,
    FormulaController formulas,
    ContextLogic context,
    BattleLogic battles,
    BattleAccessor battle,
    UnitsAccessor units,
    PlayerAccessor player,
    SettingsAccessor settings)
{
    public void Register()
    {
        impacts.RegisterImpact<IImpactUnitAdd>(ImpactType.ImpUnitAdd, (impact, target) =>
        {
            var unit = impact.Unit!;
            // AddUnit returns true for a duplicate as well, so a unit that was turned into shards
            // is logged like a new one. A refused assist is not logged here.
            if (unit.Assist ? AddAssist(unit, target) : AddUnit(unit, target))
            {
                LogicLog.UnitAdd(unit.Id, unit.Assist);
            }
        });
        impacts.RegisterImpact<IImpactAssistUncommon>(ImpactType.ImpAssistUnsummon, (_, _) => RemoveAssist());
        impacts.RegisterImpact<IImpactUnitRemove>(ImpactType.ImpUnitRemove, (impact, _) => RemoveUnit(impact.UnitId));
        impacts.RegisterImpact<IImpactUnitSetSlot>(ImpactType.ImpUnitSetSlot, (impact, _) => MoveUnit(impact));

        impacts.RegisterImpact<IImpactUnitShard>(ImpactType.ImpUnitShard, (impact, target) =>
        {
            var count = formulas.CalculateWhole(impact.Shards, target);
            units.AddUnitShard(impact.UnitId, count);
            LogicLog.AddUnitShard(impact.UnitId, count);
        });
        impacts.RegisterImpact<IImpactFamiliarUnlock>(ImpactType.ImpFamiliarUnlock, (impact, _) =>
        {
            // An id that the lookup does not find is skipped, with neither an error nor a log
            // entry.
            if (units.TryGetUnit(impact.UnitId, assist: true, out var unit))
            {
                LogicLog.UnlockFamiliar(impact.UnitId);
                unit.FamiliarUnlock = true;
            }
        });
        impacts.RegisterImpact<IImpactChangePerkCharges>(ImpactType.ImpPerkCharges, (impact, _) => SpendPerkCharge(impact.PerkId));
        impacts.RegisterImpact<IUnitImpactExp>(ImpactType.UnitImpExp, AddExperience);
    }

    /// <summary>An assist joins for one run, and joins a running battle immediately.</summary>
    private bool AddAssist(IUnitAdd design, ImpactContext? target)
    {
        if (units.State.Assist is { } other)
        {
            Logger.Error($"The helper has already been added. Existing unit id = {other.Id}", this);
            return false;
        }

        // A battle keys its allies by unit id, so an assist with the id of a roster unit would
        // take over that unit's entry.
        if (units.TryGetUnit(design.Id, assist: false, out _))
        {
            Logger.Error($"A helper cannot be added because such a unit is already in the state. id = {design.Id}", this);
            return false;
        }

        var created = units.CreateUnit(design);
        // The position is set before the record is stored, because a later write to this variable
        // might not reach the stored record.
        created.ExplorerPosition = HardCodeIds.BattleAssistSlot;
        units.State.Assist = created;

        // In the sandbox a stored record is a copy, so both are read back.
        var unit = units.State.Assist;
        if (!context.BattleMode)
        {
            unit.CurrentHp = CalculateMaxHp(unit, target);
            return true;
        }

        var allies = battle.State.Data!.Allies;
        allies[unit.Id] = battles.CreateBattleUnit(unit, assist: true);
        var member = allies[unit.Id];
        // The assist enters the fight at full health. The unit's own health is then taken from the
        // member, not calculated separately, so the two values agree.
        member.CurrentHp = (float)member.HpMax!.Value;
        unit.CurrentHp = member.CurrentHp;
        return true;
    }

    /// <summary>
    /// Adds a new unit, or turns one that units.AddUnit refuses into UnitDuplicateCost shards. Both
    /// paths refresh the last team slots and count as success.
    /// </summary>
    private bool AddUnit(IUnitAdd design, ImpactContext? target)
    {
        if (units.AddUnit(design))
        {
            // The unit's initial impact can change the roster, so the unit is looked up again
            // afterwards and its health is calculated from the state which that impact leaves.
            impacts.ExecuteImpact(units.Units[design.Id].ImpactInit, target, checkCondition: true);
            if (units.TryGetUnit(design.Id, assist: false, out var unit))
            {
                unit.CurrentHp = CalculateMaxHp(unit, target);
            }
        }
        else
        {
            units.AddUnitShard(design.Id, settings.Settings.PlayerSettings!.UnitDuplicateCost);
        }

        units.UpdateLastTeamSlots();
        return true;
    }

    /// <summary>
    /// The cast drops the fraction, so a maximum of 120.7 becomes 120. The formula sees this unit
    /// as its target, combined with the context of the impact that is adding it.
    /// </summary>
    private int CalculateMaxHp(IUnitData unit, ImpactContext? target) =>
        (int)units.CalculateMaxHp(unit, formulas, new FormulaContext { TargetData = new(unit.Id, target) }).Value;

    private void RemoveAssist()
    {
        if (units.State.Assist is not { } assist)
        {
            Logger.Error("Call for missing assists", this);
            return;
        }

        // In a battle the assist is also a member among the allies. Clearing the units state alone
        // would leave that member in the fight.
        if (context.BattleMode)
        {
            battle.State.Data!.Allies.Remove(assist.Id);
        }

        units.State.Assist = null;
    }

    private void RemoveUnit(int unitId)
    {
        // A unit that is not in the roster is ignored, so a second removal changes nothing.
        if (!units.TryGetUnit(unitId, assist: false, out var unit))
        {
            return;
        }

        // The position is reset while the record is still in the list. The slots are updated last,
        // after the unit has left both Units and LastTeam.
        unit.ExplorerPosition = -1;
        units.State.Units.Remove(unit);
        units.State.LastTeam.Remove(unitId);
        units.UpdateLastTeamSlots();
    }

    /// <summary>
    /// Puts a unit into a slot, or into the reserve if SlotId is negative. If the slot is taken,
    /// Replace sends the occupant to the reserve; without it the unit takes the lowest free slot.
    /// With slots 1 and 2 taken and slot 3 free, a request for slot 2 without Replace ends in slot
    /// 3.
    /// </summary>
    private void MoveUnit(IImpactUnitSetSlot impact)
    {
        // A UnitId of 0 selects the first unit in the reserve. If the reserve is empty, the id
        // stays 0 and goes to the lookup like any other.
        var unitId = impact.UnitId != 0 ? impact.UnitId : units.ReserveUnits.FirstOrDefault()?.Id ?? 0;
        // A unit already in the requested slot must stop here. Otherwise it would be found below
        // as its own occupant and be sent to the reserve or to another slot.
        if (!units.TryGetUnit(unitId, assist: false, out var unit) || unit.ExplorerPosition == impact.SlotId)
        {
            return;
        }

        if (impact.SlotId < 0)
        {
            units.SetUnitReserve(unitId, isDeath: false);
            return;
        }

        var slot = impact.SlotId;
        if (FindInSlot(slot) is { } occupant)
        {
            if (impact.Replace)
            {
                units.SetUnitReserve(occupant.Id, isDeath: false);
            }
            else
            {
                // The range starts at 1, so a result of 0 can only mean that the team is full, and
                // the unit then stays where it is. Its present slot counts as taken in this
                // search.
                slot = Enumerable.Range(1, HardCodeIds.TeamSlots).FirstOrDefault(free => FindInSlot(free) == null);
                if (slot == 0)
                {
                    return;
                }
            }
        }

        unit.Reserve = false;
        unit.ExplorerPosition = slot;
    }

    /// <summary>
    /// Null means that the slot is free. The assist is stored apart from Units, so it is not seen
    /// as an occupant.
    /// </summary>
    private IUnitData? FindInSlot(int slot) => units.State.Units.FirstOrDefault(unit => unit.ExplorerPosition == slot);

    /// <summary>The first team member with a charge spends it; a negative count means unlimited charges.</summary>
    private void SpendPerkCharge(int perkId)
    {
        foreach (var id in units.ExplorerUnits)
        {
            var held = units.GetUnit(id).Data.PerkCharges;
            // A missing entry and a count of 0 both pass the turn to the next unit. With charges
            // of 0, 2 and 5 in team order, the second unit drops to 1 and the third keeps 5.
            if (!held.TryGetValue(perkId, out var charges) || charges == 0)
            {
                continue;
            }

            if (charges > 0)
            {
                held[perkId] = charges - 1;
            }

            // The log receives the count from before the charge was spent, for example 2 when it
            // went from 2 to 1.
            LogicLog.ChangePerkCharge(perkId, charges);
            return;
        }

        // Reached when nobody in ExplorerUnits holds a charge. The impact then fails with an
        // exception, so a charge has to be available before it is executed.
        throw new InvalidOperationException("Закончились заряды перка");
    }

    private void AddExperience(IUnitImpactExp impact, ImpactContext? target)
    {
        if (target?.TargetData is not { } data)
        {
            Logger.Error("no context target", this);
            return;
        }

        var id = data.TargetId;
        // Enemies are keyed by enemy number and allies by unit id, so an enemy's id must not reach
        // the unit lookups below.
        if (context.BattleMode && context.IsEnemy(data.OwnerId))
        {
            Logger.Error($"The enemy cannot receive exp target = {id}", this);
            return;
        }

        // An assist gains no experience, nor does an ally that has left the roster since the battle began.
        if (units.IsAssist(id) || (context.BattleMode && !units.TryGetUnit(id, assist: false, out _)))
        {
            return;
        }

        var (unit, design) = units.GetUnit(id);
        var experience = formulas.CalculateWhole(impact.Value, target);
        // A formula result of zero or less ends here, so this impact cannot take experience away.
        if (experience < 1)
        {
            return;
        }

        // The old level is saved before the upgrade, since it is needed afterwards to tell which
        // levels were gained.
        var old = unit.Level;
        var reached = units.UpgradeUnitLevel(id, experience, player.State.Level);
        // Each gained level is handled in turn, the level's own impact before the unit's. Going
        // from 3 to 5 runs both for level 4, then both for level 5.
        for (var level = old + 1; level <= reached; level++)
        {
            impacts.ExecuteImpact(units.GetLevel(level)?.Impact, target, checkCondition: true);
            impacts.ExecuteImpact(design.ImpactUpdrade, target, checkCondition: true);
        }

        // A battle member holds its own stats, which would otherwise stay at the old level. They
        // are calculated after the level impacts, from the state those leave; CurrentHp is not
        // changed here.
        if (reached > old && context.BattleMode && battle.GetMember(id) is { } member)
        {
            (member.HpMax, member.Strength, member.Initiative) = battles.CalculateUnitStats(unit, new FormulaContext { TargetData = data });
        }
    }
}
