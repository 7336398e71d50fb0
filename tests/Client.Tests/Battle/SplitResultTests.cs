/*
 * Feeds SplitResult the parts of one turn, with duplicates and two ends of turn, and checks by
 * index which parts it keeps and where it files the passives.
 */
using Client.Battle;
using RiziVuder.Data;
using static RiziVuder.Data.BattleTurnResultType;

namespace Client.Tests.Battle;

public class SplitResultTests
{
    [Fact]
    public void OnlyTheFirstStartAbilityAndBuffPartCountAndEachEndOfTurnHasItsPassives()
    {
        BattleTurnResultType[] types = [StartTurn, StartTurn, ActiveAbility, ActiveAbility, Buff, Buff, PassiveAbility, EndTurn, PassiveAbility, EndTurn, PassiveAbility];

        // The index goes into both result fields, so it can be read back whichever of them a type
        // uses.
        var split = new SplitResult(types.Select((type, index) =>
            new BattleTurnResult { Type = type, AbilityResult = new() { Index = index }, OtherTurnResult = new() { Index = index } }));

        Assert.Equal([0, 2, 4], [split.StartTurn!.Index, split.Active!.Index, split.Buff!.Index]);
        Assert.Equal([6], split.PassivesBeforeEnd.Select(passive => passive.Index));
        Assert.Equal([7, 9], split.Ends.Select(end => end.Result!.Index));
        Assert.Equal([8, 10], split.Ends.SelectMany(end => end.Passives).Select(passive => passive.Index));
    }
}
