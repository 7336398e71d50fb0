/*
 * Checks the change strings, hash, saved JSON, observable views and sandbox of a state that
 * LiveState wires up. The Writes table pins the exact text that each kind of write leaves in the
 * journal, and the facts after it cover loading, notification, design data queries and the border
 * between real and sandbox records. The last test plays random writes through RandomPlay and
 * compares descriptions of the real state, the sandbox and a reloaded copy. Views and sandbox
 * follow the real state only after LiveState.Change has applied a command, so assertions placed
 * inside a command see the earlier values.
 */
using Base;
using RiziVuder.Client.Internal.State;
using RiziVuder.Data;
using RiziVuder.Logic.State;

namespace Logic.Tests.State;

public class StateTests
{
    private const string Battle = "root.battleState.battleStateData.";

    /// <summary>
    /// Shared by several members and also assigned again as an equal value, so no test may modify
    /// it.
    /// </summary>
    private static readonly BattleParamData Fifty = new() { Base = 50, Value = 50 };

    /// <summary>
    /// Makes records for the real side of any LiveState, because a new record belongs to no state
    /// until it is stored. The sandbox needs the state's own SandboxFactory.
    /// </summary>
    private static readonly Internal_IStateFactory Factory = new();

    /// <summary>Each write and the change strings that the server also produces; all writes but the last are setup.</summary>
    public static TheoryData<Action<IStateAreas>[], string[]> Writes => new()
    {
        { [state => state.PlayerState.Level = 5, state => state.PlayerState.Level = 5], [] },
        { [state => state.PlayerState.RegisterTime = ""], ["root.reg_time."] },
        { [state => state.SettingsState.MusicOff = true], ["root.music_off.True"] },
        { [state => state.SettingsState.Server = ServerType.Prod], ["root.server_type.Prod"] },
        { [state => state.ExplorerState.IsRun = true], ["root.isRun.True"] },
        { [state => state.CutSceneState.CompletedCutScene[3] = true], ["root.completedCutScene.map.set.3.True"] },
        { [state => state.ScorersState.ImpactValues[5] = 1], [] },
        { [state => state.ScorersState.Values.Remove(9)], ["root.global_scorers.map.remove.9"] },
        {
            [state => state.TaskState.Tasks[7] = Factory.CreateAchievement(), state =>
            {
                // Task 7 is stored by the setup command, so these writes are reported as single
                // fields under its key and its creation is not in the expected strings.
                state.TaskState.Tasks[7].Complete = true;
                state.TaskState.Tasks[7].FinishTime = 1700000000;
                // Storing a record writes its fields one after another without separators. Here 0,
                // the finish time 1700000000 and True give 01700000000True, which already includes
                // the two writes made just before.
                state.TaskState.Tasks[8] = state.TaskState.Tasks[7];
            }],
            ["root.achievements.map.7.taskData.complete.True", "root.achievements.map.7.taskData.refresh_time.1700000000", "root.achievements.map.set.8.01700000000True"]
        },
        {
            [state =>
            {
                // The unit is not attached yet, so the next two writes leave no strings of their
                // own. They show up inside the insert string as 100 and (1:2).
                var unit = Factory.CreateUnit(7, 0, 0, 0, 1, 0, false);
                unit.CurrentHp = 100;
                unit.OldAbilities[1] = 2;
                state.UnitsState.Units.Add(unit);
                // Now the unit sits at index 0, so a write through the local variable is reported
                // with the list path. The insert string lacks this ability, which shows that its
                // text is fixed at the moment of adding.
                unit.Abilities[AbilityType.Ultimate] = 3;
                state.UnitsState.Units.Clear();
            }],
            ["root.units.list.insert.0:70001(1:2)00False100False0", "root.units.list.0.unitData.new_abilities.map.set.Ultimate.3", "root.units.listclear"]
        },
        {
            [state => state.UnitsState.Assist = Factory.CreateUnit(4), state =>
            {
                // Storing the same record again is still reported in full, unlike a plain field
                // that is set to its present value.
                state.UnitsState.Assist = state.UnitsState.Assist;
                // The expected path starts with root.root and not root.assist. It has to match
                // exactly, since these strings are compared as text.
                state.UnitsState.Assist!.Level = 2;
                // A cleared record is reported as its path with nothing after the last dot.
                state.UnitsState.Assist = null;
            }],
            ["root.assist.4000000False0False0", "root.root.unitData.level.2", "root.assist."]
        },
        {
            [state =>
            {
                state.ExplorerState.Stages[12] = Factory.CreateStage(12);
                // A data value without a record path of its own is written whole, as name:value
                // pairs joined by bars, including the fields that were left at False.
                state.ExplorerState.Stages[12].ObjectAvailibility[5] = new() { Availibility = AvailibilityType.VisibleAndEnable, MinimapVisability = true };
                // Floats are written with seven significant digits: 100f / 3 gives 33.33333. The
                // room that was not set leaves an empty text after its colon.
                state.ExplorerState.Position = new() { Position = 100f / 3 };
            }],
            [
                "root.stages.map.set.12.12False00",
                "root.stages.map.12.stageData.interactive_objects.map.set.5.availibility:VisibleAndEnable|backlight:False|minimap_visability:True|impassable:False|danger:False",
                "root.position.position:33.33333|room:",
            ]
        },
        {
            [state => state.InventoryState.Chests[0] = Factory.CreateChestData(31), state =>
            {
                state.InventoryState.Chests[0].NeedHack = true;
                // The two arguments are joined without a separator, so 0 and 1700000000 read as
                // 01700000000.
                state.InventoryState.ChestProgress = Factory.CreateChestProgress(0, 1700000000);
            }],
            ["root.chests.map.0.chestData.need_hack.True", "root.chest_progress.01700000000"]
        },
        {
            [state =>
            {
                state.ShopState.Groups[5] = Factory.CreateGroup();
                // The group slot is written as its slots in a row: 12False0 followed by 34False0.
                state.ShopState.Groups[5].CurrentSlots = Factory.CreateGroupSlot([Factory.CreateSlot(12), Factory.CreateSlot(34)]);
                // The path of a slot edit carries no index. A write to the second slot ends in
                // value.goodSlotItem.buy, and nothing in the string tells which slot it was.
                state.ShopState.Groups[5].CurrentSlots!.Value[1].IsBuy = true;
            }],
            [
                "root.good_groups.map.set.5.00",
                "root.good_groups.map.5.goodGroupItem.slots.12False034False0",
                "root.good_groups.map.5.goodGroupItem.goodGroupSlotItem.value.goodSlotItem.buy.True",
            ]
        },
        {
            [state => state.BattleState.Data = Factory.CreateBattleData("F", "D"), state =>
            {
                var wave = Factory.CreateWave();
                // Filled before the wave is attached, so the mob appears only inside the wave's
                // own string: key 0, then 101 and 1 joined, as (0:1011).
                wave.MobData[0] = Factory.CreateMobWaveData(101, 1);
                state.BattleState.Data!.StackMobs[1] = wave;
                // Reported under the key is_victory with the name of the enum value, not its
                // number.
                state.BattleState.Data.Status = BattleStatus.Running;
                // Clearing the data is a write to the battle area itself, so its path is
                // root.battleState.data and lacks the prefix that the inner writes share.
                state.BattleState.Data = null;
            }],
            [Battle + "stack_mobs.map.set.1.(0:1011)", Battle + "is_victory.Running", "root.battleState.data."]
        },
        {
            [state => state.BattleState.Data = Factory.CreateBattleData("F", "D"), state =>
            {
                var mob = Factory.CreateBattleMember(101, 2, Fifty, new() { Base = 10, Value = 10 }, new() { Base = 5, Value = 5 }, BattleMemberType.Mob);
                // Set before attaching, so the string for the mob begins with 101, 2 and 50 joined
                // as 101250.
                mob.CurrentHp = 50;
                // Filled before the mob is attached: the server also prefixes the ability's data id twice.
                mob.Abilities[5] = Factory.CreateAbilityData(false);
                state.BattleState.Data!.Enemies[3] = mob;
                // The value is already 50, yet the write must be reported, so a hit that changes
                // nothing still reaches the views.
                mob.CurrentHp = 50;
                // Equal to the maximum that the mob was created with, so this write leaves no
                // string, in contrast to the one above.
                mob.HpMax = Fifty;
                mob.TurnInfluence.Add(InfluenceTargetType.Attack);
                mob.Buffs[40] = Factory.CreateBuff(7, false);
                mob.Buffs[40].NeededRemove = true;
                mob.Abilities[5].CountTurn = 1;
            }],
            [
                Battle + "current_mobs.map.set.3.101250LiveFalse(5:00False)base:50|equip:0|value:50base:10|equip:0|value:10base:5|equip:0|value:5MobFalseFalse",
                Battle + "current_mobs.map.3.memberBattleData.current_hp.50",
                Battle + "current_mobs.map.3.memberBattleData.turn_influence.list.insert.0:Attack",
                Battle + "current_mobs.map.3.memberBattleData.buffs.map.set.40.0False7",
                Battle + "current_mobs.map.3.memberBattleData.buffs.map.40.buffBattleData.needed_remove.True",
                Battle + "current_mobs.map.3.memberBattleData.abilities.map.5." + Battle + "current_mobs.map.3.memberBattleData.abilities.map.5.abilityBattleData.countTurn.1",
            ]
        },
    };

