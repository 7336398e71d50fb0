/*
 * Tests the commands that run content scripts: stage, room and level activations, interactive
 * objects with perks, and cut-scenes. Nearly every script sets scorer 10 to its own number, so
 * Counter tells which one ran last. GameHost.Send previews a command, runs it and plays its frames
 * at once; tests that look at the state between frames call Game.Commands directly and execute the
 * frames themselves.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;

namespace Logic.Tests.Meta;

public class ActivationTests
{
    private static readonly ExplorerPositionData Place = new() { Position = 1.5f, Room = "steps" };

    /// <summary>
    /// Object 5 has five activations, addressed by index 0 to 4: free, class 31 with level 2, class
    /// 31 for unit 1002 only, one that spends perk 7 itself, and a shared script with a pause.
    /// Perks 7 and 9 have class 31 and two stars; perk 8 has class 32.
    /// </summary>
    private readonly GameHost _host = new(
        Script.ToJson("""
            {scorers:{10:{id:10,domain:1}},
            stages:{12:{id:12,impact_init:ImpChangeData{parameter:10,operator:Set,value:#1}}},
            rooms:{1201:{stage_id:12,impact_init:ImpChangeData{parameter:10,operator:Set,value:#2}}},
            player_levels:{1:{level:1,impact_init:ImpChangeData{parameter:10,operator:Set,value:#3}},2:{level:2,impact_init:ImpChangeData{parameter:10,operator:Set,value:#4}}},
            interactive_objects:{5:{room_id:1201,activations:[
                {impact:ImpChangeData{parameter:10,operator:Set,value:#5}},
                {source:{perk_class_id:31,perk_level:2},impact:ImpChangeData{parameter:10,operator:Set,value:#6}},
                {source:{perk_class_id:31,unit_id:1002},impact:ImpChangeData{parameter:10,operator:Set,value:#7}},
                {source:{perk_class_id:31},impact:ImpPerkCharges{perk_id:7}},
                {impact:@1}]}},
            embed_impacts:{1:{impact:ImpContainer{block:[
                ImpChangeData{parameter:10,operator:Set,value:#20},ImpDelay{value:#1.5},ImpShake{},ImpChangeData{parameter:10,operator:Set,value:#21}]}}},
            units:{1001:{},1002:{}},
            perks:{7:{unit_id:1001,class_id:31},8:{unit_id:1001,class_id:32},9:{unit_id:1002,class_id:31}},
            cutscenes:{
                80:{frames:{10:{type:Impact{impact:ImpChangeData{parameter:10,operator:Set,value:#10}}},3:{type:Impact{impact:ImpChangeData{parameter:10,operator:Set,value:#3}}},7:{type:Dialog{}}}},
                81:{},82:{frames:[{type:Impact{impact:@1}}]}}}
            """),
        Script.ToJson("""
            {level:1,current_stage_id:12,isRun:true,units:(
            {unit_id:1001,level:1,position:1,perks:{7:2,8:1},perk_charges:{7:1,8:1}},{unit_id:1002,level:1,position:2,perks:{9:2},perk_charges:{9:-1}})}
            """));

    private long Counter => _host.Rules.ScorersAccessor.State.Values[10];

    /// <summary>
    /// Flattened in unit order, so the values belong to perks 7, 8 and 9 and start as 1, 1 and -1.
    /// </summary>
    private IEnumerable<int> Charges => _host.Rules.UnitsAccessor.State.Units.SelectMany(unit => unit.PerkCharges.Select(perk => perk.Value));

    /// <summary>
    /// A scorer that has no value yet is first set to 0 and then to the script's number, which
    /// gives two change strings. Stage 12 has no finish script, so StageFinish leaves only the
    /// position, and StageInit is the one type that records no position.
    /// </summary>
    [Theory]
    [InlineData(ExplorerImpactType.StageInit, 12, "global_scorers.map.set.10.0 global_scorers.map.set.10.1")]
    [InlineData(ExplorerImpactType.StageFinish, 12, "position.position:1.5|room:steps")]
    [InlineData(ExplorerImpactType.RoomsInit, 1201, "position.position:1.5|room:steps global_scorers.map.set.10.0 global_scorers.map.set.10.2")]
    [InlineData(ExplorerImpactType.PlayerLevels, 2, "position.position:1.5|room:steps global_scorers.map.set.10.0 global_scorers.map.set.10.3")]
    public void EachActivationTypeRunsItsScript(ExplorerImpactType type, int id, string changes) =>
        Assert.Equal(changes, string.Join(' ', _host.Send(commands => commands.Activation(type, id, Place))));

    [Fact]
    public void AnObjectIsUsedFrameByFrame()
    {
        Assert.Equal(
            ["log.map.set.0.activation_id:0,int_object_id:5,template_id:95", "position.position:1.5|room:steps", "global_scorers.map.set.10.0", "global_scorers.map.set.10.5", "last_interactive_id.5"],
            _host.Send(commands => commands.ActivationObject(5, 0, null, Place)));
        Assert.Equal(["current_room_id.1202"], _host.Send(commands => commands.SetRoom(1202)));

        // Sent directly, so its frame stays pending: the rules already read 6 while the sandbox,
        // which follows the shown state, still reads 5.
        _host.Game.Commands.ActivationObject(5, 1, new() { UnitId = 1001, PerkId = 7 }, Place);
        Assert.Equal((6, 5), (Counter, _host.Sandbox.State.ScorersState.Values[10]));
        var frame = Assert.Single(_host.Game.Logic.GetCutSceneResults());
        frame.Execute();
        Assert.Equal(6, _host.Sandbox.State.ScorersState.Values[10]);
        // Perk 7 paid one charge, from 1 to 0; the other perks are untouched.
        Assert.Equal([0, 1, -1], Charges);
    }

    /// <summary>Regression: the object's script used to run even when the perk was refused.</summary>
    [Theory]
    [InlineData(1, 0, 0, "Can't complete activation without perk. activation perkClassId = 31")]
    [InlineData(1, 1001, 8, "Perk cannot be applied. UnitId = 1001 perkId = 8 perk class id = 32  activation perkClassId = 31")]
    [InlineData(0, 1001, 7, "Perk cannot be applied. UnitId = 1001 perkId = 7 perk class id = 31  activation perkClassId = 0")]
    [InlineData(2, 1001, 7, "Perk cannot be applied. UnitId = 1001 need unit id = 1002")]
    [InlineData(1, 1002, 7, "Not enough stars to use the perk. UnitId = 1002 perkId = 7 perkStars = 0 activation stars = 2 ")]
    public void AWrongPerkIsRefused(int index, int unitId, int perkId, string reason) =>
        Assert.Equal(reason, _host.Refuse(commands => commands.ActivationObject(5, index, perkId == 0 ? null : new() { UnitId = unitId, PerkId = perkId }, Place)));

    /// <summary>The script spends the last charge itself; spending another would give -1, which means unlimited.</summary>
    [Fact]
    public void LastChargeIsNotSpentTwice()
    {
        // The same perk is used twice: the first use takes its only charge, so the second must be
        // refused.
        var hands = new PerkExecuteData { UnitId = 1001, PerkId = 7 };

        _host.Send(commands => commands.ActivationObject(5, 3, hands, Place));

        Assert.Equal([0, 1, -1], Charges);
        Assert.Equal("НNot enough stars to use the perk. UnitId = 1001 perkId = 7", _host.Refuse(commands => commands.ActivationObject(5, 1, hands, Place)));
        // A count of -1 does not block the use, but the use still lowers it, to -2.
        _host.Send(commands => commands.ActivationObject(5, 2, new() { UnitId = 1002, PerkId = 9 }, Place));
        Assert.Equal([0, 1, -2], Charges);
    }

    [Fact]
    public void ACutSceneRunsItsScriptsInTheOrderOfItsFrames()
    {
        // The second argument is a position in key order, not a frame key. Frames 10, 3 and 7 are
        // ordered 3, 7, 10, so index 2 runs the script that sets 10, and index 1 hits the dialog,
        // which has no script to run.
        _host.Send(commands => commands.RunCutSceneImpact(80, 2));
        Assert.Equal(10, Counter);
        Assert.Equal("RunCutSceneImpact cutsceneid = 80 index = 1 no type impact", _host.Refuse(commands => commands.RunCutSceneImpact(80, 1)));

        // An unknown id falls back to the first cut-scene.
        _host.Log.Lines.Clear();
        // Index 0 of the fallback, cut-scene 80, is the frame with key 3, so the counter becomes
        // 3.
        _host.Send(commands => commands.RunCutSceneImpact(99, 0));
        Assert.Equal(3, Counter);
        Assert.DoesNotContain("Mode", string.Concat(_host.Log.Lines));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PausesSplitAScriptIntoStepsAndClientActionsWaitForTheirStep(bool isCutScene)
    {
        // The client view, which changes only as steps are executed, unlike Counter, which reads
        // the rules.
        var shown = _host.Game.State.ScorersState.Values;
        var shakenAt = new List<long>();
        // The handler queues its callback through BatchAction instead of acting at once, so the
        // callback records what the view shows when its step is played.
        _host.Logics.ImpactController.RegisterImpact<RiziVuder.Logic.Static.IImpact>(
            ImpactType.ImpShake, (_, _) => _host.Logics.ApplyChangeLogic.BatchAction(() => shakenAt.Add(shown[10])));

        // Both branches reach embedded script 1, which sets 20, pauses for 1.5, shakes and then
        // sets 21. Send would play the steps immediately, so the commands are called directly.
        if (isCutScene)
        {
            _host.Game.Commands.RunCutSceneImpact(82, 0);
        }
        else
        {
            _host.Game.Commands.ActivationObject(5, 4, null, Place);
        }

        var steps = _host.Game.Logic.GetCutSceneResults();
        Assert.Equal([0, 1.5f], steps.Select(step => step.Time));
        steps[0].Execute();
        // The first step only sets 20; the shake comes after the pause and must still be waiting.
        Assert.Empty(shakenAt);
        steps[1].Execute();
        // Within the second step the order holds too: the shake sees 20, because 21 is applied
        // after it.
        Assert.Equal([20], shakenAt);
        Assert.Equal(21, shown[10]);
    }
}
