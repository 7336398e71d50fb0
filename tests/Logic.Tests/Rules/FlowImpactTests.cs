using RiziVuder.Logic;

namespace Logic.Tests.Rules;

public class FlowImpactTests
{
    /// <summary>
    /// Its condition asks for stage 13 while the player is on 12, so it does not run.
    /// </summary>
    private const string Skipped = "ImpComment{condition:CondStage{stage_id:13}}";

    /// <summary>
    /// Blocks with keys run in key order, so 10, 2, 7 becomes 2, 7, 10. With target_type First the
    /// search passes over keys 1 and 2, runs key 3 and does not reach 9. When no alternative has a
    /// weight, the last is taken.
    /// </summary>
    [Theory]
    [InlineData("ImpContainer{block:{10:@1,2:@2,7:@3}}", "2 3 1")]
    [InlineData($"ImpContainer{{block:[{Skipped},@2]}}", "2")]
    [InlineData($"UnitImpContainer{{target_type:All,block:[{Skipped},@1,@2]}}", "1 2")]
    [InlineData($"UnitImpContainer{{target_type:First,block:{{9:@2,1:{Skipped},2:ImpShake{{}},3:@1}}}}", "1")]
    [InlineData("{type:@1}", "1")]
    [InlineData("UnitImpacts{type:ImpExecute{impact:@1}}", "1")]
    [InlineData("UnitImpCondition{condition:CondStage{stage_id:12},impact:@1}", "1")]
    [InlineData("{type:ImpCondition{condition:CondStage{stage_id:13},impact:@1}}", "")]
    [InlineData("ImpContainer{block:[ImpComment{},UnitImpComment{},@4]}", "4")]
    [InlineData($"ImpRandomWeight{{random:[{{weight:#1,impact:{Skipped}}}]}}", "")]
    [InlineData("UnitImpRandomWeight{random:[{impact:@1},{impact:@3}]}", "3")]
    [InlineData("ImpWhile{condition:CondScorer{scorer:10,operator:Less,value:#3},impact:ImpChangeData{parameter:10,operator:Add,value:#1}}", "1 2 3")]
    public void FlowImpactsRunTheExpectedImpactsInOrder(string script, string expected) => Assert.Equal(expected, FindCounts(new SmallWorld().Run(script)));

    /// <summary>Weights are 3 to 1. The seed is part of the player's state, so every context gets the same result.</summary>
    [Theory]
    [InlineData(42, "CondStage{stage_id:12}", "1", 302596119)]
    [InlineData(2, "CondStage{stage_id:12}", "2", 867932563)]
    [InlineData(2, "CondStage{stage_id:13}", "1", 2)]
    public void RandomChoiceAdvancesTheSeed(int seed, string condition, string expected, int nextSeed)
    {
        var world = new SmallWorld(seed: seed);

        // If the second alternative fails its condition it is dropped before the draw; with one
        // left, nothing is drawn and the seed stays 2.
        var changes = world.Run($"ImpRandomWeight{{random:[{{weight:#3,impact:@1}},{{weight:#1,impact:ImpExecute{{condition:{condition},impact:@2}}}}]}}");

        Assert.Equal(expected, FindCounts(changes));
        // A seed change is expected among the changes only when a draw took place.
        Assert.Equal(nextSeed != seed, changes.Contains($"random_state.{nextSeed}"));
        Assert.Equal(nextSeed, world.State.SettingsState.RandomState);
    }

    [Fact]
    public void APreviewOfRewardsRunsEachAlternativeOnce()
    {
        var world = new SmallWorld(seed: 7);
        // Runs every alternative instead of drawing one, and skips an impact whose id is already
        // in ExecutedIds.
        var all = new ImpactContext { IsAllRandom = true, NoDublicate = true, ExecutedIds = [] };

        var changes = world.Run("ImpContainer{block:[@1,ImpRandomWeight{random:[{weight:#1,impact:@2},{impact:@1},{impact:@3}]}]}", all);

        Assert.Equal("1 2 3", FindCounts(changes));
        Assert.Equal((7, 3), (world.State.SettingsState.RandomState, all.ExecutedIds.Count));
    }

    [Fact]
    public void EndlessRepetitionIsStopped()
    {
        var world = new SmallWorld();

        // A loop without a condition has nothing to end it, so the repetition limit must; it logs
        // an error and returns.
        world.Run("UnitImpWhile{impact:ImpComment{}}");

        Assert.Equal("An impact exceeded the limit of 10000 repetitions|", world.Errors);
    }

    /// <summary>The wrapper leaves the check to the impact; any other caller also checks the condition against the target.</summary>
    [Fact]
    public void InABattleTheConditionChecksTheFirstAlly()
    {
        const string question = "ImpCondition{condition:CondUnitRarity{unit_id:1001,operator:More},impact:@1}";
        // The target is enemy 0, so a condition about unit 1001 passes only when the first ally is
        // checked instead.
        var world = new SmallWorld(SmallWorld.Battle(SmallWorld.Ally(50), SmallWorld.Member(0, 80)));

        Assert.Equal("1", FindCounts(world.Run($"{{type:{question}}}", target: 0)));
        Assert.Equal("", FindCounts(world.Run($"ImpExecute{{impact:{question}}}", target: 0)));
        // The prefix turns ImpCondition into UnitImpCondition, which checks the target.
        Assert.Equal("", FindCounts(world.Run($"{{type:Unit{question}}}", target: 0)));
    }

    /// <summary>These counters pass numbers from one part of a script to the next.</summary>
    [Fact]
    public void ScriptCountersAreClearedWhenTheScriptEnds()
    {
        var world = new SmallWorld();

        // Counter 12 hands its 6 to counter 10 before it is cleared.
        world.Run("ImpContainer{block:[ImpChangeData{parameter:12,operator:Set,value:#6},ImpChangeData{parameter:10,operator:Set,value:FormulaScorer{scorer:12}}]}");

        Assert.Equal((6, 0), (world.Calculate("FormulaScorer{scorer:10}"), world.State.ScorersState.ImpactValues.Count));
    }

    // Returns the values written to counter 10 after its initial 0.
    private static string FindCounts(string[] changes)
    {
        // The final dot keeps counters such as 100 from matching. Every written 0 is dropped, so a
        // script that writes 0 leaves no trace here.
        const string counter = "global_scorers.map.set.10.";
        return string.Join(' ', changes.Where(change => change.StartsWith(counter, StringComparison.Ordinal)).Select(change => change[counter.Length..]).Where(value => value != "0"));
    }
}
