using System.Text.Json.Nodes;
using Client.Framework.App;
using Client.Models;
using Client.Screens.Units;
using Engine.Text;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Screens.Units.Travellers;

namespace Client.Tests.Screens.Units;

/// <summary>The collection, the hub and the windows that are only read.</summary>
public sealed class UnitScreensTests
{
    /// <summary>What a level costs that three travellers have reached.</summary>
    private const int PriceOfTeamLevel = 10;

    [Fact]
    public void TheListIsOrderedByStarsThenLevelAndShowsWhatEachCardLacks()
    {
        (int Id, int Stars, int Level, int Shards)[] roster = [(Goran, 3, 10, 80), (Vetta, 5, 1, 7), (1903, 3, 20, 12), (Pello, 0, 0, 3), (Tilda, 0, 0, 3)];
        using var player = TestPlayer.Start(Options(Vetta, (game, _) =>
        {
            var units = game.Rules.UnitsAccessor.State.Units;
            units.Where(unit => roster.All(kept => kept.Id != unit.Id)).ToList().ForEach(unit => units.Remove(unit));
            foreach (var (id, stars, level, shards) in roster)
            {
                var unit = game.Rules.UnitsAccessor.FindUnit(id)!;
                unit.Stars = stars;
                unit.Level = level;
                unit.Shards = shards;
                unit.EquipmentStars = Math.Min(stars, 1);
                unit.Equipment.Clear();
            }
        }));

        player.Click("travellers");
        player.PointOf("Tilda");

        Assert.Equal(
            ["Vetta 1 All stars are lit", "Ilma 20 12 / 80", "Goran 10 Light a star!", "Tilda On the way 3 / 10", "Pello On the way 3 / 10"],
            player.FindAll("item").Select(card => player.TextOf(card).TrimStart('!', ' ')));

        player.Click("Pello");
        player.WaitFor("Joins the team after this run: The Cold Kiln.*");
        player.WaitUntilGone("cards");
        Assert.False(player.Sees("units_find_shards") || player.Sees("3 / 10"));
        player.Click("back");

        // A traveller who has not joined can be looked at, but offers nothing that the logic would refuse.
        player.Click("Tilda");
        player.WaitUntilGone("cards");
        player.WaitFor("units_collect_shards");
        Assert.Equal(2, player.FindAll("perks/icon").Count);
        Assert.All(["raise", "ability-tile/button", "perk-tile/button", "gear", "missions", "light", "!"], name => Assert.False(player.Sees(name), name));

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.AddUnitShards(Tilda, 7));
        player.WaitFor("gear/units_slot_find");
        player.Wait(0.5);
        Assert.Equal(13, player.NumberOf("stats/strength/value"));
    }

    [Fact]
    public void TheArrowsGoRoundTheRosterAndEveryTravellerHasAStoryAndAFamiliar()
    {
        using var player = OpenHub(Vetta);
        var logic = player.Game.Logic;
        var shelf = logic.State.UnitsState.OrderedRoster();
        var first = shelf.IndexOf(Vetta);
        var roster = shelf[first..].Concat(shelf[..first]).Select(id => logic.Static.UnitsStatic.Units[id]).ToList();

        foreach (var unit in roster)
        {
            Assert.Equal(unit.Title, player.TextOf("name/label"));
            Assert.True(ColorNames.TryRead("ground_" + unit.OrvanId, out _));
            Read("history/round", "units_story_" + unit.OrvanId);
            Read("friend", unit.FamiliarDescription!);
            player.Click("next");
        }

        Assert.Equal(roster[0].Title, player.TextOf("name/label"));
        player.Click("last");
        Assert.Equal(roster[^1].Title, player.TextOf("name/label"));
        Read("class", "The Evening Isles");
        player.Click("closer/round");
        player.WaitFor(roster[^1].Intro!);

        void Read(string button, string expected)
        {
            player.Click(button);
            player.WaitFor(expected);
            player.CloseWindow();
        }
    }

    [Fact]
    public void ANewUpgradeMarksItsCardUntilThePlayerHasLookedAtTheTraveller()
    {
        using var player = OpenHub(Vetta);
        player.Click("back");
        player.Wait(1.5);
        var card = player.FindAll("item").Single(one => player.TextOf(one).Contains("Vetta"));
        Assert.DoesNotContain("!", player.TextOf(card));

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.AddUnitShards(Vetta, 20));
        player.WaitUntil(() => player.TextOf(card).StartsWith('!'), "the card's badge");
        player.Click("Vetta");
        player.Click("next");
        player.Click("back");
        player.Wait(1.5);

        Assert.StartsWith("Vetta", player.FindAll("item").Select(player.TextOf).Single(text => text.Contains("Vetta")));
    }

    [Theory]
    [InlineData(1, "Second errand", "1 / 2")]
    [InlineData(2, "units_story_complete", "units_story_blade")]
    public void TheHistoryFollowsTheStoryMissions(int counter, string first, string second)
    {
        var options = Options(Vetta, (_, unit) => unit.MissionCounter = counter) with
        {
            PrepareDesign = design => design["units"]![$"{Vetta}"]!["missions"] = JsonNode.Parse(
                """{"0":{"number":0,"stage_id":111,"description":"First errand"},"1":{"number":1,"stage_id":121,"description":"Second errand"}}"""),
        };
        using var player = OpenHub(Vetta, options);
        player.WaitFor("story-zone/The Temples");

        player.Click("history/round");

        player.WaitFor(first);
        player.WaitFor(second);
        Assert.Equal(counter == 1, player.Sees("Harbour of Letters"));
    }

    [Fact]
    public void ThePiecesThatNoWindowPlacesWorkOnTheirOwn()
    {
        using var player = TestPlayer.Start(Options(Vetta, GivePlenty));
        var game = player.Game;
        var model = new UnitInfoModel();
        game.Services.GetDiObject<InjectionContainer>()!.Inject(model);
        model.SetData(Vetta, UnitScreenType.StarsUpgrade);
        var view = new TemplateStage(game).ShowXml("""
            <column id="panel" size="800 auto">
              <LevelUpgradePanel levelProgress="#steps" priceComponent="#levels" levelUpgradeContainer="#panel" state="#states"/>
              <EquipmentItemView priceComponent="#equipment"/>
              <StaticContainerHandler items="#a #b #c"/>
              <StateTransitionContainer id="states"><State id="Progress"/><State id="Max"/></StateTransitionContainer>
              <row id="steps">
                <UpgradeProgressComponent minus="#less" plus="#more" minText="#from" maxText="#to" currentText="#chosen" scrollbar="#slider"/>
                <button-round id="less"/><slider id="slider"/><button-round id="more"/><label id="from"/><label id="to"/><label id="chosen"/>
              </row>
              <label id="a"><UnitStatView currentValue="#a"/></label>
              <label id="b"><UnitStatView currentValue="#b"/></label>
              <label id="c"><UnitStatView currentValue="#c"/></label>
              <price id="levels"/>
              <price id="equipment"/>
            </column>
            """);
        var panel = view.GetInChildren<LevelUpgradePanel>()!;
        var clicks = 0;
        game.Loop.Enter(() =>
        {
            panel.Progress.Init(1, 1, 42);
            panel.SetUnit(Vetta, model.Level, model.UpgradeLevel);
            view.GetInChildren<EquipmentItemView>()!.SetData(Vetta, 0, () => clicks++);
        });

        player.Click("more");
        player.Click("more");
        Assert.Equal((3, 2 * PriceOfTeamLevel, 200), (player.NumberOf("chosen"), player.NumberOf("levels"), player.NumberOf("equipment")));
        player.Click("levels");
        player.Click("equipment");
        game.Loop.Enter(model.UpgradeStars);

        Assert.Equal((3, 2, 2, 1), (model.Level.Value, model.UpgradeValue.Value, model.CurrentValue, clicks));
    }

    [Fact]
    public void ATravellerOnTheWayNamesAndExplainsMovesAndPerks()
    {
        using var player = OpenHub(Tilda, Options(Vetta, (game, _) =>
        {
            var tilda = game.Rules.UnitsAccessor.FindUnit(Tilda)!;
            tilda.Level = tilda.Stars = 0;
            tilda.Shards = 3;
        }));
        var design = player.Game.Logic.Static.UnitsStatic;
        var (move, perk) = (design.Abilities[(Tilda * 10) + 1], design.Perks.Values.First(perk => perk.UnitId == Tilda));
        Assert.Equal(move.Title, player.TextOf("a1/name"));

        player.Click("a1/about");
        player.WaitFor(move.Description!);
        player.Click("perks/about");
        player.WaitFor(perk.Description!);
    }

    [Fact]
    public void TheEnvelopeGoesOnceAllMissionsAreClaimed()
    {
        using var player = OpenHub(Vetta, (game, _) => game.Send(commands => commands.SetScorerValue(LevelCounterOf(Vetta), 15)));
        player.Click("missions");
        player.WaitFor("Errands: Vetta");
        for (var mission = 0; mission < 3; mission++)
        {
            player.Click("claim");
        }

        player.CloseWindow();
        player.Click("next");
        player.Click("last");

        Assert.False(player.Sees("missions"));
    }

    [Fact]
    public void EffectRowsTruncateEachValueAndLeaveOutChargesAndFailedConditions()
    {
        const int Ability = 19011;
        var options = Options(Vetta) with
        {
            PrepareDesign = design =>
            {
                var ability = design["abilities"]![$"{Ability}"]!;
                var model = ability["action_info"]!["0"]!;
                var onlyGoran = $$"""{ "template_id": {{(int)ConditionType.CondUnitRarity}}, "unit_id": {{Goran}} }""";
                ability["action_info"] = new JsonObject
                {
                    ["0"] = Row(AbilityActionType.Action),
                    ["1"] = Row(AbilityActionType.Buff),
                    ["2"] = Row(AbilityActionType.Charge),
                    ["3"] = Row(AbilityActionType.Action, onlyGoran),
                };

                JsonNode Row(AbilityActionType type, string? condition = null)
                {
                    var row = model.DeepClone();
                    row["block"]!["template_id"] = (int)type;
                    row["block"]!["buff_id"] = 514;
                    row["block"]!["value"] = new JsonObject { ["template_id"] = (int)FormulaType.FormulaFloat, ["value"] = -12.7 };
                    row["condition"] = condition == null ? null : JsonNode.Parse(condition);
                    return row;
                }
            },
        };
        using var player = OpenHub(Vetta, options);

        player.Click("ability-tile/button");

        Assert.Equal("Damage 12 The Promise, turns -12", player.TextOf("base/effects").Replace('−', '-'));
    }
}
