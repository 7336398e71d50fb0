using System.Text.Json.Nodes;
using Client.Battle;
using Client.Explorer;
using Client.Framework.Windows;
using Client.Scenes;
using Client.Screens.Explorer;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Hud.PaperWindRun;

namespace Client.Tests.Screens.Explorer;

/// <summary>The widgets of a run that no template of the game uses.</summary>
public class StandaloneWidgetTests
{
    private const int Coin = 601, Gem = 603, Coins = 5001, Gems = 5003;
    private const int Taunt = 503, Cover = 504, Knot = 508;
    private const int Ilma = 1903, IlmasSlot = 3, Nobody = 0;

    [Theory]
    [InlineData(30, false, true, true)]
    [InlineData(29, false, false, false)]
    [InlineData(29, true, true, false)]
    public void APriceSumsEachMoneyAndAppliesOnlyWhenAllAreThere(int coins, bool isAlwaysOn, bool isButtonOn, bool isApplied)
    {
        using var player = TestPlayer.Start(new()
        {
            PrepareDesign = design => design["interactive_objects"]![$"{Mill}"]!["activations"]!["0"]!["cost"]!["price"] =
                new JsonObject { ["0"] = Price(Coin, 10.9), ["1"] = Price(Gem, 2), ["2"] = Price(Coin, 20.9) },
        });
        player.Send(commands => commands.SetScorerValue(Coins, coins));
        player.Send(commands => commands.SetScorerValue(Gems, 2));
        var widget = new TemplateStage(player.Game).ShowXml($"""
            <row>
              <ActivationPriceComponent apply="#apply" cost="#costs" customManageInteractable="{(isAlwaysOn ? "yes" : "no")}"/>
              <row id="costs">
                <StaticContainerHandler items="#first #second #third"/>
                <label id="first"><StatViewComponent value="#first"/></label>
                <label id="second"><StatViewComponent value="#second"/></label>
                <label id="third"><StatViewComponent value="#third"/></label>
              </row>
              <button-primary id="apply" text="talk_skip"/>
            </row>
            """).Get<ActivationPriceComponent>()!;
        var wasApplied = false;
        var prices = player.Game.Logic.Static.ExplorerStatic.Objects[Mill].Activations[0].Cost!.Prices;
        player.Game.Loop.Enter(() => widget.SetData(prices, () => wasApplied = true));
        player.Wait(0.5);

        Assert.Equal(("30 2", isButtonOn), (player.TextOf("costs"), player.CanClick("apply")));
        player.ClickAt(player.Sight.CenterOf(player.WaitFor("apply")));
        player.Wait(0.6);
        var showsShortfall = player.Game.Services.Resolve<IGuiService>().Logic.HasScreens;
        Assert.Equal((isApplied, isButtonOn && !isApplied), (wasApplied, showsShortfall));
    }

    [Fact]
    public void TheTeamWidgetFollowsTheEnergyAndBuffsOfThePlacedUnits()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareState = game =>
            {
                foreach (var (unit, buff, stacks) in new[] { (Vetta, Taunt, 1), (Vetta, Knot, 0), (Ilma, Taunt, 2), (Ilma, Cover, 1) })
                {
                    game.Rules.UnitsAccessor.GetUnit(unit).Data.Buffs[buff] = stacks;
                }
            },
        });
        new TemplateStage(player.Game).ShowXml("""
            <column id="team">
              <ExplorerParamWidget stamina="#sum" buffs="#buffs"/>
              <heading id="sum" text="explore_end_energy"/>
              <row id="buffs">
                <SimpleContainerHandler/>
                <SimplePool view="#buff"/>
                <heading id="buff" template="yes"><BuffItemView><BuffStaticView title="#buff"/></BuffItemView></heading>
              </row>
            </column>
            """);
        var buffs = player.Game.Logic.Static.BattleStatic.Buffs;

        // Each of the three one-star travellers brings 10.
        Assert.Equal($"Energy: 30 {buffs[Taunt].Title} {buffs[Cover].Title}", player.TextOf("team"));
        player.Send(commands => commands.SetUnitExplorer(Nobody, IlmasSlot));
        Assert.Equal($"Energy: 20 {buffs[Taunt].Title}", player.TextOf("team"));
    }

    [Fact]
    public void TheTestPanelOpensEachPopupAndWindow()
    {
        using var player = Start();
        player.Game.Content.Templates.Add("test", $"""
            <canvas sortingOrder="2000">
              <BattleTestScreen window="Resources" unitId="{Vetta}" interactiveId="{Letter}"
                                button="#section" showUnit="#panel" showInteractive="#choices" close="#question"/>
              <row anchor="left">
                <button-round id="section"/><button-round id="panel"/><button-round id="choices"/><button-round id="question"/>
              </row>
            </canvas>
            """);
        player.Game.Loop.Enter(() => player.Game.Services.SetInjectGameObject(player.Game.Content.Templates.Create("test")!));

        foreach (var (button, shown) in new[] { ("section", "money"), ("panel", "explorerUnit"), ("choices", "act"), ("question", "Foes left: 0") })
        {
            Assert.False(player.Sees(shown));
            player.Click(button);
            player.WaitFor(shown);
        }
    }

    [Fact]
    public void TheBuffModelFindsOnlyUnitsOfTheBattle()
    {
        using var player = Start();
        IBattleData battle = null!;
        IIC.Get<IExplorerAPI>().BattleDataGenerated += data => battle = data;
        player.StartFight();
        var model = new BuffModel(IIC.Get<IExplorerData>(), battle, player.Game.Logic.State);

        model.SetData(Vetta);
        Assert.Equal("blade", model.Unit!.StaticData.OrvanId);
        model.SetData(battle.Mobs.Value.Mobs.First().Id);
        Assert.Null(model.Unit);
    }

    private static JsonObject Price(int money, double amount) => new()
    {
        ["money_type"] = money,
        ["value"] = new JsonObject { ["template_id"] = (int)FormulaType.FormulaFloat, ["value"] = amount },
    };
}
