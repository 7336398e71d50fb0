using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Grants rewards.</summary>
[LogicElement(ElementType.Logic)]
public sealed class DropLogic(
    ScorersAccessor scorers, InventoryAccessor inventory, UnitsAccessor units, ScorersLogic scorersLogic, FormulaController formula, ImpactController impact)
{
    public static DropLogic CreateClient(
        ScorersAccessor scorers, InventoryAccessor inventory, UnitsAccessor units, ExplorerAccessor explorer, ScorersLogic scorersLogic, FormulaController formula, ImpactController impact) =>
        new(scorers, inventory, units, scorersLogic, formula, impact);

    /// <summary>A run's currency, such as stamina, can be granted only during a run.</summary>
    public bool CanDrop(IDropItem drop) =>
        drop.Item is not { Type: DropType.Money } item || scorersLogic.HasPlace(scorers.Static.Moneys[item.MoneyId].ScorerId);

    public void Drop(IDropItem drop)
    {
        var value = (int)formula.Calculate(drop.Value, formula.EmptyContext);
        var item = drop.Item!;
        switch (item.Type)
        {
            case DropType.Inventory:
                AddInventoryItem(item.InventoryId, value);
                break;
            case DropType.Money:
                AddMoneyItem(item.MoneyId, value);
                break;
            case DropType.Shard:
                AddShardItem(item.UnitId, value);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(drop), item.Type, "Unsupported reward type");
        }
    }

    /// <summary>Each chest gets its own record.</summary>
    public void AddInventoryItem(int itemId, int value)
    {
        var item = inventory.Static.Inventories[itemId];
        inventory.AddItem(itemId, value);
        if (item.ItemType == InventoryType.Chest)
        {
            for (var count = 0; count < value; count++)
            {
                AddChest(item, itemId);
            }
        }

        LogicLog.ChangeItemValue(itemId, value);
    }

    public void AddMoneyItem(int moneyId, int value)
    {
        var money = scorers.Static.Moneys[moneyId];
        var map = scorersLogic.GetScrorerMap(money.ScorerId, 0)
            ?? throw new InvalidOperationException($"Money {moneyId} can only be granted during a run");
        map[money.ScorerId] += value;

        // The lifetime total is stored in the same map as the currency, regardless of its own scorer's domain.
        if (money.AchievScorerId != 0)
        {
            map[money.AchievScorerId] = map.GetOrCreate(money.AchievScorerId) + value;
        }

        LogicLog.ChangeMoneyType(moneyId, OperationType.Add, value);
    }

    public void AddShardItem(int shardId, int value)
    {
        units.AddUnitShard(shardId, value);
        if (units.FindUnit(shardId) is { } unit)
        {
            TryUpdateNullRarity(unit);
        }
    }

    /// <summary>A unit is unlocked by its first star and joins the last team if there is a free slot.</summary>
    public void TryUpdateNullRarity(IUnitData temp)
    {
        if (temp.Stars != 0)
        {
            return;
        }

        units.UpgradeNullRatity(temp);
        if (temp.Stars <= 0)
        {
            return;
        }

        impact.ExecuteContextImpact(units.Units[temp.Id].ImpactInit, temp.Id, checkCondition: true);
        units.UpdateLastTeamSlots();
    }

    /// <summary>Converts shards granted by impacts into units.</summary>
    public void UpdateUnitsDrop()
    {
        // A unit's own impact may change the roster.
        foreach (var unit in units.KnownUnits.ToList())
        {
            TryUpdateNullRarity(unit);
        }
    }

    private void AddChest(IInventory item, int itemId)
    {
        var chest = inventory.Factory.CreateChestData(itemId);

        // Hacking takes whole seconds.
        chest.NeedHack = (int)formula.Calculate(item.Time, formula.EmptyContext) > 0;
        var chests = inventory.State.Chests;
        chests[chests.Count == 0 ? 0 : chests.Max(held => held.Key) + 1] = chest;
    }
}
