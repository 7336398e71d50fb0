/*
 * Takes an owned chest from locked to opened in up to three commands. StartHackChest records a
 * finish time, FinishHackChest unlocks the chest, and OpenChest runs its reward script and removes
 * it. The commands share the NeedHack flag of each chest and the single ChestProgress record. A
 * chest whose flag is already false skips the first two commands and can be opened directly.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for timed chests, which open one at a time. A chest's id here is its number among the owned chests.</summary>
[LogicElement(ElementType.Module)]
public sealed class ChestModule(InventoryAccessor inventory, DropLogic drops, FormulaController formula, ImpactController impact, LogicData data)
{
    public static ChestModule CreateClient(
        InventoryAccessor inventory, DropLogic drops, FormulaController formula, ImpactController impact, LogicData data) =>
        new(inventory, drops, formula, impact, data);

    [Command]
    public void StartHackChest(int id)
    {
        var chest = inventory.State.Chests[id];
        var item = inventory.Static.Inventories[chest.ItemId];
        // The cast drops the fraction, so a result of 0.9 becomes 0 and is refused below;
        // DropLogic grants such a chest with NeedHack already false.
        var duration = (long)formula.Calculate(item.Time, formula.EmptyContext);
        if (duration <= 0 || !chest.NeedHack)
        {
            throw new InvalidOperationException($"no finish hack chest id = {id} time = {duration} needhack = {chest.NeedHack}");
        }

        if (inventory.State.ChestProgress is { } progress)
        {
            throw new InvalidOperationException(
                $"no start hack chest id = _inventory.State.ChestProgress no null. id = {progress.Id} finishTime = {progress.FinishTime}");
        }

        // Runs before the progress is stored, so if the script throws, no hack is recorded as
        // started.
        impact.ExecuteImpact(item.ImpactActivate, impact.Empty, checkCondition: true);
        inventory.State.ChestProgress = inventory.Factory.CreateChestProgress(id, data.Environment.Now + duration);
        LogicLog.SetChest(chest.ItemId, LogChestType.StartHack);
    }

    /// <summary>The client decides when the time is up.</summary>
    [Command]
    public void FinishHackChest()
    {
        var progress = inventory.State.ChestProgress
            ?? throw new InvalidOperationException("no finish hack chest _inventory.State.ChestProgress == null");
        if (!inventory.State.Chests.TryGetValue(progress.Id, out var chest))
        {
            // A damaged save can have lost the chest.
            inventory.State.ChestProgress = null;
            return;
        }

        if (!chest.NeedHack)
        {
            throw new InvalidOperationException($"no finish hack chest progress = {progress.Id} need hack = {chest.NeedHack}");
        }

        // Both changes are needed: a leftover progress would block the next start, and a flag left
        // true would make OpenChest refuse.
        inventory.State.ChestProgress = null;
        chest.NeedHack = false;
    }

    [Command]
    public void OpenChest(int id)
    {
        var chest = inventory.State.Chests[id];
        if (chest.NeedHack)
        {
            throw new InvalidOperationException($"no open hack chest id = {id} need hack = {chest.NeedHack}");
        }

        impact.ExecuteImpact(inventory.Static.Inventories[chest.ItemId].Impact, impact.Empty, checkCondition: true);
        // The script may have granted shards, so units still at zero stars are checked for
        // unlocking here.
        drops.UpdateUnitsDrop();
        LogicLog.SetChest(chest.ItemId, LogChestType.Open);
        inventory.RemoveChest(id);
    }
}
