/*
 * Session commands are run here against a host built from compact content and player state, and
 * the tests check both the ordered changes that Send returns and the state left behind. Create
 * wraps the two fragments in braces and converts them to JSON, so a test states just the keys it
 * needs. Several tests chain commands on one host: the clock, the log keys and the counters carry
 * over, and moving a command alters the results expected after it. Most expectations rest on the
 * shared Content, whose entries cover edge cases such as a missing end time, a group without slots
 * and two builds of one version.
 */
using Logic.Tests.Rules;

namespace Logic.Tests.Meta;

public class SessionTests
{
    /// <summary>
    /// Counter 10 is written by the level rewards, counter 11 by build 5 and the windows, so a
    /// value there shows which impact ran. Group 22 has a period but no slots, and builds 4 and 5
    /// share version 1.0.0. Changing an entry shifts the expected values in several tests.
    /// </summary>
    private const string Content = """
        scorers:{1:{id:1,label:stamina,domain:2},10:{id:10,domain:1},11:{id:11,domain:1}},
        player_levels:{
            1:{level:1,impact_init:ImpChangeData{parameter:10,operator:Set,value:#1}},
            2:{level:2,exp_min:100,impact_init:ImpChangeData{parameter:10,operator:Set,value:#2}},
            3:{level:3,exp_min:300,impact_init:ImpChangeData{parameter:10,operator:Set,value:#3}}},
        achievements:{5:{end_time:#3600},6:{end_time:#0.9},7:{}},
        goods:{1:{}},
        good_groups:{20:{id:20,period:86400,slots:[{elements:[{good_id:1,weight:#1}]}]},21:{id:21,slots:[{elements:[{good_id:1,weight:#1}]}]},22:{id:22,period:5}},
        builds:{3:{version:"0.9.0"},4:{version:"1.0.0"},5:{version:"1.0.0",impact:ImpChangeData{parameter:11,operator:Add,value:#1000}}},
        stages:{12:{}},
        ui_windows:{1:{orvan_id:window_lobby,impact:ImpChangeData{parameter:11,operator:Add,value:#1}},2:{orvan_id:window_lobby,impact:ImpChangeData{parameter:11,operator:Add,value:#100}}},
        settings:{android_client_version_current:"1.0.0"}
        """;

    /// <summary>The commands of the very first start, in their order.</summary>
    [Fact]
    public void FirstStartInitializesANewPlayer()
    {
        var host = Create(Content, "");

        Assert.Equal(["battleState.data.", "isRun.True", "assist.", "current_stage_id.-1", "isRun.False"], host.Send(commands => commands.ClearOldSession()));
        // This pins the 16-byte state hash sent with the latest command, so a change in how it is
        // computed fails here even if the list of changes stays the same.
        Assert.Equal("bd932b27cbe46e2def84fbdf319bfdbb", Convert.ToHexStringLower(host.Sent[^1].Data.StateHash!));

        host.Send(commands => commands.StartSession());
        var player = host.Rules.PlayerAccessor.State;
        Assert.Equal(("1700000000", "1700000000", 0), (player.RegisterTime, player.LastLoginTime, player.Level));
        // A finish time is the start time plus end_time: 1700000000 + 3600 = 1700003600. The limit
        // of 0.9 gives 0, the same as task 7, which has no limit.
        Assert.Equal([(5, 1700003600), (6, 0), (7, 0)], host.Rules.TaskAccessor.State.Tasks.Select(task => (task.Key, task.Value.FinishTime)));
        // Group 20 expires one period later, at 1700000000 + 86400. Group 21 has no period and
        // gets 0, and group 22 is left out of the state because it has no slots.
        Assert.Equal(
            [(20, 1, 1700086400), (21, 1, 0)],
            host.Rules.ShopAccessor.State.Groups.Select(group => (group.Key, group.Value.RefreshNumber, group.Value.FinishTime)));
        Assert.Equal("1", Assert.Single(host.Rules.LogAccessor.State.Log).Value.Params["type"].ToString());
        // A new player is placed on build 4, the first with the current version. Build 5 has the
        // same version, but its impact of 1000 on counter 11 is not paid, as the window check
        // below confirms.
        Assert.Equal(("1.0.0", 4), (host.Rules.SettingsAccessor.State.CurrentVersion, host.Rules.SettingsAccessor.State.Build));

        // The player goes from level 0 to 1 with no experience, so no exp change appears. Counter
        // 10 is first created with 0 and then set to 1 by the level's impact. The log key is 1
        // because the first start already used key 0.
        Assert.Equal(
            ["log.map.set.1.level:0,exp:0,template_id:97", "level.1", "global_scorers.map.set.10.0", "global_scorers.map.set.10.1"],
            host.Send(commands => commands.PlayerLevelUp()));
        // Both windows have this orvan_id, yet counter 11 ends at 1 and not 101: one matching
        // window is applied, the one with key 1.
        Assert.Equal("global_scorers.map.set.11.1", host.Send(commands => commands.ActivationWindow("window_lobby"))[^1]);

        host.Clock.Now++;
        // A repeated start changes the login time alone; registration, tasks and shop groups are
        // not set up again.
        Assert.Equal(["login_time.1700000001"], host.Send(commands => commands.StartSession()));
    }

