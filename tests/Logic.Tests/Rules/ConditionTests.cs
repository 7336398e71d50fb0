/*
 * Checks conditions written as short scripts against a SmallWorld, whose Check evaluates one
 * condition for an optional target. The first tests read the player's state, the next ones read a
 * battle member, and another repeats member conditions outside a battle, where the roster unit is
 * read instead. The last test registers a custom checker and removes it again. Member tests set
 * the ability context first, because some conditions look up their owner or target there.
 */
using RiziVuder.Data;

namespace Logic.Tests.Rules;

public class ConditionTests
{
    /// <summary>
    /// The world's current stage is 12, so this condition passes and No fails.
    /// </summary>
    private const string Yes = "CondStage{stage_id:12}";
    private const string No = "CondStage{stage_id:13}";

    /// <summary>
    /// The rows also fix the defaults. An empty condition or conjunction passes and an empty
    /// disjunction fails, so negating nothing gives false. A counter of 9 equals 9.9 because the
    /// operand is cut to a whole number. An item or unit the player lacks counts as 0.
    /// </summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData($"{{type:{No}}}", false)]
    [InlineData("CondConjunction{}", true)]
    [InlineData($"CondConjunction{{and:[{Yes},{No},{Yes}]}}", false)]
    [InlineData("CondDisjunction{}", false)]
    [InlineData($"CondUnitDisjunction{{or:[{No},{Yes},{No}]}}", true)]
    [InlineData("CondNegation{}", false)]
    [InlineData($"CondUnitNegation{{cond:{No}}}", true)]
    [InlineData("CondScorer{scorer:10,operator:Equal,value:#9.9}", true)]
    [InlineData("CondItemAvailability{item_id:4,operator:Equal,value:#2}", true)]
    [InlineData("CondItemAvailability{item_id:5,operator:More,value:#0}", false)]
    [InlineData("CondPlayerLevel{operator:MoreEqual,value:#5}", true)]
    [InlineData("CondRarityUnit{unit_id:1001,operator:Equal,rarity:#1,in_party:true,is_active:true}", true)]
    [InlineData("CondRarityUnit{unit_id:7,operator:Equal,rarity:#3}", true)]
    [InlineData("CondRarityUnit{unit_id:7,operator:Equal,rarity:#3,in_party:true}", false)]
    [InlineData("CondRarityUnit{unit_id:9,operator:LessEqual}", true)]
    [InlineData("CondFamiliar{unit_id:7}", true)]
    [InlineData("CondFamiliar{unit_id:1001}", false)]
    [InlineData("CondZone{zone_id:3}", true)]
    [InlineData("CondAvailability{io_id:81,availibility:NoVisible}", true)]
    [InlineData("CondAvailability{io_id:82,availibility:VisibleAndEnable}", true)]
    [InlineData("CondPlatform{platform_type:[Dev,Prod]}", true)]
    [InlineData("CondAchievement{achievement_id:8}", true)]
    [InlineData("CondRand{value:#100}", true)]
    public void StateConditionsReadThePlayersState(string condition, bool expected)
    {
        // Object 81 gets its availability from the player's state and 82 from the content. Unit 7
        // is owned, but its negative position keeps it out of the party.
        var world = new SmallWorld(
            "global_scorers:{10:9},storage:{4:2},server_type:Prod,achievements:{8:{complete:true}},stages:{12:{stage_id:12,interactive_objects:{81:{Availibility:NoVisible}}}}",
            "rooms:{120:{stage_id:12}},interactive_objects:{81:{room_id:120},82:{room_id:120,availibility:VisibleAndEnable}}",
            "{unit_id:7,stars:3,level:1,position:-7,has_familiar:true}");

        Assert.Equal(expected, world.Check(condition));
    }

    [Fact]
    public void EveryOperandIsChecked()
    {
        // None is not a comparison, so evaluating this condition throws; that makes it a probe for
        // whether an operand was reached.
        const string broken = "CondPlayerLevel{operator:None}";

        // The first operand already settles each result, No for the conjunction and Yes for the
        // disjunction, so an exception proves that evaluation went on to the second.
        Assert.Throws<ArgumentOutOfRangeException>(() => new SmallWorld().Check($"CondConjunction{{and:[{No},{broken}]}}"));
        Assert.Throws<ArgumentOutOfRangeException>(() => new SmallWorld().Check($"CondDisjunction{{or:[{Yes},{broken}]}}"));
    }

