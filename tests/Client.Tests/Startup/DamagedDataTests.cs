using System.Text.RegularExpressions;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Startup;

public class DamagedDataTests
{
    private const string StateKey = "stateProd";

    [Theory]
    [InlineData("""{"level":5,"un""")]
    [InlineData("""{"level":5,"global_scorers":{"not a number":1}}""")]
    public void AnUnreadableSaveIsKeptBesideEarlierOnesAndANewPlayerBegins(string damaged)
    {
        using var game = new OffscreenGame(new()
        {
            PreparePreferences = preferences =>
            {
                preferences.SetText(StateKey, damaged);
                preferences.SetText(StateKey + ".damaged1", "earlier");
            },
        });
        game.Log.Expect("The saved game is unreadable");

        game.WaitForStart();

        Assert.Equal(1, game.Logic.State.PlayerState.Level.Value);
        Assert.Equal(("earlier", damaged), (game.Preferences.GetText(StateKey + ".damaged1"), game.Preferences.GetText(StateKey + ".damaged2")));
    }

    [Fact]
    public void AnUnreadableRecordOfArchivesCountsAsAbsent()
    {
        using var game = OffscreenGame.Start(new() { PreparePreferences = preferences => preferences.SetText("configs_ProdProd", "{\"Files\":[") });

        Assert.Equal(1, game.Log.Count("counts as absent"));
    }

    [Fact]
    public void ASavedTravellerWhomTheDesignDataLackIsSkippedEverywhere()
    {
        using var player = TestPlayer.Launch(new()
        {
            // Ilma is in the last team.
            PreparePreferences = preferences => preferences.SetText(StateKey, Regex.Replace(preferences.GetText(StateKey), @"\b1903\b", "9903")),
        });
        player.Game.Log.Expect("The saved unit 9903 is not in the design data");
        player.Game.WaitForStart();

        foreach (var building in (string[])["shop", "wishes", "daily-tasks", "awards", "first-steps"])
        {
            player.Click(building);
            player.Click("back");
        }

        player.Click("travellers");
        player.Click("Vetta");
        player.Click("next");
        player.Click("next");
        player.Click("back");
        player.Click("back");
        player.Click("temples");
        player.Click("go");
        player.Click("set_out");
        var walker = new StageWalker(player).WaitForStage();

        Assert.False(walker.IsAtEnd);
        Assert.Contains("9903", player.Game.Preferences.GetText(StateKey));
    }

    [Fact]
    public void AFailingQueryDoesNotStopTheSaving()
    {
        using var game = OffscreenGame.Start();
        var logic = game.Logic;
        var saved = game.Preferences.GetText(StateKey);

        Assert.ThrowsAny<Exception>(() => logic.Logic.RegisterCondition<RiziVuder.Logic.Static.ICondition>(null!));
        logic.Commands.SetSession(LogSessionType.LockScreen);

        Assert.NotEqual(saved, game.Preferences.GetText(StateKey));
    }
}
