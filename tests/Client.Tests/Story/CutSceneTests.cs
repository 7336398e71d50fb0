using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Framework.Windows;
using Client.Services;
using Client.Story;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Tests.Story;

public class CutSceneTests
{
    private const int Landing = 101;
    private const int TestScene = 1;

    private static readonly string[] Reading = ["lesson-control", "lesson-anywhere", "talk"];
    private static readonly string[] Skipping = ["lesson-control", "lesson-anywhere", "skip", "video_skip"];

    /// <summary>Lessons with a control and action scenes need their own place; other tests play them there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EveryCutSceneReachesItsEndAndReturnsTheStage(bool isSkipped)
    {
        // The talks are all played on one stage, so that they don't end its run.
        using var player = TestPlayer.Start(new(NamedPlayer.Late) { PrepareDesign = RemoveScripts });
        player.Game.EnterStage(Landing);
        var walker = new StageWalker(player).WaitForStage();
        var scenes = player.Game.Logic.Static.CutScenesStatic.CutScenes.Values.Where(scene => !NeedsItsOwnPlace(scene)).ToList();
        Assert.True(scenes.Count > 40);

        foreach (var scene in scenes)
        {
            var run = new Run(player, scene.Id);
            run.Finish(isSkipped ? Skipping : Reading);
            Assert.Equal(scene.Frames.Count, run.FramesPlayed);
        }

        player.Wait(1.2);
        var start = StageWalker.TeamX;
        walker.Hold(-1, () => StageWalker.TeamX < start - 50);
        Assert.True(StageWalker.TeamX < start - 50);
    }

    [Fact]
    public void AnActionSceneIsPlayedByItsStage()
    {
        using var player = TestPlayer.Start();
        var data = player.Game.Logic.Static;
        var scene = data.CutScenesStatic.CutScenes.Values.First(one => one.Frames.Values.Any(frame => frame.Data?.TemplateLabel == CutSceneType.ActionScene));
        player.Game.EnterStage(player.Game.Logic.State.ExplorerState.StagesStatic.Values.Single(stage => stage.OrvanId == "SampleScene").Id);
        new StageWalker(player).WaitForStage();

        var run = new Run(player, scene.Id);
        run.Finish(Reading);
        Assert.Equal(scene.Frames.Count, run.FramesPlayed);
    }

    [Fact]
    public void AClickCompletesThePhraseTheNextGoesOnAndRetryStartsOver()
    {
        using var player = StartWith(Dialog(Enter(2, "blade"), Say(2, "First words"), Say(2, "Second words")));
        var run = new Run(player, TestScene);
        player.WaitFor("First words");
        player.Wait(0.3);
        Assert.False(player.Sees("more"));

        player.Click("talk");
        player.WaitFor("more");
        Assert.True(player.Sees("First words"));
        player.Click("talk");
        player.WaitFor("Second words");

        player.Click("retry");
        player.WaitFor("First words");
        player.Click("skip");
        player.WaitUntil(() => run.IsFinished, "the end");
        Assert.Equal(["Execute, 0", "Retry, 0", "Complete, -1", "Execute, 0", "Skip, 0"], Reports(player));
    }

    [Fact]
    public void PortraitsMoveAndLeaveAndFaultyEventsAreLoggedAndPassed()
    {
        using var player = StartWith(
            Dialog(
                Enter(1, "guard", EnableSlotEffect.EnableAction3),
                Enter(6, "blade"),
                Enter(5, "keeper_portrait", EnableSlotEffect.EnableMoveRight),
                Say(1, "Hello", speed: 0),
                Event(CutSceneEventType.MovePortrait, """ "slot_from": 1, "slot_to": 3, "time": 0.2 """),
                Event(CutSceneEventType.RemovePortrait, """ "slot": 5, "anim_type_remove": 2 """),
                Event(CutSceneEventType.PauseDialog, """ "timeout": 0.5 """),
                Say(3, "Goodbye", speed: 0)),
            Dialog(Enter(2, "blade"), Say(2, "Alone", speed: 0)));
        player.Game.Log.Expect("guard:EnableAction3");
        player.Game.Log.Expect("No available slot slotId = 6");
        _ = new Run(player, TestScene);
        player.WaitFor("Hello");
        Assert.Equal(["slot5", "slot1"], Slots());

        player.Wait(0.3);
        player.Click("talk");
        // Clicks during the move and the pause are ignored.
        player.Click("talk");
        player.WaitFor("slot3/Hello");
        player.WaitFor("Goodbye");
        Assert.Equal(["slot3"], Slots());

        // Skipping ends one frame only, and the next one starts on an empty stage.
        player.Click("skip");
        player.WaitFor("Alone");
        Assert.Equal(["slot2"], Slots());

        IEnumerable<string> Slots() => player.Sight.Objects.Where(one => one.Get<CutSceneSlot>() != null).Select(slot => slot.Name);
    }

