/*
 * Fixes the text forms of shared data objects, the error handling of FrameOther, and the lookups
 * from kinds to labels and upgrade types. The first test matches objects with expected strings by
 * position, so a new object needs its string at the same index.
 */
using RiziVuder.Data;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests.Framework;

public class SharedDataTests
{
    /// <summary>Some of these strings are part of the state's hash.</summary>
    [Fact]
    public void DataObjectsHaveStableStringForms()
    {
        var entry = new LogData { Time = 1700000000 };
        entry.Params["action"] = 1;
        // The double sum is 0.30000000000000004, yet the expected text is 0.3, so rounding noise
        // must not reach the output.
        entry.Params["share"] = 0.1 + 0.2;
        entry.Params["template_id"] = (int)UserLogType.LogChest;
        var frame = new FrameAbility { ParentIndex = 1, Index = 2, Time = 0.1f + 0.2f, Turnover = true, AdditionalTarget = [3, 4] };

        // Very large and small numbers take exponent form (1E+15, 1E-05), and 100f / 3 is written
        // with seven digits as 33.33333.
        Assert.Equal(
            [
                "base:10|equip:2.5|value:1E+15",
                "position:33.33333|room:",
                "time:1700000000|params:action:1,share:0.3,template_id:278",
                "UnitId:1001|PerkId:7",
                "Index = 1.2, Time = 0.3, Turnmover = True, FamiliarAnimStart = False, ShellDuration = , OrvanId = , AdditionalTargets = 3\n4",
                "Index = 0 AbilityId = 5 OwnerId = 6 MainTarget = Frames = \n",
                "Index = 0Frames = \nIndex = 0.0, Time = 0\nIndex = 0.1, Time = 0",
                "Index = 3, Time = 1E-05",
            ],
            new object[]
            {
                new BattleParamData { Base = 10, Equip = 2.5, Value = 1e15 },
                new ExplorerPositionData { Position = 100f / 3 },
                entry,
                new PerkExecuteData { UnitId = 1001, PerkId = 7 },
                frame,
                new AbilityResult { AbilityId = 5, OwnerId = 6 },
                new OtherTurnResult { Frames = [new(), new() { Index = 1 }] },
                new CutSceneResult { Index = 3, Time = 0.00001f },
            }.Select(value => value.ToString()));
    }

    [Fact]
    public void AFailingActionIsLoggedAndTheRestOfItsFrameRuns()
    {
        var log = new TestLog(LogLogicType.Change);
        Logger.SetHandler(log);
        var done = new List<int>();
        var frame = new FrameOther { Actions = [() => done.Add(1), () => throw new ArgumentException("view"), () => done.Add(3)] };

        // Actions are guarded one by one: the second throws, the third still runs, and Execute
        // returns normally.
        frame.Execute();

        Assert.Equal([1, 3], done);
        Assert.Equal("Trace: Execute frame ability Index = 0.0, Time = 0", log.Lines[0]);
        Assert.StartsWith("Error: Error apply change view", log.Lines[1]);
    }

    [Fact]
    public void KindsHaveTheirLabels()
    {
        Assert.Equal("log_gacha", UserLogTypeUtility.GetLabel(UserLogType.LogEvent));
        // An undefined value yields "none" instead of throwing.
        Assert.Equal("none", UserLogTypeUtility.GetLabel((UserLogType)89));
        // The two ability mappings are not interchangeable: Passive has a result here but makes
        // ToUpgradeType throw.
        Assert.Equal(UpgradeType.AbilityAttackLevel, HardCodeIds.GetAbilityType(AbilityType.Passive));
        Assert.Throws<ArgumentOutOfRangeException>(() => UpgradeTypeUtility.ToUpgradeType(AbilityType.Passive));
    }
}
