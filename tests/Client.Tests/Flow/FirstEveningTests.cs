using Harness;
using RiziVuder.Data;

namespace Client.Tests.Flow;

public sealed class FirstEveningTests
{
    private const int Landing = 101;
    private const int Coins = 5001;

    [Fact]
    public void PlayerWhoQuitsOrLosesOnTheLandingComesBackToItAndItsSackStaysEmpty()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.New));
        new StageWalker(player).WaitForStage().Use("mail_sack");
        Assert.Equal(170, player.Game.Logic.State.ScorersState.Values[Coins]);

        player.Game.Restart();
        var walker = new StageWalker(player).WaitForStage();
        var explorer = player.Game.Logic.State.ExplorerState;
        Assert.Equal((Landing, "jetty"), (explorer.StageId.Value, StageWalker.Room));

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.SetStamina(0));
        player.Click("home");
        player.Click("collect");
        player.WaitUntil(() => !explorer.IsRun.Value, "the end of the run");
        player.WaitUntil(() => explorer.IsRun.Value, "the next run");
        player.Game.WaitForLevel();
        walker.WaitForStage();
        Assert.Equal((Landing, "jetty"), (explorer.StageId.Value, StageWalker.Room));
        Assert.NotEqual(AvailibilityType.VisibleAndEnable, explorer.Stages[Landing].ObjectAvailibility[1010102].Availibility);
    }
}
