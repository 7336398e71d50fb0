using System.Text.Json.Nodes;
using Client.Framework.Widgets;
using Client.Models;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;
using Systems.Counters.Core;
using static Client.Tests.Screens.Units.Travellers;

namespace Client.Tests.Models.Units;

public sealed class UnitsModelTests
{
    private const int CoinMoney = 601;
    private const int Unobtainable = 4099;

    [Fact]
    public void BadgesFollowWhatCanBeDone()
    {
        using var game = OffscreenGame.Start(Options(Vetta));
        Assert.Equal("Level", Lit());

        Expect("Level Ability.19011", commands =>
        {
            commands.SetScorerValue(Coins, 80);
            commands.UnitUpgrateLevel(Vetta);
        });
        Expect("Level Stars Ability.19011", commands => commands.AddUnitShards(Vetta, 20));
        Expect("Level Stars Ability.19011", commands =>
        {
            commands.SetScorerValue(Coins, 150);
            commands.SetScorerValue(Ink, 5);
        });

        // The perk was affordable already, but needs the second star.
        Expect("Level Ability.19011 Perk.3011", commands => commands.UnitUpgrateRarity(Vetta));
        Expect("Level Perk.3011", commands =>
        {
            commands.SetScorerValue(Coins, 160);
            commands.SetScorerValue(Ink, 7);
            commands.UnitUpgrateAbility(Vetta, AbilityType.BaseAttack);
        });
        Expect("Level", commands => commands.SetScorerValue(Ink, 4));
        Expect("Level Equip", commands => commands.SetItemValue(Tin, 1));
        Expect("Level", commands => commands.SetUnitEquipment(Vetta, 1));
        Expect("Level Equip", commands =>
        {
            commands.SetItemValue(Tin, 2);
            commands.SetUnitEquipment(Vetta, 2);
            commands.SetUnitEquipment(Vetta, 3);
        });

        void Expect(string lit, Action<ICommands> act)
        {
            Send(game, act);
            Assert.Equal(lit, Lit());
        }

        string Lit() => string.Join(' ', new[] { "Level", "Stars", "Equip", "Ability.19011", "Ability.19014", "Perk.3011" }
            .Where(path => Count(game, $"Unit.{Vetta}.{path}") > 0));
    }

    [Fact]
    public void NeededItemsLeaveOutWhatIsHeldWornOrUnobtainable()
    {
        using var game = OffscreenGame.Start(Options(Vetta, (prepared, vetta) =>
        {
            foreach (var unit in prepared.Rules.UnitsAccessor.State.Units.Where(unit => unit != vetta))
            {
                unit.EquipmentStars = 5;
                unit.Equipment.Clear();
            }
        }));
        var units = game.Services.Resolve<IUnitsModel>();

        Assert.Equal([Tin], units.GetNeededItems());
        Assert.Equal([Vetta], units.GetUnitsForItem(Tin).Where(user => user.IsNeeded).Select(user => user.UnitId));
        Assert.DoesNotContain(units.GetUnitsForItem(Unobtainable), user => user.IsNeeded);
        Assert.Contains((Vetta, true), units.GetUnitsForMoney(CoinMoney));
        Assert.Contains((Goran, false), units.GetUnitsForMoney(CoinMoney));
        Assert.Equal(0, Count(game, $"Unit.{Goran}.Equip"));

        Send(game, commands => commands.SetItemValue(Tin, 1));

        Assert.Empty(units.GetNeededItems());
    }

