/*
 * Checks impacts that change units and battle members: damage, healing, escape, buffs, summoning,
 * target selection and the frames of an ability. Fight builds the shared battle, each test sets
 * the context fields its impact depends on, and Run executes a script for a target and an owner.
 * Results are read from the battle state, the returned changes or the error log. Hits outside a
 * battle are covered too, where they change the roster unit.
 */
using RiziVuder.Data;

namespace Logic.Tests.Rules;

/// <summary>Ally 1001 with 50 of 100 points of health fights the enemies 0, with 80, and 1, with 20.</summary>
public class MemberImpactTests
{
    /// <summary>
    /// Buff 50 writes 1 to counter 10 when it is applied and 2 when it is taken off, so the changes
    /// show both events. It shares type 90 with buff 51, while 52 has a type of its own. Abilities
    /// 5 and 6 differ in their influence types, which decide the marks a hit or heal leaves.
    /// </summary>
    private const string Content = """
        buffs:{50:{impact_init:@1,impact_takeoff:@2,buff_type_id:[79,90]},51:{buff_type_id:[90]},52:{buff_type_id:[73]}},mobs:{2001:{hp_max:#40}},
        abilities:{5:{influence_type:[Attack,AttackDistance]},6:{influence_type:[Heal],impact_unit:UnitImpHp{value:#10}}}
        """;

    /// <summary>
    /// Positions 1 and 3 are taken, which leaves 2 free for summoning. Text in more is appended
    /// directly after enemy 1, so it must begin with a comma.
    /// </summary>
    private static SmallWorld Fight(string buffs = "", string more = "") => new(
        SmallWorld.Battle(SmallWorld.Ally(50), SmallWorld.Member(0, 80, 2001, more: $"position:1,buffs:{{{buffs}}}") + "," + SmallWorld.Member(1, 20, 2001, more: "position:3") + more),
        Content);

    /// <summary>The health after a hit or heal, and the marks left for triggered abilities.</summary>
    [Theory]
    [InlineData("UnitImpHp{value:#-30}", 1, 5, 0, UnitBattleStatus.DeadInTernNoDropped, "Attack AttackDistance")]
    [InlineData("UnitImpHp{value:#-30}", 0, 0, 50, UnitBattleStatus.Live, "")]
    [InlineData("UnitImpHp{value:#50}", 0, 6, 100, UnitBattleStatus.Live, "Heal")]
    [InlineData("UnitImpHp{value:#50}", 0, 5, 100, UnitBattleStatus.Live, "")]
    [InlineData("UnitImpHp{}", 0, 6, 80, UnitBattleStatus.Live, "")]
    [InlineData("ImpContainer{block:[UnitImpHp{value:#-30},UnitImpHp{value:#50}]}", 1, 0, 0, UnitBattleStatus.DeadInTernNoDropped, "")]
    [InlineData("UnitImpactEscape{}", 1, 0, 0, UnitBattleStatus.DeadInTernNoDropped, "")]
    public void DamageAndHealingSetHealthStatusAndMarks(string script, int target, int ability, float health, UnitBattleStatus status, string marks)
    {
        var world = Fight();
        // The mark comes from this ability, and only when the change fits it: healing under attack
        // ability 5 leaves none, nor does a change of 0 under heal ability 6, and neither does
        // ability 0.
        world.Rules.ContextLogic.CurrentAbility = ability;

        world.Run(script, target, owner: 1001);

        var member = world.State.BattleState.Data!.Enemies[target];
        // Health stays between 0 and 100: 20 - 30 gives 0 and 80 + 50 gives 100. A member killed
        // earlier in the script is not revived by a later heal.
        Assert.Equal((health, status, marks), (member.CurrentHp, member.Status, string.Join(' ', member.TurnInfluence)));
    }

    [Fact]
    public void AMemberDiesOnce()
    {
        var world = Fight();
        const string hit = "UnitImpHp{value:#-60}";

        // The first hit already takes all 50 points, so the other two strike a dead member.
        world.Run($"ImpContainer{{block:[{hit},{hit},{hit}]}}");
        // Death also moves the roster unit to the reserve, where its position is its negated id.
        Assert.Equal((0, true, -1001), (world.Unit.CurrentHp, world.Unit.Reserve, world.Unit.ExplorerPosition));

        // Its reward was already granted; neither a late hit nor an escape may grant it again.
        var enemy = world.State.BattleState.Data!.Enemies[1];
        (enemy.CurrentHp, enemy.Status) = (0, UnitBattleStatus.DeadInTern);
        world.Run("ImpContainer{block:[UnitImpHp{value:#-5},UnitImpactEscape{}]}", target: 1);
        // A second death would have changed the status to DeadInTernNoDropped, as the escape of a
        // living member does.
        Assert.Equal(UnitBattleStatus.DeadInTern, enemy.Status);
        Assert.Equal("", world.Errors);
    }

