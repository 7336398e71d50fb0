/*
 * Checks the player's level, tasks and cutscenes. UpgradeLevel with an argument stores experience,
 * and the call without one then turns it into levels.
 */
using RiziVuder.Data;

namespace Logic.Tests.Meta;

public class PlayerTests
{
    private readonly GameHost _host = new("""
        {
          "player_levels": {"1": {"level": 1}, "2": {"level": 2, "exp_min": 100}, "3": {"level": 3, "exp_min": 300}},
          "achievements": {"4": {"type": 3}, "5": {"type": 1}, "6": {"type": 3}},
          "cutscenes": {"8": {"id": 8}, "9": {"id": 9}}
        }
        """);

    [Theory]
    [InlineData(1, 350, 3, 300, 2)]
    [InlineData(1, 150, 2, 150, 1)]
    [InlineData(3, 999, 3, 999, 0)]
    public void ExperienceRaisesTheLevel(int level, int exp, int newLevel, int left, int logged)
    {
        // Experience is a running total: 150 passes the 100 for level 2 and stays 150. 350 passes
        // two thresholds and is cut to the last level's 300, but 999 at the top level gains
        // nothing and isn't cut.
        var player = _host.Rules.PlayerAccessor;
        _host.Run(() =>
        {
            player.State.Level = level;
            player.UpgradeLevel(exp);
        });

        var changes = _host.Run(() => Assert.Equal(newLevel, player.UpgradeLevel()));

        Assert.Equal((newLevel, left), (player.State.Level, player.State.Exp));
        // Entries carry the level and experience from before the upgrade, so two levels gained
        // give two equal endings.
        Assert.Equal(logged, changes.Count(change => change.EndsWith($"level:{level},exp:{exp},template_id:97")));
    }

    [Fact]
    public void TasksAndCutScenesAreFound()
    {
        var (tasks, cutScenes) = (_host.Rules.TaskAccessor, _host.Rules.CutSceneAccessor);
        _host.Run(() => tasks.CreateAchievementData(4).Complete = true);
        _host.Run(() => cutScenes.CompleteCutScene(9));

        // Task 6 has no saved record and task 4 is complete, yet both are listed: the type alone
        // selects them.
        Assert.Equal([4, 6], tasks.GetActualAchievements(TaskType.DailyTask));
        Assert.True(tasks.State.Tasks[4].Complete);
        Assert.Equal((false, true), (cutScenes.IsCompleteCutScene(8), cutScenes.IsCompleteCutScene(9)));
        // An unknown id gives the first cutscene, 8, and not null.
        Assert.Equal((9, 8), (cutScenes.GetCutScene(9)!.Id, cutScenes.GetCutScene(1)!.Id));
    }
}
