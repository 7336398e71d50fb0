using System.Numerics;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Screens.Units.Travellers;

namespace Client.Tests.Screens.Units;

/// <summary>The five ways to improve a traveller, played through the windows.</summary>
public sealed class UnitUpgradeTests
{
    private static readonly string[] Rows = ["strength", "health", "initiative", "energy"];
    private static readonly string[] Slots = ["tool", "charm", "boots"];

    [Fact]
    public void ATravellerGrowsToTheTopInAllFiveWaysAsPreviewedAndPriced()
    {
        using var player = OpenHub(Goran, GivePlenty);
        var unit = player.Unit(Goran);

        RaiseLevel(player);
        Assert.Equal(TopLevel, unit.Level.Value);

        for (var star = 2; star <= 5; star++)
        {
            player.Click("units_light_star");
            ConfirmAndCompare(player, "units_new_star_close");
            Assert.Equal(star, unit.Stars.Value);
        }

        Assert.Equal(500 - 20 - 40 - 80 - 150, unit.Shards.Value);
        player.WaitFor("units_all_stars");

        foreach (var title in new[] { "Copper", "Silver", "Gold", "Finest" })
        {
            RaiseEquipment(player, title);
        }

        Assert.Equal(5, unit.EquipmentStars.Value);
        player.WaitFor("units_equipment_max");
        Assert.False(player.Sees("units_slot_find"));

        RaiseAbilities(player);
        Assert.All([AbilityType.BaseAttack, AbilityType.UpgradeAttack, AbilityType.Ultimate], type => Assert.Equal(TopLevel, unit.Abilities[type]));
        Assert.Equal(TopLevel, player.NumberOf("a1/level"));

        RaisePerks(player);
        Assert.Equal([2, 2], unit.PerkStars.Values);

        // Only the three missions are left to do.
        Assert.Equal(3, player.NumberOf("missions/badge"));
        Assert.False(player.Sees("!"));
    }

