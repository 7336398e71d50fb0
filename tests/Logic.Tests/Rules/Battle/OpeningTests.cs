/*
 * Plays a battle's opening and checks the order in which its scripts run, then checks that a
 * second battle starts with empty counters. Each test builds a TestBattle, lets its helpers set up
 * and start the fight, and reads the outcome from the game state.
 */
using static RiziVuder.Data.BattleTurnResultType;

namespace Logic.Tests.Rules.Battle;

/// <summary>Each script appends a digit to the player's money, so the money spells the order in which they ran.</summary>
public class OpeningTests
{
    [Fact]
    public void OpeningRunsTheScriptThenAlliesThenEnemiesAndRewardsDeaths()
    {
        var battle = new TestBattle(
            $$"""
            3:{id:3,params:{unit_id:1001},activation:TriggerStartBattle{},impact_unit:{{Digit(2)}} },
            70:{id:70,params:{mob_id:7},activation:TriggerStartBattle{},impact_unit:{{Digit(3)}} }
            """,
            mob: $"impact_win:{Digit(5)}",
            mobs: $$"""
                [{mob_id:8,wave:1,position:1},{mob_id:7,wave:1,position:2,impact_init:ImpContainer{block:[
                    {{Digit(4)}},UnitImpBuff{buff_id:9,value:#1},UnitImpHp{value:#-999}]} }]
                """,
            battle: $"impact_init:{Digit(1)},impact_win:{Digit(7)},impact_lose:{Digit(8)}",
            content: $$"""buffs:{9:{id:9,impact_die:{{Digit(6)}} } }""").Generate();

        // Mob 7's impact_init writes 4 and takes 999 health from the mob; its impact_win then
        // writes 5 and the impact_die of buff 9 writes 6. Mob 8 keeps the enemy side alive.
        var phases = battle.Play(commands => commands.StartBattle(null));

        Assert.Equal(123456, battle.Money);
        Assert.Equal([StartTurn, PassiveAbility, PassiveAbility, EndTurn], phases);
        Assert.Empty(battle.TakeErrors());
        // The battle's own init, win and lose scripts append 1, 7 and 8 to 123456.
        Assert.All(battle.Host.Game.Logic.GetBattleImpacts(), impact => battle.Host.Game.Logic.ExecuteImpact(impact, null, checkCondition: true));
        Assert.Equal(123456178, battle.Host.Rules.ScorersAccessor.State.Values[10]);
    }

    [Fact]
    public void ASecondBattleStartsWithEmptyBattleCounters()
    {
        var battle = new TestBattle().Start();
        // Taken before the second battle, so the last check needs this same collection to be
        // emptied.
        var counters = battle.Host.Rules.ScorersAccessor.State.BattleValues;
        battle.Host.Run(() => counters[77] = 3);
        battle.Play(commands => commands.FinishBattle());

        battle.Start();

        Assert.Equal(0, counters.Count);
    }

    /// <summary>
    /// Multiplies the money by 10 and adds the digit: 12 with digit 3 becomes 123.
    /// </summary>
    private static string Digit(int digit) =>
        "ImpChangeData{parameter:10,operator:Set,value:FormulaSum{sum:[FormulaMult{mult:[FormulaScorer{scorer:10},#10]},#" + digit + "]}}";
}
