/*
 * Finds a preview's gains by reading the whole sandbox twice: RefreshStage stores the amounts
 * before the impact, and UpdateEmulateDrop compares those after it. The second reading must happen
 * before the sandbox is rolled back. Only net rises show: an item that gains 5 and loses 2 in
 * between counts as 3.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;

namespace Client.Models;

/// <summary>Records the gains of a preview by comparing the sandbox with the baseline.</summary>
public sealed class EmulateDropCalculator(IEmulateStateData data) : BaseDropCalculator
{
    public override void RefreshStage() => SetBaseline(ReadPossessions());

    public void UpdateEmulateDrop()
    {
        foreach (var (id, type, count) in ReadPossessions())
        {
            switch (type)
            {
                case DropType.Money:
                    UpdateScorer(id, count);
                    break;
                case DropType.Inventory:
                    UpdateItem(id, count);
                    break;
                default:
                    UpdateShard(id, count);
                    break;
            }
        }
    }

    private IEnumerable<DropEntry> ReadPossessions()
    {
        foreach (var money in data.ScorersState.StaticStatic.Moneys.Values)
        {
            // A money without a balance is still returned, as 0, because UpdateScorer skips moneys
            // that are missing from the baseline.
            data.ScorersState.Values.TryGetValue(money.ScorerId, out var balance);
            yield return new DropEntry(money.ScorerId, DropType.Money, (int)balance);
        }

        foreach (var itemId in data.InventoryState.Inventories.Keys)
        {
            yield return new DropEntry(itemId, DropType.Inventory, data.InventoryState.Inventories[itemId]);
        }

        foreach (var unit in data.UnitsState.Units)
        {
            yield return new DropEntry(unit.Id, DropType.Shard, unit.Shards);
        }
    }
}
