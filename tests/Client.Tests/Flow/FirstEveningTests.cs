using Client.Explorer;
using Client.Framework.Windows;
using Client.Scenes;
using Client.Screens.Meta;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Flow;

public sealed class FirstEveningTests
{
    private const int Landing = 101, Gatehouse = 102;
    private const int GuardsChest = 1020203;
    private const int Coins = 5001;

    [Fact]
    public void NewPlayerGoesThroughBothOpeningStagesBeforeSeeingTheHall()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.New));
        var state = player.Game.Logic.State;
        var windows = player.Game.Services.Resolve<IGuiService>().Logic;
        var hallWasUncovered = false;
        using var watch = player.Game.Loop.OnLateUpdate(() =>
            hallWasUncovered |= windows.CurrentPersistentId == typeof(LobbyModel) && windows.CurrentLoading == null);

        Assert.Equal([AbilityType.BaseAttack], Play(player, Landing, team: 2));
        player.Click("thanks");
        player.Click("hello");
        Assert.Contains(AbilityType.Ultimate, Play(player, Gatehouse, team: 3, "guardroom", "hook", "guards_chest"));
        Assert.Equal(1, player.Game.Log.Count($"Execute command = ActivationObject({GuardsChest},"));
        Assert.False(hallWasUncovered);

        player.WaitFor("lesson-control", seconds: 30);
        Assert.True(player.Sees("The Temples"));
        Assert.Equal((2, false), (state.PlayerState.Level.Value, state.ExplorerState.IsRun.Value));
    }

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
        player.WaitFor("notice_run_again");
        Assert.Equal((Landing, "jetty"), (explorer.StageId.Value, StageWalker.Room));
        Assert.NotEqual(AvailibilityType.VisibleAndEnable, explorer.Stages[Landing].ObjectAvailibility[1010102].Availibility);
    }

    /// <summary>Plays a stage, saving mana for the ultimate, and returns the kinds of ability that could be used.</summary>
    private static HashSet<AbilityType> Play(TestPlayer player, int stage, int team, string? room = null, params string[] things)
    {
        var state = player.Game.Logic.State;
        player.WaitUntil(() => state.ExplorerState.StageId.Value == stage, $"stage {stage}");
        player.Wait(0.2);
        player.Game.WaitForLevel();
        var offered = new HashSet<AbilityType>();
        var walker = new StageWalker(player) { Fight = Fight }.WaitForStage();
        Assert.Equal(team, state.UnitsState.ExplorerUnitsStatic.Length);
        walker.GoTo(room ?? StageWalker.Room);
        Array.ForEach(things, walker.Use);
        walker.Finish();
        player.Click("home");
        player.Click("collect");
        return offered;

        void Fight()
        {
            var fighter = new Fighter(player);
            while (fighter.WaitForTurn())
            {
                if (IIC.Get<ICutSceneProvider>().HasCutScene || offered.Contains(AbilityType.Ultimate))
                {
                    fighter.TakeTurn();
                    continue;
                }

                offered.UnionWith(fighter.ListUsableAbilities());
                fighter.Choose(offered.Contains(AbilityType.Ultimate) ? AbilityType.Ultimate : AbilityType.BaseAttack);
                fighter.Strike(fighter.PickTarget());
            }
        }
    }
}
