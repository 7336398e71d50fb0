using Client.Screens.Meta;
using Harness;

namespace Client.Tests.Screens.Meta;

public sealed class AutowinTests
{
    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "1")]
    [InlineData(3, "1 3")]
    [InlineData(4, "1 2 4")]
    [InlineData(7, "1 3 7")]
    public void TheButtonsOfferOneAFewAndAllTries(int tries, string counts) => Assert.Equal(counts, string.Join(' ', AutowinDialog.GetChoices(tries)));

    [Fact]
    public void QuickRunsPayWhatTheyShowAndTriesComeBackForGemsOrAtMidnight()
    {
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Late, commands =>
        {
            // At the top level no level-up dialog comes in between.
            commands.AddPlayerExp(20000);
            commands.PlayerLevelUp();
        }));
        player.Navigate(widgets => widgets.OpenMoneyInfo(Shopper.CoinMoney, isShort: false));
        player.ScrollTo("quick");
        player.Click("quick");

        Run(player, "Runs: 1");
        Run(player, "Runs: 2");
        var before = player.Saved();
        Assert.Equal(("gem", 10), player.PriceOf("buttons/buy"));
        player.ClickRapidly("buttons/buy");
        Assert.Equal("gem -10", player.ChangeSince(before));
        Assert.True(player.Sees("team"));

        Run(player, "Runs: 3");
        before = player.Saved();
        player.PassMidnight();
        Assert.True(player.CanClick("Runs: 3"));
        Assert.Equal("", player.ChangeSince(before));
    }

    [Fact]
    public void AQuickRunListsItsExperienceAndAnnouncesTheTravellerThatItCompletes()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame)
        {
            PrepareDesign = design => design["stages"]![$"{Shopper.Bell}"]!["impact_autowin"] = design["items"]!["4103"]!["impact_unit"]!.DeepClone(),
            PrepareState = game =>
            {
                var units = game.Rules.UnitsAccessor;
                if (units.FindUnit(Shopper.Tilda) is { } known)
                {
                    units.State.Units.Remove(known);
                }

                units.AddUnitShard(Shopper.Tilda, 5);
            },
        });
        player.Open<AutowinModel>(model => model.Init(Shopper.Bell));

        player.Click("Runs: 1");

        player.WaitFor("Tilda");
        player.Click("hello");
        player.PointOf("Runs: 1");
    }

    private static void Run(TestPlayer player, string button)
    {
        var before = player.Saved();
        player.ClickRapidly(button);
        player.Wait(1.5);
        Assert.Contains("coin", player.Shown("gains"));
        Assert.Equal(player.ChangeSince(before), player.Shown("gains"));
    }
}
