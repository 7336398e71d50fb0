/*
 * Plays the game from accepting the terms to the last available stage and checks progress mainly
 * through the log of executed commands. Launch and Begin bring a new player past the opening,
 * after which a StoryPlayer spends, plays, revisits and sleeps on request. The short test covers
 * the first temple, while the explicit one loops over days until no stage is left. Both compare
 * the order in which FirstEvening's commands first appear in the log, so a change to a command's
 * name or leading arguments has to be repeated in these tables.
 */
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Flow;

/// <summary>The game from the terms on, by pointer only.</summary>
public sealed class StoryTests(ITestOutputHelper output)
{
    /// <summary>
    /// Bounds both loops of the long test: going to sleep may bring the count to 14 but not to 15,
    /// and the later waiting for everyday commands stops at the same day.
    /// </summary>
    private const int MostDays = 14;
    private const int MostDefeats = 3;
    /// <summary>
    /// The number of different fighters that have to be exceeded: at least five unit ids must have
    /// used an ability before the team counts as changed.
    /// </summary>
    private const int FirstTeamAndGuest = 4;
    private const int Temples = 11;

    /// <summary>
    /// Command names without arguments. CountCommand adds the opening parenthesis, so "Drop"
    /// matches "Drop(" and not a longer name that begins the same way.
    /// </summary>
    private static readonly string[] EverydayCommands =
    [
        "CompleteTask", "Drop", "Buy", "OpenChest", "StageAutowin", "SetUnitExplorer", "UnitUpgrateLevel", "UnitUpgrateAbility",
        "UnitUpgrateRarity", "SetUnitEquipment", "UpgradeUnitEquipment", "PerkUpgrateRarity",
    ];

    /// <summary>What the first evening introduces, in order, and the command that shows it for the first time.</summary>
    private static readonly (string Step, string Command)[] FirstEvening =
    [
        ("talking", "SetCutScene(1011,"),
        ("a fight with base attacks", "SetCutScene(1014,"),
        ("the Gatehouse", "MoveToExplorer(102)"),
        ("familiars wake", "SetCutScene(1022,"),
        ("the turn order and mana", "SetCutScene(1024,"),
        ("the travellers' house is pointed at", "SetCutScene(1026,"),
        ("the first improvement", "UnitUpgrateAbility("),
        ("the wishing lantern is pointed at", "SetCutScene(1027,"),
        ("the first wish", "Drop("),
        ("the Bell", "StartExplorer(111)"),
        ("perks", "SetCutScene(1114,"),
        ("Still Water", "StartExplorer(112)"),
        ("Paper Wind", "StartExplorer(113)"),
        ("the Threshold", "StartExplorer(114)"),
        ("the first master", "ActivationObject(1140401,"),
        ("the harbour", "StartExplorer(121)"),
    ];

    /// <summary>The traveller who has joined once a stage is won.</summary>
    private static readonly Dictionary<string, string> Joins = new()
    {
        ["still_water"] = "Osko",
        ["threshold"] = "Bruna",
        ["sorting_hall"] = "Nuri",
        ["cold_kiln"] = "Pello",
    };

    /// <summary>
    /// Winning the first temple has to show the steps before "Still Water", which are the first
    /// eleven entries of FirstEvening, in that order and with nothing beyond them.
    /// </summary>
    [Fact]
    public void NewPlayerWinsTheFirstTempleOnTheFirstEvening()
    {
        using var player = Launch();
        var story = Begin(player);
        // The stage is remembered before it is played, because NextStage can name a different one
        // after a victory.
        var temple = story.NextStage!;

        story.Spend();
        story.Play(temple);

        Assert.Equal(("bell", true), (temple.OrvanId, story.HasWon(temple)));
        Assert.Equal(FirstEvening.Select(one => one.Step).TakeWhile(step => step != "Still Water"), ListStepsTaken(player));
    }

