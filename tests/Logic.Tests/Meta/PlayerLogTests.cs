/*
 * Checks the player log: the text of its entries, the transfer of sandbox entries to the real log,
 * and the clearing after a send. Entries are made through static LogicLog calls and land in the
 * log state of the running host under rising integer keys. Two flags steer this: IsBlock drops new
 * entries, and IsClear makes the next accepted entry empty the log first.
 */
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Logic.Tests.Meta;

public class PlayerLogTests
{
    private readonly GameHost _host = new("{}");

    /// <summary>Client and server both read the keys, and their order is hashed.</summary>
    [Fact]
    public void EntriesMatchTheServersFormat()
    {
        var changes = _host.Run(() =>
        {
            LogicLog.DeathUnit(12);
            LogicLog.SetTutorial(3, LogTutorialType.Skip, 5);
            // The value is 2 to the power of 40, so it has to stay a long from end to end. A stage
            // of 0 leaves stage_id out of the entry, while the 7 below is written.
            LogicLog.ChangeScorer(9, OperationType.Add, 1L << 40, 0);
            LogicLog.ChangeScorer(9, OperationType.Set, 2, 7);
            LogicLog.UpgradeAbilityLevel(12, AbilityType.Ultimate, 4);
            LogicLog.UnitAdd(12, assist: true);
            LogicLog.SetBattle(LogBattleType.Win, interactiveObject: 1, roomId: 2, stageId: 3);
        });

        Assert.Equal(
            [
                "unit_id:12,template_id:92",
                "type:3,cutscene_id:3,block:5,template_id:86",
                "parameter:9,operator:2,value:1099511627776,template_id:218",
                "parameter:9,operator:1,value:2,stage_id:7,template_id:218",
                "ability_id:Ultimate,level:4,unit_id:12,template_id:103",
                "assist:True,unit_id:12,template_id:107",
                "type:2,room_id:2,stage_id:3,interactive_object_id:1,template_id:90",
            ],
            changes.Select((change, index) =>
            {
                var start = $"root.log.map.set.{index}.time:1700000000|params:";
                Assert.StartsWith(start, change);
                return change[start.Length..];
            }));
    }

    [Fact]
    public void SandboxEntriesReachTheRealLogLater()
    {
        _host.Sandbox.Commands.SetSession(LogSessionType.LockScreen);
        // The second session entry is dropped by the block, so one entry is left to transfer.
        _host.SandboxRules.LogAccessor.State.IsBlock = true;
        _host.Sandbox.Commands.SetSession(LogSessionType.OpenGame);
        _host.Sandbox.BackState();
        Assert.Empty(Log);

        // The next command on the real game brings the sandbox entry over; the state rollback
        // before it didn't discard the entry.
        _host.Game.Commands.SetServer(ServerType.None);

        Assert.Equal((int)LogSessionType.LockScreen, Assert.Single(Log).Value.Params["type"]);
        Assert.False(_host.SandboxRules.LogAccessor.State.IsBlock);
    }

    [Fact]
    public void FirstEntryAfterSendingClearsTheLog()
    {
        _host.Game.Commands.SetSession(LogSessionType.OpenGame);
        // The flag is static and not part of a host's state, so the test sets it itself.
        LogicLog.IsClear = true;

        _host.Run(() =>
        {
            _host.Rules.LogAccessor.State.IsBlock = true;
            // A blocked entry neither empties the log nor uses up the flag.
            LogicLog.DeathUnit(1);
            _host.Rules.LogAccessor.State.IsBlock = false;
        });
        Assert.True(LogicLog.IsClear);
        Assert.Equal(85, Assert.Single(Log).Value.Params["template_id"]);

        _host.Run(() =>
        {
            LogicLog.DeathUnit(2);
            LogicLog.DeathUnit(3);
        });
        Assert.False(LogicLog.IsClear);
        // The first death clears the log and restarts the keys at 0; the second is appended, since
        // the flag is already reset.
        Assert.Equal([(0, 2), (1, 3)], Log.Select(entry => (entry.Key, (int)entry.Value.Params["unit_id"])));
    }

    private IEnumerable<KeyValuePair<int, LogData>> Log => _host.Rules.LogAccessor.State.Log;
}
