using Client.Startup;
using Harness;
using Microsoft.Data.Sqlite;

namespace Client.Tests.Screens.Meta;

public sealed class RatingTests
{
    private const int WasAskedForRating = 5073, KitWasAnnounced = 5071, LostThingsWereAnnounced = 5072;
    private const string StorePage = "https://store.example/lanternfolk";

    [Theory]
    [InlineData(5, StorePage, "rating_result_btn_store", 1)]
    [InlineData(5, "", "rating_result_btn_close", 3)]
    [InlineData(4, StorePage, "rating_result_btn_close", 3)]
    [InlineData(2, StorePage, "rating_send", 2)]
    public void TheStarsDecideWhereTheDialogLeads(int stars, string storePage, string button, int loggedAction)
    {
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Late, commands => commands.SetScorerValue(WasAskedForRating, 0)));
        player.Game.Services.Resolve<CommonSettings>().StorePage = storePage;
        player.PointOf("s1");
        Assert.False(player.CanClick("rating_rate"));
        player.Click($"s{stars}");
        player.Click("rating_rate");
        if (stars < 4)
        {
            player.Click("message");
            Assert.False(player.CanClick(button));
            player.Type("More foxes");
        }

        player.ClickRapidly(button);
        player.WaitUntilGone("rating_title");

        // The entry reaches the client's view with the next command.
        player.Send(commands => commands.SetSettingsSoundOff(true));
        var entry = player.Game.Logic.State.LogState.Log.Values.Single(logged => logged.Params.ContainsKey("rating")).Params;
        Assert.Equal($"{stars} {loggedAction}", $"{entry["rating"]} {entry["action"]}");
        Assert.Equal(loggedAction == 1 ? [StorePage] : [], player.Game.Desktop.OpenedLinks);
        player.Wait(1);
        Assert.Equal(loggedAction == 2 ? $"{player.Game.Preferences.GetText("id")} 2 More foxes" : "", ReadStoredRatings(player.Game));
    }

    [Fact]
    public void TheHallAnnouncesOneNewThingPerVisitAndEachOnlyOnce()
    {
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Late, commands =>
            Array.ForEach([KitWasAnnounced, LostThingsWereAnnounced], mark => commands.SetScorerValue(mark, 0))));
        Assert.Equal("Traveller’s Kit", player.TextOf("leaflet/title"));
        player.Click("offer_to_shop");
        player.Click("back");

        Assert.Equal("Lost Things", player.TextOf("wish-name"));
        var before = player.Saved();
        player.ClickRapidly("once");
        player.Click("yes");
        player.Wait(2);
        Assert.Equal(player.ChangeSince(before), player.Shown("single", ("coin", 300)));
        player.Click("thank_you");

        player.Wait(1);
        Assert.True(player.CanClick("set-out"));
    }

    private static string? ReadStoredRatings(OffscreenGame game)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(game.ServerFolder, "players.db")};Pooling=False");
        database.Open();
        using var query = database.CreateCommand();
        query.CommandText = "SELECT group_concat(player || ' ' || stars || ' ' || message) FROM ratings";
        return query.ExecuteScalar()?.ToString();
    }
}
