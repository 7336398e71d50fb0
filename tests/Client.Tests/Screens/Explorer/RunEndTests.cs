using System.Text.Json;
using Client.Explorer;
using Client.Models;
using Client.Scenes;
using Client.Tests.Hud;
using Harness;
using static Client.Tests.Hud.PaperWindRun;

namespace Client.Tests.Screens.Explorer;

public class RunEndTests
{
    private const int MailSack = 1010102;
    private const int Coins = 5001, Gems = 5003, Stamps = 5004, FirstStar = 5021, SecondStar = 5022;
    private const int ExpressDeadline = 5024, ExpressDelivered = 5025;

    private static readonly string[] Buttons = ["leave", "stay", "home", "buy"];

    [Fact]
    public void EmptyEnergyOffersTeaAtARisingPriceAndThenTheWayHome()
    {
        using var player = Start();
        var walker = new StageWalker(player);
        var gems = Saved(player, Gems);

        SpendLastEnergy(player, walker);
        AssertEndWindow(player, "explore_end_stamina_title", "home", "buy");
        Assert.Equal("5", player.TextOf("buy/amount"));
        player.Click("buy");
        player.Click("no");
        player.WaitUntilGone("purchase_title");
        player.Click("buy");
        player.Click("yes");
        player.WaitUntilGone("home");
        Assert.True(walker.Settle());
        Assert.Equal(("10", gems - 5), (player.TextOf("energy/left"), Saved(player, Gems)));

        SpendLastEnergy(player, walker);
        AssertEndWindow(player, "explore_end_stamina_title", "home", "buy");
        Assert.Equal("10", player.TextOf("buy/amount"));
        player.Click("home");
        player.WaitFor("explore_result_empty");
        AssertHallShowsSavedMoneys(player);
        Assert.Equal(gems - 5, Saved(player, Gems));
    }

    [Theory]
    [InlineData(LeaveCode.NullStamina)]
    [InlineData(LeaveCode.CompleteStage)]
    public void ADialogThatIsOpenWhenTheRunEndsDoesNotReachTheHall(LeaveCode reason)
    {
        using var player = Start();
        new StageWalker(player).WaitForStage();
        player.Click("energy");
        player.WaitFor("good-source");

        player.Game.Loop.Enter(() => IIC.Get<IEntryPoint>().Exit(reason, false));
        player.Click("home");
        player.Click("collect");

        player.PointOf("set_out");
        Assert.False(player.Sees("good-source"));
    }

    [Fact]
    public void LeavingByChoiceCanBeTakenBackAndKeepsTheFinds()
    {
        using var player = Start(new()
        {
            PrepareDesign = design => design["interactive_objects"]![$"{Mill}"]!["activations"] =
                design["interactive_objects"]![$"{MailSack}"]!["activations"]!.DeepClone(),
        });
        var walker = new StageWalker(player);
        var coins = Saved(player, Coins);
        walker.Use("mill");
        foreach (var wayBack in (string[])["stay", "close"])
        {
            player.Click("exit");
            AssertEndWindow(player, "explore_end_pause_title", "leave", "stay", "buy");
            player.Click(wayBack);
            player.WaitUntilGone("stay");
            Assert.True(walker.Settle());
        }

        player.Click("exit");
        player.Click("leave");

        AssertPrize(player, "Coins", Saved(player, Coins) - coins);
        AssertHallShowsSavedMoneys(player);
    }

    [Fact]
    public void FinishingAStageShowsItsStarsAndEverythingThatItGave()
    {
        using var player = Start();
        var walker = new StageWalker(player);
        var coins = Saved(player, Coins);
        player.Send(commands => commands.SetStamina(100));
        walker.Finish();

        AssertEndWindow(player, "explore_end_won_title", "home");
        player.Wait(1.2);
        var reached = player.Game.Services.Resolve<IStagesModel>().GetStage(Stage).CompleteDifficulty.Count(goal => goal.Value);
        Assert.Equal((reached - 1, reached), (player.FindAll("stars/full").Count, player.FindAll("stage/reached").Count));
        player.Click("home");

        AssertPrize(player, "Coins", Saved(player, Coins) - coins);
        Assert.Equal("+" + player.Game.Services.Resolve<DropCalculator>().Exp, player.TextOf("exp/gained"));
        AssertHallShowsSavedMoneys(player);
    }