    [Fact]
    public void WithTooLittleOfAnythingEachButtonExplainsAndNothingIsPaid()
    {
        using var player = OpenHub(Vetta, (game, unit) =>
        {
            unit.Level = 2;
            unit.Exp = 30;
            unit.Abilities[AbilityType.Ultimate] = 2;
            unit.Equipment[1] = unit.Equipment[2] = Tin;
            SetMoneys(game, coins: 5, ink: 1);
        });

        ExpectExplanation(player, "boots/empty", "Tin");
        ExpectExplanation(player, "units_find_shards", "Vetta");
        Assert.False(player.Sees("units_light_star"));

        player.Click("raise");
        player.WaitFor("units_level_hint");
        player.WaitFor("Experience is lost: 30 of 55*");
        Assert.False(player.Sees("pay"));
        player.Click("stepper/plus");
        ExpectExplanation(player, "pay", "Coins");
        player.CloseWindow();

        player.Click("ability-tile/button");
        player.WaitFor("ultimate/units_ability_limit");
        player.Click("base/plus");
        ExpectExplanation(player, "base/pay", "Ink");
        player.CloseWindow();

        player.Click("perk-tile/button");
        player.WaitFor("The traveller needs 2 stars first");
        Assert.False(player.Sees("pay"));
        player.CloseWindow();

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.SetItemValue(Tin, 1));
        player.Click("boots/empty");
        ExpectExplanation(player, "gear/pay", "Coins");

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.AddUnitShards(Vetta, 20));
        player.Click("units_light_star");
        player.CloseWindow("units_new_star_close");
        player.Click("perk-tile/button");
        ExpectExplanation(player, "pay", "Ink");

        var unit = player.Unit(Vetta);
        Assert.Equal((2, 1, 1), (unit.Level.Value, unit.EquipmentStars.Value, unit.Abilities[AbilityType.BaseAttack]));
        Assert.Equal([1, 1], unit.PerkStars.Values);
        Assert.Equal((5, 1), player.Moneys());
    }

    [Fact]
    public void RapidClicksPayAndClaimOnce()
    {
        using var player = OpenHub(Vetta, (game, unit) =>
        {
            GivePlenty(game, unit);
            unit.Level = 9;
            unit.Stars = 3;
        });
        var unit = player.Unit(Vetta);

        ClickRapidly(player, "tool/empty");
        Assert.Equal(4, player.Game.Logic.State.InventoryState.Inventories[Tin]);

        player.Click("raise");
        player.Click("stepper/plus");
        ClickRapidly(player, "pay");
        Assert.Equal(10, unit.Level.Value);
        player.CloseWindow();

        player.Click("ability-tile/button");
        player.Click("base/plus");
        ClickRapidly(player, "base/pay");
        Assert.Equal(2, unit.Abilities[AbilityType.BaseAttack]);
        player.CloseWindow();

        player.Click("perk-tile/button");
        ClickRapidly(player, "pay");
        Assert.Equal([2, 1], unit.PerkStars.Values);
        player.CloseWindow();

        ClickRapidly(player, "units_light_star");
        ClickRapidly(player, "units_new_star_close");
        player.Wait(1);
        Assert.Equal(4, unit.Stars.Value);

        // Two claims in a row, and the window closes while both cards still fade.
        var shards = unit.Shards.Value;
        player.Click("missions");
        ClickRapidly(player, "claim");
        ClickRapidly(player, "claim");
        player.WaitFor("Delivered: 2 of 3");
        player.CloseWindow();
        player.Wait(1.5);
        Assert.Equal(shards + 5 + 5, unit.Shards.Value);

        player.Click("missions");
        player.WaitFor("10 / 15");
        Assert.Equal(2, player.FindAll("delivered").Count(one => one.Name == "delivered"));
        Assert.False(player.Sees("claim"));
    }

    [Theory]
    [InlineData("units_light_star", "units_new_star_close")]
    [InlineData("gear/pay", "units_new_equipment_close")]
    public void AStepThatBecameImpossibleIsSkippedAndItsWindowStillCloses(string opener, string wayOut)
    {
        using var player = OpenHub(Vetta, (game, unit) =>
        {
            GivePlenty(game, unit);
            unit.Equipment[1] = unit.Equipment[2] = unit.Equipment[3] = Tin;
        });
        player.Click(opener);
        player.WaitFor("values");

        player.Game.Loop.Enter(() =>
        {
            player.Game.Logic.Commands.AddUnitShards(Vetta, -495);
            player.Game.Logic.Commands.SetScorerValue(Coins, 0);
        });
        player.CloseWindow(wayOut);

        Assert.Equal((1, 1), (player.Unit(Vetta).Stars.Value, player.Unit(Vetta).EquipmentStars.Value));
    }

    private static void RaiseLevel(TestPlayer player)
    {
        player.Click("raise");
        for (var step = 0; step < 3; step++)
        {
            player.Click("stepper/plus");
        }

        player.Click("stepper/minus");
        Assert.Equal(3, player.NumberOf("target"));
        Buy();
        player.Drag("stepper/knob", new Vector2(900, 0));
        Assert.Equal(TopLevel, player.NumberOf("target"));
        Buy();
        player.WaitFor("units_level_top");
        player.CloseWindow();

        void Buy()
        {
            var preview = ReadPreview(player);
            Pay(player, "pay", () => player.Click("pay"));
            Assert.Equal(preview, Rows.Select(row => player.NumberOf($"values/{row}/now")));
        }
    }

    private static void RaiseEquipment(TestPlayer player, string title)
    {
        var health = player.NumberOf("stats/health/value") + player.NumberOf("charm/gain");
        foreach (var slot in Slots)
        {
            player.Click(slot + "/empty");
        }

        player.Wait(0.6);
        Assert.Equal(health, player.NumberOf("stats/health/value"));
        int[] gains = [.. Rows[..3].Select(row => player.NumberOf($"more-{row}/gain"))];

        Pay(player, "gear/pay", () =>
        {
            player.Click("gear/pay");
            player.WaitFor(title);
            player.WaitFor("values/energy/now");
            Assert.Equal(gains, Rows[..3].Select(row => Math.Abs(player.NumberOf($"values/{row}/then") - player.NumberOf($"values/{row}/now"))));
            ConfirmAndCompare(player, "units_new_equipment_close");
        });
        Assert.Equal(title, player.TextOf("gear/step"));
    }

    private static void RaiseAbilities(TestPlayer player)
    {
        player.Click("ability-tile/button");
        foreach (var card in new[] { "base", "familiar", "ultimate" })
        {
            player.Click(card + "/plus");
            Buy(card);
            player.Drag(card + "/knob", new Vector2(400, 0));
            Buy(card);
            player.WaitFor(card + "/units_level_top");
        }

        player.CloseWindow();

        void Buy(string card)
        {
            var gain = player.NumberOf(card + "/action1/gain");
            var expected = player.NumberOf(card + "/action1/value") + gain;
            Assert.True(gain > 0);
            Pay(player, card + "/pay", () => player.Click(card + "/pay"));
            Assert.Equal(expected, player.NumberOf(card + "/action1/value"));
        }
    }

    private static void RaisePerks(TestPlayer player)
    {
        player.Click("perk-tile/button");
        for (var purchase = 0; purchase < 2; purchase++)
        {
            // A card takes no input for a moment after a purchase.
            player.Wait(1);
            var expected = player.NumberOf("next/then");
            Pay(player, "pay", () => player.Click("pay"));
            Assert.Equal($"{expected}", player.TextOf(player.FindAll("charges")[purchase]));
        }

        Assert.False(player.Sees("pay"));
        player.CloseWindow();
    }

    /// <summary>Closes a celebration, and compares what it promised with what the stats window then shows.</summary>
    private static void ConfirmAndCompare(TestPlayer player, string button)
    {
        var preview = ReadPreview(player);
        Assert.True(player.Sees("values/then"), "the step improves nothing");
        player.Click(button);
        player.Click("all-stats");
        player.Wait(0.6);
        Assert.Equal(preview, Rows.Select(row => player.NumberOf($"values/{row}/value")));
        player.CloseWindow();
        Assert.Equal(preview[..2], new[] { player.NumberOf("stats/strength/value"), player.NumberOf("stats/health/value") });
    }

    private static int[] ReadPreview(TestPlayer player)
    {
        player.WaitFor("values/energy/now");
        return [.. Rows.Select(row => player.NumberOf($"values/{row}/{(player.Sees($"values/{row}/then") ? "then" : "now")}"))];
    }

    private static void Pay(TestPlayer player, string button, Action buy)
    {
        player.PointOf(button);
        var (coins, ink) = player.Moneys();
        var expected = (coins - player.NumberOf(button + "/first"), ink - player.NumberOf(button + "/second"));
        Assert.NotEqual((coins, ink), expected);
        buy();
        player.Wait(0.1);
        Assert.Equal(expected, player.Moneys());
    }

    private static void ExpectExplanation(TestPlayer player, string button, string title)
    {
        player.PointOf(button);
        var before = player.FindAll("close");
        player.Click(button);
        player.WaitUntil(() => player.FindAll("close").Count > before.Count, $"a dialog after '{button}'");
        var close = player.FindAll("close").Except(before).Single();
        player.PointOf(close);
        Assert.Contains(title, player.TextOf(close.Parent!), StringComparison.OrdinalIgnoreCase);
        player.Click(close);
        player.WaitUntil(() => player.CanClick(button), "the dialog to close");
    }

    private static void ClickRapidly(TestPlayer player, string name)
    {
        var point = player.PointOf(name);
        for (var click = 0; click < 3; click++)
        {
            player.ClickAt(point);
        }
    }
}
