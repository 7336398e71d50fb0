/*
 * Checks how scripts move units between team slots and the reserve, add and remove them, bring in
 * a temporary assist, spend perk charges and raise levels. Most cases build a SmallWorld from the
 * shared roster and content, run a script, and then read the units, the log or the errors. Unit
 * 1001 comes from SmallWorld itself and stands first in the unit list, so the units of the roster
 * start at index 1. Battle cases also check that the battle member follows the unit.
 */
using RiziVuder.Logic.State;

namespace Logic.Tests.Rules;

/// <summary>Unit 1001 is in slot 1, 7 in slot 2 and 8 in the reserve; 9 is new.</summary>
public class RosterImpactTests
{
    /// <summary>
    /// A positive position is a slot. A unit sent to the reserve gets its negated id, as 8 has
    /// here, while -1 marks a unit that is in neither. Perk 31 has unlimited charges, 32 has none
    /// left and 33 has two.
    /// </summary>
    private const string Roster = "{unit_id:7,stars:2,level:2,position:2,perk_charges:{31:-1,32:0,33:2}},{unit_id:8,stars:1,level:1,position:-8,reserve:true}";

    /// <summary>
    /// Unit 9 has a maximum health of 40.7 plus its level. The @ numbers are SmallWorld's shared
    /// impacts, which write their id to counter 10, so that counter tells which script ran last.
    /// </summary>
    private const string Content = """
        units:{1001:{id:1001,hp_max:#100},7:{id:7,impact_upgrade:@2},8:{id:8},9:{id:9,hp_max:FormulaSum{sum:[#40.7,FormulaUnitParam{param:1}]},impact_init:@1}},
        params:{1:{label:level}},unit_levels:[{level:1},{level:2,exp_min:10},{level:3,exp_min:20,impact_init:@3},{level:4,exp_min:30,impact_init:@1},{level:5,exp_min:40}]
        """;

    /// <summary>
    /// A taken slot is not given up without replace: unit 8 asks for slot 2, finds 7 there and
    /// lands in free slot 3. With replace, 7 goes to -7 and 8 gets slot 2. Unit 9 is not owned, so
    /// placing it changes nothing, and when added it starts at -1 whatever position the script
    /// gives.
    /// </summary>
    [Theory]
    [InlineData("ImpUnitSetSlot{unit_id:8,slot:3}", "1001:1 7:2 8:3")]
    [InlineData("ImpUnitSetSlot{unit_id:8,slot:2}", "1001:1 7:2 8:3")]
    [InlineData("ImpUnitSetSlot{unit_id:8,slot:2,replace:true}", "1001:1 7:-7 8:2")]
    [InlineData("ImpUnitSetSlot{unit_id:7,slot:-1}", "1001:1 7:-7 8:-8")]
    [InlineData("ImpUnitSetSlot{unit_id:9,slot:3}", "1001:1 7:2 8:-8")]
    [InlineData("ImpUnitRemove{unit_id:7}", "1001:1 8:-8")]
    [InlineData("ImpUnitAdd{unit:{unit_id:9,stars:1,level:1,position:2}}", "1001:1 7:2 8:-8 9:-1")]
    public void ImpactsMoveUnitsBetweenSlotsAndReserve(string script, string expected)
    {
        var world = new SmallWorld(content: Content, units: Roster);

        world.Run(script);

        var units = world.State.UnitsState.Units;
        Assert.Equal(expected, string.Join(' ', units.Select(unit => $"{unit.Id}:{unit.ExplorerPosition}")));
        // The bound is below -1 because a newly added unit waits at -1 without the reserve flag.
        Assert.All(units, unit => Assert.Equal(unit.ExplorerPosition < -1, unit.Reserve));
    }

