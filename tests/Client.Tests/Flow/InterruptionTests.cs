using Client.Framework.Resources;
using Client.Tests.Screens.Meta;
using Harness;

namespace Client.Tests.Flow;

/// <summary>The game is closed in the middle of something and started again, with the server and without it.</summary>
public sealed class InterruptionTests
{
    public static TheoryData<bool> WithAndWithoutServer => [true, false];

    [Theory]
    [MemberData(nameof(WithAndWithoutServer))]
    public void TalkThatWasCutOffIsPlayedAgain(bool hasServer)
    {
        using var player = Start(new(NamedPlayer.New), hasServer);
        player.PointOf("talk");
        player.Wait(5);
        var firstPhrase = player.Texts;
        player.Click("talk");

        player.Game.Restart();

        player.PointOf("talk");
        player.Wait(5);
        Assert.Equal(firstPhrase, player.Texts);
        new StoryPlayer(player).PlayOpening();
    }

    [Theory]
    [MemberData(nameof(WithAndWithoutServer))]
    public void RunThatWasCutOffInABattleIsClosedAsLostAndCanBePlayedAgain(bool hasServer)
    {
        using var player = Start(new(NamedPlayer.Beginner), hasServer);
        player.Click("set_out");
        player.Click("go");
        player.Click("set_out");
        player.WaitUntil(() => player.Game.Logic.State.ExplorerState.IsRun.Value, "the run");
        var walker = new StageWalker(player) { Fight = StrikeOnceAndStop }.WaitForStage();
        Assert.Throws<OperationCanceledException>(walker.Finish);
        var saved = player.Saved();

        player.Game.Restart();

        var story = new StoryPlayer(player);
        var bell = story.Stages.Single(stage => stage.Id == Shopper.Bell);
        story.ReturnToHall();
        Assert.False(player.Game.Logic.State.ExplorerState.IsRun.Value);
        Assert.Equal((false, 2, ""), (story.HasWon(bell), story.CountTries(bell), player.ChangeSince(saved)));
        story.Play(bell);
        Assert.True(story.HasWon(bell));

        void StrikeOnceAndStop()
        {
            var fighter = new Fighter(player);
            fighter.WaitForTurn();
            fighter.TakeTurn();
            throw new OperationCanceledException();
        }
    }

    [Theory]
    [MemberData(nameof(WithAndWithoutServer))]
    public void PurchaseIsKeptAndTheGoodStaysSold(bool hasServer)
    {
        using var player = Start(Shopper.Rich(), hasServer);
        player.Click("shop");
        player.PointOf("niche-good/price");
        var before = player.Saved();
        var promised = player.Shown("niche-good", player.PriceOf("niche-good/price"));
        player.Click("niche-good/price");

        player.Game.Restart();

        player.Click("shop");
        player.WaitFor("shop_sold");
        Assert.Equal(promised, player.ChangeSince(before));
    }

    [Theory]
    [MemberData(nameof(WithAndWithoutServer))]
    public void WishIsKeptEvenIfItsPrizeWasNeverShown(bool hasServer)
    {
        using var player = Start(Shopper.Rich(), hasServer);
        player.Click("wishes");
        var before = player.Saved();
        player.Click("wish_make");
        player.WaitUntil(() => player.ChangeSince(before) != "", "the prize to be saved");
        var prize = player.ChangeSince(before);
        Assert.False(player.CanClick("thank_you"));

        player.Game.Restart();

        new StoryPlayer(player).ReturnToHall();
        player.Click("wishes");
        player.WaitFor("Free wish in*");
        Assert.Equal(prize, player.ChangeSince(before));
    }

    [Theory]
    [MemberData(nameof(WithAndWithoutServer))]
    public void DownloadThatWasCutOffIsOfferedAgainAndTheHarbourCanBePlayed(bool hasServer)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Late) { DownloadsBundles = false });
        player.Click("The Map");
        player.Click("harbour");
        player.Click("download");
        player.Game.Step();
        Assert.True(NeedsDownload());

        player.Game.Quit();
        if (!hasServer)
        {
            StopServer(player);
        }

        player.Game.Launch();
        player.Game.WaitForStart();

        var story = new StoryPlayer(player);
        story.ReturnToHall();
        Assert.True(NeedsDownload());
        player.Game.StartServer();
        var stage = story.Stages.Last();
        var tries = story.CountTries(stage);
        story.Play(stage);
        Assert.Equal((false, tries - 1), (NeedsDownload(), story.CountTries(stage)));

        bool NeedsDownload() => player.Game.Services.Resolve<IResourceService>().NeedViewDownload.Value;
    }

    private static TestPlayer Start(GameOptions options, bool hasServer)
    {
        var player = TestPlayer.Launch(options);
        if (!hasServer)
        {
            StopServer(player);
        }

        player.Game.WaitForStart();
        return player;
    }

    private static void StopServer(TestPlayer player)
    {
        player.Game.StopServer();
        player.Game.Log.Expect("127.0.0.1");
        player.Game.Log.Expect("Failed to download");
    }
}
