/*
 * Checks how many charges a battle buff loses, in which turns, and for whom its script acts. The
 * tests describe buffs as content text, start a TestBattle, play turns through its commands and
 * then read the result. The order of turns matters, because a buff is counted down in its bearer's
 * turns.
 */
namespace Logic.Tests.Rules.Battle;

public class BuffTests
{
    /// <summary>The charges that a mob's buff has after each of its turns.</summary>
    [Theory]
    [InlineData("withdraw_turn:1", 3, "2 1 -")]
    [InlineData("withdraw_turn:2", 5, "3 1 -")]
    [InlineData("withdraw_turn:0", 2, "2 2 2")]
    public void ABuffLosesChargesInItsBearersTurns(string buff, int charges, string after)
    {
        // The spaces between the closing braces are needed: in a $$ string, two adjacent ones
        // would be read as the end of an interpolation.
        var battle = new TestBattle(
            $$"""3:{id:3,params:{unit_id:1001},impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpBuff{buff_id:9,value:#{{charges}} } } }""",
            content: $$"""buffs:{9:{id:9,{{buff}} } }""").Start();
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));

        // Select is lazy, so the mob's turns are played while Join reads the sequence; a second
        // enumeration would play three more.
        var counts = Enumerable.Range(0, 3).Select(_ =>
        {
            battle.Play(commands => commands.ExecuteMobAbility(0));
            return battle.Enemy().Buffs.TryGetValue(9, out var left) ? $"{left.CountStack.Value}" : "-";
        });

        Assert.Equal(after, string.Join(' ', counts));
    }

    /// <summary>Two charges act three times: the first countdown skips a buff that a unit applied to itself.</summary>
    [Fact]
    public void SelfAppliedBuffLastsOneTurnLonger()
    {
        var battle = new TestBattle(
            "3:{id:3,params:{unit_id:1001},impact_unit:UnitImpBuff{buff_id:9,value:#2}}",
            content: "buffs:{9:{id:9,withdraw_turn:1,impact_unit:UnitImpHp{value:#-10},impact_takeoff:ImpChangeMoney{money_type_id:5,operator:Add,value:#7}}}").Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, -1, 3));
        // Health falls from 100 to 90 in the turn of the cast, then to 80 and 70, when the last
        // charge goes and the takeoff pays 7. The third pass shows that nothing acts any more.
        for (var turn = 0; turn < 3; turn++)
        {
            battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, -1, 2));
        }

        Assert.Equal((70, 7), (battle.Ally().CurrentHp.Value, battle.Money));
    }

    /// <summary>Five charges, less two for the death and one for the turn.</summary>
    [Fact]
    public void CastersDeathRemovesChargesFromItsBuffs()
    {
        var battle = new TestBattle(
            mob: "hp_max:#10",
            mobs: "[{mob_id:7,wave:1,position:1,impact_init:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpBuff{buff_id:9,value:#5}}},{mob_id:8,wave:1,position:2}]",
            content: "buffs:{9:{id:9,withdraw_turn:1,withdraw_death:2}}").Start();

        // The hit takes all 10 health of the caster, while mob 8 keeps the battle from being won.
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1));

        Assert.Equal(2, battle.Ally().Buffs[9].CountStack.Value);
    }

    [Fact]
    public void BuffActsOnBehalfOfItsCaster()
    {
        var battle = new TestBattle(
            "3:{id:3,params:{unit_id:1001},impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpBuff{buff_id:9,value:#2}}}",
            content: "buffs:{9:{id:9,withdraw_turn:1,impact_unit:UnitImpExecute{target:Owner,condition_type:1,impact_unit:UnitImpHp{value:#-10}}}}").Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));
        battle.Play(commands => commands.ExecuteMobAbility(0));

        // Owner is the unit that cast the buff, not the mob that bears it. The script runs in the
        // mob's turn only, so the unit loses 10 once.
        Assert.Equal((90, 50), (battle.Ally().CurrentHp.Value, battle.Enemy().CurrentHp.Value));
    }
}
