using Harness;

namespace Client.Tests.Flow;

/// <summary>The game from the terms on, by pointer only.</summary>
public sealed class StoryTests(ITestOutputHelper output)
{
    private const int MostDays = 14;

    private static readonly string[] EverydayCommands =
    [
        "CompleteTask", "Drop", "Buy", "OpenChest", "StageAutowin", "SetUnitExplorer", "UnitUpgrateLevel", "UnitUpgrateAbility",
        "UnitUpgrateRarity", "SetUnitEquipment", "UpgradeUnitEquipment", "PerkUpgrateRarity",
    ];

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
            if (story.CountTries(stage) == 0)
            {
                story.Revisit();
                story.Spend();
                story.Sleep();
                Assert.True(++day <= MostDays, $"'{stage.OrvanId}' is still not won after {MostDays} days");
                continue;
            }

            story.Play(stage);
            output.WriteLine($"Day {day}: {stage.OrvanId} {(story.HasWon(stage) ? "won" : "lost")}; {Describe(player)}");
        }

        Assert.All(EverydayCommands, command => Assert.NotEqual(0, player.Game.Log.Count($"Execute command = {command}(")));
        player.Game.Restart();
        story.ReturnToHall();
        Assert.Null(story.NextStage);
    }

    private static TestPlayer Launch() => TestPlayer.Launch(new(NamedPlayer.New)
    {
        HasAcceptedTerms = false,
        PrepareState = Environment.GetEnvironmentVariable("STORY_SEED") is { } seed
            ? game => game.Rules.SettingsAccessor.State.RandomState = int.Parse(seed)
            : null,
    });

    private static string Describe(TestPlayer player)
    {
        var logic = player.Game.Logic;
        var team = logic.State.UnitsState.Units
            .Where(unit => logic.State.UnitsState.LastTeam.GetValueOrDefault(unit.Id) > 0)
            .Select(unit => $"{logic.Static.UnitsStatic.Units[unit.Id].Title} (level {unit.Level.Value}, stars {unit.Stars.Value}, "
                + $"equipment {unit.EquipmentStars.Value}, abilities {string.Join('/', unit.Abilities.Values)})");
        return $"level {logic.State.PlayerState.Level.Value} with {string.Join(", ", team)}";
    }

    private static StoryPlayer Begin(TestPlayer player)
    {
        player.Click("accept");
        player.Game.WaitForStart();
        var story = new StoryPlayer(player);
        story.PlayOpening();
        return story;
    }
}