    [Theory]
    [InlineData("""{ "type": { "template_id": 169 }, "condition": { "template_id": LEVEL, "operator": EQUAL, "value": null } }""")]
    [InlineData("""{ "type": null }""")]
    public void ACutSceneFinishesWithoutAPlayedFrameAndAfterAnException(string frame)
    {
        using var player = StartWith(frame.Replace("LEVEL", $"{(int)ConditionType.CondPlayerLevel}").Replace("EQUAL", $"{(int)OperatorType.Equal}"));
        player.Game.Log.Expect("cannot be played");
        var run = new Run(player, TestScene);

        player.WaitUntil(() => run.IsFinished, "the end", seconds: 3);
        Assert.Equal((0, false), (run.FramesPlayed, player.Game.Services.Resolve<ExplorerFacade>().Controller.HasCutScene));
    }

    internal static TestPlayer StartWith(params string[] frames) => TestPlayer.Start(new()
    {
        PrepareDesign = design => design["cutscenes"]![$"{TestScene}"] = JsonNode.Parse($$"""{ "id": {{TestScene}}, "frames": {{Map(frames)}} }"""),
    });

    private static string Map(string[] entries) => $"{{ {string.Join(", ", entries.Select((entry, index) => $"\"{index}\": {entry}"))} }}";

    private static string Dialog(params string[] events) => $$"""{ "type": { "template_id": {{(int)CutSceneType.Dialog}}, "events": {{Map(events)}} } }""";

    private static string Event(CutSceneEventType kind, string fields) => $$"""{ "events": { "template_id": {{(int)kind}}, {{fields}} } }""";

    private static string Enter(int slot, string art, EnableSlotEffect effect = EnableSlotEffect.EnableIdle) =>
        Event(CutSceneEventType.ChangePortrait, $""" "slot": {slot}, "orvan_id": "{art}", "anim_type": {(int)effect}, "priority": {slot} """);

    private static string Say(int slot, string phrase, int speed = 2) =>
        Event(CutSceneEventType.TextDialog, $""" "slot": {slot}, "phrase": "{phrase}", "speed": {speed} """);

    private static IEnumerable<string> Reports(TestPlayer player) =>
        from entry in player.Game.Log.Entries
        let parts = entry.Text.Split($"SetCutScene({TestScene}, ")
        where parts.Length == 2
        let args = parts[1].TrimEnd(')').Split(", ")
        select $"{Enum.Parse<LogTutorialType>(args[0])}, {args[1]}";

    private static bool NeedsItsOwnPlace(ICutScene scene) => scene.Frames.Values.Any(
        frame => frame.Data is { TemplateLabel: CutSceneType.ActionScene }
            or ICutSceneTutorial { TemplateLabel: CutSceneType.Tutorial, ControlId: not (null or "" or "tutor_go") });

    private static void RemoveScripts(JsonNode design)
    {
        foreach (var (_, frame) in design["cutscenes"]!.AsObject().SelectMany(scene => scene.Value!["frames"]!.AsObject()))
        {
            if (frame!["type"]!["impact"]?.ToJsonString().Contains($"\"template_id\":{(int)ImpactType.ImpCompleteStage}") == true)
            {
                frame["type"]!["impact"] = null;
            }
        }
    }

    /// <summary>One cut scene, played with the game's own services.</summary>
    internal sealed class Run
    {
        private readonly TestPlayer _player;

        public Run(TestPlayer player, int id = TestScene)
        {
            _player = player;
            var (game, services) = (player.Game, player.Game.Services);
            var service = new CutSceneService(
                services.Resolve<IGuiService>(),
                game.Logic,
                services.Resolve<SelectionService>(),
                services.Resolve<IVideoService>(),
                services.Resolve<IAudioService>(),
                services.Resolve<ExplorerFacade>(),
                game.Loop);
            game.Loop.Enter(() => service.StartCutScene(id, () => IsFinished = true, () => FramesPlayed++));
        }

        public bool IsFinished { get; private set; }

        public int FramesPlayed { get; private set; }

        /// <summary>Keeps clicking the first of these controls that is there. Long frames keep this fast.</summary>
        public void Finish(string[] controls)
        {
            for (var tries = 0; !IsFinished; tries++)
            {
                if (tries > 400)
                {
                    throw _player.Game.Fail("The cut scene does not end");
                }

                _player.Game.Step(0.25);
                if (controls.FirstOrDefault(_player.CanClick) is { } control)
                {
                    _player.ClickAt(_player.Sight.CenterOf(_player.FindAll(control)[0]));
                }
            }
        }
    }
}
