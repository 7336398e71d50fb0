using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for developers and testers. They bypass the rules but otherwise run like any other command.</summary>
[LogicElement(ElementType.Module)]
public sealed class CheatModule(
    UnitsAccessor units,
    ScorersAccessor scorers,
    BattleAccessor battle,
    InventoryAccessor inventory,
    PlayerAccessor player,
    ExplorerAccessor explorer,
    SettingsAccessor settings,
    ExplorerLogic explorerLogic,
    BattleLogic battleLogic,
    ContextLogic context,
    ImpactController impact,
    DropLogic drops,
    ScorersLogic scorersLogic)
{
    private const int Nobody = -1;

    public static CheatModule CreateClient(
        UnitsAccessor units,
        ScorersAccessor scorers,
        BattleAccessor battle,
        InventoryAccessor inventory,
        PlayerAccessor player,
        ExplorerAccessor explorer,
        LogAccessor log,
        SettingsAccessor settings,
        ExplorerLogic explorerLogic,
        BattleLogic battleLogic,
        ContextLogic context,
        ImpactController impact,
        DropLogic drops,
        ScorersLogic scorersLogic) =>
        new(units, scorers, battle, inventory, player, explorer, settings, explorerLogic, battleLogic, context, impact, drops, scorersLogic);

    [Command]
    public void SetScorerValue(int scorerId, int value)
    {
        var values = scorersLogic.GetScrorerMap(scorerId, explorer.CurrentStage)
            ?? throw new InvalidOperationException($"Scorer {scorerId} exists only during a run");
        values[scorerId] = value;
    }

    /// <summary>Heals a battle member, or reduces its health to almost zero.</summary>
    [Command]
    public void SetHp(int unitId, bool hp)
    {
        if (context.BattleMode)
        {
            var member = battle.GetMember(unitId) ?? throw new InvalidOperationException($"The battle has no member {unitId}");
            member.CurrentHp = hp ? (float)member.HpMax!.Value : 1;
        }
    }

    /// <summary>
    /// Replaces the ally in the slot with a unit, even one the player doesn't own yet; -1 leaves the slot empty. A side without members
    /// loses.
    /// </summary>
    [Command]
    public void SetBattleUnit(int unitId, int slotId)
    {
        if (!context.BattleMode)
        {
            return;
        }

        var allies = battle.State.Data!.Allies;
        if (FindInSlot(allies, slotId) is { } old)
        {
            if (units.TryGetUnit(old, assist: true, out var leaving))
            {
                leaving.ExplorerPosition = -1;
            }

            allies.Remove(old);
        }

        if (unitId == Nobody)
        {
            EndIfDecided();
            return;
        }

        if (!units.TryGetUnit(unitId, assist: false, out var unit))
        {
            units.AddUnitShard(unitId, 100);
            units.TryGetUnit(unitId, assist: false, out unit);
            units.UpgradeNullRatity(unit!);
        }

        // It may come from another slot.
        allies.Remove(unitId);
        unit!.Reserve = false;
        unit.ExplorerPosition = slotId;
        allies[unitId] = battleLogic.CreateBattleUnit(unit, assist: false);
        if (unit.CurrentHp <= 0)
        {
            // New, or fallen in this run.
            allies[unitId].CurrentHp = (float)allies[unitId].HpMax!.Value;
        }
    }

    /// <summary>Replaces the enemy in the slot, allowing up to four enemies; -1 leaves the slot empty. Without enemies the next wave comes.</summary>
    [Command]
    public void AddMob(int mobId, int slotId)
    {
        if (battle.State.Data is not { } data)
        {
            return;
        }

        if (FindInSlot(data.Enemies, slotId) is { } old)
        {
            data.Enemies.Remove(old);
        }

        if (mobId != Nobody && battle.LiveEnemies.Length < HardCodeIds.MaxBattleSlots)
        {
            data.CurrentId++;
            data.Enemies[data.CurrentId] = battleLogic.CreateBattleMob(mobId, slotId, isAssist: false);
        }

        EndIfDecided();
    }

    /// <summary>Ends the battle; the slot is ignored.</summary>
    [Command]
    public void BattleDeathUnit(int slot) => CheatEndBattle();

    [Command]
    public void CheatEndBattle()
    {
        if (battle.State.Data is not { } data)
        {
            return;
        }

        foreach (var (_, enemy) in data.Enemies)
        {
            enemy.CurrentHp = 0;
        }

        data.Status = BattleStatus.Win;
    }

    [Command]
    public void SetItemValue(int itemId, int value) => inventory.State.Inventories[itemId] = value;

    /// <summary>Gives some of every item and a large amount of every currency.</summary>
    [Command]
    public void AddAllEquipments()
    {
        foreach (var (itemId, item) in inventory.Static.Inventories)
        {
            drops.AddInventoryItem(itemId, item.ItemType == InventoryType.Chest ? 2 : 10);
        }

        var values = scorers.State.Values;
        foreach (var money in scorers.Static.Moneys.Values)
        {
            values.TryGetValue(money.ScorerId, out var amount);
            values[money.ScorerId] = amount + 10_000_000;
        }
    }

    [Command]
    public void FinishExplore() => explorerLogic.FinishExplorer(victory: true);

    [Command]
    public void AddPlayerExp(int value)
    {
        player.UpgradeLevel(value);
        player.LevelUp(impact);
    }

    [Command]
    public void AddUnitExp(int unitId, int value) => units.UpgradeUnitLevel(unitId, value, player.State.Level);

    /// <summary>Runs one of the shared scripts.</summary>
    [Command]
    public void CheatExecuteImpact(int impactId) =>
        impact.ExecuteImpact(((IImpactExecute)settings.Settings.Impacts[impactId]).Impact, impact.Empty, checkCondition: true);

    [Command]
    public void AddUnitShards(int unitId, int shards) => drops.AddShardItem(unitId, shards);

    [Command]
    public void SetPerkStars(int unitId, int perkId, int value) => units.GetUnit(unitId).Data.PerkStars[perkId] = value;

    /// <summary>Sets the team's health to 0; members of a running battle are not affected.</summary>
    [Command]
    public void DeadAllUnits()
    {
        foreach (var unitId in units.ExplorerUnits)
        {
            units.GetUnit(unitId).Data.CurrentHp = 0;
        }
    }

    /// <summary>Gives a stage its goal and all its stars.</summary>
    [Command]
    public void CompleteStageFull(int stageId)
    {
        var values = explorer.GetStage(stageId).Values;
        foreach (var label in HardCodeIds.ScorerStars)
        {
            values[scorers.FindId(label)] = 1;
        }
    }

    /// <summary>Starts a run with the first three units of the roster, ignoring the stage's requirements.</summary>
    [Command]
    public void CheatStartExplorer(int stage)
    {
        var slot = 1;
        foreach (var unit in units.KnownUnits.Take(HardCodeIds.TeamSlots))
        {
            unit.ExplorerPosition = slot++;
            unit.Reserve = false;
        }

        explorerLogic.StartExplorer(stage);
    }

    [Command]
    public void CheatEndExplorer()
    {
        CompleteStageFull(explorer.CurrentStage);
        scorers.State.Values[scorers.FindId(HardCodeIds.CurrentStage)]++;
        battle.State.Data = null;
        LogicLog.SetExplorer(explorer.CurrentStage, LogExplorerType.FinishImpact);
        explorerLogic.FinishExplorer(victory: true);
    }

    [Command]
    public void SetStamina(int value) => explorer.GetStage(explorer.CurrentStage).Values[scorers.StaminaId] = value;

    private void EndIfDecided()
    {
        if (context.BattleMode && (battle.LiveAllies.Length == 0 || battle.LiveEnemies.Length == 0))
        {
            battleLogic.UpdateMobs();
        }
    }

    private static int? FindInSlot(ILogicDictionary<int, IMemberBattleData> members, int slot) =>
        members.Where(member => member.Value.Position == slot).Select(member => (int?)member.Key).LastOrDefault();
}
