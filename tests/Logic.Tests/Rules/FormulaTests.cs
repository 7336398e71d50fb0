/*
 * Checks formulas by calculating short scripts in a SmallWorld. Arithmetic formulas need no setup;
 * the others read unit parameters, buffs, shards and perks, so their tests supply content and a
 * roster, and sometimes a battle. Several tests calculate the same formula outside and inside a
 * battle, because its source moves from the roster unit to the battle member. Unknown ids give a
 * neutral value, and some of them also log an error.
 */
namespace Logic.Tests.Rules;

public class FormulaTests
{
    /// <summary>
    /// Operands with keys are taken in key order, so the difference is 10 - 2 - 3 = 5 and the
    /// quotient 1 / 4. Empty sums give 0 and empty products 1. The remainder keeps the sign of the
    /// dividend, and a divisor of 0 returns the dividend. More rounds towards positive infinity, so
    /// -2.5 gives -2, while Normal rounds that half away from zero to -3. CondFormula compares
    /// without cutting fractions, otherwise 2.5 and 2.4 would be equal.
    /// </summary>
    [Theory]
    [InlineData("FormulaSum{}", 0)]
    [InlineData("FormulaSum{sum:[#1.5,#2]}", 3.5)]
    [InlineData("FormulaMult{}", 1)]
    [InlineData("FormulaMult{mult:[#3,#-2]}", -6)]
    [InlineData("FormulaDiff{}", 0)]
    [InlineData("FormulaDiff{diff:{1:#2,0:#10,2:#3}}", 5)]
    [InlineData("FormulaDiv{div:{1:#4,0:#1}}", 0.25)]
    [InlineData("FormulaDiv{div:[#1,#0]}", double.PositiveInfinity)]
    [InlineData("FormulaMin{min:[#3,#-2,#7]}", -2)]
    [InlineData("FormulaMax{max:[#3,#-2,#7]}", 7)]
    [InlineData("FormulaModObjects{mod_objects:[#7.5,#2]}", 1.5)]
    [InlineData("FormulaModObjects{mod_objects:[#-7.5,#2]}", -1.5)]
    [InlineData("FormulaModObjects{mod_objects:[#1.5]}", 1500000)]
    [InlineData("FormulaModObjects{mod_objects:[#7.5,#0]}", 7.5)]
    [InlineData("FormulaPow{root:#9,power:0.5}", 3)]
    [InlineData("FormulaRound{round_value:#1.239,fraction_digits:2,digit_type:Less}", 1.2300000190734863)]
    [InlineData("FormulaRound{round_value:#2.5,digit_type:More}", 3)]
    [InlineData("FormulaRound{round_value:#2,digit_type:More}", 2)]
    [InlineData("FormulaRound{round_value:#-2.5,digit_type:More}", -2)]
    [InlineData("FormulaRound{round_value:#-2.5,digit_type:Normal}", -3)]
    [InlineData("FormulaRound{round_value:#-1234.7,fraction_digits:-2}", -1200)]
    [InlineData("FormulaIf{if_label:CondFormula{formula_1:#2.5,operator:More,formula_2:#2.4},than_label:#1,else_label:FormulaMin{}}", 1)]
    [InlineData("{type:#4}", 4)]
    [InlineData("FormulaUtime{}", 1700000000)]
    public void ArithmeticFormulasReturnTheExpectedValues(string formula, double expected) => Assert.Equal(expected, new SmallWorld().Calculate(formula));

    /// <summary>Design data is stored in single precision, which cannot represent 0.1 exactly.</summary>
    [Fact]
    public void RoundingUpShowsTheErrorOfSinglePrecision()
    {
        const string tenth = "FormulaDiv{div:[#1,#10]}";

        // The result misses 1 by about 1.49e-8, ten times the error of 0.1 in single precision.
        // The last argument compares to 15 decimals.
        Assert.Equal(0.999999985098839, new SmallWorld().Calculate($"FormulaRound{{round_value:{tenth},digit_type:More}}"), 15);
    }

    [Theory]
    [InlineData("strength", 10, 14)]
    [InlineData("hp", 100, 40)]
    [InlineData("hp_max", 100, 100)]
    [InlineData("str_base", 3, 4)]
    [InlineData("abl_base", 1, 1)]
    [InlineData("unit_rarity", 1, 1)]
    [InlineData("level", 1, 1)]
    [InlineData("energy_max", 60, 60)]
    public void ParametersComeFromTheUnitOrInABattleFromItsMember(string label, double outside, double inBattle)
    {
        // The label decides which value parameter 3 stands for, so a single formula serves all
        // rows.
        var content = $"params:{{3:{{label:{label}}}}},player_levels:[{{level:5,energy_max:#60}}]," + Units;
        const string formula = "FormulaUnitParam{param:3,target:Target}";

        // Without a battle, strength 10 and hp_max 100 come from the unit's content, and str_base
        // 3 from its rarity entry.
        Assert.Equal(outside, new SmallWorld(content: content).Calculate(formula));
        var battle = new SmallWorld(SmallWorld.Battle(SmallWorld.Ally(40), SmallWorld.Member(0, 70)), content);
        Assert.Equal(inBattle, battle.Calculate(formula));
        // Makes the same formula skip the battle member and read the unit again.
        battle.Rules.ContextLogic.NeedExploreParam = true;
        Assert.Equal(outside, battle.Calculate(formula));
    }

