/*
 * Checks which targets a Battlefield offers and in which order it gives the turns, on tiny battles
 * written as text instead of the project's content. Start builds the field around a TestBattle,
 * and the tests then read FindMoves or play turn by turn.
 */
using Logic.Tests.Rules.Battle;
using Simulation.Battles;

namespace Content.Tests;

public class BattlefieldTests
{
    /// <summary>
    /// Buff 1 is the one given to a T, buff 2 the one given to an I.
    /// </summary>
    private const string Buffs = "buffs:{1:{id:1,buff_type_id:{0:80}},2:{id:2,buff_type_id:{0:280}}}";
    /// <summary>
    /// Ability 3, triggered by hand and aimed at one enemy.
    /// </summary>
    private const string Attack = "3:{id:3,params:{unit_id:1001},activation:TriggerManual{target:Enemy},impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:ImpUnitInit{value:#25}}}";

    /// <summary>A foe is T for taunting, I for invisible or - for neither.</summary>
    [Theory]
    [InlineData("---", "0,1,2")]
    [InlineData("-T-", "1")]
    [InlineData("IT-", "1")]
    [InlineData("I--", "1,2")]
    [InlineData("III", "0,1,2")]
    public void SingleAttacksCanOnlyChooseTauntingFoesOrElseVisibleOnes(string foes, string attackable)
    {
        // Positions count from 1 but target ids from 0. For "IT-" the mobs at 1 and 2 start with
        // buffs 2 and 1, the third with none, and only target 1 may be attacked.
        var mobs = foes.Select((foe, index) =>
            $"{{mob_id:7,wave:1,position:{index + 1}{(foe == '-' ? "" : $",impact_init:UnitImpBuff{{buff_id:{(foe == 'T' ? 1 : 2)},value:#1}}")}}}");
        var field = Start(new(Attack, mobs: $"[{string.Join(',', mobs)}]", content: Buffs));

        // Other abilities are left out, as only the single attack is under test.
        Assert.Equal(attackable, string.Join(',', field.FindMoves(TestBattle.Unit).Where(move => move.Ability!.Id == 3).Select(move => move.TargetId)));
    }

    /// <summary>The unit acts every 30 and the mob every 40, so both are due at 120.</summary>
    [Theory]
    [InlineData(0, "UMUMUMU")]
    [InlineData(3, "UMUMUUM")]
    public void AnAbilityCanDelayAFoesTurn(int abilityAtNinety, string order)
    {
        var field = Start(new(Attack));
        var turns = "";
        while (turns.Length < order.Length)
        {
            turns += field.IsFoesTurn ? 'M' : 'U';
            if (field.IsFoesTurn)
            {
                field.PlayFoe();
            }
            else
            {
                var moves = field.FindMoves(field.Acting);
                // The current turn is already in the string, so length 5 means the unit's third
                // turn, at 90, after U30 M40 U60 M80. Ability 3 there lets the unit's turn at 120
                // come before the mob's. With 0 no move matches, and ability 2 is used as in the
                // other turns.
                field.Play(moves.Find(move => turns.Length == 5 && move.Ability!.Id == abilityAtNinety) is { Ability: not null } delay ? delay : moves.Find(move => move.Ability!.Id == 2));
            }
        }

        Assert.Equal(order, turns);
    }

    private static Battlefield Start(TestBattle battle)
    {
        // The field sends its commands through the test battle, and the fixed seed makes its draws
        // repeatable.
        var field = new Battlefield(battle.Host.Rules, battle.Host.Logics, command => battle.Play(command), new Random(1));
        battle.Generate();
        field.Start();
        return field;
    }
}
