/*
 * Checks when passive abilities fire in answer to a command, and what stops them: turn limits, the
 * guard against endless loops, mana and death. Ability 3 belongs to the player's unit and ability
 * 70 to mob 7. The constants supply triggers and effects that each test combines into a
 * TestBattle, which is started before the command under test is sent.
 */
using RiziVuder.Data;

namespace Logic.Tests.Rules.Battle;

public class PassiveAbilityTests
{
    /// <summary>
    /// No member here has more than 100 health, so a threshold of 200 holds whatever happens.
    /// </summary>
    private const string Always = "activation:TriggerEvent{target:Owner,events:[{type:TriggerHp{operator:Less,value:#200}}]}";
    private const string WhenStruck = "activation:TriggerEvent{target:Owner,events:[{type:TriggerInfluence{influence_type:Attack}}]}";
    /// <summary>
    /// The loss is tiny so that repeated hits kill nobody, while the Attack influence still sets
    /// off WhenStruck.
    /// </summary>
    private const string Scratch = "influence_type:[Attack],impact_unit:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-0.01}}";
    private const string Kill = "influence_type:[Attack],impact_unit:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-100}}";

    /// <summary>A member whose ability fired skips a pass, so the two alternate until they reach the limit.</summary>
    [Fact]
    public void AbilitiesTriggerEachOtherWithinTheirLimits()
    {
        var battle = new TestBattle($$"""3:{id:3,params:{unit_id:1001},limit_turn:2,{{Always}},{{Scratch}} },70:{id:70,params:{mob_id:7},{{WhenStruck}} }""").Start();

        // Sent without Play, because Play returns phases and this test needs the ability ids from
        // the callbacks. Ability 2 does nothing, so the hits come from ability 3, which stops
        // after its second use.
        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 0, 2);

        var answers = battle.Host.Game.Logic.GetCallbacks().Where(result => result.Type == BattleTurnResultType.PassiveAbility);
        Assert.Equal([3, 70, 3, 70], answers.Select(result => result.AbilityResult!.AbilityId));
    }

    [Fact]
    public void AbilitiesWithoutLimitsDoNotFreezeTheGame()
    {
        var battle = new TestBattle($$"""3:{id:3,params:{unit_id:1001},{{Always}},{{Scratch}} },70:{id:70,params:{mob_id:7},{{WhenStruck}} }""").Start();

        var shown = battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 2));

        // The turn still ends after the loop is cut, and the error is logged once.
        Assert.Equal(BattleTurnResultType.EndTurn, shown[^1]);
        Assert.Equal(["Passive abilities trigger each other endlessly. member ids = 0"], battle.TakeErrors());
    }

    [Fact]
    public void UnaffordablePassiveAbilityDoesNotFire()
    {
        // The first command lowers mana from 3 to 1; the second finds less than the cost of 2.
        var battle = new TestBattle($$"""3:{id:3,params:{unit_id:1001},mana:#-2,{{Always}} }""", mana: 3).Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 2));
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 2));

        Assert.Equal((1, 1), (battle.Mana, battle.Ally().Abilities[3].CountBattle.Value));
    }

    [Fact]
    public void DyingMobStillCounterattacks()
    {
        // Ability 1 hits for exactly the mob's 10 health. Mob 8 survives, so the enemy side is not
        // wiped out before the answer.
        var battle = new TestBattle($$"""70:{id:70,params:{mob_id:7},{{WhenStruck}},{{Kill}} }""", "hp_max:#10", "[{mob_id:7,wave:1,position:1},{mob_id:8,wave:1,position:2}]").Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1));

        Assert.Equal((0, 0), (battle.Enemy().CurrentHp.Value, battle.Ally().CurrentHp.Value));
    }

    [Fact]
    public void DeadUnitDoesNotCounterattack()
    {
        var battle = new TestBattle(
            $$"""3:{id:3,params:{unit_id:1001},{{WhenStruck}},{{Kill}} },70:{id:70,params:{mob_id:7},{{Kill}} }""", "ai:UnitImpAbility{ability_id:70}").Start();

        battle.Play(commands => commands.ExecuteMobAbility(0));

        // The mob's full 50 health shows that the unit's deadly answer did not run.
        Assert.Equal((50, 0), (battle.Enemy().CurrentHp.Value, battle.Ally().CurrentHp.Value));
    }
}
