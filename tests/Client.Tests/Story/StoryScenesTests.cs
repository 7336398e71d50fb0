/*
 * Plays the story in a driven game client and checks what the player gets to see and do around its
 * cut scenes. The first test lets a StageWalker play each stage, and the walker's Settled callback
 * drains the game log into a list of reports, which is compared at the end with the frames in the
 * static data. The second test watches one stage for frames in which nothing covers the room. Both
 * attach their observers to FrameEnded before the play that matters, since a handler sees only the
 * frames that end after it was attached.
 */
using System.Text.RegularExpressions;
using Client.Story;
using Client.Tests.Scenes;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Tests.Story;

/// <summary>Plays every cut scene of the content where it really occurs: a new player searches each stage against weak foes.</summary>
public partial class StoryScenesTests
{
    /// <summary>
    /// In the units of StageWalker.TeamX. The team must get further than this, not just as far, to
    /// count as walking.
    /// </summary>
    private const float ProbeDistance = 10;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EveryCutSceneReachesItsEndAndGivesTheInputBack(bool isSkipped)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.New) { DownloadsBundles = true, PrepareDesign = StageRun.WeakenFoes });
        var story = new StoryPlayer(player);
        var reports = new List<Report>();
        var hiddenPhrases = new HashSet<string>();
        // Looks for bubbles that speak while a selection is active and the view is dimmed. Looking
        // at each frame's end catches a phrase that is gone again before the walker settles, and
        // the set keeps a phrase once however many frames it stays.
        player.Game.FrameEnded += () =>
        {
            if (SelectionService.Active && (player.Sees("dim") || player.Sees("darkness")))
            {
                hiddenPhrases.UnionWith(player.FindAll("bubble/phrase").ConvertAll(player.TextOf));
            }
        };
        var walker = new StageWalker(player) { SkipsTalks = isSkipped, Fight = () => FightQuickly(player), Settled = CheckInputAfterCutScene };

        foreach (var stage in story.Stages.ToList())
        {
            // The two opening stages begin by themselves.
            if (stage.Repeatable)
            {
                story.ReturnToHall();
                player.Game.EnterStage(stage.Id);
            }

            walker.WaitForStage();
            // Set anew in each stage, so what earlier stages left over does not decide how far
            // this one can be explored.
            player.Game.Loop.Enter(() => player.Game.Logic.Commands.SetStamina(200));
            walker.Explore();
            walker.Finish();
            player.WaitFor("wonTitle");
            walker.GoHome();
        }

        story.ReturnToHall();
        player.Game.EnterStage(StageRun.Sample);
        walker.WaitForStage().Use("scroll");

        // Every frame is played once. Frames with a condition are alternatives, which LessonTests covers.
        var expected =
            from scene in player.Game.Logic.Static.CutScenesStatic.CutScenes.Values
            from frame in scene.Frames.OrderBy(entry => entry.Key).Select(entry => entry.Value).Index()
            where frame.Item.Condition == null || reports.Exists(report => (report.Scene, report.Frame) == (scene.Id, frame.Index))
            select new Report(scene.Id, frame.Index, isSkipped && IsTalk(frame.Item.Data) ? LogTutorialType.Skip : LogTutorialType.Complete);
        // Both lists are sorted, so the order of play does not matter, but a frame that is missing
        // or reported twice fails. Index counts from 0 after sorting by key: keys 1, 2 and 5 would
        // be frames 0, 1 and 2. A conditional frame is expected only if it was reported, yet its
        // result is still compared.
        Assert.Equal(Sort(expected), Sort(reports));
        Assert.Empty(hiddenPhrases);

        void CheckInputAfterCutScene(StageWalker settled)
        {
            // The pattern matches only a list with at least one report, so the controls are not
            // probed when no frame has ended. The last report is used just to name the frame in
            // the failure message.
            if (TakeReports(player) is [.., var last] added)
            {
                reports.AddRange(added);
                AssertStageTakesInput(player, settled, last);
            }
        }
    }

    /// <summary>Its two action scenes fill the view, so the dark room behind them must not show between the frames.</summary>
    [Fact]
    public void TheRoomIsHiddenFromTheFirstMorningToTheEndOfTheStory()
    {
        using var run = new StageRun(StageRun.GreatLantern, team: [StageRun.Blade, StageRun.Guard]);
        run.Walker.GoTo("by_the_wick");
        var (hasBegun, bareFrames) = (false, 0);
        run.Game.FrameEnded += () =>
        {
            var isCovered = run.Player.Sees("isles") || run.Player.Sees("evening") || run.Player.Sees("talk");
            // Stays true once the first action scene has been seen, so the uncovered room before
            // it is not counted. With the views isles, none, talk in three frames, bareFrames ends
            // at 1.
            hasBegun |= run.Player.Sees("isles");
            bareFrames += hasBegun && !isCovered && !run.Walker.IsAtEnd ? 1 : 0;
        };

        run.Walker.Finish();

        // The count alone would also be 0 if the scene never began, so hasBegun is checked with
        // it.
        Assert.Equal((true, 0), (hasBegun, bareFrames));
        run.Player.WaitUntilGone("evening");
    }

    /// <summary>
    /// A frame without data is no talk, so it is expected as Complete even when talks are skipped.
    /// </summary>
    private static bool IsTalk(ICutSceneFrame? frame) => frame?.TemplateLabel == CutSceneType.Dialog;

    private static IEnumerable<Report> Sort(IEnumerable<Report> reports) => reports.OrderBy(report => (report.Scene, report.Frame));

    private static void AssertStageTakesInput(TestPlayer player, StageWalker walker, Report after)
    {
        // The walking lesson moves the team for a second by itself.
        player.Wait(1.1);
        Assert.True(player.CanClick("bag"));

        var start = StageWalker.TeamX;
        // A relative position below 0.5 gives direction 1, any other -1, so the team heads for the
        // side with more room to cover the distance.
        var direction = StageRun.Team.GetLocationRelativePosition(true) < 0.5f ? 1 : -1;
        // Multiplying by the direction makes progress positive either way: from 50 to 39 with
        // direction -1 is -11 * -1 = 11, which exceeds 10.
        walker.Hold(direction, () => (StageWalker.TeamX - start) * direction > ProbeDistance);
        Assert.True((StageWalker.TeamX - start) * direction > ProbeDistance, $"The team does not walk after {after}");
        walker.Settle();
    }

    private static void FightQuickly(TestPlayer player)
    {
        var fighter = new Fighter(player);
        while (fighter.WaitForTurn())
        {
            // Asked again in each turn, because the button need not be clickable when the fight
            // opens.
            if (player.CanClick("speed"))
            {
                fighter.SetSpeed(3);
            }

            fighter.TakeTurn();
        }
    }

    /// <summary>Returns the frames that the game has reported as ended since the last call.</summary>
    private static List<Report> TakeReports(TestPlayer player)
    {
        var entries = player.Game.Log.Entries;
        // Drops all entries, not just the matching ones, so that no frame is reported by two
        // calls.
        player.Game.Log.Clear();
        return
        [
            .. from entry in entries
               let match = ReportPattern().Match(entry.Text)
               where match.Success
               let args = match.Groups
               let report = new Report(int.Parse(args[1].Value), int.Parse(args[3].Value), Enum.Parse<LogTutorialType>(args[2].Value))
               where report.Result != LogTutorialType.Execute
               select report,
        ];
    }

    /// <summary>
    /// The result stands between the two numbers: "SetCutScene(12, Skip, 0)" becomes scene 12,
    /// frame 0, Skip. The middle word must name a LogTutorialType, or Enum.Parse throws. Execute is
    /// filtered out by the caller, as it does not tell of an end.
    /// </summary>
    [GeneratedRegex(@"SetCutScene\((\d+), (\w+), (-?\d+)\)")]
    private static partial Regex ReportPattern();

    /// <summary>
    /// Being a record, it compares by value, which the list comparison relies on, and prints its
    /// fields in the failure message.
    /// </summary>
    private sealed record Report(int Scene, int Frame, LogTutorialType Result);
}