    /// <summary>
    /// The rows hold delegates, which the test runner cannot serialise, so they are enumerated when
    /// the test runs and not during discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Writes), DisableDiscoveryEnumeration = true)]
    public void EachWriteProducesItsChangeString(Action<IStateAreas>[] commands, string[] expected)
    {
        var state = new LiveState();
        // ToList runs all commands in order. Each Change empties the journal, so the last array
        // holds the strings of the last command alone.
        var changes = commands.Select(state.Change).ToList();

        Assert.Equal(expected, changes[^1]);
    }

    [Fact]
    public void TheHashCoversTheChangesOfACommand()
    {
        // Starts at level 4, so setting level 5 is a real change and gets a string.
        var state = new LiveState("""{"level":4}""");

        var changes = state.Change(state =>
        {
            state.ScorersState.Values[5] = 120;
            state.PlayerState.Level = 5;
        });

        // The strings keep the order of the writes, not the order of the areas or of the fields in
        // the saved document.
        Assert.Equal(["root.global_scorers.map.set.5.120", "root.level.5"], changes);
        // A fixed value of 16 bytes in lower-case hex, so a change in how the hash is built fails
        // here even when the strings still match.
        Assert.Equal("16d10b60fd3e098c161951ad3f75287d", state.LastHash);
    }

