using Client.Tests.Hud;
using Harness;
using static Client.Tests.Hud.PaperWindRun;

namespace Client.Tests.Screens.Explorer;

public class ActivationListTests
{
    [Fact]
    public void AChoicePaysOnceAndItsEnergyFliesToTheThing()
    {
        using var player = Start();
        var energy = int.Parse(player.TextOf("energy/left"));
        new StageWalker(player).Tap("mill");
        player.Click("close");
        player.WaitUntilGone("act");
        Assert.Equal($"{energy}", player.TextOf("energy/left"));

        new StageWalker(player).Tap("mill");
        var button = player.PointOf("act");
        player.ClickAt(button);
        player.ClickAt(button);

        Assert.Equal("1", player.TextOf(player.WaitFor("spent").Children[1]));
        player.WaitUntilGone("spent");
        Assert.Equal($"{energy - 1}", player.TextOf("energy/left"));
    }

    [Fact]
    public void APerkRowIsOffWithoutChargesAndMissingEnergyOpensItsDialog()
    {
        const int GemScorer = 5003;
        // The mill offers what the letter does, but for a turn of its wheel, so it can be used again and again.
        using var player = Start(new()
        {
            PrepareDesign = design =>
            {
                var things = design["interactive_objects"]!;
                var activations = things[$"{Letter}"]!["activations"]!.DeepClone();
                foreach (var (_, activation) in activations.AsObject())
                {
                    activation!.AsObject().Remove("impact");
                }

                things[$"{Mill}"]!["activations"] = activations;
            },
        });
        player.Send(commands => commands.SetStamina(2));
        player.Activate(Mill);
        for (var charges = int.Parse(player.TextOf("perk/left").Split(' ')[^1]); charges > 0; charges--)
        {
            player.Click("act");
            player.WaitUntilGone("act");
            player.Wait(0.3);
            player.Activate(Mill);
        }

        player.WaitFor("Uses left: 0");
        player.Wait(0.6);
        var buttons = player.FindAll("act");
        Assert.Equal([false, true], buttons.Select(button => button.Get<Engine.Canvas.Button>()!.Interactable));

        player.Click(buttons[1]);
        player.Wait(0.6);
        Assert.False(player.CanClick("act"));
        Assert.True(player.Sees("Uses left: 0"));
        Assert.Equal("2", player.TextOf("energy/left"));

        Assert.Equal(("You have: 2", "Missing: 1"), (player.TextOf("have"), player.TextOf("missing")));
        player.Send(commands => commands.SetScorerValue(GemScorer, 100));
        player.Click("good-source/price");
        player.Click("yes");
        player.Click(buttons[1]);
        player.WaitUntilGone("act");
        Assert.Equal("12", player.TextOf("energy/left"));
    }

    [Theory]
    [InlineData(1, BenchVetta, "In reserve")]
    [InlineData(1, FellVetta, "Resting")]
    [InlineData(3, FellVetta, "Needs more stars")]
    public void APerkRowNamesTheLastReasonWhyItsUnitCannotAct(int neededStars, int script, string expected)
    {
        using var player = Start(new()
        {
            PrepareDesign = design =>
            {
                var source = design["interactive_objects"]![$"{Letter}"]!["activations"]!["0"]!["source"]!;
                source["unit_id"] = Vetta;
                source["perk_level"] = neededStars;
            },
        });
        player.Send(commands => commands.CheatExecuteImpact(script));

        player.Activate(Letter);
        player.PointOf("close");
        player.Wait(0.5);
        Assert.EndsWith(expected, player.TextOf(player.WaitFor("rows/perk").Parent!.Parent!));
    }
}