    [Fact(Explicit = true)]
    public void NewPlayerWinsEveryStageUpToTheFirstMorning()
    {
        using var player = Launch();
        var story = Begin(player);
        var (day, defeats) = (1, 0);

        while (story.NextStage is { } stage)
        {
            story.Spend();
            // With the day over or no tries left, the stage cannot be played now. The player
            // collects and spends what is there, sleeps, and the loop asks for the next stage
            // again without counting a defeat.
            if (story.IsDayOver || story.CountTries(stage) == 0)
            {
                story.Revisit();
                story.Spend();
                story.Sleep();
                Assert.True(++day <= MostDays, $"'{stage.OrvanId}' is still not won after {MostDays} days");
                continue;
            }

            story.Play(stage);
            // Counts defeats in a row: a victory sets it back to 0. Three losses in succession
            // pass and the fourth ends the test.
            defeats = story.HasWon(stage) ? 0 : defeats + 1;
            output.WriteLine($"Day {day}: {stage.OrvanId} {(defeats == 0 ? "won" : "lost")}; {Describe(player)}");
            Assert.True(defeats <= MostDefeats, $"'{stage.OrvanId}' was lost {defeats} times in a row");
            // Stages without an entry in Joins are skipped. For the others, a unit with the given
            // title must be above level 0, since merely being listed among the units is not
            // enough.
            if (story.HasWon(stage) && Joins.TryGetValue(stage.OrvanId!, out var name))
            {
                var logic = player.Game.Logic;
                Assert.Contains(logic.State.UnitsState.Units, unit => unit.Level.Value > 0 && logic.Static.UnitsStatic.Units[unit.Id].Title == name);
            }

            // Checked after each battle, so a stage in the temple zone that is played on day five
            // fails the test even when it is won.
            Assert.True(day <= 4 || stage.ZoneId != Temples, "The temples take more than four evenings");
            if (defeats > 0)
            {
                story.Revisit();
            }
        }

        // A quick player sees the morning before the first equipment is complete.
        for (; day < MostDays && EverydayCommands.Any(command => CountCommand(player, command) == 0); day++)
        {
            // Sleeping comes first here because the previous day has been used up. Each round adds
            // one day, whatever was achieved in it.
            story.Sleep();
            story.Revisit();
            story.Spend();
        }

        Assert.Equal(FirstEvening.Select(one => one.Step), ListStepsTaken(player));
        Assert.Contains(player.Game.Logic.Static.TasksStatic.Tasks.Values, task =>
            task.Type == TaskType.Mission && player.Game.Log.Count($"Execute command = CompleteTask({task.Id})") > 0);
        // One wish a day is free, so the total has to exceed the day number: on day 5 at least six
        // Drop commands are needed.
        Assert.True(player.Game.Log.Count("Execute command = Drop(") > day, "Only the free wish of each day was made");
        // Counts unit ids and not uses, so a fighter with a hundred abilities used still counts
        // once. The comma after the id keeps 12 from matching 123.
        var fighters = player.Game.Logic.Static.UnitsStatic.Units.Keys.Count(id => player.Game.Log.Count($"= ExecuteUnitAbility({id},") > 0);
        Assert.True(fighters > FirstTeamAndGuest, "The team was never changed");
        Assert.All(EverydayCommands, command => Assert.NotEqual(0, CountCommand(player, command)));
        // The restart proves that the progress was stored: after returning to the hall there must
        // still be no stage left to win.
        player.Game.Restart();
        story.ReturnToHall();
        Assert.Null(story.NextStage);
    }

    /// <summary>
    /// Starts from the terms dialog with a new player. Setting STORY_SEED to a whole number fixes
    /// the random state so that a run can be repeated, and text that is not a number makes
    /// int.Parse throw. Without the variable no state is prepared.
    /// </summary>
    private static TestPlayer Launch() => TestPlayer.Launch(new(NamedPlayer.New)
    {
        HasAcceptedTerms = false,
        PrepareState = Environment.GetEnvironmentVariable("STORY_SEED") is { } seed
            ? game => game.Rules.SettingsAccessor.State.RandomState = int.Parse(seed)
            : null,
    });

    private static int CountCommand(TestPlayer player, string command) => player.Game.Log.Count($"Execute command = {command}(");

    /// <summary>
    /// Walks through the log in order and maps each entry to the steps whose command it starts
    /// with. Distinct then keeps the first occurrence, so wishing three times yields "the first
    /// wish" once, at the place of the first Drop.
    /// </summary>
    private static IEnumerable<string> ListStepsTaken(TestPlayer player) => player.Game.Log.Entries
        .SelectMany(entry => FirstEvening.Where(one => entry.Text.StartsWith($"[SystemLogic]:  Execute command = {one.Command}")))
        .Select(one => one.Step)
        .Distinct();

    /// <summary>
    /// Builds the text for the progress output. A unit missing from LastTeam counts as 0 and is
    /// left out, so the text lists just the members of the last team.
    /// </summary>
    private static string Describe(TestPlayer player)
    {
        var logic = player.Game.Logic;
        var team = logic.State.UnitsState.Units
            .Where(unit => logic.State.UnitsState.LastTeam.GetValueOrDefault(unit.Id) > 0)
            .Select(unit => $"{logic.Static.UnitsStatic.Units[unit.Id].Title} (level {unit.Level.Value}, stars {unit.Stars.Value}, "
                + $"equipment {unit.EquipmentStars.Value}, abilities {string.Join('/', unit.Abilities.Values)})");
        return $"level {logic.State.PlayerState.Level.Value} with {string.Join(", ", team)}";
    }

    /// <summary>
    /// The order matters: the game does not start before the terms are accepted, and the opening
    /// has to be played before the caller can ask for a stage.
    /// </summary>
    private static StoryPlayer Begin(TestPlayer player)
    {
        player.Click("accept");
        player.Game.WaitForStart();
        var story = new StoryPlayer(player);
        story.PlayOpening();
        return story;
    }
}
