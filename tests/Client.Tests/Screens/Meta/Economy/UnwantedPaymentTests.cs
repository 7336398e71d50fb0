/*
 * Opens windows in which something can be bought and compares the save before and after a moment
 * that might trigger a payment: midnight, a burst of clicks, a late answer or a lack of money. The
 * snapshot is taken once the window is open, since opening some of them costs something itself,
 * and an empty text from ChangeSince means that nothing was gained or lost. The table of windows
 * and the helpers at the end hold the ways in, which start from the hall, so loops return there
 * after each case. Some tests finish with a real purchase, which shows that the price was within
 * reach all along.
 */
using System.Text.Json.Nodes;
using Client.Models;
using Client.Screens.Meta;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Screens.Meta;

/// <summary>Nothing is paid unasked or without the money, in any window between runs. An error in the log fails these tests too.</summary>
public sealed class UnwantedPaymentTests
{
    private const int WishesToday = 5045;

    /// <summary>
    /// Removes the condition on this wish offer, so that it can be opened whatever the player has
    /// done that day. The "with" expression makes a copy, and other tests get their own options
    /// from Rich().
    /// </summary>
    private static readonly GameOptions WithLostThings = Shopper.Rich() with
    {
        PrepareDesign = design => design["gacha"]![$"{Shopper.LostThings}"]!.AsObject().Remove("availability"),
    };

