/*
 * Checks when a trigger fires for ally 1001 against enemy 0 and which of the enemy's turn events
 * it uses up. The tests write events straight into the enemy's turn fields and then call Ask,
 * which loads an activation through Script and passes it to TriggerLogic.CheckTrigger. A check can
 * change those fields, so the order and number of Ask calls are part of what is tested.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Logic.Tests.Rules;

public class TriggerTests
{
    /// <summary>
    /// xUnit creates the class anew for each case, so events used up in one do not reach another.
    /// Enemy 0 has 49 health, one below the limit of 50 used in the health cases.
    /// </summary>
    private readonly SmallWorld _world = new(SmallWorld.Battle(SmallWorld.Ally(50), SmallWorld.Member(0, 49) + "," + SmallWorld.Member(1, 20)));

    private IMemberBattleData Enemy => _world.State.BattleState.Data!.Enemies[0];

    /// <summary>Checks three times in one turn that had buff 5 applied twice, a buff of type 79 once, and two heals.</summary>
    [Theory]
    [InlineData("TriggerHp{operator:Less,value:#50}", "True True True")]
    [InlineData("TriggerHp{operator:Less,value:#49}", "False False False")]
    [InlineData("TriggerInfluence{influence_type:Heal}", "True True False")]
    [InlineData("TriggerInfluence{influence_type:Attack}", "False False False")]
    [InlineData("TriggerBuff{buff_id:5,operator:MoreEqual,value:#1}", "True False False")]
    [InlineData("TriggerBuff{buff_id:5,operator:Equal}", "False True True")]
    [InlineData("TriggerBuffType{buff_type:79,operator:Equal,value:#1}", "True False False")]
    [InlineData("TriggerFamiliarSummon{}", "True False False")]
    public void EachEventTriggersOnce(string trigger, string expected)
    {
        // Buff 5 is added twice, with 6 between as one that must not be counted.
        foreach (var id in (int[])[5, 6, 5])
        {
            Enemy.TurnBuffs.Add(id);
        }

        Enemy.TurnBuffTypes.Add(79);
        Enemy.TurnInfluence.Add(InfluenceTargetType.Heal);
        Enemy.TurnInfluence.Add(InfluenceTargetType.Heal);
        Enemy.TurnFamiliarSummoned = true;

        // Heals are used up one per check, so two give True True False. A buff check clears all
        // entries of its buff even when it fails: Equal without a value compares with 0, so it is
        // False at two entries and True afterwards. Health is no event and answers the same each
        // time.
        var answers = Enumerable.Range(0, 3).Select(_ => Ask($"TriggerEvent{{events:[{{type:{trigger}}}]}}")).ToList();

        Assert.Equal(expected, string.Join(' ', answers));
    }

    [Fact]
    public void TriggersAfterTheFirstMatchKeepTheirEvents()
    {
        Enemy.TurnFamiliarSummoned = true;

        // Health of 49 is more than the missing value, taken as 0, so the first event matches and
        // the search ends before the summon flag is read and cleared.
        Assert.True(Ask("TriggerEvent{events:[{type:TriggerHp{operator:More}},{type:TriggerFamiliarSummon{}}]}"));
        Assert.True(Enemy.TurnFamiliarSummoned);
    }

    /// <summary>
    /// Enemy 0 is on the other side from owner 1001, so of the three targets only Enemy matches. A
    /// manual trigger fires in neither phase.
    /// </summary>
    [Theory]
    [InlineData("TriggerManual{events:[{type:TriggerHp{operator:More}}]}", false, false)]
    [InlineData("TriggerStartBattle{}", true, false)]
    [InlineData("TriggerEvent{target:Enemy,events:[{type:TriggerHp{operator:More}}]}", false, true)]
    [InlineData("TriggerEvent{target:Ally,events:[{type:TriggerHp{operator:More}}]}", false, false)]
    [InlineData("TriggerEvent{target:Owner,events:[{type:TriggerHp{operator:More}}]}", false, false)]
    public void ActivationTypeAndSideMustMatch(string activation, bool atStart, bool inTurn) =>
        Assert.Equal((atStart, inTurn), (Ask(activation, ActivationType.StartBattle), Ask(activation)));

    [Fact]
    public void AnUnknownEventFails()
    {
        _world.Rules.TriggerLogic.UnregisterTrigger(TriggerType.TriggerHp);

        // A type without a handler throws instead of counting as a trigger that did not fire.
        var failure = Assert.Throws<InvalidOperationException>(() => Ask("TriggerEvent{events:[{type:TriggerHp{}}]}"));

        Assert.Equal("no register impact executor type = TriggerHp", failure.Message);
    }

    // Checks ally 1001's trigger against enemy 0.
    private bool Ask(string activation, ActivationType type = ActivationType.Events) =>
        _world.Rules.TriggerLogic.CheckTrigger(new() { OwnerId = 1001, TargetId = 0 }, Read(activation), type);

    /// <summary>
    /// The activation is wrapped in an ability, the content that carries one, and read back from
    /// key 0.
    /// </summary>
    private static IActivationEvent Read(string activation) => Script.Load($"{{abilities:[{{activation:{activation}}}]}}").UnitsStatic.Abilities[0].Activation!;
}
