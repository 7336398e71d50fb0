/*
 * Checks how rewards become player state: stored items, chest records, unit shards and the gacha
 * price that applies. GameHost takes game content as JSON; a test changes state inside Run, which
 * returns the changes written, and then compares those strings or reads the state back. Unlocking
 * a unit takes two steps: shards are added to a record, and UpdateUnitsDrop later spends them on a
 * star.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Logic.Tests.Meta;

public class DropTests
{
    private readonly GameHost _host = new("""
        {
          "items": {
            "1": {"id": 1}, "2": {"id": 2, "type": 1, "duration": {"template_id": 70, "value": 3600}}, "3": {"id": 3, "type": 1, "duration": {"template_id": 70, "value": 0.5}}
          },
          "units": {
            "5": {"id": 5, "rarities": {"1": {"stars": 2, "shards": 30}, "2": {"stars": 1, "shards": 10}}, "impact_init": {"template_id": 50, "unit_id": 6, "shards": {"template_id": 70, "value": 4}}},
            "6": {"id": 6, "rarities": {"1": {"stars": 1, "shards": 10}}}
          },
          "perks": {"8": {"unit_id": 5}, "9": {"unit_id": 6}}
        }
        """);

    [Fact]
    public void EachChestGetsItsOwnRecord()
    {
        var inventory = _host.Rules.InventoryAccessor;
        // Keys 0 and 4 leave a gap, so the 5 expected below shows that a new chest goes one past
        // the highest key.
        _host.Run(() =>
        {
            inventory.State.Chests[0] = inventory.Factory.CreateChestData(3);
            inventory.State.Chests[4] = inventory.Factory.CreateChestData(3);
        });

        var changes = _host.Run(() => _host.Logics.DropLogic.AddInventoryItem(2, 2));
        Assert.Equal("root.storage.map.set.2.2", changes[0]);
        Assert.StartsWith("root.chests.map.set.5.", changes[1]);
        Assert.EndsWith("item_id:2,value:2,template_id:99", changes[^1]);

        _host.Run(() => _host.Logics.DropLogic.AddInventoryItem(3, 1));
        Assert.Equal([(5, true), (6, true), (7, false)], inventory.State.Chests.Skip(2).Select(chest => (chest.Key, chest.Value.NeedHack)));

        // Removing a chest record also takes one off the item's stored count, here from 2 to 1.
        _host.Run(() => inventory.RemoveChest(6));
        Assert.Equal((1, false), (inventory.State.Inventories[2], inventory.State.Chests.ContainsKey(6)));
    }

    [Fact]
    public void OnlySpendItemKeepsAnEmptyEntry()
    {
        var inventory = _host.Rules.InventoryAccessor;

        _host.Run(() => inventory.AddItem(1, 3));
        // Spending the last of an item leaves a zero entry, so a key in Inventories doesn't prove
        // that the player has the item.
        _host.Run(() => inventory.SpendItem(1, 3));
        Assert.Equal((0, false), (inventory.State.Inventories[1], inventory.HasItem(1)));

        // A negative amount is written first, 0 - 2 = -2, and then the entry is removed.
        Assert.Equal(["root.storage.map.set.1.-2", "root.storage.map.remove.1"], _host.Run(() => inventory.AddItem(1, -2)));
        Assert.Equal(0, inventory.State.Inventories.Count);
    }

    /// <summary>The unit's unlock impact adds another unit while the roster is being enumerated.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EnoughShardsUnlockAUnit(bool inSandbox)
    {
        var (rules, logic, drops) = inSandbox
            ? (_host.SandboxRules, _host.Sandbox.Logic, _host.SandboxLogics.DropLogic)
            : (_host.Rules, _host.Game.Logic, _host.Logics.DropLogic);
        var units = rules.UnitsAccessor;

        logic.BatchAction(() => units.AddUnitShard(5, 12));
        // 12 shards cover the price of 10, yet the unit stays locked until UpdateUnitsDrop runs.
        // TryGetUnit returns false but still hands out the record.
        Assert.False(units.TryGetUnit(5, assist: false, out var shards));
        Assert.Equal(12, shards!.Shards);
        logic.BatchAction(drops.UpdateUnitsDrop);

        // The first star costs 10 of the 12 shards and leaves 2, although the content lists the
        // two-star rarity first.
        var unit = units.GetUnit(5).Data;
        Assert.Equal((1, 1, 2, 1), (unit.Stars, unit.Level, unit.Shards, unit.EquipmentStars));
        Assert.Equal((4, 1), (unit.Abilities.Count, unit.PerkStars[8]));
        Assert.Equal(1, units.State.LastTeam[5]);
        // Unit 6 got 4 shards from the unlock, fewer than its price of 10, so its record has no
        // stars.
        Assert.Equal((0, 4), units.State.Units.Where(other => other.Id == 6).Select(other => (other.Stars, other.Shards)).Single());

        // 4 - 10 falls below zero, which removes the record instead of storing a negative count.
        logic.BatchAction(() => drops.AddShardItem(6, -10));
        Assert.Equal([5], units.State.Units.Select(other => other.Id));
    }

    [Fact]
    public void ShardsBringTheirUnitWhateverGivesThem()
    {
        // Ten shards are exactly the price of the first star, so the unit appears if the command
        // also runs the unlocking step.
        const string Shards = "ImpUnitShard{unit_id:5,shards:#10}";
        (string Source, Action<ICommands> Take)[] sources =
        [
            ($"items:{{1:{{type:Chest,impact_unit:{Shards}}}}}", commands => commands.OpenChest(0)),
            ($"stages:{{12:{{id:12,impact_autowin:{Shards}}}}}", commands => commands.StageAutowin(12, 1)),
            ($"achievements:{{1:{{scorer_id:10,impact:{Shards}}}}}", commands => commands.CompleteTask(1)),
            ($"goods:{{1:{{impact:{Shards}}}}}", commands => commands.BuyNoGroup(1)),
        ];

        foreach (var (source, take) in sources)
        {
            var host = new GameHost(
                Script.ToJson($"{{units:{{5:{{id:5,rarities:[{{stars:1,shards:10}}]}}}},scorers:{{10:{{id:10,domain:1}}}},{source}}}"),
                Script.ToJson("{current_stage_id:-1,storage:{1:1},chests:{0:{item_id:1}},achievements:{1:{}}}"));
            host.Send(take);
            Assert.Equal(1, host.Rules.UnitsAccessor.GetUnit(5).Data.Stars);
        }
    }

    [Fact]
    public void RewardWithoutATypeIsRejected()
    {
        var drop = new GameHost("""{"goods": {"1": {"items": {"1": {"item": {}}}}}}""").Game.Static.ShopStatic.Goods[1].Items[1];

        Assert.Throws<ArgumentOutOfRangeException>(() => _host.Logics.DropLogic.Drop(drop));
    }

    [Fact]
    public void AGachaTakesTheFirstPriceThatApplies()
    {
        var host = new GameHost("""
            {"gacha": {"1": {"prices10": {
              "3": {}, "1": {}, "0": {"availability": {"template_id": 192}}
            }}}}
            """);
        // Price 0 has a condition that isn't met and price 3 is listed first, so getting price 1
        // shows that prices are tried by ascending key.
        var (_, price, draws) = host.Rules.InventoryAccessor.GetGacha(1, GachaCountType.Ten, host.Rules.ConditionController);

        Assert.Equal(10, draws);
        Assert.Same(host.Game.Static.InventoryStatic.GachaItems[1].Prices10[1], price);
        // With no prices for a single draw, Price is null and nothing is thrown, so callers have
        // to check it.
        Assert.Null(host.Rules.InventoryAccessor.GetGacha(1, GachaCountType.One, host.Rules.ConditionController).Price);
    }
}
