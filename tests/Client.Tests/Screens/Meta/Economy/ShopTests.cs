using System.Numerics;
using System.Text.Json.Nodes;
using Client.Models;
using Engine.Canvas;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Screens.Meta;

public sealed class ShopTests
{
    private const int SmallChestGood = 7204;

    [Fact]
    public void EachShelfSellsAGoodOnceForThePriceShownAndRestocksForMoney()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Click("shop");
        foreach (var (shelf, good) in new[] { ("Marfa’s Counter", "niche-good"), ("The Glass Shelf", "glass-good") })
        {
            player.Click(shelf);
            player.Wait(1);
            var before = player.Saved();
            var promised = player.Shown(good, player.PriceOf(good + "/price"));

            player.ClickRapidly(good + "/price");

            Assert.Equal(promised, player.ChangeSince(before));
            Assert.Single(player.FindAll("shop_sold"));
        }

        // The daily reset restocks the shelf before its own day is over.
        player.Game.Clock.AdvanceToMidnight(secondsBefore: 3600);
        player.Click("Marfa’s Counter");
        player.Wait(0.5);
        Assert.Contains("59 min", player.TextOf("restock-time"));

        var beforeRestock = player.Saved();
        Assert.Equal(("gem", 5), player.PriceOf("restock-price"));
        player.ClickRapidly("restock-price");
        Assert.Equal("gem -5", player.ChangeSince(beforeRestock));
        Assert.Equal(("gem", 10), player.PriceOf("restock-price"));
        Assert.False(player.Sees("shop_sold"));
    }

    [Fact]
    public void AnOfferIsBoughtOnItsTabAndASignRemainsWhenNoneIsLeft()
    {
        using var player = TestPlayer.Start(Shopper.Rich() with
        {
            PrepareDesign = design => design["offers"]!["7101"]!["common"] = true,
        });
        player.Click("shop");
        player.Click("shop_offers");
        var before = player.Saved();
        var price = player.PriceOf("leaflet/price");
        Assert.Equal(1, player.WaitFor("leaflet").Transform.Parent!.LocalScale.X, tolerance: 0.01);
        var promised = player.Shown("leaflet", price);

        player.ClickRapidly("leaflet/price");
        player.Wait(1.5);

        Assert.Equal("coin 200, gem -20, ink 10, tin 1", promised);
        Assert.Equal(promised, player.Shown("gains", price));
        Assert.Equal(promised, player.ChangeSince(before));
        player.Click("thank_you");
        player.WaitFor("shop_no_offers");
    }

    [Fact]
    public void AnOfferBoughtDuringARunIsNoneOfItsFinds()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Game.EnterStage(Shopper.Bell);
        new StageWalker(player).WaitForStage();
        player.Send(commands => commands.SetItemValue(Shopper.Tin, 3));
        var found = player.Game.Services.Resolve<DropCalculator>();
        var finds = found.SumDrop.ToList();

        player.Follow("bag Coins offer-source/price thank_you");
        player.Wait(1);

        Assert.Equal(Shopper.Tin, Assert.Single(finds).Id);
        Assert.Equal(finds, found.SumDrop);
    }

    [Fact]
    public void TheHallsCarouselTurnsAndItsDialogSellsAnOfferOnce()
    {
        // The gacha takes the id of an offer: a position must be known by its kind.
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Late) with
        {
            PrepareDesign = design =>
            {
                design["offers"]!["7002"] = design["offers"]!["7101"]!.DeepClone();
                design["offers"]!["7002"]!["id"] = 7002;
                design["offers"]!.AsObject().Remove("7101");
            },
        });
        player.PointOf("offers");
        var seen = new HashSet<string>();
        for (var step = 0; step < 3; step++)
        {
            player.Wheel("offers", 1);
            player.Wait(0.3);
            seen.Add(player.TextOf(player.Sees("offer-name") ? "offer-name" : "gacha-name"));
        }

        Assert.Equal(["Lost Things", "Traveller’s Kit", "Welcome Parcel"], seen.Order());
        // It doesn't turn under the pointer.
        player.MoveTo(Vector2.Zero);
        player.WaitFor("Traveller’s Kit", seconds: 45);
        player.Click("offers");
        var before = player.Saved();
        player.ClickRapidly("leaflet/price");
        player.Click("thank_you");
        player.WaitUntilGone("offer_title");
        Assert.Equal("gem -60, sealed_chest 1, stamp 3", player.ChangeSince(before));
    }

    [Fact]
    public void OneChestIsUnlockedAtATimeAndOpensWithWhatItShows()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame)
        {
            PrepareState = game =>
            {
                game.Rules.InventoryAccessor.State.ChestProgress = null;
                game.Rules.InventoryAccessor.State.Chests.Clear();
            },
        });
        player.Click("shop");
        player.PointOf("niche-good/price");
        player.Click("shop_chests");
        player.WaitFor("shop_no_chests");
        player.Send(commands => Array.ForEach([SmallChestGood, SmallChestGood], commands.BuyNoGroup));
        player.Click("shop_offers");
        player.Click("shop_chests");
        Assert.Equal("2", player.TextOf("chests-tab/badge"));
        Assert.Equal("3 min", player.TextOf("duration"));

        player.ClickRapidly("chest_unlock");
        player.WaitFor("chest_waits");
        Assert.True(player.Sees("chest_opening") && !player.Sees("chest_unlock") && !player.Sees("chests-tab/badge"));

        player.Game.Clock.Advance(TimeSpan.FromMinutes(3));
        player.PointOf("chest_open");
        var before = player.Saved();
        player.ClickRapidly("chest_open");
        player.Wait(1.5);
        Assert.Equal("coin 60, ink 2", player.Shown("gains"));
        Assert.Equal("small_chest_content_open", player.WaitFor("source").Get<Image>()!.Picture!.Name);
        Assert.Equal("coin 60, ink 2, small_chest -1", player.ChangeSince(before));
        player.Click("thank_you");

        player.Click("press-unlock");
        player.Click("back");
        player.Wait(2);
        Assert.StartsWith("2 min", player.TextOf("chest-time/waiting"));
        player.Click("shop");
        player.PointOf("niche-good/price");
        player.Click("back");
        player.Game.Clock.Advance(TimeSpan.FromMinutes(3));
        player.WaitFor("chest_ready");

        player.Click("shop");
        player.PointOf("chest_open");
    }

    [Fact]
    public void TheDrumOpensAtTheOfferThatItsTabShows()
    {
        // The kit is offered from a level on that this player may not have.
        using var player = TestPlayer.Start(Shopper.Rich() with
        {
            PrepareDesign = design => design["goods"]!["7222"]!.AsObject().Remove("visibility"),
        });
        player.Click("shop");
        foreach (var (picture, price) in new[] { ("welcome_parcel", 20), ("travellers_kit", 60) })
        {
            player.Click("group-tab");
            player.WaitUntil(() => player.WaitFor("shown-offer").Get<Image>()!.Picture!.Name == picture, $"the tab to show {picture}");
            player.Click("shop_offers");
            var before = player.Saved();

            player.Click("leaflet/price");

            Assert.Contains($"gem -{price}", player.ChangeSince(before));
            player.Click("thank_you");
        }
    }

    [Fact]
    public void AnOfferCountsDownToItsExactEndTime()
    {
        // A 32-bit float holds the first number exactly, but not the sum.
        const long Base = 2_000_000_000, Extra = 50;
        using var player = TestPlayer.Start(Shopper.Rich() with
        {
            PrepareDesign = design =>
            {
                JsonNode Number(long value)
                {
                    var number = design["gacha"]!["7001"]!["default_priority"]!.DeepClone();
                    number["value"] = value;
                    return number;
                }

                design["goods"]!["7222"]!["end_time"] = new JsonObject
                {
                    ["template_id"] = (int)FormulaType.FormulaSum,
                    ["sum"] = new JsonObject { ["0"] = Number(Base), ["1"] = Number(Extra) },
                };
            },
        });
        player.PointOf("set-out");
        player.Game.Clock.Advance(DateTimeOffset.FromUnixTimeSeconds(Base + Extra - 100) - player.Game.Clock.GetUtcNow());

        player.Navigate(widgets => widgets.ShowOffer(Shopper.TravellersKit));

        Assert.Matches(@"^Ends in 1 min (3[7-9]|40) s$", player.TextOf("ends"));
    }

    [Fact]
    public void AGoodForRealMoneyHasNoButton()
    {
        using var player = TestPlayer.Start(Shopper.Rich() with { PrepareDesign = design => design["goods"]!["7211"]!["price_real"] = 1 });
        player.Click("shop");
        player.Click("The Glass Shelf");
        player.Wait(1);

        Assert.Equal((3, 2), (player.FindAll("glass-good").Count, player.FindAll("glass-good/price").Count));
    }

    [Fact]
    public void MidnightRestocksTheOpenShelfForNothing()
    {
        using var player = TestPlayer.Start(Shopper.Rich());
        player.Follow("shop group-tab");
        player.Click("niche-good/price");
        player.WaitFor("shop_sold");
        var before = player.Saved();

        player.PassMidnight();

        Assert.False(player.Sees("shop_sold"));
        Assert.Equal("", player.ChangeSince(before));
        player.Click("niche-good/price");
        Assert.Equal("coin -45, ink 3", player.ChangeSince(before));
    }
}
