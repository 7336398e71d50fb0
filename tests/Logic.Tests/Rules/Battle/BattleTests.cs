using RiziVuder.Data;
using RiziVuder.Logic;
using static RiziVuder.Data.BattleTurnResultType;

namespace Logic.Tests.Rules.Battle;

public class BattleTests
{
    private const string Stun = "buffs:{9:{id:9,withdraw_turn:1,buff_type_id:[553]}}";
    private const string StunMob = "[{mob_id:7,wave:1,position:1,impact_init:UnitImpBuff{buff_id:9,value:#2}}]";
    private const string StunUnit = "[{mob_id:7,wave:1,position:1,impact_init:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpBuff{buff_id:9,value:#2}}}]";
    private const string MobHits = "ai:UnitImpAbility{ability_id:70}";
    private const string HitAll = "70:{id:70,params:{mob_id:7},impact_unit:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-60}}}";

    /// <summary>The phases that each kind of turn shows, in order, and the errors that it logs.</summary>
    public static TheoryData<string, string, int, BattleTurnResultType[], string[]> Turns => new()
    {
        { "", "", 1, [StartTurn, ActiveAbility, Buff, EndTurn], [] },
        { "", StunUnit, 0, [StartTurn, Buff, EndTurn], [] },
        { "", "", 3, [StartTurn], ["No actable ability unitId = 1001 ablilityId = 3", "Apppy Mode need Auto"] },
        { MobHits, "", -1, [StartTurn, ActiveAbility, Buff, EndTurn], [] },
        { "", "", -1, [StartTurn, Buff, EndTurn], [] },
        { MobHits, StunMob, -1, [Buff, EndTurn], [] },
        { "", "", -2, [], ["mob id = 5 dead."] },
        { "", "", -3, [], ["unit id = 5 dead."] },
    };

    [Theory]
    [MemberData(nameof(Turns))]
    public void EachPhaseOfATurnHasItsFrames(string mob, string mobs, int ability, BattleTurnResultType[] phases, string[] errors)
    {
        var battle = new TestBattle(
            HitAll + ",3:{id:3,params:{unit_id:1001},actable:CondFormula{operator:More}}", mob, mobs == "" ? TestBattle.OneMob : mobs, content: Stun).Start();

        var shown = battle.Play(commands =>
        {
            switch (ability)
            {
                case -1: commands.ExecuteMobAbility(0); break;
                case -2: commands.ExecuteMobAbility(5); break;
                case -3: commands.ExecuteUnitAbility(5, 0, 1); break;
                default: commands.ExecuteUnitAbility(TestBattle.Unit, 0, ability); break;
            }
        });

        Assert.Equal(phases, shown);
        Assert.Equal(errors, battle.TakeErrors());
    }

    [Fact]
    public void AUnitMayBeHitAgainAfterItHasFallen()
    {
        var battle = new TestBattle(HitAll.Replace("UnitImpHp{value:#-60}", "ImpContainer{block:[UnitImpHp{value:#-60},UnitImpHp{value:#-60},UnitImpHp{value:#-60}]}"), MobHits).Start();

        battle.Play(commands => commands.ExecuteMobAbility(0));

        var unit = battle.Host.Rules.UnitsAccessor.State.Units[0];
        Assert.Equal((0, true, -1001), (unit.CurrentHp, unit.Reserve, unit.ExplorerPosition));
        Assert.Equal(BattleStatus.Lose, battle.Data!.Status.Value);
    }

