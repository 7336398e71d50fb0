/*
 * Brings a player's saved state into line with the design data and the clock when a session
 * starts, and clears what the last session left open. StartSession fills in a new player first,
 * then adds missing shop groups and tasks through KeepUpWithDesign, and finally caps the waits.
 * UpdateBuilds takes the same KeepUpWithDesign path, but also drops records that the design no
 * longer has and converts old ability levels. Times are whole numbers on the scale of
 * data.Environment.Now, and durations come from design formulas through GetSeconds.
 */
using System.Globalization;
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for starting and ending a session, and for updating the player's state to new game versions.</summary>
[LogicElement(ElementType.Module)]
public sealed class StartSessionModule(
    BattleAccessor battle,
    PlayerAccessor player,
    UnitsAccessor units,
    ExplorerAccessor explorer,
    SettingsAccessor settings,
    ShopAccessor shop,
    TaskAccessor tasks,
    TechnicalLogic technical,
    ShopLogic shopLogic,
    ExplorerLogic explorerLogic,
    FormulaController formula,
    ImpactController impact,
    LogicData data,
    InventoryAccessor inventory)
{
    public static StartSessionModule CreateClient(
        BattleAccessor battle,
        PlayerAccessor player,
        UnitsAccessor units,
        ExplorerAccessor explorer,
        SettingsAccessor settings,
        ShopAccessor shop,
        TaskAccessor tasks,
        TechnicalLogic technical,
        BattleLogic battleLogic,
        ShopLogic shopLogic,
        ExplorerLogic explorerLogic,
        FormulaController formula,
        ImpactController impact,
        LogicData data,
        InventoryAccessor inventory) =>
        new(battle, player, units, explorer, settings, shop, tasks, technical, shopLogic, explorerLogic, formula, impact, data, inventory);

    /// <summary>
    /// Points LogicLog at this player's log before a command body runs, because commands here and
    /// the setup of a new player write to it through static calls.
    /// </summary>
    [PreExecuteCommand]
    public void SetAccessors() => technical.SetAccessors();

    [Command]
    public void StartSession()
    {
        // The clock is read once, so the records opened, the waits capped and the login time share
        // the same moment.
        var now = data.Environment.Now;
        // Level 0 marks a player whose state has not been set up yet.
        if (player.State.Level == 0)
        {
            SetUpNewPlayer(now);
        }

        // Records without a design entry are kept here; only UpdateBuilds removes them. This must
        // come before LimitWaits, so that groups opened now are capped too.
        KeepUpWithDesign(now, removesUnknown: false);
        LimitWaits(now);
        // The invariant culture keeps the stored text the same whatever the device's regional
        // settings.
        player.State.LastLoginTime = now.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>A battle or run left open by the last session cannot be resumed. Call this before anything reads the stage.</summary>
    [Command]
    public void ClearOldSession()
    {
        // The battle is dropped without BattleLogic.ClearBattle, so health and buffs from the
        // unfinished fight are not copied back to the units.
        battle.State.Data = null;

        // The first star brings the first level; only a damaged save has one without the other.
        foreach (var unit in units.State.Units.Where(unit => unit is { Stars: > 0, Level: < 1 }))
        {
            unit.Level = 1;
        }

        // Unknown units go first, because removing them can leave the team empty, which the next
        // check then handles.
        units.RemoveUnknownUnitsFromTeam();
        if (units.State.LastTeam.Count == 0)
        {
            units.UpdateLastTeamSlots();
        }

        // A stage of -1 means that no run is open. An open run is ended as a defeat; without one,
        // only a leftover assist unit has to be cleared.
        if (explorer.CurrentStage != -1)
        {
            explorer.State.IsRun = true;
            explorerLogic.FinishExplorer(victory: false);
        }
        else if (units.State.Assist != null)
        {
            units.State.Assist = null;
        }
    }

    /// <summary>Runs once for each new version of the game.</summary>
    [Command]
    public void UpdateBuilds()
    {
        if (!settings.UpdateBuilds(out var builds))
        {
            return;
        }

        // Build impacts run before the clean-up below, so they can still read records that the new
        // design no longer contains.
        foreach (var build in builds)
        {
            impact.ExecuteImpact(build.Impact, impact.Empty, checkCondition: true);
        }

        KeepUpWithDesign(data.Environment.Now, removesUnknown: true);
        // An empty ability list marks a unit that still needs converting. UpdateAbilities always
        // leaves entries behind, so a converted unit is not matched again and its later upgrades
        // are not overwritten.
        foreach (var unit in units.State.Units.Where(unit => unit.Abilities.Count == 0))
        {
            UpdateAbilities(unit);
        }
    }

    [Command]
    public void PlayerLevelUp()
    {
        // A reward may grant enough experience for the next level.
        while (player.LevelUp(impact))
        {
        }
    }

    [Command]
    public void SetSession(LogSessionType type) => LogicLog.SetSession(type);

    [Command]
    public void SetCutScene(int tutorialId, LogTutorialType type, int block) => LogicLog.SetTutorial(tutorialId, type, block);

    [Command]
    public void SetServer(ServerType type) => settings.State.Server = type;

    private void SetUpNewPlayer(long now)
    {
        player.State.RegisterTime = now.ToString(CultureInfo.InvariantCulture);
        explorer.State.IsRun = false;
        explorer.State.StageId = -1;
        foreach (var groupId in shop.Static.GoodGroups.Keys)
        {
            shopLogic.OpenGroup(groupId, now);
        }

        foreach (var (taskId, task) in tasks.Static.Tasks)
        {
            var record = tasks.CreateAchievementData(taskId);
            var duration = GetSeconds(task.Time);
            // A duration below one second leaves the finish time as the new record has it. With
            // now = 1000 and a duration of 600, the task finishes at 1600.
            if (duration >= 1)
            {
                record.FinishTime = now + duration;
            }
        }

        LogicLog.SetSession(LogSessionType.OpenGame);
        var version = data.Environment.AppVersion;
        settings.State.CurrentVersion = version;
        // If no build has the running version, FirstOrDefault yields an empty pair and its default
        // key is stored.
        settings.State.Build = settings.Settings.Builds.FirstOrDefault(build => build.Value.Version == version).Key;
    }

    /// <summary>No wait lasts longer than its whole length, even if the clock was ahead when it began.</summary>
    private void LimitWaits(long now)
    {
        foreach (var (groupId, group) in shop.State.Groups)
        {
            // Groups that have left the design, or have no positive period, keep their finish
            // time. With now = 1000 and a period of 600, a finish time of 5000 becomes 1600, while
            // 1200 stays.
            if (shop.Static.GoodGroups.TryGetValue(groupId, out var design) && design.Period > 0)
            {
                group.FinishTime = Math.Min(group.FinishTime, now + design.Period);
            }
        }

        foreach (var (taskId, record) in tasks.State.Tasks)
        {
            // Finish times that are not in the future are left alone, so a task that has already
            // run out is not touched.
            if (record.FinishTime > now && tasks.Static.Tasks.TryGetValue(taskId, out var task))
            {
                record.FinishTime = Math.Min(record.FinishTime, now + GetSeconds(task.Time));
            }
        }

        if (inventory.State.ChestProgress is { } progress && inventory.State.Chests.TryGetValue(progress.Id, out var chest))
        {
            var latest = now + GetSeconds(inventory.Static.Inventories.GetValueOrDefault(chest.ItemId)?.Time);
            if (progress.FinishTime > latest)
            {
                // The same chest keeps its progress under the same id; only the finish time is
                // brought forward to the latest allowed moment.
                inventory.State.ChestProgress = inventory.Factory.CreateChestProgress(progress.Id, latest);
            }
        }
    }

    /// <summary>
    /// The cast cuts off fractions, so 90.9 becomes 90 and 0.5 becomes 0. The formula is calculated
    /// without a target.
    /// </summary>
    private long GetSeconds(IFormula? duration) => (long)formula.Calculate(duration, formula.EmptyContext);

    /// <summary>Scripts and screens expect a record of every task and shop group in the design data.</summary>
    private void KeepUpWithDesign(long now, bool removesUnknown)
    {
        foreach (var groupId in KeepUp(shop.Static.GoodGroups, shop.State.Groups, removesUnknown))
        {
            shopLogic.OpenGroup(groupId, now);
        }

        foreach (var taskId in KeepUp(tasks.Static.Tasks, tasks.State.Tasks, removesUnknown))
        {
            tasks.CreateAchievementData(taskId);
        }
    }

    /// <summary>Returns the ids that are in the design data but have no record.</summary>
    private static List<int> KeepUp<TDesign, TRecord>(IReadOnlyDictionary<int, TDesign> designs, ILogicDictionary<int, TRecord> records, bool removesUnknown)
    {
        // The loop walks over a copy, because it removes entries from the records themselves.
        foreach (var (id, _) in records.ToArray())
        {
            if (removesUnknown && !designs.ContainsKey(id))
            {
                records.Remove(id);
            }
        }

        // The result is a finished list, not a lazy query, because callers add records while
        // looping over it. With designs 1, 2, 3 and records 2, 9 it returns 1 and 3; record 9 is
        // gone only if removesUnknown is set.
        return [.. designs.Keys.Where(id => !records.ContainsKey(id))];
    }

    /// <summary>Old versions stored the levels by ability id, not by ability type.</summary>
    private void UpdateAbilities(IUnitData unit)
    {
        foreach (var (abilityId, level) in unit.OldAbilities)
        {
            // Old ids with no ability in the design, or with an ability that has no parameters,
            // are skipped. If two old ids share a mode, the one read later wins.
            if (units.Static.Abilities.TryGetValue(abilityId, out var ability) && ability.Params is { } parameters)
            {
                unit.Abilities[parameters.Mode] = level;
            }
        }

        // Kinds not covered by the old data start at level 1. UnitProgressModule refuses to
        // upgrade a kind that has no entry, so a gap here would block it.
        foreach (var kind in (AbilityType[])[AbilityType.BaseAttack, AbilityType.UpgradeAttack, AbilityType.Ultimate, AbilityType.Passive])
        {
            if (!unit.Abilities.ContainsKey(kind))
            {
                unit.Abilities[kind] = 1;
            }
        }
    }
}
