/*
 * Plays through the boards of tasks: claiming a ready task, the order of the rows, the reset at
 * midnight and the notices that announce progress. Tests set the counters behind the tasks by
 * command, so a goal is reached without a fight or a run being played. Claims are checked against
 * the save, and notices either through the event CompleteAchievement or by what can be seen on the
 * screen. Many waits are part of what is tested, because rows slide and notices take turns over
 * time.
 */
using System.Numerics;
using Client.Models;
using Gui;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Screens.Meta;

public sealed class TaskTests
{
    /// <summary>
    /// Keys of the counters that the tasks read. SetScorerValue writes a total under such a key and
    /// does not add to it, so 5 under FightsToday means five fights in all.
    /// </summary>
    private const int FightsToday = 5041, RunsToday = 5042, DailyTasksClaimed = 5046, FightsEver = 5051, StepsClaimed = 5055, StarsEver = 5052;

    [Theory]
    [InlineData(NamedPlayer.Midgame, "awards", FightsEver, 100, "deed", "gem 10")]
    [InlineData(NamedPlayer.Midgame, "daily-tasks", FightsToday, 5, "task", "coin 40")]
    [InlineData(NamedPlayer.Midgame, "daily-tasks", DailyTasksClaimed, 20, "all", "kite_flier_splinters 1, small_chest 1")]
    [InlineData(NamedPlayer.Beginner, "first-steps", StarsEver, 0, "task", "stamp 1")]
    public void AReadyTaskComesFirstAndPaysWhatItShowsOnce(NamedPlayer named, string building, int counter, int count, string row, string reward)
    {
        using var player = TestPlayer.Start(new(named) { PrepareState = Shopper.RestartLevel });
        player.PointOf(building);
        player.Wait(1.5);
        player.Send(commands => commands.SetScorerValue(counter, count));

        // The task's experience must not reach the next level, which pays too.
        player.Send(commands => commands.AddPlayerExp(-100));
        player.Click(building);
        player.Wait(1.2);
        // Taken after the counter and the experience were changed, so that the claim alone makes
        // up the difference.
        var before = player.Saved();
        Assert.Equal(reward, player.Shown(row));

        // Several clicks on one claim must pay a single reward. Afterwards no row of this kind may
        // offer a claim, so the prepared player must have just one ready.
        player.ClickRapidly(row + "/claim");

        Assert.Equal(reward, player.ChangeSince(before));
        player.Wait(1);
        Assert.False(player.Sees(row + "/claim"));
    }

    [Fact]
    public void AClaimedTaskSlidesToTheEndOnlyWhenThePointerHasLeftTheTasks()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.Wait(1.5);
        player.Send(commands => commands.SetScorerValue(FightsToday, 5));
        player.Click("daily-tasks");
        player.Wait(1.5);
        // The places of the first and last rows are noted before the claim, as they serve as the
        // two ends of the slide.
        var first = player.Sight.CenterOf(player.WaitFor("task/paper"));
        var tasks = player.FindAll("task/paper");
        var last = player.Sight.CenterOf(tasks[^1]);
        player.Click("task/claim");
        player.Wait(3);
        var claimed = player.Sight.CenterOf(player.WaitFor("task/claimed"));
        // Three seconds after the claim the pointer still rests on the row, which must not have
        // moved away. The tolerance of 120 allows for the claimed mark sitting elsewhere on the
        // row than the centre of its paper.
        Assert.InRange(Vector2.Distance(first, claimed), 0, 120);

        // Here "with" binds before the division, so X is 5 / 2 = 2.5 and Y is half the height: a
        // point at the left edge, clear of the tasks.
        player.MoveTo(player.ScreenSize with { X = 5 } / 2);
        player.Wait(1);