    [Fact]
    public void ANewPlayerIsSavedWithEveryField()
    {
        // The comparison covers the order of fields as well as their values. Three time keys
        // appear twice, first as null for the player's strings and then as 0 for the settings'
        // numbers, and the space inside the first key is part of that key.
        const string document = """{" battleState":{"data":null},"completedCutScene":{},"current_stage_id":0,"current_room_id":0,"stages":{},"inventory":{},"""
            + """ "position":null,"last_interactive_id":0,"player_buffs":{},"isRun":false,"refresh_number":0,"storage":{},"gacha":{},"chests":{},"chest_progress":null,"""
            + """ "log":{},"block":false,"level":0,"exp":0,"reg_time":null,"login_time":null,"sync_time":null,"global_scorers":{},"battle_scorers":{},"impact_scorers":{},"""
            + """ "music_off":false,"sound_off":false,"reg_time":0,"login_time":0,"sync_time":0,"locale":null,"server_type":"None","current_version":null,"build_id":0,"""
            + """ "random_state":0,"push_status":false,"good_groups":{},"offers":{},"achievements":{},"units":[],"assist":null,"last_team":{}}""";

        // The pieces above are joined with a space after the comma, which the writer does not
        // emit. Only a comma, space and quote in a row are replaced, so the space inside the first
        // key survives.
        Assert.Equal(document.Replace(", \"", ",\""), new LiveState().Save());
    }

