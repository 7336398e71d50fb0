/*
 * Checks that a turn is calculated at once but shown in steps. A command leaves its results in the
 * logic, GetCallbacks hands them over, and the views change, or client actions such as a shake
 * run, as the frames are executed in order. The tests therefore look at the views before, between
 * and after those calls, and also cover a turn that fails halfway, a client action that throws,
 * and batches applied without waiting for their frames.
 */
using Base;
using RiziVuder.Data;
using static RiziVuder.Data.BattleTurnResultType;

namespace Logic.Tests.Rules.Battle;

public class FrameTests
{
    /// <summary>Two timed hits, then the turn's cost in the last frame.</summary>
    private const string TwoHits = """
        3:{id:3,params:{unit_id:1001},mana:#2,impact_unit:ImpContainer{block:[
            UnitImpExecute{target:AllEnemies,condition_type:1,impact_unit:ImpSetTarget{}},
            UnitImpAnim{time:#1.2,orvan_id:shot,shell_duration:0.3s},
            UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpHp{value:#-10}},
            ImpDelay{value:#0.5},
            UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpHp{value:#-20}}]}}
        """;

    /// <summary>
    /// The mobs get the ids 0 and 1 in list order; the tests aim at 1, so a hit on the default
    /// first mob would show.
    /// </summary>
    private const string TwoMobs = "[{mob_id:7,wave:1,position:1},{mob_id:7,wave:1,position:2}]";

    [Fact]
    public void EachHitReachesTheViewsAtItsTime()
    {
        var battle = new TestBattle(TwoHits, mobs: TwoMobs).Start();

        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 1, 3);
        var results = battle.Host.Game.Logic.GetCallbacks();

        // GetCallbacks empties the queue as it returns it, so the results must be kept from the
        // first call.
        Assert.Empty(battle.Host.Game.Logic.GetCallbacks());
        var ability = results[1].AbilityResult!;
        Assert.Equal((1, TestBattle.Unit, 3, 1), (ability.Index, ability.OwnerId, ability.AbilityId, ability.MainTarget));
        Assert.Equal([0, 1], ability.Frames[0].AdditionalTarget);
        // The command has finished, yet the views still hold the health and mana from before the
        // turn.
        Assert.Equal((50, 0), (battle.Enemy(1).CurrentHp.Value, battle.Mana));
        List<(int, int, float, float, long)> seen = [];
        foreach (var frame in ability.Frames)
        {
            frame.Execute();
            seen.Add((frame.ParentIndex, frame.Index, frame.Time, battle.Enemy(1).CurrentHp.Value, battle.Mana));
        }