    /// <summary>
    /// Experience of 350 passes the thresholds 100 and 300, so the player moves from level 1 to 3
    /// in one command. The reward of level 2 is still paid before that of level 3, which counter 10
    /// shows by going to 2 and then 3. Both ways of reaching 350 must give the same result.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachLevelPaysItsOwnReward(bool asCheat)
    {
        var host = Create(Content, $"level:1,exp:{(asCheat ? 0 : 350)},global_scorers:{{10:1}}");

        var changes = host.Send(commands =>
        {
            if (asCheat)
            {
                commands.AddPlayerExp(350);
            }
            else
            {
                commands.PlayerLevelUp();
            }
        });

        // Both log entries carry the old level and experience, since they are written before the
        // level changes. Experience is then cut to 300, the threshold of the last level. The cheat
        // also reports the added experience as exp.350, which is filtered out so that one list
        // fits both cases.
        Assert.Equal(
            ["log.map.set.0.level:1,exp:350,template_id:97", "log.map.set.1.level:1,exp:350,template_id:97", "level.3", "exp.300", "global_scorers.map.set.10.2", "global_scorers.map.set.10.3"],
            changes.Where(change => change != "exp.350"));
    }

    /// <summary>
    /// Reaching level 2 pays 200 experience, and 100 + 200 = 300 is exactly the threshold of level
    /// 3. Thresholds must therefore be checked again after a reward, and an equal value is enough.
    /// Level 4 needs 900, so the climb ends there, and experience is not cut because a higher level
    /// exists.
    /// </summary>
    [Fact]
    public void ARewardMayLeadToTheNextLevel()
    {
        var host = Create("player_levels:{1:{level:1},2:{level:2,exp_min:100,impact_init:ImpPlayerExp{value:#200}},3:{level:3,exp_min:300},4:{level:4,exp_min:900}}", "level:1,exp:100");

        host.Send(commands => commands.PlayerLevelUp());

        Assert.Equal((3, 300), (host.Rules.PlayerAccessor.State.Level, host.Rules.PlayerAccessor.State.Exp));
    }

