using Engine.Loop;
using Harness;
using Microsoft.Data.Sqlite;

namespace Client.Tests.Startup;

/// <summary>Whatever the player's folder holds, the game starts, keeps what it can, and the hall works.</summary>
public sealed class StoredDataTests
{
    private const string StateKey = "stateProd";

    private static readonly string[] Buildings = ["shop", "wishes", "daily-tasks", "awards", "first-steps", "map"];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EntriesOfTheSaveThatAreNullOrRetiredAreSkippedEverywhere(bool isNull)
    {
        using var player = Launch(StateDamage.WithOneMoreEntryEverywhere(isNull));
        player.Game.Log.Expect("is not in the design data and is skipped");
        player.Game.WaitForStart();

        Assert.Equal(StateDamage.Level, player.Game.Logic.State.PlayerState.Level.Value);
        Assert.Equal(!isNull, player.Sees("notice"));
        VisitEverything(player);
    }

    /// <summary>Takes about fifteen minutes, so it runs only with <c>SWEEP=all</c>, or <c>SWEEP=text</c> for what contains that text.</summary>
    [Fact(Explicit = true)]
    public void EveryValueOfTheSaveCanBeDamaged()
    {
        var wanted = Environment.GetEnvironmentVariable("SWEEP");
        Assert.SkipWhen(wanted == null, "SWEEP is not set");
        var faults = new List<string>();
        foreach (var (name, state) in StateDamage.OneByOne().Where(damage => wanted == "all" || damage.Name.Contains(wanted!)))
        {
            using var player = Launch(state);
            player.Game.Log.Expect("");
            try
            {
                player.Game.WaitForStart();
                VisitEverything(player);
            }
            catch (PlayFailedException fault)
            {
                faults.Add($"{name}: {fault.Message.Split('\n')[0]}");
            }

            faults.AddRange(player.Game.Log.Entries.Where(entry => entry.Level == LogLevel.Exception).Select(entry => $"{name}: {entry.Text}"));
        }

        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("'soot'")]
    [InlineData("7")]
    [InlineData("x'00ff'")]
    public void EveryPreferenceCanBeDamaged(string value)
    {
        using var player = TestPlayer.Start(new());
        var game = player.Game;
        game.Quit();
        using (var connection = new SqliteConnection($"Data Source={Path.Combine(game.PlayerFolder, "player.db")};Pooling=False"))
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = $"UPDATE preferences SET value = {value}";
            Assert.True(command.ExecuteNonQuery() > 5);
        }

        game.Log.Expect("The saved game is unreadable");
        game.Log.Expect("The account cannot be read");
        game.Launch();
        if (game.Preferences.GetNumber("terms_1") == 0)
        {
            player.Click("loading_accept");
        }

        game.WaitForStart();

        Assert.Equal(StateDamage.Level, game.Logic.State.PlayerState.Level.Value);
        player.WaitFor("Your save would not open. Marfa found a spare one*");
        VisitEverything(player);
    }

    [Theory]
    [InlineData("deleted")]
    [InlineData("emptied")]
    [InlineData("soot")]
    public void EveryFileBesideTheSaveCanBeDamaged(string damage)
    {
        using var player = TestPlayer.Start(new() { DownloadsBundles = true });
        var game = player.Game;
        game.Quit();
        var files = Directory.GetFiles(game.PlayerFolder, "*", SearchOption.AllDirectories).Where(path => Path.GetFileName(path) != "player.db").ToList();
        Assert.Contains(files, path => path.Contains("Bundles"));
        foreach (var path in files)
        {
            if (damage == "deleted")
            {
                File.Delete(path);
            }
            else
            {
                File.WriteAllText(path, damage == "emptied" ? "" : damage);
            }
        }

        game.Log.Expect("The account cannot be read");
        game.Launch();
        game.WaitForStart();

        Assert.Equal(StateDamage.Level, game.Logic.State.PlayerState.Level.Value);
        VisitEverything(player);
    }

    private static TestPlayer Launch(string state) => TestPlayer.Launch(new()
    {
        PreparePreferences = preferences =>
        {
            preferences.KeepCopy().GetAwaiter().GetResult();
            preferences.SetText(StateKey, state);
        },
    });

    private static void VisitEverything(TestPlayer player)
    {
        foreach (var building in Buildings)
        {
            player.Click(building);
            player.Click("back");
        }

        player.Click("travellers");
        player.Click("Goran");
        player.Click("next");
        player.Click("next");
        player.Click("back");
        player.Click("back");
        player.Click("temples");
        player.Click("go");
        player.Click("set_out");
        new StageWalker(player).WaitForStage();
    }
}