    [Fact]
    public void FieldsThatShareAKeyGetTheirOwnValues()
    {
        const string document = """{"reg_time":"17","login_time":"18","sync_time":null,"reg_time":27,"login_time":28,"sync_time":29,"""
            + """ " battleState":{"data":{"current_units":{"1001":{"familiar_summoned":true,"familiar_summoned":false}}}}}""";

        var state = new LiveState(document).Rules;

        Assert.Equal(("17", "18", null), (state.PlayerState.RegisterTime, state.PlayerState.LastLoginTime, state.PlayerState.SyncTime));
        Assert.Equal((27, 28, 29), (state.SettingsState.RegTime, state.SettingsState.LoginTime, state.SettingsState.SyncTime));
        // Both values are booleans, so their type cannot tell the fields apart and the order
        // decides: the first goes to TurnFamiliarSummoned and the second to FamiliarSummoned.
        var ally = state.BattleState.Data!.Allies[1001];
        Assert.Equal((true, false), (ally.TurnFamiliarSummoned, ally.FamiliarSummoned));

        // A tool that rewrites JSON keeps one value of each key.
        var rewritten = new LiveState("""{"reg_time":27,"login_time":"18"}""").Rules;
        // With one value left, its JSON type chooses the field. The number 27 reaches the settings
        // and leaves the player's string null, while the string "18" below does the opposite and
        // leaves the settings' number at 0.
        Assert.Equal((null, 27), (rewritten.PlayerState.RegisterTime, rewritten.SettingsState.RegTime));
        Assert.Equal(("18", 0), (rewritten.PlayerState.LastLoginTime, rewritten.SettingsState.LoginTime));
    }

    [Fact]
    public void ViewsUpdateAfterTheCommandIncludingHitsWithoutDamage()
    {
        var state = new LiveState();
        state.Change(state =>
        {
            state.BattleState.Data = Factory.CreateBattleData(null, null);
            state.BattleState.Data.Allies[1001] = Factory.CreateBattleMember(1001, 1, Fifty, Fifty, Fifty, BattleMemberType.Unit);
        });
        var shown = new List<float>();
        // Subscribing reports the current value at once, which is the 0 at the start of both
        // expected lists.
        state.Root.BattleState.Data.Value!.Allies[1001].CurrentHp.Subscribe(shown.Add);

        state.Change(rules =>
        {
            var ally = rules.BattleState.Data!.Allies[1001];
            ally.CurrentHp = 7;
            ally.CurrentHp = 7;
            // Runs inside the command, before the journal is applied, so the two writes must not
            // have reached the observer yet.
            Assert.Equal([0], shown);
        });

        // Both writes are delivered after the command, including the second 7 that repeats the
        // first.
        Assert.Equal([0, 7, 7], shown);
    }

    [Fact]
    public void ARecordThatIsStoredAgainKeepsItsObservers()
    {
        var state = new LiveState();
        state.Change(state => state.TaskState.Tasks[8001] = Factory.CreateAchievement());
        var shown = new List<bool>();
        state.Root.TaskState.Tasks[8001].Complete.Subscribe(shown.Add);

        state.Change(rules =>
        {
            rules.TaskState.Tasks[8001].Complete = true;
            // Puts the record back under its own key. If this replaced the view, the subscription
            // above would stay on an observable that no longer changes.
            rules.TaskState.Tasks[8001] = rules.TaskState.Tasks[8001];
            Assert.Equal([false], shown);
        });

        // The observer hears of the completed task once: storing the record again adds no second
        // notification.
        Assert.Equal([false, true], shown);
    }

    [Fact]
    public void AreaViewsExposeDesignDataQueries()
    {
        // Only scorer 4 is given, with the label exp, and refresh prices exist for the keys 0 and
        // 2 alone. The queries below have to be answered from these few entries.
        var state = new LiveState(null, """
            {"scorers":{"4":{"id":4,"label":"exp"}},"player_settings":{"stage_refresh_cost":{"0":{"price":{"type_id":1}},"2":{"price":{"type_id":2}}}}}
            """);
        state.Change(state =>
        {
            state.ShopState.Groups[5] = Factory.CreateGroup();
            state.ShopState.Groups[5].CurrentSlots = Factory.CreateGroupSlot([Factory.CreateSlot(12)]);
        });

        Assert.Equal(4, state.Root.ScorersState.ExpIdStatic);
        // Each part of the version takes two decimal digits: 1 * 10000 + 2 * 100 + 3 = 10203.
        Assert.Equal(10203, state.Sandbox.SettingsState.GetIntVersion("1.2.3"));
        // There is no price under 5, so the expected one belongs to 2, the highest key given. The
        // same object must come back, not an equal one.
        Assert.Same(state.Root.SettingsState.SettingsStatic.PlayerSettings!.StageRefreshCost[2].Price, state.Root.SettingsState.GetPriceRefresh(5));
        Assert.Equal(12, state.Root.ShopState.GetSlot(5, 0)!.GoodId);
        // The sandbox's area view answers null for the very slot that the real one finds.
        Assert.Null(state.Sandbox.ShopState.GetSlot(5, 0));
    }