    /// <summary>Enemies 0 and 1 and allies 1001 and 7 are alive; enemy 2 is dead.</summary>
    [Theory]
    [InlineData("CondUnitHp{operator:Equal,value:#25.9}", 1, true)]
    [InlineData("CondUnitHp{operator:Less,value:#25.9}", 1, false)]
    [InlineData("CondUnitHp{operator:LessEqual,value:#25.9}", 66, false)]
    [InlineData("CondUnitMostHp{hp_type:Healthy}", 1001, true)]
    [InlineData("CondUnitMostHp{hp_type:Healthy}", 7, false)]
    [InlineData("CondUnitMostHp{hp_type:Wounded}", 7, true)]
    [InlineData("CondUnitMostHp{hp_type:Wounded}", 1, true)]
    [InlineData("CondUnitBuff{buff_id:50,operator:Equal,value:#2}", 0, true)]
    [InlineData("CondUnitBuff{buff_id:50,operator:Equal}", 1, true)]
    [InlineData("CondUnitBuff{buff_id:50,operator:Equal}", 66, true)]
    [InlineData("CondUnitBuffType{buff_type_id:79,operator:Equal,value:#1}", 0, true)]
    [InlineData("CondUnitMob{mob_id:2001}", 0, true)]
    [InlineData("CondUnitMob{mob_id:2002}", 0, false)]
    [InlineData("CondUnitMob{mob_id:2002}", 66, true)]
    [InlineData("CondUnitRarity{unit_id:1001,operator:Equal,rarity:#1}", 1001, true)]
    [InlineData("CondUnitRarity{unit_id:1001,operator:Equal,rarity:#1}", 7, false)]
    [InlineData("CondUnitClass{class_id:12}", 0, true)]
    [InlineData("CondUnitClass{class_id:1}", 1001, true)]
    [InlineData("CondUnitClass{class_id:1}", 66, false)]
    [InlineData("CondUnitWorld{world_id:2}", 1001, true)]
    [InlineData("CondUnitWorld{world_id:2}", 0, false)]
    [InlineData("CondUnitFamiliar{}", 7, true)]
    [InlineData("CondUnitFamiliar{}", 0, false)]
    [InlineData("CondUnitSlot{target:Owner,operator:Equal,value:#2}", 1001, true)]
    [InlineData("CondUnitTarget{}", 0, false)]
    [InlineData("ConditionUnitCheck{context_target:AllEnemies,condition_type:FirstTarget,type:CondUnitBuff{buff_id:50,operator:More}}", 1001, true)]
    [InlineData("ConditionUnitCheck{context_target:AllEnemies,condition_type:AllTargets,type:CondUnitBuff{buff_id:50,operator:More}}", 1001, false)]
    [InlineData("ConditionUnitCheck{context_target:AllEnemies,condition_type:FirstTarget,type:CondUnitBuff{buff_id:50,operator:More}}", 0, false)]
    [InlineData("ConditionUnitCheck{context_target:Target,condition_type:RandomTarget,type:CondUnitMob{mob_id:2001}}", 1001, true)]
    [InlineData("CondCheck{type:CondUnitRarity{unit_id:1001,operator:Equal,rarity:#1}}", 0, true)]
    public void MemberConditionsReadTheBattleMember(string condition, int target, bool expected)
    {
        // Enemy 0 has two stacks of buff 50 but passes the buff type check for 1, since that check
        // counts buffs and not stacks. Enemy 1 is the most wounded at 25 because dead enemy 2 is
        // left out. Target 66 names no member: health and class checks fail for it, while a check
        // for zero stacks passes.
        var world = new SmallWorld(
            SmallWorld.Battle(
                SmallWorld.Ally(50) + "," + SmallWorld.Ally(50, 7),
                SmallWorld.Member(0, 80, 2001, more: "buffs:{50:{count_stack:2},51:{}}") + "," + SmallWorld.Member(1, 25, 2001) + "," + SmallWorld.Member(2, 0, 2001, more: "status:Dead")),
            "buffs:{50:{buff_type_id:[79,90]},51:{}},mobs:{2001:{class_id:12}},units:{1001:{class_id:1,world_id:2},7:{}}",
            "{unit_id:7,stars:3,level:1,position:2,has_familiar:true}");
        // Supplies the target for rows with context_target:Target. Sides depend on the member
        // being checked: the enemies of 1001 include the carrier of buff 50, while those of enemy
        // 0 are the allies, who lack it.
        world.Rules.ContextLogic.SetAbilityContext(1001, target: 0, isEnemy: false);

        Assert.Equal(expected, world.Check(condition, target));
    }

