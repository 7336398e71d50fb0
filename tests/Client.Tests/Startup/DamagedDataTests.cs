/*
 * Damages what the game has stored, then checks that it still starts, tells the player and goes on
 * saving. Damage is done in one of three ways: through PreparePreferences before the first start,
 * through the preference store or the file between Quit and Launch, or by SQL while the game runs.
 * The saved state is one JSON text under a single key, so most checks read that text back or look
 * for the notice on the screen. Log.Expect names the report that a test provokes.
 */
using System.Text.RegularExpressions;
using Engine.Storage;
using Harness;
using Microsoft.Data.Sqlite;
using RiziVuder.Data;

namespace Client.Tests.Startup;

public class DamagedDataTests
{
    private const string StateKey = "stateProd";

    /// <summary>
    /// The first text breaks off inside a property name. The second is well-formed JSON, but one of
    /// its keys cannot be read as a number, so parsing fails later.
    /// </summary>
    [Theory]
    [InlineData("""{"level":5,"un""")]
    [InlineData("""{"level":5,"global_scorers":{"not a number":1}}""")]
    public void AnUnreadableSaveIsKeptBesideEarlierOnesAndANewPlayerBegins(string damaged)
    {
        using var player = TestPlayer.Launch(new()
        {
            PreparePreferences = preferences =>
            {
                preferences.SetText(StateKey, damaged);
                // The first place for damaged saves is taken, so the new one must go to
                // ".damaged2" and leave "earlier" untouched.
                preferences.SetText(StateKey + ".damaged1", "earlier");
            },
        });
        var game = player.Game;
        game.Log.Expect("The saved game is unreadable");

        game.WaitForStart();

        player.WaitFor("Your save would not open, and there was no spare one*");
        // A new player has level 1, while both damaged texts say 5, so nothing was taken over from
        // them.
        Assert.Equal(1, game.Logic.State.PlayerState.Level.Value);
        Assert.Equal(("earlier", damaged), (game.Preferences.GetText(StateKey + ".damaged1"), game.Preferences.GetText(StateKey + ".damaged2")));
    }

    /// <summary>
    /// Each row pairs a kind of damage with the log text it must cause. "blank" is valid JSON
    /// without content and is reported as not whole, while an empty text counts as missing, just
    /// like a deleted key.
    /// </summary>
    [Theory]
    [InlineData("file", "is damaged")]
    [InlineData("cut", "The saved game is unreadable")]
    [InlineData("empty", "The saved game is missing")]
    [InlineData("blank", "The saved game is not whole")]
    [InlineData("missing", "The saved game is missing")]
    public void AnUnreadableSaveIsReplacedByTheCopyOfTheLastGoodStartAndThePlayerIsToldOnce(string damage, string report)
    {
        using var player = TestPlayer.Start(new());
        var game = player.Game;
        var level = game.Logic.State.PlayerState.Level.Value;
        game.Log.Expect(report);
        // The game must have quit before its store is opened here, and the using block closes the
        // store again before the file is overwritten or the game launched.
        game.Quit();
        using (var preferences = PreferenceStore.TryOpen(game.PlayerFolder)!)
        {
            switch (damage)
            {
                case "cut":
                    // Drops the last 100 characters, which leaves JSON without its end. The save
                    // must be at least that long, or the range throws.
                    preferences.SetText(StateKey, preferences.GetText(StateKey)[..^100]);
                    break;
                case "empty":
                    preferences.SetText(StateKey, "");
                    break;
                case "blank":
                    preferences.SetText(StateKey, "{}");
                    break;
                case "missing":
                    preferences.Delete(StateKey);
                    break;
            }
        }

        // Replaces the whole database, not just one value, so it has to wait until the store above
        // is closed.
        if (damage == "file")
        {
            File.WriteAllText(Path.Combine(game.PlayerFolder, "player.db"), "garbage");
        }

        game.Launch();
        game.WaitForStart();

        player.WaitFor("Your save would not open. Marfa found a spare one*");
        Assert.Equal(level, game.Logic.State.PlayerState.Level.Value);
        player.Click("notice");
        // The notice was dismissed, and a reload must not bring it back, since the state is whole
        // again.
        game.Reload();
        player.Wait(1);
        Assert.False(player.Sees("notice"));
    }

    [Fact]
    public void ThePlayerIsToldWhenTheDiskIsFullAndWhenSavingWorksAgain()
    {
        using var player = TestPlayer.Start(new());
        player.Game.Log.Expect("Cannot save to");
        // Refuses every write, as a full disk does.
        Run("CREATE TRIGGER full BEFORE INSERT ON preferences BEGIN SELECT RAISE(FAIL, 'disk full'); END");
        // Gives the game a change to save while the trigger makes every insert fail.
        player.Game.Logic.Commands.SetSession(LogSessionType.LockScreen);

        player.WaitFor("The game cannot be saved*");
        player.Click("notice");
        // Saving still fails during this wait, yet the dismissed notice must not return.
        player.Wait(12);
        Assert.False(player.Sees("notice"));

        Run("DROP TRIGGER full");
        // No command is sent after the trigger is dropped, so the game has to repeat the failed
        // save by itself.
        player.WaitFor("The game can be saved again*");
        Assert.Contains("\"type\":3", player.Game.Preferences.GetText(StateKey));

        void Run(string sql)
        {
            // The trigger is stored in the database, so it also binds the game's own connection.
            // Without pooling, disposing this connection really closes it and leaves no handle on
            // the file.
            using var connection = new SqliteConnection($"Data Source={Path.Combine(player.Game.PlayerFolder, "player.db")};Pooling=False");
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = sql;
            command.ExecuteNonQuery();
        }
    }

    [Fact]
    public void AnUnreadableRecordOfArchivesCountsAsAbsent()
    {
        using var game = OffscreenGame.Start(new() { PreparePreferences = preferences => preferences.SetText("configs_ProdProd", "{\"Files\":[") });

        // The record is cut off inside its list. It must be reported once and must not stop the
        // start.
        Assert.Equal(1, game.Log.Count("counts as absent"));
    }

    [Fact]
    public void ASavedTravellerWhomTheDesignDataLackIsSkippedEverywhere()
    {
        // The word boundaries limit the change to the whole number: 1903 becomes 9903, but 11903
        // would stay as it is.
        using var player = TestPlayer.Launch(new()
        {
            // Ilma is in the last team.
            PreparePreferences = preferences => preferences.SetText(StateKey, Regex.Replace(preferences.GetText(StateKey), @"\b1903\b", "9903")),
        });
        player.Game.Log.Expect("The saved unit 9903 is not in the design data");
        player.Game.WaitForStart();

        // Opens one screen after another, as each may look up the travellers of the save and meet
        // the unknown one.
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
        // Skipping is not deleting: the unknown unit must stay in the save.
        Assert.Contains("9903", player.Game.Preferences.GetText(StateKey));
    }

    [Fact]
    public void AFailingQueryDoesNotStopTheSaving()
    {
        using var game = OffscreenGame.Start();
        var logic = game.Logic;
        var saved = game.Preferences.GetText(StateKey);

        // Registering a null condition throws inside the logic. The command after it must still
        // change the saved text.
        Assert.ThrowsAny<Exception>(() => logic.Logic.RegisterCondition<RiziVuder.Logic.Static.ICondition>(null!));
        logic.Commands.SetSession(LogSessionType.LockScreen);

        Assert.NotEqual(saved, game.Preferences.GetText(StateKey));
    }
}
