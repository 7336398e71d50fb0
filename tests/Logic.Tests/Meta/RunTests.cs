/*
 * Follows exploration runs from start to end: team selection, price and tries, refills, rewards,
 * and autowin, which completes a stage without playing it. Commands go through a host built from
 * shared content and state, and the tests read the live state or the ordered list of changes. A
 * start is checked in full before money or a try is spent, then opens the run and prepares the
 * units. While a run is open no other can start, so each path, including a failed autowin, has to
 * close what it opened.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Logic.Tests.Meta;

/// <summary>Units 1001 and 1002 of a roster of three may go through stage 12, at 30 coins a run.</summary>
public class RunTests
{
    /// <summary>
    /// Short script notation without the outer braces, which are added where it is used. Stage 12
    /// pays out the goal scorer 20 into scorer 11 on a victory, and 1 into scorer 11 per autowin.
    /// Stage 13 has no price, and stage 14's autowin takes money away.
    /// </summary>
    private const string Content = """
        scorers:{1:{id:1,label:stamina,domain:2},2:{id:2,domain:2,temporary:true},10:{id:10,domain:1},11:{id:11,domain:1},
            20:{id:20,label:goal,domain:2},21:{id:21,label:star_1_goal,domain:2},22:{id:22,label:star_2_goal,domain:2},23:{id:23,label:star_3_goal,domain:2},
            24:{id:24,label:plot_stage,domain:1}},
        money_types:{5:{scorer_id:10}},
        player_settings:{stage_daily_number:3,explore_buy_stamina:10,
            stage_refresh_cost:[{price:{money_type:5,value:#10}},{price:{money_type:5,value:#60}}],explore_stamina_cost:[{price:{money_type:5,value:#5}},{price:{money_type:5,value:#90}}]},
        stages:{12:{id:12,price:{money_type:5,value:#30},
            impact_finish:ImpChangeData{parameter:11,operator:Add,value:FormulaScorer{scorer:20}},impact_autowin:ImpChangeData{parameter:11,operator:Add,value:#1}},
            13:{id:13,no_exit:true},14:{id:14,price:{money_type:5,value:#30},impact_autowin:ImpChangeData{parameter:10,operator:Add,value:#-40}},
            15:{id:15,impact_autowin:UnitImpExecute{target:AllAllies,condition_type:AllTargetsActivateAll,impact_unit:UnitImpExp{value:#60}}}},
        rooms:{1201:{stage_id:12}},
        interactive_objects:{1:{room_id:1201,revert:true},2:{room_id:1201}},
        units:{1001:{hp_max:#100,rarities:[{stars:1,shards:10,stamina:10}]},1002:{hp_max:#70.5,rarities:[{stars:1,shards:10,stamina:4},{stars:2,stamina:2}]},1003:{hp_max:#60,rarities:[{stars:1,shards:10}]}},
        perks:{7:{unit_id:1001,rarity:[{stars:1,charges:2}]},8:{unit_id:1002,endless:true}},
        unit_levels:[{level:1},{level:2,exp_min:100}],
        items:{4:{},5:{}}
        """;

    /// <summary>
    /// Scorers 1 and 2 of stage 12 hold leftovers of an earlier run, and object 77 doesn't exist in
    /// the content, so a start has to clean up or tolerate them.
    /// </summary>
    private const string State = """
        level:5,current_stage_id:-1,global_scorers:{10:100},last_team:{1001:1,1002:2},
        stages:{12:{stage_id:12,unlock:true,daily_number:2,scorers:{1:99,2:5},interactive_objects:{1:{},2:{},77:{}}},13:{stage_id:13,unlock:true,daily_number:1},14:{stage_id:14,unlock:true,daily_number:3}},
        units:({unit_id:1001,stars:1,level:1,position:1,perks:{7:1}},{unit_id:1002,stars:2,level:1,position:2,perks:{8:1}},{unit_id:1003,stars:1,level:1,position:-1})
        """;

    /// <summary>
    /// In the interpolated string the outer doubled braces give one literal brace around the
    /// inserted text.
    /// </summary>
    private readonly GameHost _host = new(Script.ToJson($"{{{Content}}}"), Script.ToJson($"{{{State}}}"));

    /// <summary>
    /// These properties read the host again on each use, so they show the state after the latest
    /// command.
    /// </summary>
    private IExplorerState Explorer => _host.Rules.ExplorerAccessor.State;

    private IStageData Stage => Explorer.Stages[12];

    private long Coins => _host.Rules.ScorersAccessor.State.Values[10];

    [Fact]
    public void StartingARunChargesThePriceAndPreparesTheTeam()
    {
        var changes = _host.Send(commands => commands.StartExplorer(12));

        // The try and the price come first, then the run opens. Object 1 reverts and object 2
        // stays; temporary scorer 2 is removed. Hp is refilled for the whole roster, with 70.5 cut
        // to 70, but perk charges go to the two team members alone. Stamina becomes 10 + 4 + 2 =
        // 16 and replaces the old 99.
        Assert.Equal(
            [
                "stages.map.12.stageData.daily_number.1",
                "log.map.set.0.operator:2,money_type_id:5,value:-30,template_id:228",
                "global_scorers.map.set.10.70",
                "current_stage_id.12",
                "isRun.True",
                "stages.map.12.stageData.interactive_objects.map.remove.1",
                "stages.map.12.stageData.scorers.map.remove.2",
                "units.list.0.unitData.perk_charges.map.set.7.2",
                "units.list.1.unitData.perk_charges.map.set.8.-1",
                "units.list.0.unitData.hp_current.100",
                "units.list.1.unitData.hp_current.70",
                "units.list.2.unitData.hp_current.60",
                "stages.map.12.stageData.scorers.map.set.1.16",
                "log.map.set.1.type:1,stage_id:12,template_id:87",
            ],
            changes);
        // An object missing from the content is reported in the host's log and doesn't stop the
        // start.
        Assert.Contains("No object id = 77 in stageId = 12", string.Concat(_host.Log.Lines));
    }

    [Fact]
    public void TheReserveBringsItsPerksButNoStamina()
    {
        _host.Send(commands => commands.SetUnitExplorer(1002, -1));

        _host.Send(commands => commands.StartExplorer(12));

        // Unit 1002 still gets its endless perk's -1, but the stage's stamina is the 10 of unit
        // 1001 without its own 6.
        Assert.Equal((-1, 10), (_host.Rules.UnitsAccessor.State.Units[1].PerkCharges[8], Stage.Values[1]));
    }

    /// <summary>Regression: an open run was detected only after the money and a try had been spent.</summary>
    [Theory]
    [InlineData("isRun:true", "Attempt to start the explore stage 2 times")]
    [InlineData("last_team:{},units:({unit_id:1003,position:1})", "The number of selected units in exploration should be: 0 < count < 3")]
    [InlineData("stages:{12:{stage_id:12,daily_number:1}}", "Stage is locked. stage_id = 12")]
    [InlineData("stages:{12:{stage_id:12,unlock:true}}", "Ended up trying for today. stage_id = 12.")]
    [InlineData("global_scorers:{10:29}", "Not enough resources type = 5 to buy (29 <30)")]
    [InlineData("last_team:{1001:1,1004:3}", "Unit id 1004 missing")]
    public void RefusedRunChangesNothing(string state, string reason)
    {
        // The row's text repeats keys already in the state, and the test relies on the later value
        // winning. Each row breaks one condition: for instance, 29 coins are one short of the
        // price, and unit 1004 isn't in the roster.
        var host = new GameHost(Script.ToJson($"{{{Content}}}"), Script.ToJson($"{{{State},{state}}}"));

        Assert.Equal(reason, host.Refuse(commands => commands.StartExplorer(12)));
    }

    [Fact]
    public void AStageWithoutExitUsesNoTries()
    {
        for (var run = 0; run < 2; run++)
        {
            // The stage has one try, so a second run would be refused if the first had used it.
            // The run has to be ended before the next can open.
            _host.Send(commands => commands.MoveToExplorer(13));
            _host.Send(commands => commands.EndExplorer([], LogExplorerType.FinishLose));
        }

        // Moving to a stage takes the three owned units along, not just the two of the last team.
        Assert.Equal((1, 3), (Explorer.Stages[13].DailyNumber, _host.Rules.UnitsAccessor.ExplorerUnits.Length));
    }

    /// <summary>Unit 1003 joined during a run and has held position 2 since, without being in the last team.</summary>
    [Fact]
    public void NoTwoUnitsShareAPosition()
    {
        _host.Run(() => _host.Rules.UnitsAccessor.State.Units[2].ExplorerPosition = 2);

        _host.Send(commands => commands.StartExplorer(12));

        // A start sets positions from the last team, so unit 1003 loses position 2 to unit 1002
        // and goes to -1.
        Assert.Equal([1, 2, -1], _host.Rules.UnitsAccessor.State.Units.Select(unit => unit.ExplorerPosition));
    }

    [Fact]
    public void ThePlayerChoosesTheTeam()
    {
        // Slot 2 belonged to unit 1002, which loses both its position and its place in the last
        // team. Unit 1001 moves, so slot 1 is free for the next command.
        Assert.Equal(["units.list.1.unitData.position.-1", "last_team.map.remove.1002", "last_team.map.set.1001.2"], _host.Send(commands => commands.SetUnitExplorer(1001, 2)));
        Assert.Equal(["last_team.map.set.1003.1"], _host.Send(commands => commands.SetUnitExplorer(1003, 1)));
        // Unit id 0 empties the slot.
        Assert.Equal(["last_team.map.remove.1003"], _host.Send(commands => commands.SetUnitExplorer(0, 1)));
        // An unknown unit causes no exception: nothing is written, and the reason goes to the
        // host's log.
        Assert.Empty(_host.Send(commands => commands.SetUnitExplorer(1009, 2)));
        Assert.Contains("Unit id 1009 missing", _host.Log.Lines[^1]);
    }

    [Fact]
    public void RefillPricesRiseUntilTheDailyReset()
    {
        _host.Send(commands => commands.StartExplorer(13));
        _host.Send(commands => commands.RefreshStamina());
        // The first refill cost 5 and the second costs 90. Stamina refills are counted for the
        // explorer as a whole, refills of tries for each stage.
        Assert.Equal("Not enough resources type = 5 to buy (85 <90)", Poor(85, commands => commands.RefreshStamina()));
        _host.Send(commands => commands.RefreshDaily(12));
        Assert.Equal("Not enough resources type = 5 to buy (59 <60)", Poor(59, commands => commands.RefreshDaily(12)));
        // Stage 13 started with 16 stamina and got 10 more. Stage 12 is back at the daily number
        // of 3, and the refused refills raised neither counter.
        Assert.Equal((26, 1, 3, 1), (Explorer.Stages[13].Values[1], Explorer.RefreshNumber, Stage.DailyNumber, Stage.RefreshNumber));

        _host.Run(() => Stage.DailyNumber = 0);
        _host.Send(commands => commands.RefreshAllDaily());

        Assert.Equal((0, 3, 0), (Explorer.RefreshNumber, Stage.DailyNumber, Stage.RefreshNumber));
        // After the reset the first price applies again, so 5 is taken from the 59 coins that the
        // last refusal left.
        _host.Send(commands => commands.RefreshStamina());
        Assert.Equal(59 - 5, Coins);
    }

    [Fact]
    public void OnlyAVictoryIsRewarded()
    {
        _host.Send(commands => commands.StartExplorer(12));
        _host.Run(() =>
        {
            Explorer.Inventory[4] = 3;
            Stage.Values[20] = 7;
        });
        Assert.Equal("Invalid exploration end state", _host.Refuse(commands => commands.EndExplorer([], LogExplorerType.Start)));
        Assert.Equal("The number of selected items must not exceed 100", _host.Refuse(commands => commands.EndExplorer(new int[101], LogExplorerType.FinishImpact)));
        // Item 5 isn't in the run's inventory, which refuses the whole selection, item 4 included.
        Assert.Contains("5", _host.Refuse(commands => commands.EndExplorer([4, 5], LogExplorerType.FinishImpact)));

        _host.Send(commands => commands.EndExplorer([4], LogExplorerType.FinishImpact));

        // The chosen item moves over with its full count of 3, and the finish impact copies the
        // goal of 7 into scorer 11.
        Assert.Equal((3, 7L, -1, false), (_host.Rules.InventoryAccessor.State.Inventories[4], _host.Rules.ScorersAccessor.State.Values[11], Explorer.StageId, Explorer.IsRun));
        Assert.Equal("Attempt to complete the explore stage 2 times", _host.Refuse(commands => commands.EndExplorer([], LogExplorerType.FinishLose)));
    }

    [Theory]
    [InlineData(LogExplorerType.FinishImpact)]
    [InlineData(LogExplorerType.FinishLose)]
    public void TheEndOfARunDropsItsBattleAndTurnsShardsIntoUnits(LogExplorerType result)
    {
        // Unit 1003 enters with shards and no stars, so a star after the end shows that the
        // unlocking step ran for both results.
        var battle = new Rules.Battle.TestBattle(team: "{unit_id:1003,shards:10}", content: "unit_levels:[{level:1}]").Start();

        battle.Host.Send(commands => commands.EndExplorer([], result));

        Assert.Null(battle.Data);
        Assert.Equal(1, battle.Host.Rules.UnitsAccessor.State.Units[1].Stars);
    }

    [Fact]
    public void AutowinCompletesAWonStageWithoutPlaying()
    {
        // The wins are priced together: three cost 90 and leave 10, so a fourth can't be paid and
        // none takes place.
        Assert.Equal("Not enough resources type = 5 to buy (10 <30)", _host.Refuse(commands => commands.StageAutowin(12, 4)));

        _host.Send(commands => commands.StageAutowin(12, 3));

        // Two tries were left, yet three wins are accepted, and the number stops at 0.
        Assert.Equal((10, 3, 0, false), (Coins, _host.Rules.ScorersAccessor.State.Values[11], Stage.DailyNumber, Explorer.IsRun));
        Assert.Equal(3, _host.Rules.LogAccessor.State.Log.Count(entry => entry.Value.ToString()!.EndsWith("type:7,stage_id:12,template_id:87", StringComparison.Ordinal)));
        // A negative count does nothing and raises no error.
        Assert.Empty(_host.Send(commands => commands.StageAutowin(12, -5)));
    }

    /// <summary>Units 1001 and 1002 were the team of the last run. Position 0 means that the player didn't place unit 1003 since.</summary>
    [Theory]
    [InlineData(new int[0], 2, new[] { 60, 0, 60 })]
    [InlineData(new[] { 1002 }, 0, new[] { 60, 60, 0 })]
    [InlineData(new[] { 1001, 1002 }, 3, new[] { 60, 60, 60 })]
    public void AutowinGivesExperienceToTheChosenTeam(int[] fallen, int newPosition, int[] exp)
    {
        // Fallen units leave their positions but stay in the last team, so they still gain
        // experience. In the first row nobody fell, but unit 1003 took slot 2 from unit 1002,
        // which therefore gets 0.
        _host.Run(() => Array.ForEach(fallen, id => _host.Rules.UnitsAccessor.SetUnitReserve(id, isDeath: true)));
        if (newPosition > 0)
        {
            _host.Send(commands => commands.SetUnitExplorer(1003, newPosition));
        }

        _host.Send(commands => commands.StageAutowin(15, 1));

        // 60 is below the 100 needed for level 2, so the figure is one full share with no level
        // gained.
        Assert.Equal(exp, _host.Rules.UnitsAccessor.State.Units.Select(unit => unit.Exp));
    }

    /// <summary>A run left open would block all later ones. Here the reward spends the money needed for the second win.</summary>
    [Fact]
    public void AFailedWinClosesItsOwnRunOnly()
    {
        Assert.Throws<InvalidOperationException>(() => _host.Game.Commands.StageAutowin(14, 2));
        _host.Run(() => { }); // a failed command's writes are included in the next one
        // The run is closed again after the failure, but the number has dropped from 3 to 2: the
        // try stays spent.
        Assert.Equal((-1, false, 2), (Explorer.StageId, Explorer.IsRun, Explorer.Stages[14].DailyNumber));

        // This run was opened by the player, so the refused commands below must leave it open and
        // take no try from stage 12.
        _host.Send(commands => commands.StartExplorer(13));
        Assert.Equal("Attempt to start the explore stage 2 times", _host.Refuse(commands => commands.StageAutowin(12, 1)));
        Assert.Equal("Attempt to start the explore stage 2 times", _host.Refuse(commands => commands.MoveToExplorer(13)));
        Assert.Equal((13, true, 2), (Explorer.StageId, Explorer.IsRun, Stage.DailyNumber));
    }

    private string Poor(int coins, Action<ICommands> command)
    {
        // The balance stays at this amount after the refusal, so later costs are taken from it.
        _host.Run(() => _host.Rules.ScorersAccessor.State.Values[10] = coins);
        return _host.Refuse(command);
    }
}
