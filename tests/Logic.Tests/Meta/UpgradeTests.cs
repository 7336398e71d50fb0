/*
 * Upgrades of units, abilities, perks and equipment are sent as commands, along with task
 * completion, and checked for their price, order of changes and refusals. One data table lists
 * paid upgrades with the changes specific to them, and the test adds the shared charges before and
 * the counter change after. A second table pairs commands with the reason for their refusal. The
 * player state is given directly and no session is started, so tasks and units are exactly those
 * written in the fixture.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Logic.Tests.Meta;

/// <summary>Each upgrade of unit 1 adds 1 to counter 12. Every upgrade has two prices, 10 and 20.</summary>
public class UpgradeTests
{
    /// <summary>
    /// Inserted wherever the content says PRICES. The sum is 30, and a balance of 29 covers the
    /// first price but not the second.
    /// </summary>
    private const string Price = "[{money_type:2,value:#10},{money_type:2,value:#20}]";

    private readonly GameHost _host = new(
        Script.ToJson("""
            {scorers:{10:{id:10,domain:1},12:{id:12,domain:1}},money_types:{2:{scorer_id:10}},items:{40:{},41:{}},
            units:{1:{rarities:[{stars:1,shards:10},{stars:2,shards:20}],impact_upgrade:ImpChangeData{parameter:12,operator:Add,value:#1},
                equipment:[{stars:1,slot:1,item_id:40},{stars:1,slot:2,item_id:40},{stars:2,slot:3,item_id:41}],equipment_rarity:[{stars:1,price:PRICES}]}},
            unit_levels:[{level:1},{level:2,exp_min:50,price:PRICES}],
            ability_levels:[{level:1,alter_attack_price:PRICES}],
            perks:{7:{unit_id:1,rarity:[{stars:1,price:PRICES},{stars:2}]}},
            achievements:{
                60:{scorer_id:10,scorer_limit:#100,impact:ImpChangeData{parameter:12,operator:Add,value:#1},items:[{item:Money{money_type_id:2},value:#7}]},
                61:{scorer_id:10,scorer_limit:#100.5},62:{}}}
            """.Replace("PRICES", Price)),
        Script.ToJson("""
            {level:3,global_scorers:{10:100,12:0},storage:{40:2},achievements:{60:{},61:{}},
            units:({unit_id:1,stars:1,level:1,exp:30,shards:20,equipment_level:1,perks:{7:1},new_abilities:{BaseAttack:1,UpgradeAttack:1,Passive:1}},{unit_id:2,shards:3})}
            """));

    private IUnitData Unit => _host.Rules.UnitsAccessor.State.Units[0];

    /// <summary>
    /// The log keys here are 2 because the two charges have already taken 0 and 1. The level
    /// upgrade writes no log entry of its own, and it succeeds with 30 experience although level 2
    /// lists exp_min 50.
    /// </summary>
    public static TheoryData<string, Action<ICommands>, string[]> Paid => new()
    {
        { "level", commands => commands.UnitUpgrateLevel(1), ["units.list.0.unitData.exp.0", "units.list.0.unitData.level.2"] },
        { "perk", commands => commands.PerkUpgrateRarity(1, 7), ["units.list.0.unitData.perks.map.set.7.2", "log.map.set.2.perk_id:7,stars:2,unit_id:1,template_id:102"] },
        {
            "ability", commands => commands.UnitUpgrateAbility(1, AbilityType.UpgradeAttack),
            ["units.list.0.unitData.new_abilities.map.set.UpgradeAttack.2", "log.map.set.2.ability_id:UpgradeAttack,level:2,unit_id:1,template_id:103"]
        },
        {
            "equipment", commands => commands.UpgradeUnitEquipment(1),
            ["units.list.0.unitData.equipment.map.clear", "units.list.0.unitData.equipment_level.2", "log.map.set.2.equipment_level:2,unit_id:1,template_id:101"]
        },
    };

    [Theory]
    [MemberData(nameof(Paid))]
    public void UpgradeIsChargedInFullOrNotAtAll(string what, Action<ICommands> command, string[] changes)
    {
        _host.Run(() =>
        {
            (Unit.Equipment[1], Unit.Equipment[2]) = (40, 40);
            // An ability can rise only while it is below the unit's level, so the unit needs level
            // 2 before the ability can go from 1 to 2.
            Unit.Level += what == "ability" ? 1 : 0;
            _host.Rules.ScorersAccessor.State.Values[10] = 29;
        });
        // With 29, the first price leaves 19 and the second fails. After the balance is set to 30,
        // the charges below start at log key 0, so the refused attempt left no log entries behind.
        Assert.Equal("Not enough resources type = 2 to buy (19 <20)", _host.Refuse(command));
        _host.Run(() => _host.Rules.ScorersAccessor.State.Values[10] = 30);

        Assert.Equal(
            [
                "log.map.set.0.operator:2,money_type_id:2,value:-10,template_id:228", "global_scorers.map.set.10.20",
                "log.map.set.1.operator:2,money_type_id:2,value:-20,template_id:228", "global_scorers.map.set.10.0",
                .. changes, "global_scorers.map.set.12.1",
            ],
            _host.Send(command));
    }

    /// <summary>
    /// Unit 2 has shards but no stars or level and counts as missing. Slot 3 belongs to two stars,
    /// beyond the unit's equipment level of 1. Task 61 needs 100.5 and the counter holds 100, while
    /// task 62 exists in the content but not in the player's state.
    /// </summary>
    public static TheoryData<Action<ICommands>, string> Refused => new()
    {
        { commands => commands.UnitUpgrateLevel(2), "Unit id 2 missing" },
        { commands => commands.UnitUpgrateAbility(1, AbilityType.Ultimate), "Ability missing. Unit id = 1 ability id =  Ultimate" },
        { commands => commands.UnitUpgrateAbility(1, AbilityType.BaseAttack), "Impossible to upgrade the ability. Unit id = 1 current level = 1" },
        { commands => commands.PerkUpgrateRarity(1, 7), "Perk 7 of unit 1 has no step for 3 stars" },
        { commands => commands.SetUnitEquipment(1, 3), "Unit id =1 no equipment id = 3" },
        { commands => commands.UpgradeUnitEquipment(1), "The unit does not have all the equipment for pumping. id = 1" },
        { commands => commands.CompleteTask(61), "error update task. value = 100 maxValue = 100.5" },
        { commands => commands.CompleteTask(62), "The player has no task 62" },
    };

    [Theory]
    [MemberData(nameof(Refused))]
    public void RefusedUpgradeChangesNothing(Action<ICommands> command, string reason)
    {
        // The perk's steps end at two stars, so starting from 3 there is none to pay for. The
        // other commands are unaffected.
        _host.Run(() => Unit.PerkStars[7] = 3);

        Assert.Equal(reason, _host.Refuse(command));
    }

    [Fact]
    public void AUnitStopsAtThePlayersLevel()
    {
        // The step to level 2 costs 30 and the step to 3 is free, which leaves 100 - 30 = 70.
        // Level 3 equals the player's level, so the third attempt is refused.
        _host.Send(commands => commands.UnitUpgrateLevel(1));
        _host.Send(commands => commands.UnitUpgrateLevel(1)); // this level has no price

        Assert.Equal("Unable to level up unit. Unit id = 1 unit level = 3 current player level = 3", _host.Refuse(commands => commands.UnitUpgrateLevel(1)));
        Assert.Equal(70, _host.Rules.ScorersAccessor.State.Values[10]);
    }

    [Fact]
    public void StarsAndEquipmentConsumeCollectedItems()
    {
        // The unit's rarities end at two stars, so one upgrade reaches the maximum.
        Assert.Equal("global_scorers.map.set.12.1", _host.Send(commands => commands.UnitUpgrateRarity(1))[^1]);
        Assert.Equal("Maximum rarity level reached. unit_id = 1", _host.Refuse(commands => commands.UnitUpgrateRarity(1)));

        Assert.Equal(
            ["units.list.0.unitData.equipment.map.set.2.40", "storage.map.set.40.1", "log.map.set.1.item_id:40,slot:2,unit_id:1,equipment_level:1,template_id:100"],
            _host.Send(commands => commands.SetUnitEquipment(1, 2)));
        // This uses the second and last item 40. The repeat below finds slot 1 filled and the
        // storage used up.
        _host.Send(commands => commands.SetUnitEquipment(1, 1));
        Assert.EndsWith("unit id = 1 slot = 1 item_id = 40", _host.Refuse(commands => commands.SetUnitEquipment(1, 1)));
    }

    [Fact]
    public void CompletedTaskGrantsItsReward()
    {
        // A counter equal to the limit is enough: 100 meets 100. The reward comes before the task
        // is marked complete, with the impact first and then the item, 100 + 7 = 107. Unlike a
        // charge, a grant is logged after the counter changes.
        Assert.Equal(
            [
                "global_scorers.map.set.12.1", "global_scorers.map.set.10.107", "log.map.set.0.operator:2,money_type_id:2,value:7,template_id:228",
                "achievements.map.60.taskData.complete.True", "log.map.set.1.achievement_id:60,template_id:273",
            ],
            _host.Send(commands => commands.CompleteTask(60)));
        // Both commands are accepted but leave the state as it was.
        Assert.Empty(_host.Send(commands => commands.UpdateTime(60)));
        Assert.Empty(_host.Send(commands => commands.CompleteAdReward("video")));
    }
}