        Assert.Equal(tasks.Count, player.FindAll("task/paper").Count);
        Assert.InRange(Vector2.Distance(last, player.Sight.CenterOf(player.WaitFor("task/claimed"))), 0, 120);
    }

    [Fact]
    public void AllFirstStepsBringKesta()
    {
        // With the counter of claimed steps at 6, the reward for the whole board is ready from the
        // start.
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Beginner, commands => commands.SetScorerValue(StepsClaimed, 6)));
        player.Click("first-steps");
        player.Click("all/claim");
        player.WaitFor("Kesta");
        player.Click("hello");
        player.WaitFor("all/claimed");
    }

    [Fact]
    public void ATaskIsAnnouncedAtItsNoticeMarkAndOnceAtItsGoal()
    {
        const int FiveFights = 8101;
        // The notice mark is a percentage of the goal: 60 percent of five fights is three.
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame) { PrepareDesign = design => design["achievements"]![$"{FiveFights}"]!["notif_prepare"] = 60 });
        player.Wait(1.5);
        var tasks = player.Game.Services.Resolve<ITasksModel>();
        var announced = new List<string>();
        // Notes the progress at the moment of the event, so the list shows when each announcement
        // came as well as how many there were.
        tasks.CompleteAchievement += id => announced.Add($"{id} at {tasks.Get(id).Value.Value!.Value}");

        // Sends the totals one by one, as single fights would. The steps to 4, 6 and 7 cross no
        // mark and must stay silent.
        foreach (var fights in Enumerable.Range(1, 7))
        {
            player.Send(commands => commands.SetScorerValue(FightsToday, fights));
        }

        Assert.Equal([$"{FiveFights} at 3", $"{FiveFights} at 5"], announced);
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 0)]
    public void TheDailyImprovementsCountAsDoneWhenNothingIsLeftToImprove(int abilityStepsLeft, int improvements)
    {
        const int ImprovementsToday = 5044, MostStars = 5;
        using var player = TestPlayer.Start(new(NamedPlayer.Late)
        {
            PrepareState = game =>
            {
                var level = game.Rules.PlayerAccessor.State.Level;
                foreach (var unit in game.Rules.UnitsAccessor.State.Units)
                {
                    (unit.Level, unit.Stars, unit.EquipmentStars) = (level, MostStars, MostStars);
                    // ToList makes a copy to walk through, since the loop writes to the same
                    // collection.
                    foreach (var ability in unit.Abilities.ToList())
                    {
                        unit.Abilities[ability.Key] = level;
                    }
                }

                // With 0 steps left all abilities stand at the player's level and nothing can be
                // improved. With 1, a single ability of the first traveller is one level short,
                // which is enough to keep the task open.
                game.Rules.UnitsAccessor.State.Units.First().Abilities[AbilityType.Ultimate] -= abilityStepsLeft;
                game.Send(commands => commands.SetScorerValue(ImprovementsToday, 0));
            },
        });

        player.Click("daily-tasks");
        player.Wait(1);

        // The counter was set to 0 during preparation, so a 2 here means that the game itself
        // filled it up. With an improvement left it must stay at 0, and no claim may appear.
        Assert.Equal(improvements, player.Game.Logic.State.ScorersState.Values[ImprovementsToday]);
        Assert.Equal(improvements > 0, player.Sees("task/claim"));
    }

    [Fact]
    public void MidnightReopensTheDailyTasksOnTheOpenBoard()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.Wait(1.5);
        player.Send(commands =>
        {
            commands.SetScorerValue(FightsToday, 5);
            commands.SetScorerValue(RunsToday, 3);
        });
        player.Click("daily-tasks");
        player.Click("task/claim");
        player.WaitFor("task/claimed");
        // Remembers where the second, unclaimed reward can be clicked. After midnight the click
        // goes to this point and not to a named button, because the button should be gone by then.
        var stillReady = player.PointOf("task/claim");
        var before = player.Saved();

        player.PassMidnight();
        player.ClickAt(stillReady);

        Assert.False(player.Sees("claim") || player.Sees("claimed"));
        Assert.Equal("", player.ChangeSince(before));
    }

    [Fact]
    public void FinishedTasksAreAnnouncedInTurnWhereANoticeCanBeSeen()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.Click("map");
        player.PointOf("back");
        player.Send(commands =>
        {
            commands.SetScorerValue(FightsToday, 5);
            commands.SetScorerValue(RunsToday, 3);
        });
        // Seven seconds on the map must not use up a notice: back in the hall the first one is
        // still to come, and the second waits behind it.
        player.Wait(7);
        player.Click("back");
        player.WaitFor("Five Fights");
        Assert.False(player.Sees("Three Walks"));

        // A dialog covers the notice, which then starts again.
        player.Click("settings");
        player.Wait(7);
        player.Click("close");

        player.WaitFor("Five Fights");
        player.WaitFor("Three Walks");

        // The shop's own notice ends it.
        player.Click("shop");
        player.WaitFor("Three Walks");
        player.WaitUntilGone("notice");
        player.Click("back");
        // Gives a notice time to return, so that its absence means it has ended.
        player.Wait(4);
        Assert.False(player.Sees("notice"));
    }

    [Theory]
    [InlineData("shop", null)]
    [InlineData("wishes", null)]
    [InlineData("back", "shop")]
    public void EachNoticeIsShownOnceWhileWindowsChange(string way, string? from)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        if (from != null)
        {
            player.Click(from);
        }

        // The point is found in advance, so that the click further down comes at its exact moment
        // without a search.
        var point = player.PointOf(way);
        player.Wait(1);
        player.Send(commands =>
        {
            commands.SetScorerValue(FightsToday, 5);
            commands.SetScorerValue(RunsToday, 3);
        });
        player.WaitFor("Five Fights");
        player.Wait(2.75);

        // The first notice ends while both windows are visible.
        player.ClickAt(point);

        // Collects the notice on screen whenever it differs from the last one noted, with an empty
        // text for none. A notice shown twice with a gap is noted twice, and still appears twice
        // once the empty texts are dropped, so the comparison catches it.
        var seen = new List<string> { "Five Fights" };
        for (var frame = 0; frame < 400; frame++)
        {
            player.Game.Step();
            var shown = player.FindAll("notice/name").Select(player.TextOf).FirstOrDefault() ?? "";
            if (shown != seen[^1])
            {
                seen.Add(shown);
            }
        }

        Assert.Equal(["Five Fights", "Three Walks"], seen.Where(name => name != ""));
    }

    [Fact]
    public void TheGameStartsWithATaskAtItsNoticeMark()
    {
        const int HundredFights = 8002;
        // 50 of 100 fights is exactly the mark of 50 percent. As it was reached before the game
        // started, the progress must be loaded without being announced as news.
        using var player = TestPlayer.Start(Shopper.Rich(NamedPlayer.Midgame, commands => commands.SetScorerValue(FightsEver, 50)) with
        {
            PrepareDesign = design => design["achievements"]![$"{HundredFights}"]!["notif_prepare"] = 50,
        });

        player.Wait(1.5);

        Assert.Equal(new TaskProgressData(100, 50, TaskState.Progress), player.Game.Services.Resolve<ITasksModel>().Get(HundredFights).Value.Value);
        Assert.False(player.Sees("notice"));
    }

    [Fact]
    public void ATaskOnALockedBoardIsNotAnnounced()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.PointOf("map");
        player.Send(commands => commands.SetScorerValue(FightsEver, 20));

        // Leaves enough time for a notice to appear if one had been queued.
        player.Wait(2);

        Assert.False(player.Sees("notice"));
    }
}