    [Fact]
    public void AFinishedRunShowsItsExpressLetterAndRewardsBeforeTheNewLevel()
    {
        using var player = Start(new(NamedPlayer.Beginner));
        player.Send(commands => commands.SetScorerValue(ExpressDeadline, int.MaxValue));
        player.Send(commands => commands.SetScorerValue(ExpressDelivered, 0));
        player.Click("exit");
        player.WaitFor("Express Letter");
        Assert.False(player.Sees("delivered"));
        player.Click("stay");
        player.WaitUntilGone("stay");

        player.Game.Loop.Enter(() => IIC.Get<IEntryPoint>().Exit(LeaveCode.CompleteStage, false));
        AssertEndWindow(player, "explore_end_won_title", "home");
        Assert.True(player.Sees("delivered"));
        player.Wait(1);
        Assert.False(player.Sees("explore_special_done") || player.Sees("find"));
        player.Click("home");
        player.Click("collect");
        player.Click("thanks");
        player.WaitUntilGone("thanks");
        player.Wait(1);
        Assert.False(player.Sees("thanks"));
        Assert.Equal(3, player.Game.Logic.State.PlayerState.Level.Value);
    }

    [Fact]
    public void ALostBattleLeavesOnlyTheWayHome()
    {
        using var player = Start(new(NamedPlayer.Beginner));
        player.Send(commands => commands.CheatExecuteImpact(FellOne));
        player.Send(commands => commands.CheatExecuteImpact(FellOne));
        player.Wait(3);
        player.StartFight().Fight();

        AssertEndWindow(player, "explore_end_dead_title", "home");
        Assert.False(player.Sees("strip") || player.Sees("speed"));
        player.Click("home");
        Assert.Equal("Go home", player.TextOf("collect"));
    }

    [Fact]
    public void StarsReachedTogetherAreAnnouncedOneAfterAnother()
    {
        using var player = Start(new(NamedPlayer.Beginner));
        var stage = player.Game.Logic.Static.ExplorerStatic.Stages[Stage];
        player.Send(commands => commands.SetScorerValue(FirstStar, 1));
        player.Send(commands => commands.SetScorerValue(SecondStar, 1));

        player.WaitFor(stage.Star1Description!);
        Assert.False(player.Sees(stage.Star2Description!));
        player.WaitFor(stage.Star2Description!);
        player.WaitUntilGone(stage.Star2Description!);
    }

    private static void SpendLastEnergy(TestPlayer player, StageWalker walker)
    {
        player.Send(commands => commands.SetStamina(1));
        walker.Tap("mill");
        player.Click("act");
    }

    private static void AssertEndWindow(TestPlayer player, string title, params string[] buttons)
    {
        player.WaitFor(title);
        player.PointOf(buttons[0]);
        player.Wait(0.5);
        Assert.Equal(buttons, Buttons.Where(player.CanClick));
    }

    private static void AssertPrize(TestPlayer player, string name, long count)
    {
        player.PointOf("collect");
        player.Wait(1);
        Assert.True(count > 0);
        var prize = player.FindAll("prizes/name").Single(label => player.TextOf(label) == name).Parent!;
        Assert.Contains(prize.GetAllInChildren<Engine.Canvas.TextLabel>(), label => label.Text == $"{count}");
    }

    private static void AssertHallShowsSavedMoneys(TestPlayer player)
    {
        player.Click("collect");

        // New levels and travellers are announced on the way.
        player.WaitUntil(
            () =>
            {
                player.Wait(0.3);
                if (StageWalker.IsOnStage && player.CanClick("close"))
                {
                    player.Click("close");
                }

                return !StageWalker.IsOnStage;
            },
            "the hall");
        player.Game.WaitForLevel();
        player.Wait(1);
        Assert.False(player.Game.Logic.State.ExplorerState.IsRun.Value);
        Assert.Equal(
            ((int[])[Coins, Gems, Stamps]).Select(money => ((int)Saved(player, money)).ToUIString(true)),
            player.Sight.Find("counter/label").Select(player.TextOf));
    }

    private static long Saved(TestPlayer player, int scorer)
    {
        using var state = JsonDocument.Parse(player.Game.Preferences.GetText("stateProd"));
        return state.RootElement.GetProperty("global_scorers").TryGetProperty($"{scorer}", out var value) ? value.GetInt64() : 0;
    }
}
