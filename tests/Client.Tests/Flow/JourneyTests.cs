using System.Numerics;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Screens.Units;
using Client.Tests.Screens.Meta;
using Engine.Canvas;
using Engine.Sound;
using Harness;

namespace Client.Tests.Flow;

/// <summary>The way from the hall to a stage and back.</summary>
public sealed class JourneyTests
{
    private const int Vetta = 1901, Goran = 1902, Ilma = 1903;
    private const int Bell = 111;

    [Fact]
    public void PlayerRearrangesTheTeamSetsOutAndComesBackToTheHall()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        var state = player.Game.Logic.State;
        player.Click("The Map");
        player.Click("temples");
        player.Click("zone_quick");
        player.Click("close");
        player.Click("go");
        player.WaitFor("Energy: 30");

        player.Click("Vetta");
        player.Click("place-3");
        Assert.Equal([(Vetta, 3), (Goran, 2), (Ilma, 1)], GetTeam(player));
        player.Click("seat-2");
        player.Click("Goran");
        Assert.Equal([(Vetta, 3), (Goran, -2), (Ilma, 1)], GetTeam(player));
        player.WaitFor("Energy: 20");

        player.Click("set_out");
        player.WaitUntil(() => state.ExplorerState.IsRun.Value, "the run");
        var walker = new StageWalker(player).WaitForStage();
        Assert.Equal((Bell, 2), (state.ExplorerState.StageId.Value, state.ExplorerState.Stages[Bell].DailyNumber.Value));

        player.Click("exit");
        player.Click("stay");
        Assert.True(state.ExplorerState.IsRun.Value);
        player.Click("exit");
        walker.GoHome();
        player.Game.WaitForLevel();