        // The pause would go back in time, which is an error in the content.
        Assert.Equal([(1, 0, 0, 50, 0), (1, 1, 1.2f, 40, 0), (1, 2, 1.2f, 20, 2)], seen);
        // The delay's 0.5 counts as a point in time and isn't added to the 1.2 already reached.
        // The frame is still created, but at 1.2, so the second hit stays a separate step.
        Assert.Equal(
            ["last frame = (1:1.2) time more new frame time (0.5). The time of the new frame will be replaced with value =  1.2"],
            battle.TakeErrors());
    }

    [Fact]
    public void ClientActionsWaitForTheirFrame()
    {
        var battle = new TestBattle("3:{id:3,params:{unit_id:1001},impact_unit:ImpShake{}}").Start();
        var shaken = new List<BattleTurnResultType>();
        var logic = battle.Host.Game.Logic;
        battle.OnShake(() => shaken.Add(ActiveAbility));

        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 0, 3);
        Assert.Empty(shaken);
        foreach (var result in logic.GetCallbacks().Where(result => result.Type == ActiveAbility))
        {
            Array.ForEach(result.AbilityResult!.Frames, frame => frame.Execute());
        }

        Assert.Single(shaken);
        // With no turn in progress, BatchAction runs its action at once: the list is empty without
        // another frame being executed.
        battle.Host.Logics.ApplyChangeLogic.BatchAction(() => shaken.Clear());
        Assert.Empty(shaken);
    }

    /// <summary>The script of ability 4 fails after its first hit.</summary>
    [Fact]
    public void FailedTurnLeavesNoFramesForTheNext()
    {
        var battle = new TestBattle(
            TwoHits + ",4:{id:4,params:{unit_id:1001},impact_unit:ImpContainer{block:[UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpHp{value:#-10}},UnitImpAnim{time:#1},ImpEmbed{impact_id:404}]}}",
            mobs: TwoMobs).Start();
        Assert.Throws<InvalidOperationException>(() => battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 1, 4));
        // The hit before the failure has changed the state but hasn't reached the views.
        Assert.Equal(50, battle.Enemy(1).CurrentHp.Value);

        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, -1, 2);

        var results = battle.Host.Game.Logic.GetCallbacks();
        Assert.Equal([StartTurn, ActiveAbility, Buff, EndTurn], results.Select(result => result.Type));
        Assert.Equal((1, null), (results[1].AbilityResult!.Index, results[1].AbilityResult!.MainTarget));
        // No frame has been executed, yet the view has moved from 50 to 40: the failed turn's hit
        // is kept and shown by the next command, outside the new turn's frames.
        Assert.Equal(40, battle.Enemy(1).CurrentHp.Value);
    }

    [Fact]
    public void ClientImpactsOfStartAbilitiesWaitUntilTheirOwnerIsInTheViews()
    {
        var battle = new TestBattle(
            "80:{id:80,params:{mob_id:8},activation:TriggerStartBattle{},impact_unit:ImpShake{}}",
            mob: "hp_max:#10",
            mobs: "[{mob_id:7,wave:1,position:1},{mob_id:8,wave:2,position:1}]").Start();
        var shownOwner = new List<bool>();
        // Records what the views hold at the moment of the shake; false would mean that it ran
        // before mob 8 was added.
        battle.OnShake(() => shownOwner.Add(battle.Data!.Enemies.Values.Any(enemy => enemy.StaticId == 8)));

        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 0, 1);
        Assert.Empty(shownOwner);
        battle.Host.PlayFrames();

        Assert.Equal([true], shownOwner);
        Assert.Empty(battle.TakeErrors());
    }

    [Fact]
    public void TheBuffPhaseHasPausesAndAFailingClientActionLosesNoViewUpdate()
    {
        // The shake stands before the hit in the same frame, so its exception would cost the view
        // 10 damage if it weren't caught and logged.
        var battle = new TestBattle(
            "3:{id:3,params:{unit_id:1001},impact_unit:UnitImpBuff{buff_id:9,value:#2}}",
            content: "buffs:{9:{id:9,impact_unit:ImpContainer{block:[ImpDelay{value:#0.5},ImpShake{},UnitImpHp{value:#-10}]}}}").Start();
        battle.OnShake(() => throw new InvalidOperationException("no camera"));

        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, -1, 3);
        var frames = battle.Host.Game.Logic.GetCallbacks().Single(result => result.Type == Buff).OtherTurnResult!.Frames;
        // The delay splits the phase in two: frame 0 comes before the pause, and the shake and the
        // hit wait in the frame at 0.5.
        Assert.Equal([0, 0.5f], frames.Select(frame => frame.Time));
        frames[0].Execute();
        Assert.DoesNotContain(battle.Host.Log.Lines, line => line.Contains("no camera"));
        frames[1].Execute();

        Assert.Equal(90, battle.Ally().CurrentHp.Value);
        Assert.Contains(battle.Host.Log.Lines, line => line.Contains("no camera"));
    }

    [Fact]
    public void PendingBatchesCanBeAppliedImmediatelyInOrder()
    {
        var battle = new TestBattle(TwoHits, mobs: TwoMobs).Start();
        var health = new List<float>();
        battle.Enemy(1).CurrentHp.Subscribe(health.Add);
        battle.Commands.ExecuteUnitAbility(TestBattle.Unit, 1, 3);

        ((RiziVuder.Logic.IClientLogicFacade)battle.Host.Game).ChangesApplier.ApplyWaitingBatches();
        // The first 50 comes from subscribing. The batches then arrive one by one, so 40 is seen
        // and not skipped on the way to 20.
        Assert.Equal([50, 40, 20], health);
        // Drops the message that the delay in TwoHits logs, so that the last check covers only
        // PlayFrames.
        battle.TakeErrors();
        battle.Host.PlayFrames();

        // Executing the frames afterwards must not apply the same batches again.
        Assert.Equal([50, 40, 20], health);
        Assert.Empty(battle.TakeErrors());
    }
}