    /// <summary>The reward goes to the buff's caster, even though it was the mob's own turn.</summary>
    [Fact]
    public void MobKilledByPoisonIsRewardedOnce()
    {
        var battle = new TestBattle(
            "3:{id:3,params:{unit_id:1001},impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpBuff{buff_id:79,value:#3}}}",
            "impact_win:ImpContainer{block:[ImpChangeMoney{money_type_id:5,operator:Add,value:#7},UnitImpExecute{target:AllAllies,condition_type:1,impact_unit:UnitImpBuff{buff_id:80,value:#1}}]}",
            content: "buffs:{79:{id:79,withdraw_turn:1,impact_unit:UnitImpHp{value:#-50}},80:{id:80}}").Start();
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));

        battle.Play(commands => commands.ExecuteMobAbility(0));

        Assert.Equal(BattleStatus.Win, battle.Data!.Status.Value);
        Assert.Equal(7, battle.Money);
        Assert.Equal([80], battle.Ally().Buffs.Keys);
    }

    /// <summary>The second mob's death script kills the first one at the very end of the turn.</summary>
    [Fact]
    public void DeathCausedByAnotherDeathIsRewardedToo()
    {
        var battle = new TestBattle(
            mob: "impact_win:ImpContainer{block:[ImpChangeMoney{money_type_id:5,operator:Add,value:#7},UnitImpExecute{target:AllAllies,condition_type:1,impact_unit:UnitImpHp{value:#-50}}]}",
            mobs: "[{mob_id:7,wave:1,position:1},{mob_id:7,wave:1,position:2,impact_init:UnitImpBuff{buff_id:79,value:#1}}]",
            content: "buffs:{79:{id:79,withdraw_turn:1,impact_takeoff:UnitImpHp{value:#-50}}}").Start();

        battle.Play(commands => commands.ExecuteMobAbility(1));

        Assert.Equal(14, battle.Money);
        Assert.Equal(BattleStatus.Win, battle.Data!.Status.Value);
    }

    [Fact]
    public void WavesFollowOneAnother()
    {
        var battle = new TestBattle(
            "70:{id:70,params:{mob_id:8},activation:TriggerStartBattle{},impact_unit:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-1}}}",
            "hp_max:#10",
            "[{mob_id:7,wave:2,position:3},{mob_id:7,wave:1,position:1},{mob_id:8,wave:2,position:2,impact_init:UnitImpHp{value:#-5}}]").Start();
        Assert.Equal([0], battle.Data!.Enemies.Keys);
        Assert.Equal((3, 1), (battle.Data.CurrentId.Value, battle.Data.CurrentWave.Value));

        var shown = battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1));

        // The mob's own script runs in the turn that spawns it, and its ability right after.
        Assert.Equal([StartTurn, ActiveAbility, Buff, EndTurn, PassiveAbility], shown);
        Assert.Equal([(1, 7, 3, 10f), (2, 8, 2, 75f)], battle.Data.Enemies.Select(enemy => (enemy.Key, enemy.Value.StaticId, enemy.Value.Position, enemy.Value.CurrentHp.Value)));
        Assert.Equal(99, battle.Ally().CurrentHp.Value);
        Assert.Equal((BattleStatus.Running, 2), (battle.Data.Status.Value, battle.Data.CurrentWave.Value));
    }

    /// <summary>Mob 7 stands in the first wave, mob 8 arrives in the second.</summary>
    [Theory]
    [InlineData("", "UnitImpHp{value:#-999}", "", BattleStatus.Running)]
    [InlineData("", "UnitImpactEscape{}", "", BattleStatus.Running)]
    [InlineData("UnitImpHp{value:#-999}", "UnitImpHp{value:#-999}", "", BattleStatus.Running)]
    [InlineData("", "ImpContainer{}", "UnitImpHp{value:#-999}", BattleStatus.Running)]
    [InlineData("", "UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-999}}", "", BattleStatus.Lose)]
    public void ASideThatFallsAsAWaveArrivesEndsTheTurnAgain(string first, string second, string passive, BattleStatus status)
    {
        var battle = new TestBattle(
            $$"""70:{id:70,params:{mob_id:8},activation:TriggerStartBattle{},impact_unit:{{(passive == "" ? "ImpContainer{}" : passive)}} }""",
            "hp_max:#10",
            $$"""[{mob_id:7,wave:1,position:1,impact_init:{{(first == "" ? "ImpContainer{}" : first)}} },{mob_id:8,wave:2,position:1,impact_init:{{second}} },{mob_id:7,wave:3,position:1}]""").Start();

        if (first == "")
        {
            battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1));
        }

        Assert.Equal(status, battle.Data!.Status.Value);
        Assert.Equal(status == BattleStatus.Running ? [2] : [1], battle.Data.Enemies.Keys);
        Assert.Empty(battle.TakeErrors());
    }

    [Fact]
    public void AUnitThatFleesIsInTheReserveWithItsHealthAfterTheBattle()
    {
        var battle = new TestBattle(
            "70:{id:70,params:{mob_id:7},impact_unit:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:ImpContainer{condition:CondFormula{formula_1:FormulaUnitParam{param:4,target:Target},operator:Less,formula_2:#50},block:[UnitImpHp{value:#-5},UnitImpactEscape{}]}}}",
            MobHits,
            content: "params:{4:{id:4,label:hp}}",
            team: "{unit_id:1002,stars:1,level:1,position:2,hp_current:40}").Start();

        battle.Play(commands => commands.ExecuteMobAbility(0));
        Assert.Equal(BattleStatus.Running, battle.Data!.Status.Value);
        Assert.Equal(0, battle.Ally(1002).CurrentHp.Value);
        battle.Commands.FinishBattle();

        var unit = battle.Host.Rules.UnitsAccessor.State.Units[1];
        Assert.Equal((35, true, -1002), (unit.CurrentHp, unit.Reserve, unit.ExplorerPosition));
    }

    [Fact]
    public void WhenAllFallTogetherTheBattleIsLost()
    {
        const string everybody = "ImpContainer{block:[UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:UnitImpHp{value:#-100}},UnitImpHp{value:#-100}]}";
        var battle = new TestBattle($"3:{{id:3,params:{{unit_id:1001}},impact_unit:{everybody}}}").Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, -1, 3));

        Assert.Equal((0, BattleStatus.Lose), (battle.Enemy().CurrentHp.Value, battle.Data!.Status.Value));
    }

    [Fact]
    public void LeavingABattleLosesIt()
    {
        const string ends = "impact_win:ImpChangeMoney{money_type_id:5,operator:Add,value:#1},impact_lose:ImpChangeMoney{money_type_id:5,operator:Add,value:#2}";
        var battle = new TestBattle(HitAll, MobHits, battle: ends, content: Stun, state: "current_room_id:3,last_interactive_id:4").Start();
        battle.Play(commands => commands.ExecuteMobAbility(0));

        battle.Commands.FinishBattle();

        Assert.Null(battle.Data);
        Assert.Equal(2, battle.Money);
        Assert.Equal(40, battle.Host.Rules.UnitsAccessor.State.Units[0].CurrentHp);
        Assert.Equal(
            [LogBattleType.Start, LogBattleType.Leave, LogBattleType.Lose],
            battle.Host.Game.State.LogState.Log.Values.Where(entry => entry.Params["template_id"] is (int)UserLogType.LogBattle).Select(entry => (LogBattleType)(int)entry.Params["type"]));
    }

    [Fact]
    public void FinishingWithoutABattleLogsAnError()
    {
        var battle = new TestBattle();

        battle.Commands.FinishBattle();

        Assert.Equal(["There is no battle to finish"], battle.TakeErrors());
        Assert.Empty(battle.Host.Sent[^1].Changes);
    }

    /// <summary>A buff keeps the charges that the battle's end doesn't take; a used-up buff runs its removal script.</summary>
    [Fact]
    public void UnitKeepsItsRemainingBuffsAfterTheBattle()
    {
        var battle = new TestBattle(
            mobs: "[{mob_id:7,wave:1,position:1,impact_init:UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:ImpContainer{block:[UnitImpBuff{buff_id:1,value:#3},UnitImpBuff{buff_id:2,value:#1}]}}}]",
            content: "buffs:{1:{id:1,withdraw_finish:1},2:{id:2,withdraw_finish:1,impact_takeoff:ImpChangeMoney{money_type_id:5,operator:Add,value:#7}}}").Start();

        battle.Commands.FinishBattle();

        var unit = battle.Host.Rules.UnitsAccessor.State.Units[0];
        Assert.Equal([new(1, 2), new(2, 0)], unit.Buffs);
        Assert.Equal(7, battle.Money);
    }

    [Theory]
    [InlineData("[]")]
    [InlineData("[{mob_id:7,wave:0,position:1}]")]
    [InlineData("[{mob_id:7,wave:1,position:1},{mob_id:99,wave:2,position:1}]")]
    public void InvalidBattleIsNotSetUp(string mobs)
    {
        var battle = new TestBattle(mobs: mobs);

        Assert.ThrowsAny<Exception>(battle.Generate);

        Assert.Null(battle.Host.Rules.BattleAccessor.State.Data);
    }

    /// <summary>The unit is hit again after it has left.</summary>
    [Fact]
    public void AUnitMayLeaveTheRosterDuringABattle()
    {
        var battle = new TestBattle(
            HitAll.Replace("UnitImpHp{value:#-60}", "ImpContainer{block:[ImpUnitRemove{unit_id:1001},UnitImpExp{value:#5},UnitImpHp{value:#-100}]}"), MobHits,
            team: "{unit_id:1002,stars:1,level:1,position:2,hp_current:100}").Start();
        battle.Play(commands => commands.ExecuteMobAbility(0));

        battle.Commands.FinishBattle();

        Assert.Null(battle.Data);
        Assert.Equal(0, battle.Host.Rules.UnitsAccessor.State.Units[0].CurrentHp);
    }

    [Fact]
    public void AssistJoinsAliveAndCanLeaveInItsOwnTurn()
    {
        const string leaves = "3:{id:3,params:{unit_id:1002},impact_unit:ImpAssistUnsummon{}}";
        var dead = new TestBattle(state: "assist:{unit_id:1002,stars:1,level:1,position:4,hp_current:0}").Start();
        var healedAfterItsFall = new TestBattle(state: "assist:{unit_id:1002,stars:1,level:1,position:-1002,hp_current:30}").Start();
        var guest = new TestBattle(leaves, state: "assist:{unit_id:1002,stars:1,level:1,position:4,hp_current:30}").Start();

        Assert.Equal([TestBattle.Unit], dead.Data!.Allies.Keys);
        Assert.Equal([TestBattle.Unit], healedAfterItsFall.Data!.Allies.Keys);
        Assert.True(guest.Ally(1002).Assist.Value);
        Assert.Equal([StartTurn, ActiveAbility, Buff, EndTurn], guest.Play(commands => commands.ExecuteUnitAbility(1002, -1, 3)));
        Assert.Equal([TestBattle.Unit], guest.Data!.Allies.Keys);
        guest.Commands.FinishBattle();
        Assert.Null(guest.Data);
    }

    [Fact]
    public void UnitsSwapWithTheReserve()
    {
        var battle = new TestBattle(team: "{unit_id:1002,stars:1,level:1,position:2,hp_current:100}").Start();

        Assert.Equal(["current_units.map.remove", "researve_units.map.set", "reserve.True", "position.-1002"], Send(commands => commands.SetReserveUnit(1002)));
        Assert.Contains("exist unit_id = 1001", battle.Host.Refuse(commands => commands.SetActiveUnit(1002, 1)), StringComparison.Ordinal);
        Assert.Equal(["researve_units.map.remove", "current_units.map.set", "reserve.False", "position.3"], Send(commands => commands.SetActiveUnit(1002, 3)));

        IEnumerable<string> Send(Action<ICommands> command) => battle.Host.Send(command).Select(change => change.Split("Data.")[^1].Split(".1002")[0]);
    }

    [Fact]
    public void ManaIsCheckedBeforeTheAbilityRuns()
    {
        const string costly = "3:{id:3,params:{unit_id:1001},mana:#-5,impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpHp{value:#-10}}}";
        const string gives = "4:{id:4,params:{unit_id:1001},mana:#9}";
        var battle = new TestBattle($"{costly},{gives}", mana: 3).Start();
        var sent = battle.Host.Sent.Count;

        var failure = Assert.Throws<InvalidOperationException>(() => battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));

        Assert.Contains("Unable to summon the ability. Not enough mana. present value = 3 value for calling an ability = -2", failure.Message);
        Assert.Empty(battle.Host.Game.Logic.GetCallbacks());
        Assert.Equal((sent, 50, 3), (battle.Host.Sent.Count, battle.Host.Rules.BattleAccessor.GetMember(0)!.CurrentHp, battle.Mana));

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 4));
        Assert.Equal(10, battle.Mana);
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));
        Assert.Equal((5, 40), (battle.Mana, battle.Enemy().CurrentHp.Value));
    }

    [Fact]
    public void AnAbilityWhoseScriptTakesManaCostsWhatIsLeft()
    {
        var battle = new TestBattle("3:{id:3,params:{unit_id:1001},mana:#-5,impact_unit:ImpChangeMana{value:#-3}}", mana: 6).Start();

        Assert.Equal([StartTurn, ActiveAbility, Buff, EndTurn], battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3)));

        Assert.Equal(0, battle.Mana);
    }

    /// <summary>The ability is stored with the mob's, but the unit's script has run it last.</summary>
    [Fact]
    public void MobIsChargedOnlyForItsOwnAbilities()
    {
        var battle = new TestBattle("3:{id:3,params:{unit_id:1001},impact_unit:UnitImpAbility{ability_id:1}}").Start();
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));

        Assert.Equal([StartTurn, Buff, EndTurn], battle.Play(commands => commands.ExecuteMobAbility(0)));
    }

    [Theory]
    [InlineData("limit_turn:1", 2)]
    [InlineData("limit_battle:1", 1)]
    public void AbilityUseLimitsAreEnforced(string limit, int uses)
    {
        var battle = new TestBattle($"3:{{id:3,params:{{unit_id:1001}},{limit}}}").Start();

        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));
        battle.Play(commands => commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3));

        Assert.Equal(uses, battle.Ally().Abilities[3].CountBattle.Value);
    }

    [Fact]
    public void PreviewMatchesTheRealTurnAndRollsBack()
    {
        var battle = new TestBattle(HitAll, MobHits).Start();

        battle.Host.Sandbox.Commands.ExecuteMobAbility(0);
        battle.Host.Sandbox.Commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1);
        var preview = battle.Host.Sandbox.State.BattleState.Data!;
        var (ally, enemy) = (preview.Allies[TestBattle.Unit].CurrentHp, preview.Enemies[0].CurrentHp);
        var frames = battle.Host.Sandbox.Logic.GetCallbacks();
        battle.Host.Sandbox.BackState();

        Assert.Equal((40, 40), (ally, enemy));
        Assert.Empty(frames);
        Assert.Equal((100, 50), (preview.Allies[TestBattle.Unit].CurrentHp, preview.Enemies[0].CurrentHp));
        Assert.Empty(battle.Host.SandboxLog.Lines);
    }
}
