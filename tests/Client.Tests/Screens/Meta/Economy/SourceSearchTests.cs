/*
 * Opens the dialogs that tell a player how much of a money, an item or a traveller's shards is
 * held or missing, and checks the rows of sources they list. A test starts a TestPlayer, opens a
 * dialog through the widgets, then reads or clicks elements by name, where "offer-source/price" is
 * the price inside a row of that kind. Purchases are judged by comparing player.Saved() from
 * before the click with the state after it, so the snapshot has to follow any step that changes
 * the save for another reason. Tests that open several dialogs on one player return to the hall
 * between them, because what was bought or gained earlier stays in force.
 */
using Client.Framework.Widgets;
using Client.Screens.Meta;
using Engine.Canvas;
using Harness;
using RiziVuder.Logic;

namespace Client.Tests.Screens.Meta;

public sealed class SourceSearchTests
{
    [Fact]
    public void SourcesAreListedByKindAndEachLeadsToItsPlaceInFrontOfOtherScreens()
    {
        using var player = TestPlayer.Start(Shopper.Rich() with { DownloadsBundles = true });
        player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.InkMoney, 3));
        // Distinct keeps the first appearance of each name, so the check covers the order of the
        // kinds and not how many rows each has. A kind that turned up again further down would go
        // unnoticed here.
        var kinds = player.WaitFor("sources/content").Children.Select(item => item.Name).Distinct();
        Assert.Equal(["offer-source", "group-source", "gacha-source", "chest-source", "stage-source"], kinds);
        player.ReturnToHall();

        const int RoadChest = 4102;
        (int ItemId, string Source, string Arrival)[] cases =
        [
            (RoadChest, "group-source", "glass-good/price"),
            (Shopper.Tin, "gacha-source", "wish_make"),
            (Shopper.Tin, "stage-source", "bar/go"),
        ];
        // Each pass puts the awards window under the dialog before a source is followed. The
        // destination must then be found although another screen was already open, which a dialog
        // opened straight from the hall would not prove.
        foreach (var (itemId, source, arrival) in cases)
        {
            player.Click("awards");
            player.PointOf("back");
            // Opens the dialog inside the game loop, on top of the awards window that the player
            // is looking at.
            player.Game.Loop.Enter(() => player.Game.Services.Resolve<WidgetModel>().OpenItemNeeded(itemId, 1));
            player.PointOf("close");

            player.ScrollTo(source + "/go");
            player.Click(source + "/go");

            player.PointOf(arrival);
            Assert.False(player.Sees("rod"));
            player.ReturnToHall();
        }
    }

    [Fact]
    public void ALockedBuildingIsNoSource()
    {
        const string Shop = "6";
        // Raises the unlock level of building 6 in the design data before the game starts, so that
        // the beginner meets it locked. The list below is compared without Distinct, so one gacha
        // row and one stage row must be all that it holds.
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner) { PrepareDesign = design => design["buildings"]![Shop]!["unlock_level"] = 3 });
        player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.InkMoney, 3));

        Assert.Equal(["gacha-source", "stage-source"], player.WaitFor("sources/content").Children.Select(item => item.Name));
    }

    /// <summary>Before the fifth level, gems come only out of a chest that nobody can get yet.</summary>
    [Fact]
    public void OnTheFirstEveningNoSourceIsADeadEnd()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.GemMoney, 5));
        player.WaitFor("info_nowhere");
        Assert.False(player.Sees("chest-source") || player.Sees("fold"));
        player.ReturnToHall();

        // The number is the index of the chest row to follow. Following a row leaves the dialog,
        // so it is opened anew for each index. With two rows, indexes 0 and 1 are clicked and the
        // pass for 2 merely opens the dialog and returns, since a count of 2 is not greater than
        // 2.
        foreach (var chest in (int[])[0, 1, 2])
        {
            player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.CoinMoney, 5));
            player.PointOf("close");
            if (player.FindAll("chest-source").Count > chest)
            {
                player.Click("chest-source/look", chest);
                player.WaitUntilGone("missing");
                // A chest may lead to either of two places: the shop, where it can be unlocked, or
                // a further dialog with its own sources. The list pattern asks for exactly one
                // source list with at least one row, so an empty dialog counts as a dead end and
                // the wait fails.
                player.WaitUntil(
                    () => player.Sees("chest_unlock") || player.FindAll("sources/content") is [{ Children.Count: > 0 }],
                    "the chest in the shop, or its sources");
            }

            player.ReturnToHall();
        }
    }

    [Fact]
    public void AMissingItemLeadsToItsChestAndToAnOfferThatHoldsIt()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Navigate(widgets => widgets.OpenItemNeeded(Shopper.Tin, 2));
        Assert.Equal("Missing: 2", player.TextOf("missing"));
        Assert.True(player.Sees("users/needs") && player.Sees("offer-source/needed"));
        // Folding has to hide the whole list, and unfolding has to bring it back, or the click on
        // the chest row below would find nothing.
        player.Click("fold");
        Assert.False(player.Sees("sources"));
        player.Click("unfold");

        player.Click("chest-source/look");
        player.Click("chest_open");
        player.ReturnToHall();

        player.Navigate(widgets => widgets.OpenItemNeeded(Shopper.Tin, 2));
        // Taken after the chest was opened, so that its contents do not count as part of the
        // purchase.
        var before = player.Saved();
        player.ClickRapidly("offer-source/price");
        player.Click("yes");
        player.Wait(1.5);
        // The expected text is built from what the screen shows under "gains" together with the 20
        // gems of the price. The offer is thus held to its own promise, and its contents may
        // change in the design without breaking the test.
        Assert.Equal(player.ChangeSince(before), player.Shown("gains", ("gem", 20)));
    }

    [Fact]
    public void AShelfOfOneMoneyListsItsUnsoldGoodsInPlaceOfStages()
    {
        // The design change makes group 7301 trade in ink, which is what turns its goods into
        // sources of ink.
        using var player = TestPlayer.Start(Shopper.Rich() with
        {
            // The last of the rapid clicks reach the hall, where they may open the harbour.
            DownloadsBundles = true,
            PrepareDesign = design => design["good_groups"]!["7301"]!["money_type_id"] = Shopper.InkMoney,
        });
        // Both passes share one player, so the second sees the shelf that the first left behind.
        // Four goods are unsold at first and the rapid clicks may buy just one, for 45 coins;
        // three remain, and the first of them now costs 80 coins. A second purchase in one burst
        // would show up in both the count and the change.
        foreach (var (unsold, purchase) in new[] { (4, "coin -45, ink 3"), (3, "coin -80, ink 6") })
        {
            player.Navigate(widgets => widgets.OpenMoneyInfo(Shopper.InkMoney, isShort: false));
            var listed = player.WaitFor("sources/content").Children;
            Assert.Equal(unsold, listed.Count(item => item.Name == "good-source"));
            Assert.DoesNotContain(listed, item => item.Name is "stage-source" or "gacha-source");
            var before = player.Saved();
            player.ClickRapidly("good-source/price");
            Assert.Equal(purchase, player.ChangeSince(before));
            player.Wait(0.5);
            player.ReturnToHall();
        }
    }

    [Fact]
    public void AStageWithoutTriesSellsThemAndTheDialogStaysOpen()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.PointOf("set-out");
        // Three automatic runs use up the tries of this stage, which is what makes its row offer
        // new ones for sale.
        player.Send(commands => commands.StageAutowin(Shopper.Bell, 3));
        player.Navigate(widgets => widgets.OpenItemNeeded(Shopper.Tin, 1));
        player.ScrollTo("stage-source/buy");
        var before = player.Saved();

        player.Click("stage-source/buy");
        // The first click must do no more than raise the question. The 10 gems go when it is
        // answered with yes.
        Assert.Equal("", player.ChangeSince(before));
        player.Click("yes");
        player.WaitUntilGone("stage-source/buy");

        Assert.Equal("gem -10", player.ChangeSince(before));
        Assert.True(player.Sees("missing") && !player.Sees("stage-source/buy"));

        // The tries are used up again while the dialog is still open, so the buy button has to
        // return without reopening it. The price is read from the button this time, because a
        // second purchase may cost something else, and rapid clicks on both buttons must still pay
        // it once.
        player.Send(commands => commands.StageAutowin(Shopper.Bell, 3));
        before = player.Saved();
        var price = player.PriceOf("stage-source/buy");
        player.ClickRapidly("stage-source/buy");
        player.ClickRapidly("yes");
        player.WaitUntilGone("stage-source/buy");
        Assert.Equal($"gem -{price.Amount}", player.ChangeSince(before));
    }

    [Fact]
    public void EnergyIsSoldOnlyDuringARun()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Navigate(widgets => widgets.OpenMoneyInfo(Shopper.EnergyMoney, isShort: false));
        player.PointOf("close");
        Assert.False(player.Sees("good-source"));
        player.ReturnToHall();
        player.Game.EnterStage(Shopper.Bell);
        new StageWalker(player).WaitForStage();
        // The same dialog as above, now opened during a run, where a good that sells energy must
        // appear.
        player.Game.Loop.Enter(() => player.Game.Services.Resolve<WidgetModel>().OpenMoneyInfo(Shopper.EnergyMoney, isShort: false));
        // The text ends in the amount, as in "Shards: 0", so the part after the last space is the
        // number.
        var energy = int.Parse(player.TextOf("have").Split(' ')[^1]);
        var before = player.Saved();

        player.ClickRapidly("good-source/price");

        Assert.Equal("gem -5", player.ChangeSince(before));
        // The energy bought belongs to the run: it is read from the values of the stage, and must
        // be 10 above the amount that the dialog showed.
        Assert.Equal(energy + 10, player.Game.Logic.State.ExplorerState.Stages[Shopper.Bell].Values[player.Game.Logic.State.ScorersState.StaminaIdStatic]);
    }

    [Fact]
    public void ADialogStillWorksAfterAnotherOfItsKindAndAfterMidnight()
    {
        // Without gems, the click on the offer opens a second dialog of the same kind, which says
        // that 60 are missing. Closing it must leave the first dialog working with its own data,
        // even after the day has changed.
        using var player = TestPlayer.Start(Shopper.Rich(prepare: commands => commands.SetScorerValue(Shopper.Gems, 0)));
        player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.StampMoney, 1));
        player.Click("offer-source/price");
        player.WaitFor("Missing: 60");
        player.Click("close");
        player.WaitUntilGone("Missing: 60");
        // Taken before midnight, so neither the change of day nor the way to the shop may alter
        // what the player owns.
        var before = player.Saved();
        player.PassMidnight();

        player.Click("fold");
        player.Click("unfold");
        player.Click("group-source/go");

        player.PointOf("restock-price");
        Assert.Equal("", player.ChangeSince(before));
    }

    [Fact]
    public void AReusedDialogStartsAtTheTopAndShrinksBackForAShortList()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        // Opens the dialog for a money and returns the height of its sheet. The offer at the top
        // must be clickable at once, which fails if the list kept the scroll position of an
        // earlier opening.
        float HeightFor(int moneyId)
        {
            player.Navigate(widgets => widgets.OpenMoneyInfo(moneyId, isShort: false));
            player.PointOf("close");
            var height = ((RectTransform)player.WaitFor("sheet").Transform).Height;
            Assert.True(player.CanClick("offer-source/price"));
            // Leaves the list scrolled down on purpose. Without this the next call would start at
            // the top anyway and its check would prove nothing.
            player.Wheel("sources", -20);
            player.Wait(0.5);
            player.ReturnToHall();
            return height;
        }

        // The short list is measured first and again after two longer ones. An equal height at the
        // end shows that the sheet shrinks back and does not keep the largest size it had.
        var low = HeightFor(Shopper.StampMoney);

        Assert.True(HeightFor(Shopper.CoinMoney) > low);
        Assert.True(HeightFor(Shopper.InkMoney) > low);
        Assert.Equal(low, HeightFor(Shopper.StampMoney));
    }

    [Fact]
    public void ATravellerWhoHasNotJoinedShowsTheShardsStillMissing()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Navigate(widgets => widgets.OpenUnitNeeded(Shopper.Tilda));
        Assert.Equal(("Shards: 0", "Missing: 10"), (player.TextOf("have"), player.TextOf("missing")));
        Assert.Contains("Wishing Lantern", player.TextOf("sources"));
        player.Click("close");

        // The short form for the same traveller leaves out the missing amount, the sources and the
        // button that would unfold them.
        player.Navigate(widgets => widgets.OpenUnitInfo(Shopper.Tilda, isShortInfo: true));
        player.PointOf("close");
        Assert.False(player.Sees("missing") || player.Sees("sources") || player.Sees("unfold"));
    }

    [Fact]
    public void TheMissingAmountFollowsWhatIsGainedOverTheDialog()
    {
        const int FiveInk = 5, Nothing = 0;
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareState = game => game.Send(commands => commands.SetScorerValue(Shopper.Ink, FiveInk)),
        });
        (Action<WidgetModel> Open, Action<ICommands> Gain, int Before)[] cases =
        [
            (widgets => widgets.OpenMoneyNeeded(Shopper.InkMoney, 10), commands => commands.SetScorerValue(Shopper.Ink, FiveInk + 4), FiveInk),
            (widgets => widgets.OpenItemNeeded(Shopper.Tin, 10), commands => commands.SetItemValue(Shopper.Tin, 4), Nothing),
            (widgets => widgets.OpenUnitNeeded(Shopper.Tilda), commands => commands.AddUnitShards(Shopper.Tilda, 4), Nothing),
        ];
        // The number given on opening is what is missing beyond the amount held, so a player with
        // 5 ink still reads "Missing: 10". A gain of 4 must then lower it to 6 and raise the
        // amount held by 4: ink goes from 5 to 9, tins and shards from 0 to 4. The commands for
        // ink and tins set a total, hence FiveInk + 4.
        foreach (var (open, gain, before) in cases)
        {
            player.Navigate(open);
            player.WaitFor("Missing: 10");
            Assert.EndsWith($": {before}", player.TextOf("have"));

            player.Send(gain);

            player.WaitFor("Missing: 6");
            Assert.EndsWith($": {before + 4}", player.TextOf("have"));
            player.ReturnToHall();
        }

        // The player holds 9 ink from the first case. A jump to 100 covers far more than the 10
        // missing, and the line must then vanish and not show zero or a negative number.
        player.Navigate(widgets => widgets.OpenMoneyNeeded(Shopper.InkMoney, 10));
        player.WaitFor("Missing: 10");
        player.Send(commands => commands.SetScorerValue(Shopper.Ink, 100));
        player.WaitUntilGone("missing");
    }

    [Fact]
    public void ThePlainDialogShowsTheAmountOwnedAndTheAmountMissing()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        // This older dialog is opened by its model directly. It shows the 7 as given, and groups
        // the digits of the 5000 owned with a space.
        player.Open<OldInfoModel>(model => model.SetNeeded(Shopper.StampMoney, 7, OldInfoModel.DataType.Money));
        Assert.Equal(("You have: 5 000", "Missing: 7"), (player.TextOf("have"), player.TextOf("missing")));
    }
}
