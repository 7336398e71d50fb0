/*
 * Moves a unit through its equipment stars. SetUnitEquipment takes one item from the inventory and
 * puts it in a slot; when IsFullEquipment accepts the unit, UpgradeUnitEquipment charges the
 * step's prices, empties the slots and raises EquipmentStars. That number links the two commands,
 * because it decides which pieces fit next.
 */
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for a unit's equipment. Once all slots are filled, the pieces can be exchanged for the next equipment star.</summary>
[LogicElement(ElementType.Module)]
public sealed class EquipmentModule(
    InventoryAccessor inventory, ScorersAccessor scorers, UnitsAccessor units, ImpactController impact, FormulaController formula)
{
    public static EquipmentModule CreateClient(
        InventoryAccessor inventory, ScorersAccessor scorers, UnitsAccessor units, ImpactController impact, FormulaController formula) =>
        new(inventory, scorers, units, impact, formula);

    [Command]
    public void SetUnitEquipment(int unitId, int slot)
    {
        var (data, unit) = units.GetUnit(unitId);
        // A slot has different pieces at different stars: at EquipmentStars 2, only a piece with
        // Stars 2 for this slot matches.
        var piece = unit.Equipment.Values.FirstOrDefault(piece => piece.Slot == slot && piece.Stars == data.EquipmentStars)
            ?? throw new InvalidOperationException($"Unit id ={unitId} no equipment id = {slot}");
        if (!inventory.HasItem(piece.ItemId))
        {
            throw new InvalidOperationException(
                $"Unable to insert equipment for a unit. no required item in inventory. unit id = {unitId} slot = {slot} item_id = {piece.ItemId}");
        }

        data.Equipment[slot] = piece.ItemId;
        inventory.SpendItem(piece.ItemId, 1);
        LogicLog.SetEquip(unitId, piece.ItemId, slot, data.EquipmentStars);
    }

    [Command]
    public void UpgradeUnitEquipment(int unitId)
    {
        var (data, unit) = units.GetUnit(unitId);
        if (!units.IsFullEquipment(unitId))
        {
            throw new InvalidOperationException($"The unit does not have all the equipment for pumping. id = {unitId}");
        }

        // The step of the first star has the key 0.
        if (unit.EquipmentRarities.TryGetValue(data.EquipmentStars - 1, out var step))
        {
            // Must come before the increment, since the step is found by the old count: 3 stars
            // use key 2. Without a step for that key, nothing is charged.
            scorers.SpendAll(step.Prices.Values, formula);
        }

        data.Equipment.Clear();
        data.EquipmentStars++;
        LogicLog.UpgradeEquipRarity(unitId, data.EquipmentStars);
        // Runs last, so the script sees the emptied slots and the new star count.
        impact.ExecuteContextImpact(unit.ImpactUpdrade, unitId, checkCondition: true);
    }
}