    [Fact]
    public void OutsideABattleUnitsAreHurtAndHealed()
    {
        var world = new SmallWorld(content: Content);

        // The unit goes from 100 to 30 and then 40, and keeps its place in the party.
        world.Run("ImpContainer{block:[UnitImpHp{value:#-70},UnitImpHp{value:#10}]}");
        Assert.Equal((40, 1), (world.Unit.CurrentHp, world.Unit.ExplorerPosition));

        // The first hit brings 40 to 0, and the second must not disturb the unit now in reserve.
        world.Run("UnitImpExecute{target:AllAllies,condition_type:AllTargetsActivateAll,impact_unit:ImpContainer{block:[UnitImpHp{value:#-70},UnitImpHp{value:#-70}]}}");
        Assert.Equal((0, true, -1001), (world.Unit.CurrentHp, world.Unit.Reserve, world.Unit.ExplorerPosition));

        // The party is empty now, so the selection finds nobody and logs an error.
        world.Run("UnitImpExecute{target:AllAllies,condition_type:AllTargetsActivateAll,impact_unit:@1}");
        Assert.Equal("No find explorer target|", world.Errors);
    }

    /// <summary>The condition filters the targets, and the owner stays the same.</summary>
    [Theory]
    [InlineData("target:AllEnemies,condition_type:AllTargetsActivateAll", 1001, "80:30 20:0 50:50")]
    [InlineData("target:AllEnemies,condition_type:AllTargetsActivateAll", 0, "80:80 20:20 50:0")]
    [InlineData("target:AllAllies,condition_type:AllTargetsActivateAll", 1, "80:30 20:0 50:50")]
    [InlineData("target:Target,condition_type:AllTargetsActivateAll", 1001, "80:80 20:0 50:50")]
    [InlineData("target:AllEnemies,condition_type:FirstRandomTargetsActivate", 0, "80:80 20:20 50:0")]
    public void TargetSelectionPicksTheExpectedMembers(string choice, int owner, string expected)
    {
        var world = Fight();
        // Ids 0 and 1 are the enemies, so isEnemy follows from the owner. AllEnemies and AllAllies
        // are seen from the owner's side: for owner 0 the enemies are the player's allies.
        world.Rules.ContextLogic.SetAbilityContext(owner, target: 1, isEnemy: owner < 2);

        // All three members have at most 80 health, so the condition lets each one pass and the
        // choice of target alone decides who loses 50.
        world.Run($"UnitImpExecute{{{choice},impact_unit:UnitImpHp{{value:#-50,condition:CondUnitHp{{operator:LessEqual,value:#80}}}}}}", owner);

        var battle = world.State.BattleState.Data!;
        // Each label is the health a member started with, so 80:30 means that enemy 0 was hit.
        Assert.Equal(expected, $"80:{battle.Enemies[0].CurrentHp} 20:{battle.Enemies[1].CurrentHp} 50:{battle.Allies[1001].CurrentHp}");
    }

    [Fact]
    public void RandomTargetIsPickedFromThoseThatPassTheCondition()
    {
        const string draw = "UnitImpExecute{target:AllEnemies,condition_type:FirstRandomTargetsActivate,impact_unit:UnitImpHp{value:#-1,condition:CondUnitHp{operator:More,value:#15}}}";
        // Enemy 2 has 5 health, below the required 15, so no draw may pick it.
        var world = Fight(more: "," + SmallWorld.Member(2, 5));

        for (var turn = 0; turn < 20; turn++)
        {
            world.Run(draw);
        }

        var enemies = world.State.BattleState.Data!.Enemies;
        // Twenty draws take one point each from the 100 that enemies 0 and 1 share. Enemy 1 drops
        // out of the draw once it reaches 15.
        Assert.Equal((80, 5), (enemies[0].CurrentHp + enemies[1].CurrentHp, enemies[2].CurrentHp));
        Assert.NotEqual(80, enemies[0].CurrentHp);
        Assert.NotEqual(20, enemies[1].CurrentHp);
    }

