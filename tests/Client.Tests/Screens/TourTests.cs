using Harness;
using Harness.Tours;

namespace Client.Tests.Screens;

/// <summary>The tour of all windows and rooms, and the checks that it makes at each stop.</summary>
public sealed class TourTests
{
    private const string Words = "Several words that need much room";

    // Russian texts are the longer ones, and 16:9 leaves the least room. The preview's tour covers the other combinations.
    [Fact]
    public void EveryWindowAndRoomIsVisitedAndHasNoFaults()
    {
        var tour = new Tour("ru", new(1920, 1080));

        tour.PlayAll();

        Assert.True(tour.Faults.Count == 0, string.Join('\n', tour.Faults));
    }

    [Fact]
    public void ATourReportsFailedStepsMissingLabelsAndWhatItNeverShowed()
    {
        var tour = new Tour("en", new(1280, 720));

        tour.Play("Test.MissingLabel", _ =>
        {
            var game = tour.Start(new(NamedPlayer.Beginner)).Game;
            game.EnterStage(111);
            tour.Stop("room");
            tour.Visit<Client.Screens.Meta.LockedElementModel>("dialog", model => model.SetLockedText("no_such_label", "no_such_label"));
        });

        Assert.Contains("no_such_label", Assert.Single(tour.Faults));
        var gaps = string.Join('\n', tour.Coverage.FindGaps());
        Assert.All(["ShopModel", "room 11102"], unseen => Assert.Contains(unseen, gaps));
        Assert.All(["ExplorerModel", "room 11101"], seen => Assert.DoesNotContain(seen, gaps));
    }

    [Fact]
    public void EachCheckFiresOnItsFaultAndNotOnTheIntendedCases()
    {
        const string Button = """<button-round id="key" icon="ui_icons_info" """;
        (string? Fault, string Xml)[] cases =
        [
            ("raw placeholder", """<label sample="Level {0}"/>"""),
            ("is a label", """<label sample="units_raise"/>"""),
            ("broken across lines", """<label sample="Lamplighters" size="60 200"/>"""),
            ("too wide", $"""<label sample="{Words}" wraps="no" size="100 40"/>"""),
            (null, $"""<label sample="{Words}" wraps="no" size="340 40"/>"""),
            ("more lines than fit", $"""<label sample="{Words}" size="150 40"/>"""),
            ("sticks out of 'plate'", $"""<image id="plate" picture="ui_pill" size="100 60"><label sample="{Words}" size="600 40"/></image>"""),
            ("cut by 'hole'", $"""<area id="hole" size="100 100"><Mask/><label sample="{Words}" size="600 40"/></area>"""),
            (null, $"""<scroll content="#page" size="200 40"><label id="page" sample="{Words}" size="200 200"/></scroll>"""),
            ("off screen", $"""<label sample="{Words}" size="600 40" at="900 0"/>"""),
            ("overlaps", """<label sample="One"/><label sample="Another"/>"""),
            ("has no picture", """<image size="64 64"/>"""),
            ("has no picture", """<image size="64 64" picture="ui_icons_invisibility"/>"""),
            (null, """<image size="64 64" color="ink"/>"""),
            ("key is off screen", Button + """at="950 0"/>"""),
            ("key is off screen", Button + """at="0 3000"/>"""),
            ("key is covered", Button + """/><image color="ink" size="200 200"/>"""),
            (null, $"""<scroll content="#page" size="200 200"><area id="page" size="200 900">{Button}/></area></scroll><image color="ink" size="200 100"/>"""),
            (null, Button + """/><label sample="Under"/><image color="#80000000" fill="both"/><label sample="A dialog"/>"""),
        ];
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        var stage = new TemplateStage(game);

        Assert.All(cases, row =>
        {
            var view = stage.ShowXml($"""<area fill="both">{row.Xml}</area>""");
            game.Step();
            var faults = ScreenCheck.FindFaults(game);
            game.Loop.Enter(() => view.Destroy());

            Assert.True(row.Fault == null ? faults.Count == 0 : faults is [var fault] && fault.Contains(row.Fault), $"Found: {string.Join("; ", faults)}");
        });
    }
}