    /// <summary>
    /// Each entry has a name for the failure message and the steps that lead from the hall to the
    /// window. Follow clicks the named elements in turn. The midnight test covers just what is
    /// listed here, so a new window with a price needs an entry.
    /// </summary>
    private static readonly (string Name, Action<TestPlayer> Open)[] Windows =
    [
        ("chest result", player => player.Follow("shop shop_chests chest_open")),
        ("chests", player => player.Follow("shop shop_chests chest_unlock")),
        ("shelf", player => player.Follow("shop group-tab")),
        ("offers tab", player => player.Follow("shop shop_offers")),
        ("offer", player => player.Navigate(widgets => widgets.ShowOffer(Shopper.TravellersKit))),
        ("offer result", player => player.Follow("shop shop_offers leaflet/price")),
        ("wish offer", player => player.OpenGachaOffer(Shopper.LostThings)),
        ("wishes", player => player.Follow("wishes")),
        ("wish result", player => player.Follow("wishes wish_make")),
        ("new traveller", player => player.Open<NewUnitDialogModel>(model => model.SetData(Shopper.Tilda))),
        ("achievements", player => player.Follow("awards")),
        ("daily tasks", player => player.Follow("daily-tasks")),
        ("first steps", player => player.Follow("first-steps")),
        ("quick run", OpenQuickRun),
        ("quick run without tries", player => UseUpTries(player, OpenQuickRun)),
        ("money", player => player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.InkMoney, 3))),
        ("item with a stage without tries", player => UseUpTries(player, OpenTin)),
        ("traveller", player => player.Navigate(widgets => widgets.OpenUnitNeeded(Shopper.Tilda))),
        ("plain information", player => player.Open<OldInfoModel>(model => model.SetData(Shopper.Tin, OldInfoModel.DataType.Item))),
        ("rating", player => player.Open<RateAppModel>()),
    ];

    [Fact]
    public void MidnightCostsNothingWhicheverWindowIsOpen()
    {
        // One player visits all the windows, so purchases made on the way, such as the opened
        // chest or the wish, stay in force for later entries. The order of the table therefore
        // matters.
        using var player = TestPlayer.Start(WithLostThings);
        foreach (var (name, open) in Windows)
        {
            open(player);
            // Lets the opening finish, so that what it costs is already in the snapshot.
            player.Wait(1);
            var before = player.Saved();

            player.PassMidnight();

            // The name stands on both sides of the comparison so that a failure says which window
            // paid.
            Assert.Equal((name, ""), (name, player.ChangeSince(before)));
            // If the hall's button could be clicked, the window would have closed at midnight, and
            // the unchanged save would prove nothing about it.
            Assert.False(player.CanClick("set-out"), $"The window '{name}' has closed");
            player.ReturnToHall();
        }
    }

    [Theory]
    [InlineData(0.08)]
    [InlineData(0.15)]
    public void AQuickSeriesOfClicksBuysNothingInTheWindowThatItOpens(double secondsBetween)
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Navigate(widgets => widgets.OpenMoneyInfo(Shopper.GemMoney, isShort: false));
        player.Wait(1);
        var before = player.Saved();

        // The first click opens another window and the remaining three fall into it at the same
        // place. They must not hit a price there, at either of the two speeds.
        player.ClickSeries("chest-source/look", clicks: 4, secondsBetween);
        player.Wait(2);

        Assert.Equal("", player.ChangeSince(before));
    }

    /// <summary>The hall's "Set out" lies where the shop sells new goods.</summary>
    [Fact]
    public void ClicksThatWereMeantForTheHallBuyNothingInTheShop()
    {
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Beginner));
        // Until a chest is being unlocked, the shop opens at the chests.
        player.Follow("shop chest_unlock back");
        player.Click("shop");
        // Learns where the price lies on a first visit. The second visit can then have the pointer
        // in place before the shop appears, like a player who is still clicking in the hall.
        var point = player.PointOf("restock-price");
        player.Click("back");
        player.PointOf("shop");
        var before = player.Saved();

        player.Click("shop");
        player.MoveTo(point);
        player.WaitUntil(() => player.CanClick("restock-price"), "the shop");
        // Three clicks a quarter of a second apart start as soon as the price could be clicked,
        // and all of them must be ignored.
        player.ClickSeries("restock-price", clicks: 3, secondsBetween: 0.25);
        player.Wait(1);
        Assert.Equal("", player.ChangeSince(before));

        // After a pause the same point does sell, which shows that the earlier clicks were on
        // target and were held back.
        player.ClickAt(point);
        Assert.Equal("gem -5", player.ChangeSince(before));
    }

    /// <summary>What was offered when the question opened may be free, or gone, when it is answered.</summary>
    [Fact]
    public void AYesAfterMidnightBuysOnlyWhatIsStillForSale()
    {
        // Ties the wish offer to the counter of the day's wishes, so that midnight can withdraw it
        // while its question is open. In this raw string double braces insert a value and single
        // ones belong to the JSON; the enums are cast because the data holds their numbers.
        using var player = TestPlayer.Start(Shopper.Rich() with
        {
            PrepareDesign = design => design["gacha"]![$"{Shopper.LostThings}"]!["availability"] = JsonNode.Parse($$"""
                { "template_id": {{(int)ConditionType.CondScorer}}, "scorer": {{WishesToday}}, "operator": {{(int)OperatorType.More}} }
                """),
        });
        player.Send(commands => commands.SetScorerValue(WishesToday, 1));
        (Action<TestPlayer> Open, string Price)[] questions =
        [
            (OpenTinWithoutTries, "stage-source/buy"),
            (player => player.OpenGachaOffer(Shopper.LostThings), "once"),
        ];
        foreach (var (open, price) in questions)
        {
            open(player);
            player.Click(price);
            player.PointOf("yes");
            player.PassMidnight();
            // Taken after midnight, so that what the new day brings is left out and the answer
            // alone is judged.
            var before = player.Saved();

            player.Click("yes");
            player.Wait(1.5);

            Assert.Equal((price, ""), (price, player.ChangeSince(before)));
            player.ReturnToHall();
            // Midnight has passed in this round, so the counter is set again for the offer in the
            // next one. The refresh comes after it, because the offers have to be judged by the
            // new value.
            player.Send(commands => commands.SetScorerValue(WishesToday, 1));
            // As the hall does whenever it opens.
            player.Game.Loop.Enter(() => player.Game.Services.Resolve<IGachaModel>().RefreshAll());
        }
    }

    [Fact]
    public void WithoutMoneyEveryPriceSaysWhatIsMissing()
    {
        (Action<TestPlayer> Open, string Price, int Missing)[] cases =
        [
            (player => player.Follow("wishes wish_make"), "again/once", 1),
            (player => player.Follow("wishes"), "once", 1),
            (player => player.Follow("wishes"), "ten", 9),
            (player => player.Follow("shop shop_offers"), "leaflet/price", 20),
            (player => player.Follow("shop group-tab"), "niche-good/price", 45),
            (player => player.Follow("shop group-tab"), "restock-price", 5),
            (player => player.Navigate(widgets => widgets.ShowOffer(Shopper.TravellersKit)), "leaflet/price", 60),
            (player => player.OpenGachaOffer(Shopper.LostThings), "once", 300),
            (player => UseUpTries(player, OpenQuickRun), "buttons/buy", 10),
            (OpenTin, "stage-source/buy", 10),
            (OpenTin, "offer-source/price", 20),
        ];
        using var player = TestPlayer.Start(WithLostThings);
        // The cases share one player and depend on their order: the quick run case uses up the
        // tries, and the stage row for the tin offers a purchase because of that.
        foreach (var (open, price, missing) in cases)
        {
            open(player);
            // The money is taken away after the window has opened, because some ways in must be
            // paid for. With nothing left, the missing amount is the full price, such as 45 for
            // the good on the shelf.
            player.Send(commands => Array.ForEach([Shopper.Coins, Shopper.Gems, Shopper.Stamps], scorer => commands.SetScorerValue(scorer, 0)));
            var before = player.Saved();
            if (price.StartsWith("stage-source", StringComparison.Ordinal))
            {
                player.ScrollTo(price);
            }

            player.Click(price);

            player.WaitFor($"Missing: {missing}");
            player.ReturnToHall();
            // Compared after the return to the hall, so that a payment made late, while the
            // windows close, is caught as well.
            Assert.Equal((price, ""), (price, player.ChangeSince(before)));
        }
    }

    [Fact]
    public void AnOfferThatOpensByItselfAsksBeforeItSells()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        // The flag marks an offer that the player did not ask for. Its price then raises a
        // question first, and rapid clicks on the price must not run on into an answer.
        player.Navigate(widgets => widgets.ShowOffer(Shopper.TravellersKit, isUnasked: true));
        var before = player.Saved();
        // Both ways to refuse are tried, and each must leave the offer open for the next attempt.
        foreach (var refusal in (string[])["no", "dialog/close"])
        {
            player.ClickRapidly("leaflet/price");
            player.Click(refusal);
            player.WaitUntilGone("purchase_title");
        }

        Assert.Equal("", player.ChangeSince(before));
        player.Click("leaflet/price");
        player.Click("yes");
        player.Click("thank_you");
        Assert.Equal("gem -60, sealed_chest 1, stamp 3", player.ChangeSince(before));
    }

    /// <summary>The last quick run leaves the pointer where it was started.</summary>
    [Fact]
    public void NewTriesAreNotSoldWhereAQuickRunWasStarted()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        OpenQuickRun(player);
        foreach (var tries in (int[])[1, 3])
        {
            // Uses up all but the wanted number of tries: two runs leave 1, and none leave 3. The
            // button "Runs: 1" or "Runs: 3" then spends the rest, and the offer of new tries takes
            // its place.
            player.Send(commands => commands.StageAutowin(Shopper.Bell, 3 - tries));
            player.Wait(1);
            var point = player.PointOf($"Runs: {tries}");
            player.ClickAt(point);
            player.WaitFor("or_now");
            player.Wait(1);

            var before = player.Saved();
            player.ClickAt(point);
            Assert.Equal("", player.ChangeSince(before));

            // Gives the three tries back, from which the next pass counts down.
            player.Send(commands => commands.RefreshAllDaily());
        }
    }

    [Fact]
    public void WishesAreNotSoldWhereTheLastOneWasThankedFor()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Follow("wishes wish_make");
        // The point is kept because closing the result uncovers the wish window, whose own buttons
        // may lie under the pointer. The second click there must not make a wish.
        var point = player.PointOf("thank_you");
        player.ClickAt(point);
        player.PointOf("ten");

        var before = player.Saved();
        player.ClickAt(point);
        player.Wait(1);
        Assert.Equal("", player.ChangeSince(before));
    }

    private static void OpenQuickRun(TestPlayer player) => player.Open<AutowinModel>(model => model.Init(Shopper.Bell));

    private static void OpenTin(TestPlayer player) => player.Navigate(widgets => widgets.OpenItemInfo(Shopper.Tin, isShort: false));

    private static void OpenTinWithoutTries(TestPlayer player)
    {
        // Opens the dialog with an amount missing, whereas OpenTin shows the plain information
        // with the same sources.
        UseUpTries(player, player => player.Navigate(widgets => widgets.OpenItemNeeded(Shopper.Tin, 1)));
        player.ScrollTo("stage-source/buy");
    }

    /// <summary>
    /// Spends the three tries of the stage before the window opens, so that it offers new ones from
    /// its first moment. It expects no more than the normal daily tries and does not give them
    /// back, which later steps with the same player must allow for.
    /// </summary>
    private static void UseUpTries(TestPlayer player, Action<TestPlayer> open)
    {
        player.Send(commands => commands.StageAutowin(Shopper.Bell, 3));
        open(player);
    }
}