    /// <summary>Enemy 0's buffs are written as id, stacks and a mark for those that skip the next countdown.</summary>
    [Theory]
    [InlineData("UnitImpBuff{buff_id:50,value:#2}", 1001, "51:1 50:2", "1")]
    [InlineData("UnitImpBuff{buff_id:50,value:#2}", 0, "51:1 50:2!", "1")]
    [InlineData("UnitImpBuff{buff_id:50}", 1001, "51:1 50:0", "1")]
    [InlineData("UnitImpBuff{buff_id:50,value:#-2}", 1001, "51:1", "")]
    [InlineData("UnitImpBuff{buff_id:51,value:#2}", 1001, "51:3", "")]
    [InlineData("ImpContainer{block:[UnitImpBuff{buff_id:50,value:#3},UnitImpBuff{buff_id:50,value:#-3}]}", 1001, "51:1", "1 2")]
    [InlineData("ImpContainer{block:[UnitImpBuff{buff_id:52,value:#3},UnitImpBuff{buff_id:50,value:#3},UnitImpBuffType{buff_type_id:[90,79],value:#-1}]}", 1001, "52:3 50:3", "1")]
    [InlineData("ImpContainer{block:[UnitImpBuff{buff_id:52,value:#3},UnitImpBuff{buff_id:50,value:#3},UnitImpBuffType{buff_type_id:[90,79],value:#-5}]}", 1001, "52:3", "1 2")]
    public void BuffImpactsAddAndRemoveStacks(string script, int owner, string expected, string scripts)
    {
        var world = Fight(buffs: "51:{count_stack:1}");
        // A buff that a member puts on itself during its active ability gets the mark; the same
        // buff from owner 1001 does not.
        world.Rules.ContextLogic.TurnType = BattleTurnResultType.ActiveAbility;

        var changes = world.Run(script, target: 0, owner);

        var buffs = world.State.BattleState.Data!.Enemies[0].Buffs;
        // Removal by type spends one total over the matching buffs in turn: -1 uses up the single
        // stack of 51 and leaves 50 alone, while -5 clears 51 and 50. Buff 52 has another type and
        // stays.
        Assert.Equal(expected, string.Join(' ', buffs.Select(buff => $"{buff.Key}:{buff.Value.CountStack}{(buff.Value.NeededRemove ? "!" : "")}")));
        // Taking the last character works because the scripts write single digits.
        var counts = changes.Where(change => change.StartsWith("global_scorers.map.set.10.", StringComparison.Ordinal)).Select(change => change[^1]);
        Assert.Equal(scripts, string.Join(' ', counts.Where(count => count != '0')));
    }

    [Fact]
    public void SummonedMobsTakeTheFreePositions()
    {
        var world = Fight();

        // Slot 3 already belongs to enemy 1, who must not be displaced.
        world.Run("UnitImpSummon{mob_id:2001,slot:3}");
        world.Run("UnitImpSummon{mob_id:2001}");

        var enemies = world.State.BattleState.Data!.Enemies;
        // Two summons add one member, in position 2, the gap between the others.
        Assert.Equal("0:1 1:3 8:2", string.Join(' ', enemies.Select(enemy => $"{enemy.Key}:{enemy.Value.Position}")));
        // The new mob starts with the hp_max of its kind, and CurrentId holds the id it was given.
        Assert.Equal((40, 8), (enemies[8].CurrentHp, world.State.BattleState.Data.CurrentId));
    }

    /// <summary>A mob's script chooses an ability; its earlier changes are shown first.</summary>
    [Fact]
    public void ScriptSplitsItsAbilityIntoFrames()
    {
        var world = Fight();
        var context = world.Rules.ContextLogic;

        world.Run(
            "ImpContainer{block:[@1,UnitImpAbility{ability_id:6},UnitImpAnim{time:#1.5,orvan_id:shot,shell_duration:\"0.3\",turnover:true},ImpSetTarget{},ImpDelay{value:#0.5},UnitImpAnim{shell_duration:far}]}",
            target: 0);

        // The script has chosen ability 6, but CurrentAbility is still 0.
        Assert.Equal((BattleTurnResultType.ActiveAbility, 6, 0), (context.TurnType, context.InternalAbility, context.CurrentAbility));
        world.Rules.ApplyChangeLogic.BatchBattleAbility(0, 6);
        var results = world.Rules.GetCallbacks();
        Assert.Equal([BattleTurnResultType.StartTurn, BattleTurnResultType.ActiveAbility], results.Select(result => result.Type));
        var ability = results[1].AbilityResult!;
        Assert.Equal(0, ability.MainTarget);
        // The time of 1.5 carries over to the later frames. The duration "0.3" is read as a
        // number, while "far" is not one and gives null.
        Assert.Equal(
            [(0, null, null), (1.5f, "shot", 0.3f), (1.5f, null, null), (1.5f, null, null)],
            ability.Frames.Select(frame => (frame.Time, frame.OrvanId, frame.ShellDuration)));
        Assert.True(ability.Frames[1].Turnover);
    }
}