    /// <summary>Of the last team, 1001 stands in slot 1; a state is position and health. Unit 6 was not chosen for the run.</summary>
    [Theory]
    [InlineData("7:2 50, 8:-2 50, 9:-1 50", "7:2 8:-2 9:3")]
    [InlineData("7:-7 0, 8:-2 50, 9:-1 50", "7:-7 8:3 9:2")]
    [InlineData("7:-7 0, 8:-8 0, 9:-1 0", "7:-7 8:-8 9:-1")]
    [InlineData("7:-7 20, 8:3 10, 9:-1 50", "7:-7 8:3 9:2")]
    [InlineData("7:-7 20, 8:3 10, 9:-9 0", "7:2 8:3 9:-9")]
    public void HealthyUnitsOfTheReserveTakeTheFreePlacesInOrder(string roster, string expected)
    {
        // Splitting "7:-7 20" on the colon and the space gives id 7, position -7 and health 20.
        var units = roster.Split(", ").Select(unit => unit.Split(':', ' ')).Select(unit => $"{{unit_id:{unit[0]},stars:1,level:1,position:{unit[1]},hp_current:{unit[2]}}}");
        var world = new SmallWorld("last_team:{1001:1,7:2,8:3,9:-1}", "units:{6:{id:6},7:{id:7},8:{id:8},9:{id:9}}", "{unit_id:6,stars:1,level:1,position:-1,hp_current:50}," + string.Join(',', units));

        // Without a unit_id, a free slot goes to a unit of the last team that has health and a
        // negative position, the one nearest to zero first. With 7 at -7 and no health, 8 at -2
        // and 9 at -1, slot 2 goes to 9 and slot 3 to 8. An occupied slot keeps its unit.
        world.Run("ImpContainer{block:[ImpUnitSetSlot{slot:1},ImpUnitSetSlot{slot:2},ImpUnitSetSlot{slot:3}]}");

        // Unit 6 has health and stands at -1, but it is missing from last_team, so it is passed
        // over in every row.
        Assert.Equal("1001:1 6:-1 " + expected, string.Join(' ', world.State.UnitsState.Units.Select(unit => $"{unit.Id}:{unit.ExplorerPosition}")));
    }

    [Fact]
    public void NewUnitJoinsAtFullHealthAndADuplicateBecomesShards()
    {
        var world = new SmallWorld(content: Content, units: Roster);

        world.Run("ImpUnitAdd{unit:{unit_id:9,stars:1,level:1,position:2}}");
        // At level 1 the maximum is 41.7, stored as 41. Counter 10 holds 1 because the unit's
        // impact_init ran.
        Assert.Equal((41, 1), (world.State.UnitsState.Units[3].CurrentHp, world.State.ScorersState.Values[10]));
        Assert.Equal([1, 2, 3], world.State.UnitsState.LastTeam.Select(place => place.Value));

        // The second copy is worth unit_duplicate_cost, 7 shards, and the script adds 2 more,
        // which makes 9.
        world.Run("ImpContainer{block:[ImpUnitAdd{unit:{unit_id:9,stars:1,level:1}},ImpUnitShard{unit_id:9,shards:#2}]}");
        Assert.Equal(9, world.State.UnitsState.Units[3].Shards);
        Assert.Equal(["assist:False unit_id:9", "assist:False unit_id:9", "unit_id:9 value:2"], world.ReadLog().Where(entry => entry.Contains("unit_id", StringComparison.Ordinal)));
    }

