using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Flow;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Screens.Explorer;
using Client.Tests.Screens.Meta;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Flow;

/// <summary>The scenarios and impacts that no button of the hall starts, and the unusual ways in which a run ends.</summary>
public sealed class ScenarioFlowTests
{
    private const int Script = 901;

    [Fact]
    public void ShowWindowScenarioOpensEachMainWindow()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        var transactions = player.Game.Services.Resolve<ITransactionService>();
        (WindowElement Element, string Shows)[] windows =
        [
            (WindowElement.Gacha, "wish_make"), (WindowElement.Map, "harbour"), (WindowElement.Settings, "settings_title"),
            (WindowElement.Shop, "shop_chests"), (WindowElement.DailyTask, "Five Fights"), (WindowElement.TutroialTask, "First Wish"),
            (WindowElement.Achievements, "Postman*"),
        ];
        foreach (var (element, shows) in windows)
        {
            new StoryPlayer(player).ReturnToHall();
            Assert.False(player.Sees(shows), shows);
            var hasReported = false;

            player.Game.Loop.Enter(() => transactions.Execute(new ShowWindowScenario(element), _ => hasReported = true));

            Assert.True(hasReported);
            player.WaitFor(shows);
        }
    }

    [Fact]
    public void LobbyPicturesAreCachedWithoutPlayingACutSceneOrLeavingTheCollectorBehind()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["cutscenes"]!["1011"]!["meta"] = true,
        });
        var transactions = game.Services.Resolve<ITransactionService>();

        // The second pass would throw if the first had left its collector registered.
        for (var pass = 0; pass < 2; pass++)
        {
            var isDone = false;
            game.Loop.Enter(() => transactions.Execute(new SetLobbyResourcesScenario(), _ => isDone = true));
            game.RunUntil(() => isDone, "the pictures");
        }

        Assert.Contains("blade", EmulateCutSceneExecutor.FindLobbyPictures(game.Services.Resolve<RiziVuder.Logic.IEmulateLogicContext>()));
        Assert.Equal(0, game.Log.Count("SetCutScene"));
    }

    [Theory]
    [InlineData("yes")]
    [InlineData("no")]
    public void PushRequestExplainsItselfAndEitherAnswerOnlyClosesIt(string answer)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["embed_impacts"]![$"{Script}"] =
                JsonNode.Parse($$"""{ "impact": { "template_id": {{(int)ImpactType.ImpPushRequest}} } }"""),
        });
        player.Send(commands => commands.CheatExecuteImpact(Script));
        player.WaitFor("info_wait_push_desc");
        var commandsSent = player.Game.Log.Count("Execute command");

        player.Click(answer);

        player.WaitUntilGone("info_wait_push_title");
        Assert.Equal(commandsSent, player.Game.Log.Count("Execute command"));
    }

    [Theory]
    [InlineData(LeaveCode.NullStamina, "staminaTitle")]
    [InlineData(LeaveCode.CompleteStage, "wonTitle")]
    public void NewerReasonToLeaveReplacesTheOpenPauseWindowAndTheRunEndsOnce(LeaveCode code, string title)
    {
        using var player = EnterBell();
        player.Click("exit");
        player.PointOf("stay");

        player.Game.Loop.Enter(() => player.Game.Services.Resolve<ExplorerFacade>().LeaveExplorer(code, null));

        player.WaitFor(title);
        player.WaitUntilGone("stay");
        new StageWalker(player).GoHome();
        player.Game.WaitForLevel();
        Assert.Equal(1, player.Game.Log.Count("Execute command = EndExplorer("));
        player.PointOf("set-out");
    }

    [Theory]
    [InlineData(LeaveCode.AllDead, EndExplorerResult.Cancel)]
    [InlineData(LeaveCode.BattleCancel, EndExplorerResult.Buy)]
    public void BeatenTeamGoesHomeAndPaysNothingWhateverTheAnswer(LeaveCode code, EndExplorerResult answer)
    {
        using var player = EnterBell();
        var before = player.Saved();
        player.Game.Loop.Enter(() => player.Game.Services.Resolve<ExplorerFacade>().LeaveExplorer(code, null));
        player.PointOf("home");
        var window = player.WaitFor("home").GetInParents<ExplorerEndScreen>()!;

        // The window shows no button for these answers.
        player.Game.Loop.Enter(answer == EndExplorerResult.Buy ? window.Buy : window.Cancel);

        player.Click("collect");
        player.WaitUntil(() => !StageWalker.IsOnStage, "the hall");
        Assert.Equal("", player.ChangeSince(before));
    }

    private static TestPlayer EnterBell()
    {
        var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Game.EnterStage(Shopper.Bell);
        new StageWalker(player).WaitForStage();
        return player;
    }
}