    /// <summary>Removed content is dropped, new content is added, and old units keep their ability levels.</summary>
    [Fact]
    public void StateIsUpdatedToTheCurrentContent()
    {
        var host = Create(
            Content + ",abilities:{501:{params:{mode:Ultimate}},502:{params:{mode:Passive}}}",
            """
            level:1,current_version:"0.9.5",achievements:{5:{complete:true},99:{}},good_groups:{98:{},21:{refresh_number:3}},
            units:({unit_id:1,level:1,abilities:{501:4,777:9}},{unit_id:2,level:1,new_abilities:{BaseAttack:6},abilities:{501:4}})
            """);

        host.Send(commands => commands.UpdateBuilds());

        // Task 5 stays complete, 6 and 7 are added and 99 is gone. Sorting keeps the check
        // independent of the order in which entries are added.
        Assert.Equal([(5, true), (6, false), (7, false)], host.Rules.TaskAccessor.State.Tasks.Select(task => (task.Key, task.Value.Complete)).Order());
        // Group 21 keeps its refresh number of 3, while the new group 20 starts at 1.
        Assert.Equal(
            [(20, 1, 1700086400), (21, 3, 0)],
            host.Rules.ShopAccessor.State.Groups.Select(group => (group.Key, group.Value.RefreshNumber, group.Value.FinishTime)).Order());
        // Unit 1 has just the old abilities map: 501 has the mode Ultimate, so its level 4 moves
        // to that type, the unknown 777 is dropped and the other types start at 1. Unit 2 already
        // has new_abilities, so its old map is ignored.
        Assert.Equal(
            ["Ultimate:4 BaseAttack:1 UpgradeAttack:1 Passive:1", "BaseAttack:6"],
            host.Rules.UnitsAccessor.State.Units.Select(unit => string.Join(' ', unit.Abilities.Select(ability => $"{ability.Key}:{ability.Value}"))));
        // Builds 4 and 5 are both newer than 0.9.5, so this player ends on build 5 and receives
        // its 1000. The second call below must find nothing to do, or the impact would be paid
        // twice.
        Assert.Equal(("1.0.0", 5), (host.Rules.SettingsAccessor.State.CurrentVersion, host.Rules.SettingsAccessor.State.Build));
        Assert.Equal(1000, host.Rules.ScorersAccessor.State.Values[11]);
        Assert.Empty(host.Send(commands => commands.UpdateBuilds()));
    }

    [Fact]
    public void ARunLeftOpenIsClosedWithoutItsReward()
    {
        var host = Create(Content + ",stages:{12:{impact_finish:ImpChangeData{parameter:10,operator:Add,value:#1}}}", "current_stage_id:12,isRun:true,inventory:{4:1}");

        host.Send(commands => commands.ClearOldSession());

        var explorer = host.Rules.ExplorerAccessor.State;
        // The finish impact would have created counter 10, so an empty set of counters shows that
        // it did not run.
        Assert.Equal((-1, false, 0, 0), (explorer.StageId, explorer.IsRun, explorer.Inventory.Count, host.Rules.ScorersAccessor.State.Values.Count));
    }

    /// <summary>
    /// Writing a setting that already has the requested value yields no change, as the second music
    /// command shows. Selling 3 of 5 items leaves 2.
    /// </summary>
    [Fact]
    public void SettingsAreStoredOnce()
    {
        var host = Create("settings:{ticker:ImpChangeData{parameter:10,operator:Add,value:#1}},scorers:{10:{domain:1}},items:{4:{}}", "storage:{4:5}");

        Assert.Equal(["music_off.True"], host.Send(commands => commands.SetSettingsMusicOff(true)));
        Assert.Empty(host.Send(commands => commands.SetSettingsMusicOff(true)));
        Assert.Equal(["sound_off.True"], host.Send(commands => commands.SetSettingsSoundOff(true)));
        Assert.Equal(["locale.ru"], host.Send(commands => commands.SetLocale("ru")));
        Assert.Equal(["push_status.True"], host.Send(commands => commands.SetNotificationStatus(true)));
        Assert.Equal(["storage.map.set.4.2"], host.Send(commands => commands.SellItem(4, 3)));

        // Clearing the log limits the next check to lines written by the ticker command, which
        // must alter the state without logging its changes.
        host.Log.Lines.Clear();
        Assert.Equal("global_scorers.map.set.10.1", host.Send(commands => commands.ActivationTicker(5))[^1]);
        Assert.DoesNotContain(host.Log.Lines, line => line.StartsWith("changes", StringComparison.Ordinal));

        // An unknown window is not refused: the command goes through without changes and leaves a
        // log line.
        Assert.Empty(host.Send(commands => commands.ActivationWindow("")));
        Assert.Contains("no window for id = ", host.Log.Lines[^1]);
    }

    private static GameHost Create(string content, string state) => new(Script.ToJson($"{{{content}}}"), Script.ToJson($"{{{state}}}"));
}