    [Fact]
    public void AFallenAssistIsNotHealedWithTheTeam()
    {
        var world = new SmallWorld("", Content, Roster);
        world.Run("ImpUnitAdd{unit:{unit_id:9,stars:1,level:1,assist:true}}");
        // The later checks read this same object, so they rely on the runs changing it in place.
        var assist = world.State.UnitsState.Assist!;

        Change(-1);
        Change(+1);
        Assert.Equal(41, assist.CurrentHp);
        // The hit is larger than the 41 health left, and health stops at 0. From then on the team
        // heal must pass the assist by.
        world.Run("UnitImpHp{value:#-99}", target: 9);
        Change(+30);
        Assert.Equal(0, assist.CurrentHp);

        void Change(int health) =>
            world.Run($"UnitImpExecute{{target:AllAllies,condition_type:AllTargetsActivateAll,impact_unit:UnitImpHp{{value:#{health}}}}}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AssistJoinsAtFullHealthAndCanLeave(bool inBattle)
    {
        const string guest = "ImpUnitAdd{unit:{unit_id:9,stars:1,level:1,assist:true}}";
        var world = new SmallWorld(inBattle ? SmallWorld.Battle(SmallWorld.Ally(50), SmallWorld.Member(0, 80)) : "", Content, Roster);

        world.Run(guest);
        var assist = world.State.UnitsState.Assist!;
        Assert.Equal((9, 4, 41), (assist.Id, assist.ExplorerPosition, assist.CurrentHp));
        // Outside a battle Data is null and the lookup is skipped, so this starting null is what
        // gets compared.
        IMemberBattleData? member = null;
        world.State.BattleState.Data?.Allies.TryGetValue(9, out member);
        Assert.Equal(inBattle ? (41, true) : (null, null), (member?.CurrentHp, member?.Assist));

        // The order matters: the second guest is refused while the first is present, the second
        // unsummon finds nobody, and unit 7 is tried after the place is free, so that its refusal
        // comes from already being in the roster.
        world.Run($"ImpContainer{{block:[{guest},ImpFamiliarUnlock{{unit_id:9}},ImpAssistUnsummon{{}},ImpAssistUnsummon{{}},{guest.Replace("9", "7")}]}}");
        Assert.Null(world.State.UnitsState.Assist);
        Assert.Equal(inBattle ? 1 : null, world.State.BattleState.Data?.Allies.Count);
        Assert.Equal(
            "The helper has already been added. Existing unit id = 9|Call for missing assists|A helper cannot be added because such a unit is already in the state. id = 7|",
            world.Errors);
        Assert.Equal(["assist:True unit_id:9", "unit_id:9"], world.ReadLog());
    }

    [Fact]
    public void PerkSpendsAChargeUnlessUnlimited()
    {
        var world = new SmallWorld(content: Content, units: Roster);

        // The script names no unit and Run targets 1001, yet the change lands on index 1, unit 7,
        // which holds the perk.
        Assert.Equal(["units.list.1.unitData.perk_charges.map.set.33.1"], world.Run("ImpPerkCharges{perk_id:33}"));
        Assert.Empty(world.Run("ImpPerkCharges{perk_id:31}"));
        var failure = Assert.Throws<InvalidOperationException>(() => world.Run("ImpPerkCharges{perk_id:32}"));

        Assert.Contains("Закончились заряды перка", failure.Message, StringComparison.Ordinal);
        // The logged value is the number of charges before spending, 2 for perk 33. The failed use
        // of perk 32 leaves no entry.
        Assert.Equal(["perk_id:33 value:2", "perk_id:31 value:-1"], world.ReadLog());
    }

    /// <summary>Each new level runs its own script and then the unit's.</summary>
    [Theory]
    [InlineData("#19.9", 2, "")]
    [InlineData("#0.9", 2, "")]
    [InlineData("#35", 4, "3 2 1 2")]
    public void ExperienceRaisesLevels(string value, int level, string scripts)
    {
        var world = new SmallWorld(content: Content, units: Roster);

        var changes = world.Run($"UnitImpExp{{value:{value}}}", target: 7);

        Assert.Equal(level, world.State.UnitsState.Units[1].Level);
        // The last character is enough because the shared impacts have one-digit ids. Creating the
        // counter first writes a 0, which is dropped below. For 35 experience, level 3 writes 3
        // and the unit 2, then level 4 writes 1 and the unit 2.
        var counts = changes.Where(change => change.StartsWith("global_scorers.map.set.10.", StringComparison.Ordinal)).Select(change => change[^1]);
        Assert.Equal(scripts, string.Join(' ', counts.Where(count => count != '0')));
    }

    [Fact]
    public void InABattleExperienceStrengthensTheMember()
    {
        // Maximum health becomes 20 times the level, so 20 experience takes unit 7 to level 3 and
        // its maximum to 60, while its current health stays at 50.
        var content = Content.Replace("7:{id:7,", "7:{id:7,hp_max:FormulaMult{mult:[#20,FormulaUnitParam{param:1}]},", StringComparison.Ordinal);
        // Ally 66 fights but is not in the roster; giving it experience must pass without an
        // error.
        var world = new SmallWorld(SmallWorld.Battle(SmallWorld.Ally(50, 7) + "," + SmallWorld.Ally(50, 66), SmallWorld.Member(0, 80)), content, Roster);

        world.Run("UnitImpExp{value:#20}", target: 7);
        world.Run("UnitImpExp{value:#20}", target: 66);
        Assert.Equal((50, 60), (world.State.BattleState.Data!.Allies[7].CurrentHp, world.State.BattleState.Data.Allies[7].HpMax!.Value));
        Assert.Equal("", world.Errors);

        // Here the owner is enemy 0, and that alone turns the accepted call into an error.
        world.Run("UnitImpExp{value:#20}", target: 7, owner: 0);
        Assert.Equal("The enemy cannot receive exp target = 7|", world.Errors);
    }
}
