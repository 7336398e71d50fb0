using Harness;

namespace Client.Tests.Flow;

/// <summary>The game from the terms on, by pointer only.</summary>
public sealed class StoryTests
{
    private const int MostDays = 40;

    private static readonly string[] EverydayCommands =
        ["CompleteTask", "Drop", "Buy", "OpenChest", "StageAutowin", "UnitUpgrateLevel", "UnitUpgrateAbility", "SetUnitEquipment"];

    [Fact]
    public void NewPlayerWinsTheFirstTempleOnTheFirstEvening()
    {
        using var player = Launch();
        var story = Begin(player);
        var temple = story.NextStage!;

        story.Spend();
        story.Play(temple);

        Assert.Equal(("bell", true), (temple.OrvanId, story.HasWon(temple)));
    }

    [Fact(Explicit = true)]
    public void NewPlayerWinsEveryStageAndBeatsTheLastMaster()
    {
        using var player = Launch();
        var story = Begin(player);
        var day = 1;

        while (story.NextStage is { } stage)
        {
            story.Spend();
            story.Play(stage);
            if (!story.HasWon(stage))
            {
                Assert.True(day++ < MostDays, $"'{stage.OrvanId}' is still not won after {MostDays} days");
                story.Revisit();
                story.Shop();
                story.Sleep();
            }
        }

        Assert.All(EverydayCommands, command => Assert.NotEqual(0, player.Game.Log.Count($"Execute command = {command}(")));
        player.Game.Restart();
        story.ReturnToHall();
        Assert.Null(story.NextStage);
    }

    private static TestPlayer Launch() => TestPlayer.Launch(new(NamedPlayer.New) { HasAcceptedTerms = false });

    private static StoryPlayer Begin(TestPlayer player)
    {
        player.Click("accept");
        player.Game.WaitForStart();
        var story = new StoryPlayer(player);
        story.PlayOpening();
        return story;
    }
}