    [Fact]
    public void AModelFollowsItsUnitOutOfTheRosterAndBackIn()
    {
        using var game = OffscreenGame.Start(Options(Tilda, (_, unit) =>
        {
            unit.Stars = unit.Level = unit.EquipmentStars = 0;
            unit.Shards = 3;
            unit.PerkStars.Clear();
            unit.Abilities.Clear();
        }));
        var model = game.Services.Resolve<IUnitsModel>().Get(Tilda);
        Assert.Equal(0, Count(game, $"Unit.{Tilda}"));

        Send(game, commands => commands.AddUnitShards(Tilda, -3));
        Assert.Null(model.Data);

        Send(game, commands => commands.AddUnitShards(Tilda, 10));
        Assert.Equal(1, model.Data!.Stars.Value);
        Assert.Equal([1, 2, 3], model.EquipmentItems.Value);
        Assert.Equal(1, model.GetAbility(19091).Value.Level);
        Assert.Equal(1, Count(game, $"Availbility.Unit.{Tilda}"));
    }

    [Fact]
    public void TheAssistIsFoundInPlaceOfTheRosterModelUntilItLeaves()
    {
        const int Summon = 900, Dismiss = 901;
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design =>
            {
                design["embed_impacts"]![$"{Summon}"] = JsonNode.Parse($$"""
                    { "impact": { "template_id": {{(int)ImpactType.ImpUnitAdd}}, "unit": { "unit_id": {{Tilda}}, "assist": true, "stars": 1, "level": 4, "equipment_level": 1 } } }
                    """);
                design["embed_impacts"]![$"{Dismiss}"] = JsonNode.Parse($$"""{ "impact": { "template_id": {{(int)ImpactType.ImpAssistUnsummon}} } }""");
            },
        });
        var units = game.Services.Resolve<IUnitsModel>();
        var rosterModel = units.Get(Tilda);

        Send(game, commands => commands.CheatExecuteImpact(Summon));
        Assert.Equal(4, units.Get(Tilda).Data!.Level.Value);
        Assert.Null(rosterModel.Data);
        Assert.DoesNotContain(units.GetUnitsForItem(Tin), user => user.UnitId == Tilda);

        Send(game, commands => commands.CheatExecuteImpact(Dismiss));
        Assert.Same(rosterModel, units.Get(Tilda));
    }

    [Fact]
    public void MissingUnitsAndStepsAreReportedAndReplacedByNullObjects()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        var units = game.Services.Resolve<IUnitsModel>();
        game.Log.Expect("");

        Assert.Null(units.Get(7).Data);
        Assert.IsType<ErrorStaticEntity>(units.Get(Vetta).GetRarity(0));
        Assert.IsType<ErrorStaticEntity>(units.Get(Goran).GetEquipmentRarity(0));
        Assert.IsType<ErrorStaticEntity>(units.Get(Goran).GetEquipmentRarity(9));

        Assert.Equal(1, game.Log.Count("Unit id = 7 is missing"));
        Assert.Equal(1, game.Log.Count("no equipment rarity for unitid = 1901 stars = 0"));
        Assert.Equal(0, game.Log.Count("unitid = 1902 stars = 0"));
        Assert.Equal(1, game.Log.Count("no equipment rarity for unitid = 1902 stars = 9"));
    }

    [Fact]
    public void EquipmentWithoutAClosingStepEndsQuietly()
    {
        using var game = OffscreenGame.Start(Options(Vetta, (_, vetta) => vetta.EquipmentStars = 5) with
        {
            PrepareDesign = design => design["units"]![$"{Vetta}"]!["equipment_rarity"]!.AsObject().Remove("4"),
        });
        var vetta = game.Services.Resolve<IUnitsModel>().Get(Vetta);

        Assert.Equal((true, 4), (vetta.IsEquipmentMax, vetta.GetEquipmentRarity(5).Stars));
    }

    private static void Send(OffscreenGame game, Action<ICommands> act)
    {
        game.Loop.Enter(() => act(game.Logic.Commands));
        game.Step();
    }

    private static int Count(OffscreenGame game, string path) =>
        game.Services.Resolve<ICounterHandler>().GetNotification(path.Split('.').Aggregate(CounterCreator.Builder, (id, node) => id.AddNode(node)).Build()).Value;
}
