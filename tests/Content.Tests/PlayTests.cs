using RiziVuder.Data;
using Simulation;

namespace Content.Tests;

public class PlayTests
{
    private static readonly byte[] Design = DesignArchive.Read("en");

    [Fact]
    public void ANewPlayerEarnsAllStarsOfTheFirstZoneInAFewDays()
    {
        var player = new Player(Design, seed: 1);
        for (var day = 0; day < 5; day++)
        {
            player.PlayDay();
        }

        var explorer = player.Game.Rules.ExplorerAccessor;
        var stages = explorer.Stages.Values.Where(stage => explorer.Zones[stage.ZoneId].OrvanId == HardCodeIds.TutorialZone && !stage.ComingSoon);
        Assert.All(stages, stage => Assert.True(player.CountStars(stage.Id) == 3, player.Report()));
    }

    [Fact]
    public void TheRunThatBringsANewFriendPaysForTheLevelsOfTheTeam()
    {
        const int Coins = 5001, FirstTeam = 3;
        var player = new Player(Design, seed: 1);
        var (game, units) = (player.Game, player.Game.Rules.UnitsAccessor);
        var checkedFriends = 0;
        while (player.FindStage() is { } stage)
        {
            var (coins, friends) = (game.Count(Coins), CountFriends());
            player.Walk(stage.Id);
            if (friends >= FirstTeam && CountFriends() > friends)
            {
                var teamLevel = units.State.Units.Select(unit => unit.Level).OrderDescending().ElementAt(FirstTeam - 1);
                var price = Enumerable.Range(2, teamLevel - 1).Sum(level => game.Calculate(units.GetLevel(level)!.Prices[0].Value));
                Assert.InRange(price, 1, game.Count(Coins) - coins);
                checkedFriends++;
            }

            player.Spend();
        }

        Assert.NotEqual(0, checkedFriends);

        int CountFriends() => units.State.Units.Count(unit => unit.Level > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANewDayOpensTheDailyTasksAndBringsOneExpressLetter(bool isQuickRun)
    {
        var player = new Player(Design, seed: 1);
        player.PlayDay();
        var game = player.Game;
        var tasks = game.Rules.TaskAccessor;
        var daily = tasks.GetActualAchievements(TaskType.DailyTask);
        Assert.Contains(daily, id => tasks.State.Tasks[id].Complete);

        game.Send(commands => commands.ActivationTicker(0));
        game.Send(commands => commands.RefreshAllDaily());

        Assert.DoesNotContain(daily, id => tasks.State.Tasks[id].Complete);
        Assert.All(daily, id => Assert.Equal(0, game.Count(tasks.Static.Tasks[id].ScorerId)));
        var letter = Assert.Single(player.Stages, stage => game.Count("special_goal_endtime", stage.Id) > game.Clock.Now).Id;
        Assert.Equal(0, game.Count("special_goal_complete", letter));
        if (isQuickRun)
        {
            game.Send(commands => commands.StageAutowin(letter, 1));
        }
        else
        {
            Assert.True(player.Walk(letter));
        }

        Assert.Equal(1, game.Count("special_goal_complete", letter));
    }

    /// <summary>The client's ticker, which changes the day in the hall, doesn't run during a run.</summary>
    [Fact]
    public void FightsWonAfterMidnightCountForTheNewDay()
    {
        const int FightsToday = 5041, RunsToday = 5042;
        var player = new Player(Design, seed: 1);
        player.PlayDay();
        player.Game.Send(commands => commands.RefreshAllDaily());

        Assert.True(player.Walk(player.Stages.First(stage => stage.Repeatable).Id));
        var fights = player.Game.Count(FightsToday);
        player.Game.Send(commands => commands.ActivationTicker(0));

        Assert.InRange(fights, 1, 9);
        Assert.Equal((fights, 1), (player.Game.Count(FightsToday), player.Game.Count(RunsToday)));
    }

    /// <summary>No currency runs out or piles up, and there is always a next goal until everything is complete.</summary>
    [Fact]
    public void EconomyAndProgressStayBalancedForTwoHundredDays()
    {
        var player = new Player(Design, seed: 1);
        var rules = player.Game.Rules;
        var moneys = rules.ScorersAccessor.Static.Moneys.Values.Select(money => money.ScorerId).ToHashSet();
        var (level, growth) = (0, 0);
        for (var day = 1; day <= 200; day++)
        {
            player.PlayDay();
            Assert.True(rules.PlayerAccessor.State.Level >= level, player.Report());
            Assert.All(rules.ScorersAccessor.State.Values.Where(value => moneys.Contains(value.Key)), value => Assert.InRange(value.Value, 0, 10_000));
            level = rules.PlayerAccessor.State.Level;
            if (day % 20 == 0)
            {
                Assert.True(player.Growth > growth, $"Nothing has grown for 20 days: day {day}, {player.Report()}");
                growth = player.Growth;
            }
        }

        Assert.True(level == rules.PlayerAccessor.Levels.Count, player.Report());
        Assert.All(player.Stages, stage => Assert.True(player.CountStars(stage.Id) == 3, player.Report()));
        Assert.All(rules.UnitsAccessor.Units.Keys, id => Assert.True(rules.UnitsAccessor.TryGetUnit(id, assist: false, out _), player.Report()));
    }
}
