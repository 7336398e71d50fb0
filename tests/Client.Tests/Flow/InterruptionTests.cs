using Client.Framework.Resources;
using Client.Tests.Framework.Resources;
using Client.Tests.Screens.Meta;
using Harness;
using Systems.Common;

namespace Client.Tests.Flow;

/// <summary>The game is closed or killed in the middle of something and started again, with the server and without it.</summary>
public sealed class InterruptionTests
{
    private const string StateKey = "stateProd";
    private const int HallLessonsGiven = 5027;

    public enum Ending
    {
        Quit,
        Killed,
        KilledWithoutServer,
    }

    public static TheoryData<Ending> Endings => [.. Enum.GetValues<Ending>()];

    [Theory]
    [MemberData(nameof(Endings))]
    public void TalkThatWasCutOffIsPlayedAgain(Ending ending)
    {
        using var player = Start(new(NamedPlayer.New), ending);
        player.PointOf("talk");
        player.Wait(5);
        var firstPhrase = player.Texts;
        player.Click("talk");

        Interrupt(player, ending);

        player.PointOf("talk");
        player.Wait(5);
        Assert.Equal(firstPhrase, player.Texts);
        Assert.False(new StageWalker(player).WaitForStage().IsAtEnd);
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void RunThatWasCutOffInABattleIsClosedAsLostAndCanBePlayedAgain(Ending ending)
    {
        using var player = Start(new(NamedPlayer.Beginner), ending);
        player.Click("set_out");
        player.Click("go");
        player.Click("set_out");
        player.WaitUntil(() => player.Game.Logic.State.ExplorerState.IsRun.Value, "the run");
        var walker = new StageWalker(player) { Fight = StrikeOnceAndStop }.WaitForStage();
        Assert.Throws<OperationCanceledException>(walker.Finish);
        var saved = player.Saved();

        Interrupt(player, ending);

        player.WaitFor("The run ended without you*");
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
    [MemberData(nameof(Endings))]
    public void PurchaseIsKeptAndTheGoodStaysSold(Ending ending)
    {
        using var player = Start(Shopper.Rich(), ending);
        player.Follow("shop group-tab");
        player.PointOf("niche-good/price");
        var before = player.Saved();
        var promised = player.Shown("niche-good", player.PriceOf("niche-good/price"));
        player.Click("niche-good/price");

        Interrupt(player, ending);

        player.Follow("shop group-tab");
        player.WaitFor("shop_sold");
        Assert.Equal(promised, player.ChangeSince(before));
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void WishIsKeptEvenIfItsPrizeWasNeverShown(Ending ending)
    {
        using var player = Start(Shopper.Rich(), ending);
        player.Click("wishes");
        var before = player.Saved();
        player.Click("wish_make");
        player.WaitUntil(() => player.ChangeSince(before) != "", "the prize to be saved");
        var prize = player.ChangeSince(before);
        Assert.False(player.CanClick("thank_you"));

        Interrupt(player, ending);

        new StoryPlayer(player).ReturnToHall();
        player.Click("wishes");
        player.WaitFor("Free wish in*");
        Assert.Equal(prize, player.ChangeSince(before));
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void DownloadThatWasCutOffInsideAFileGoesOnFromThatFileAndTheHarbourCanBePlayed(Ending ending)
    {
        const string HalfFetched = "zivevur02", Fetched = "zivevur01";
        FaultyLine? line = null;
        using var player = TestPlayer.Start(new(NamedPlayer.Late)
        {
            DownloadsBundles = false,
            Proxy = server => (line = new FaultyLine(server.Port) { Spoils = (FaultyLine.Fault.Stalled, HalfFetched), Times = 1 }).Address,
        });
        using var proxy = line!;
        var partialFiles = new DirectoryInfo(Path.Combine(player.Game.PlayerFolder, "Cache", "Temp"));
        player.Click("The Map");
        player.Click("harbour");
        player.Click("download");
        player.WaitUntil(() => player.Game.Log.Count(Fetched) > 0, "the file before the stalled one");
        // The harness would wait for the stalled transfer after each frame.
        while (!Asked(HalfFetched).Any() || !partialFiles.GetFiles().Any(file => file.Length > FaultyLine.BytesBeforeStall / 2))
        {
            Assert.True(NeedsDownload());
            player.Game.Loop.Advance(0);
            Thread.Sleep(1);
        }

        if (ending == Ending.KilledWithoutServer)
        {
            StopServer(player);
        }

        Interrupt(player, ending);

        var story = new StoryPlayer(player);
        story.ReturnToHall();
        Assert.True(NeedsDownload());
        Assert.Empty(Directory.Exists(partialFiles.FullName) ? partialFiles.GetFiles() : []);
        player.Game.StartServer();
        var docks = story.Stages.Single(stage => stage.OrvanId == "tethered_docks");
        story.Enter(docks);
        Assert.Equal((false, "ropewalk"), (NeedsDownload(), StageWalker.Room));
        Assert.Equal((1, 2), (Asked("stages.").Count(), Asked(HalfFetched).Count()));

        bool NeedsDownload() => player.Game.Services.Resolve<IResourceService>().NeedViewDownload.Value;

        IEnumerable<string> Asked(string file)
        {
            lock (proxy.Asked)
            {
                return proxy.Asked.FindAll(path => path.Contains(file));
            }
        }
    }

    /// <summary>A kill can fall between any two commands, also within one frame. <c>KILL_STEP=1</c> tries every saved state.</summary>
    [Fact]
    public void FirstEveningCanBeFinishedFromTheStatesThatItsCommandsSave()
    {
        var step = int.Parse(Environment.GetEnvironmentVariable("KILL_STEP") ?? "61");
        var states = RecordFirstEvening();
        foreach (var (index, (command, state)) in states.Index().Where(entry => entry.Index % step == step - 1))
        {
            TestContext.Current.TestOutputHelper!.WriteLine($"{index} of {states.Count}: killed before {command}");
            using var player = TestPlayer.Start(new(NamedPlayer.New) { PreparePreferences = store => store.SetText(StateKey, state) });
            var story = new StoryPlayer(player);

            story.PlayOpening();

            var saved = player.Game.Logic.State;
            Assert.Equal(("bell", 2), (story.NextStage!.OrvanId, saved.PlayerState.Level.Value));
            Assert.Equal(3, saved.UnitsState.Units.Count(unit => unit.Level.Value > 0 && unit.FamiliarUnlock.Value));
            Assert.Equal(2, saved.ScorersState.Values[HallLessonsGiven]);
        }
    }

    private static List<(string NextCommand, string State)> RecordFirstEvening()
    {
        var states = new List<(string, string)>();
        using var player = TestPlayer.Launch(new(NamedPlayer.New));
        // The line is written just before the command's state is saved.
        LogHandler.AddListener(Channel.DebugLogic, command => states.Add((command, player.Game.Preferences.GetText(StateKey))));
        try
        {
            player.Game.WaitForStart();
            new StoryPlayer(player).PlayOpening();
            return states;
        }
        finally
        {
            LogHandler.Clear();
        }
    }

    private static TestPlayer Start(GameOptions options, Ending ending)
    {
        var player = TestPlayer.Launch(options);
        if (ending == Ending.KilledWithoutServer)
        {
            StopServer(player);
        }

        player.Game.WaitForStart();
        return player;
    }

    private static void Interrupt(TestPlayer player, Ending ending)
    {
        Action end = ending == Ending.Quit ? player.Game.Quit : player.Game.Kill;
        end();
        player.Game.Restart();
    }

    private static void StopServer(TestPlayer player)
    {
        player.Game.StopServer();
        player.Game.Log.Expect("127.0.0.1");
        player.Game.Log.Expect("No connect in server");
        player.Game.Log.Expect("Failed to download");
    }
}