    [Fact]
    public void OutsideABattleConditionsReadTheUnit()
    {
        // Id 7 is used for both a mob and a unit, with different classes, to show which entry a
        // condition reads.
        var world = new SmallWorld(
            content: "mobs:{7:{class_id:12}},units:{1001:{class_id:1,hp_max:#100},7:{class_id:2,hp_max:#50}}",
            units: "{unit_id:7,stars:3,level:1,position:2,hp_current:40}");
        world.Rules.ContextLogic.SetAbilityContext(1001, target: 7, isEnemy: false);

        // Health is compared as a percentage: 40 of 50 is 80.
        Assert.True(world.Check("CondUnitHp{operator:Equal,value:#80}", 7));
        Assert.True(world.Check("CondUnitMostHp{hp_type:Wounded}", 7));
        Assert.True(world.Check("CondUnitTarget{}", 7));
        // Class 12 belongs to mob 7 and class 2 to unit 7, so the mob's entry is the one read.
        Assert.True(world.Check("CondUnitClass{class_id:12}", 7));
        // In a battle a member without the buff passes this check for zero stacks; outside one it
        // fails.
        Assert.False(world.Check("CondUnitBuff{buff_id:50,operator:Equal}", 7));
        // Unit 7 passes with 80 percent, although its 40 points are below 50.
        Assert.True(world.Check("ConditionUnitCheck{context_target:AllAllies,condition_type:AllTargets,type:CondUnitHp{operator:More,value:#50}}"));
        // Read before the next check, to show that nothing so far logged an error.
        Assert.Equal("", world.Errors);
        // A missing target makes the check fail and log an error, while the mob condition below
        // throws outside a battle.
        Assert.False(world.Check("CondUnitHp{operator:Equal,value:#80}", target: null));
        Assert.Equal("No condition context|", world.Errors);
        Assert.Throws<InvalidOperationException>(() => world.Check("CondUnitMob{mob_id:2001}"));
    }

    [Fact]
    public void ClientCanRegisterItsOwnConditions()
    {
        var world = new SmallWorld();
        var isNext = Script.Condition("CondUnitMove{move_type:Next}");
        world.Rules.RegisterCondition(new Turn());

        // Turn accepts target 3 and refuses 4.
        Assert.Equal((true, false), (world.Rules.CheckUnit(isNext, 3), world.Rules.CheckUnit(isNext, 4)));
        world.Rules.UnregisterCondition(ConditionType.CondUnitMove);
        // With its checker gone the condition passes, even for the target that was refused before.
        Assert.True(world.Rules.CheckUnit(isNext, 4));
        // The sandbox refuses a random condition even at 100, a value that passes under the normal
        // rules.
        Assert.False(world.Sandbox.CheckUnit(Script.Condition("CondRand{value:#100}"), 3));
    }

    /// <summary>
    /// Id links the checker to the condition type it handles, and the type argument gives it that
    /// condition's data.
    /// </summary>
    private sealed class Turn : IConditionChecker<RiziVuder.Logic.Static.IUnitConditionMove>
    {
        public ConditionType Id => ConditionType.CondUnitMove;

        /// <summary>
        /// The context is read only for a Next move, and must then be a unit context with target
        /// data.
        /// </summary>
        public bool Check(RiziVuder.Logic.Static.IUnitConditionMove data, TurnBasedLogic.Contracts.IConditionContext? context) =>
            data.MoveType == MoveType.Next && ((RiziVuder.Logic.IConditionUnitContext)context!).TargetData!.TargetId == 3;
    }
}