    [Fact]
    public void UnknownUnitsAndParametersCountAsOne()
    {
        var world = new SmallWorld(content: "params:{3:{label:hp}}");

        Assert.Equal(1, world.Calculate("FormulaUnitParam{param:4,target:Target}"));
        Assert.Equal(1, world.Calculate("FormulaUnitParam{param:3,target:Target}", target: 7));
        Assert.Equal(1, world.Calculate("FormulaUnitParam{param:3,target:Target}", target: null));
        // One message for each call above, in the same order.
        Assert.Equal("FormulaUnitParam no param id = 4. return 1|in player units no unit for id = 7. return 1|context.TargetData = null. return 1|", world.Errors);
    }

    [Fact]
    public void ModifiersAddUpOverAllBuffsOfAMemberOrOfTheTeam()
    {
        // Buff 51 lists modifier 1 twice, so the battle case covers repeated entries within one
        // buff.
        const string content = "mods:{1:{type:Relative},2:{type:Absolute}},buffs:{50:{mods:[{mod:1,value:#3},{mod:2,value:#5}]},51:{mods:[{mod:1,value:#0.5},{mod:1,value:#4}]}}";
        const string scale = "FormulaMod{mod:1,owner:Owner}";
        const string bonus = "FormulaMod{mod:2,owner:Owner}";

        // Outside a battle the buffs come from the player's own list, not from a member.
        var outside = new SmallWorld("player_buffs:{50:1}", content);
        Assert.Equal((3, 5, 0), (outside.Calculate(scale), outside.Calculate(bonus), outside.Calculate("FormulaMod{mod:3}")));

        var battle = new SmallWorld(SmallWorld.Battle(SmallWorld.Ally(40, more: "buffs:{50:{count_stack:2},51:{}}"), SmallWorld.Member(0, 70)), content);
        // Buff 50 has two stacks but adds its absolute 5 once.
        Assert.Equal((6, 5), (battle.Calculate(scale), battle.Calculate(bonus)));
        // Enemy 0 has no buffs and gets the neutral values: 1 for a relative modifier, 0 for an
        // absolute one.
        Assert.Equal((1, 0), (battle.Calculate(scale, owner: 0), battle.Calculate(bonus, owner: 0)));
        // FormulaBuff returns the number of stacks, and 0 for a member without the buff.
        Assert.Equal((2, 0), (battle.Calculate("FormulaBuff{buff_id:50,target:Target}"), battle.Calculate("FormulaBuff{buff_id:50,target:Owner}", owner: 0)));
    }

    [Fact]
    public void ShardsAndPerksAreReadFromTheRoster()
    {
        var world = new SmallWorld(
            content: Units,
            units: "{unit_id:7,shards:4,stars:2,level:1,position:2,perks:{31:3}},{unit_id:8,shards:2}");

        // With full:true the 4 shards in the roster grow by 30, the sum of the entries for 2 and 3
        // stars (10 + 20). Unit 9 is not owned and gives 0.
        Assert.Equal((4, 34, 2, 0), (
            world.Calculate("FormulaShards{unit_id:7}"),
            world.Calculate("FormulaShards{unit_id:7,full:true}"),
            world.Calculate("FormulaShards{unit_id:8}"),
            world.Calculate("FormulaShards{unit_id:9}")));
        Assert.Equal((3, 0), (world.Calculate("FormulaPerkRarity{perk_id:31}"), world.Calculate("FormulaPerkRarity{perk_id:32}")));
    }

    [Fact]
    public void PreviewDoesNotUseRandomness()
    {
        var world = new SmallWorld();
        var formula = Script.Formula("FormulaRand{rand_min:#2,rand_max:#5}");

        // The sandbox returns the lower bound instead of drawing.
        Assert.Equal(2, world.Sandbox.GetStateFormula().Calculate(formula));
        // The range leaves out 2 itself, so the preview's answer would fail here.
        Assert.InRange(world.Rules.FormulaLogic.Calculate(formula), 2.0001, 4.9999);
    }

    [Fact]
    public void ClientCanReferToAMobByItsKind()
    {
        const string health = "FormulaUnitParam{param:3,target:Target}";
        // Both enemies are of kind 2001, but the first is dead, so the lookup has to pass over it
        // to find 70.
        var world = new SmallWorld(
            SmallWorld.Battle(SmallWorld.Ally(40), SmallWorld.Member(0, 0, 2001, more: "status:Dead") + "," + SmallWorld.Member(1, 70, 2001)), "params:{3:{label:hp}}");

        Assert.Equal(70, world.Rules.FormulaLogic.Calculate(Script.Formula(health), 2001));
        Assert.Equal(40, world.Rules.FormulaLogic.Calculate(Script.Formula(health), 1001));
        // No living member matches 2002, so the result is 1 and an error is logged.
        Assert.Equal(1, world.Rules.FormulaLogic.Calculate(Script.Formula(health), 2002));
        Assert.Equal("no found unit id = 2002|", world.Errors);
    }

    /// <summary>
    /// The strength in the rarity of 1001 serves the str_base row, and the shards of unit 7 serve
    /// the shard test.
    /// </summary>
    private const string Units = """
        units:{1001:{id:1001,hp_max:#100,strength:#10,initiative:#30,rarities:[{stars:1,strength:3}]},7:{rarities:[{stars:1,shards:5},{stars:2,shards:10},{stars:3,shards:20}]}}
        """;
}