    [Fact]
    public void ASandboxRecordStopsFollowingAfterDispose()
    {
        var state = new LiveState();
        state.Change(rules => rules.UnitsState.Assist = Factory.CreateUnit(7));
        // The sandbox has to take over this 4 while its record still follows. Without this step
        // the final check could not tell a record that stopped from one that never followed.
        state.Change(rules => rules.UnitsState.Assist!.Level = 4);
        ((SandboxRecord)state.Sandbox.UnitsState.Assist!).Dispose();

        state.Change(rules => rules.UnitsState.Assist!.Level = 5);

        // The real unit is now at level 5, and the disposed record keeps the last value that it
        // received.
        Assert.Equal(4, state.Sandbox.UnitsState.Assist!.Level);
    }

    [Fact]
    public void RealAndSandboxRecordsCannotBeMixed()
    {
        var state = new LiveState();
        state.Change(state => state.UnitsState.Assist = Factory.CreateUnit(7));

        // Storing a real record in the sandbox does not throw. The field reads as null until
        // Preview rolls back, after which the sandbox shows unit 7 again.
        Assert.Null(state.Preview(sandbox => sandbox.UnitsState.Assist = Factory.CreateUnit(8), sandbox => sandbox.UnitsState.Assist));
        Assert.Equal(7, state.Sandbox.UnitsState.Assist!.Id);
        // The other direction is refused with an exception, and the real state must keep the unit
        // that it had.
        Assert.Throws<InvalidCastException>(() => state.Rules.UnitsState.Assist = state.SandboxFactory.CreateUnit(8));
        Assert.Equal(7, state.Rules.UnitsState.Assist!.Id);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void RandomWritesKeepViewsAndSandboxInSyncAndSurviveSaveAndLoad(int seed)
    {
        var play = new RandomPlay(seed);
        var state = new LiveState();
        for (var round = 0; round < 150; round++)
        {
            state.Change(rules =>
            {
                for (var write = 0; write < 10; write++)
                {
                    play.Change(rules, Factory);
                }

                // Writes to ImpactValues leave no change string, as the Writes table shows, so the
                // map is emptied before the states are compared.
                rules.ScorersState.ImpactValues.Clear();
            });
            var shown = Describe(state.Root);
            // Each round makes ten picks in one command, and the sandbox must show the same
            // contents as soon as that command has been applied.
            Assert.Equal(shown, Describe(state.Sandbox));

            state.Preview(
                sandbox =>
                {
                    for (var write = 0; write < 10; write++)
                    {
                        // Uses the sandbox's own factory, since a real record would not be kept
                        // there. The look function returns a dummy because only the rollback
                        // matters.
                        play.Change(sandbox, state.SandboxFactory);
                    }
                },
                _ => 0);
            // Still the description from before the preview, so any trace that the ten sandbox
            // writes leave behind makes this fail.
            Assert.Equal(shown, Describe(state.Sandbox));

            var saved = state.Save();
            // Every tenth round, starting with round 0, goes on with a state loaded from the saved
            // text, so later writes also hit loaded records. In the other rounds the second Save
            // only shows that saving is repeatable and changes nothing.
            state = round % 10 == 0 ? new LiveState(saved) : state;
            Assert.Equal(saved, state.Save());
            // Catches a field that Save leaves out, which comparing the two saved texts would
            // miss.
            Assert.Equal(shown, Describe(state.Root));
        }

        static string Describe(IStateAreas state) => RandomPlay.Describe(state, typeof(IStateAreas));
    }
}