        Assert.False(state.ExplorerState.IsRun.Value);
        player.Click("set_out");
        player.WaitFor("Runs left: 2 of 3");
    }

    [Fact]
    public void AClickOnTheWholeMapBeforeARunChangesNothing()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("The Temples");
        player.Click("go");
        player.Click("whole-map");
        player.Wait(1);

        foreach (var point in (ReadOnlySpan<Vector2>)[player.Sight.CenterOf(player.Sight.Find("porch").First()), player.ScreenSize * new Vector2(0.5f, 0.8f)])
        {
            player.ClickAt(point);
            player.Wait(0.5);
            Assert.True(player.Sees("map_legend_exit"));
        }
    }

    [Fact]
    public void BackingOutOfEachStepStartsNoRunAndALaterStartRunsOnce()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        var windows = player.Game.Services.Resolve<IGuiService>().Logic;
        player.Click("The Map");
        player.Click("set-out");
        player.Click("go");
        player.Click("Vetta");
        Assert.Equal(typeof(TransportModel), windows.CurrentPersistentId);

        foreach (var uncovered in (Type[])[typeof(SelectionZoneModel), typeof(MapModel), typeof(LobbyModel)])
        {
            player.Click("back");
            player.Wait(1);
            Assert.Equal(uncovered, windows.CurrentPersistentId);
        }

        Assert.False(player.Game.Logic.State.ExplorerState.IsRun.Value);
        player.Click("The Temples");
        player.Click("go");
        // The traveller who was picked before backing out is picked no longer.
        player.Click("place-3");
        Assert.Equal([(Vetta, 1), (Goran, 2), (Ilma, 3)], GetTeam(player));
        player.Click("set_out");
        player.Wait(0.1);
        player.Game.WaitForLevel();
        Assert.Equal(2, player.Game.Logic.State.ExplorerState.Stages[Bell].DailyNumber.Value);
    }

    [Fact]
    public void RunsThatAreUsedUpOnThePierAreOfferedInTheZoneAgain()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.Navigate(widgets => widgets.OpenStage(Bell));
        player.Click("go");
        player.PointOf("set_out");

        // As the panel of a traveller does, which can be opened there.
        player.Send(commands => commands.StageAutowin(Bell, 3));
        player.Click("set_out");
        player.Wait(1);

        Assert.Equal(typeof(SelectionZoneModel), player.Game.Services.Resolve<IGuiService>().Logic.CurrentPersistentId);
        Assert.False(player.Game.Logic.State.ExplorerState.IsRun.Value);
        Assert.True(player.CanClick("buy"));
    }

    [Fact]
    public void EmptyTeamCannotSetOutAndAnEmptyPlaceCanBePicked()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("set_out");
        player.Click("go");
        foreach (var (seat, name) in ((int, string)[])[(1, "Vetta"), (2, "Goran"), (3, "Ilma")])
        {
            player.Click($"seat-{seat}");
            player.Click(name);
        }

        Assert.False(player.CanClick("set_out"));

        player.Click("place-2");
        player.Click("Ilma");
        Assert.Equal([(Vetta, -1), (Goran, -2), (Ilma, 2)], GetTeam(player));
        Assert.True(player.CanClick("set_out"));
    }

    [Fact]
    public void PickedCardRisesInItsPlaceAndComesDownWhenAnotherIsPicked()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("set_out");
        player.Click("go");
        player.PointOf("cards/Goran");
        player.Wait(1);
        var rest = Place();

        player.Click("cards/Goran");
        player.Wait(0.5);
        var moved = Place() - rest;
        Assert.Equal(0, moved.X, tolerance: 1);
        Assert.InRange(moved.Y, -30, -5);

        player.Click("cards/Ilma");
        player.Wait(0.5);
        Assert.Equal(rest, Place());

        Vector2 Place() => player.Sight.CenterOf(player.WaitFor("cards/Goran"));
    }

    [Fact]
    public void HarbourDownloadFailsClearlyWithoutAServerAndWorksLater()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Late) { DownloadsBundles = false });
        player.Game.StopServer();
        player.Game.Log.Expect("127.0.0.1");
        player.Game.Log.Expect("Failed to download");
        player.Click("The Map");
        player.Click("harbour");
        player.PointOf("download");
        player.Wait(1);
        Assert.Equal("music_map", Music());
        player.Click("download");
        player.WaitFor("loading_failed", seconds: 120);
        player.Click("later");
        player.Wait(1);
        Assert.Equal("music_hall", Music());
        player.Click("The Map");

        player.Game.StartServer();
        player.Click("harbour");
        Assert.False(player.Sees("loading_failed"));
        player.Click("download");
        player.PointOf("great_lantern", seconds: 120);
        player.ScrollTo("sorting_hall");
        player.Click("sorting_hall");
        Assert.False(player.Game.Services.Resolve<IResourceService>().NeedViewDownload.Value);
        player.Click("go");
        player.Click("set_out");
        player.WaitUntil(() => player.Game.Logic.State.ExplorerState.IsRun.Value, "the run");
        new StageWalker(player).WaitForStage();
        Assert.Equal("counter", StageWalker.Room);

        string Music() => Assert.Single(
            player.Game.Loop.Scenes.Active.GetAll<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name),
            name => name.StartsWith("music_"));
    }

    [Theory]
    [InlineData(NamedPlayer.Midgame, "zone_Harbour_content_great_lantern")]
    [InlineData(NamedPlayer.Late, "zone_Harbour_content_great_lantern_won")]
    public void GreatLanternLosesItsClothOnceItsStageIsWon(NamedPlayer who, string picture)
    {
        using var player = TestPlayer.Start(new(who) { DownloadsBundles = true });
        player.Click("map");
        player.Click("harbour");
        player.ScrollTo("great_lantern");
        var shown = player.WaitFor("great_lantern").GetAllInChildren<Image>().FindAll(image => player.Sight.IsVisible(image.Object));
        Assert.Equal([picture], shown.Select(image => image.Picture!.Name).Where(name => name.StartsWith("zone_")));
    }

    [Fact]
    public void LevelsGainedOnAStageAreAnnouncedInOrderBeforeTheHall()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Game.EnterStage(Bell);
        var walker = new StageWalker(player).WaitForStage();
        var levels = player.Game.Logic.Static.PlayerStatic.Levels.Values;
        player.Game.Loop.Enter(() => player.Game.Logic.Commands.AddPlayerExp(levels.First(level => level.Level == 4).ExpMin - 100));
        walker.Settle();

        player.Click("exit");
        player.Click("leave");
        player.Click("collect");
        foreach (var level in (string[])["3", "4"])
        {
            player.PointOf("thanks");
            Assert.Equal(level, player.TextOf("level"));
            Assert.Equal(3, player.FindAll("presents/count").Count);
            player.Click("thanks");
            player.Wait(0.3);
        }

        player.WaitFor("Daily Tasks");
    }

    private static List<(int Unit, int Slot)> GetTeam(TestPlayer player) =>
        [.. player.Game.Logic.State.UnitsState.LastTeam.Select(entry => (entry.Key, entry.Value)).Order()];
}
