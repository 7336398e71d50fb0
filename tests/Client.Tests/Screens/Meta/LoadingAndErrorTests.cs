using System.Text.Json.Nodes;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Loop;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Screens.Meta;

public class LoadingAndErrorTests
{
    [Fact]
    public void TheTermsHoldTheFirstStartAndAreAskedOnce()
    {
        using var player = TestPlayer.Launch(new(NamedPlayer.Beginner) { HasAcceptedTerms = false });
        player.WaitFor("loading_terms");
        player.Wait(2);
        Assert.Equal((0, 0), (player.Game.Starts, player.Game.Preferences.GetNumber("terms_1")));

        player.Click("loading_accept");
        player.Game.WaitForStart();
        player.Game.Restart();
        Assert.True(player.CanClick("set-out"));
    }

    [Fact]
    public void ARecommendedUpdateLetsThePlayerGoOn()
    {
        using var player = LaunchOutdated(isRequired: false);
        player.WaitFor("Size: 120 MB");

        player.Click("loading_go_on");
        player.Game.WaitForStart();
        Assert.True(player.CanClick("set-out"));
    }

    [Fact]
    public void ARequiredUpdateOnlyLetsThePlayerQuit()
    {
        using var player = LaunchOutdated(isRequired: true);
        player.WaitFor("loading_required");
        Assert.False(player.Sees("loading_go_on") || player.Sees("loading_store"));

        player.Click("loading_quit");
        player.Wait(1);
        Assert.Equal((true, 0), (player.Game.Loop.HasQuit, player.Game.Starts));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFailedCommandOpensOneDialogWhoseRestartHasTheLastSavedState(bool isCaught)
    {
        using var player = TestPlayer.Start();
        var game = player.Game;
        var experience = game.Logic.State.PlayerState.Exp.Value;
        game.Log.Expect("");
        game.Loop.Enter(() =>
        {
            if (isCaught)
            {
                Assert.ThrowsAny<Exception>(Fail);
            }
            else
            {
                EngineLog.Guard(Fail);
                EngineLog.Guard(Fail);
            }

            game.Logic.Commands.AddPlayerExp(5);
        });
        player.WaitFor("error_title");
        player.Wait(1);
        Assert.Equal("The last action failed, so it is not in the save.", player.TextOf("message"));
        Assert.Single(game.Services.Resolve<IGuiService>().Facade.LoadedWindows, window => window.Id == typeof(ErrorDialogModel));
        Assert.False(player.CanClick("set-out"));

        player.Click("restart");
        game.WaitForStart();
        Assert.Equal(experience, game.Logic.State.PlayerState.Exp.Value);
        Assert.Equal(1, game.Log.Count($"SetSession({(int)LogSessionType.ErrorProgress})"));
        Assert.True(player.CanClick("set-out"));

        void Fail() => game.Logic.Commands.SetUnitEquipment(1, 99);
    }

    [Fact]
    public void TheErrorDialogWorksOverTheLoadingWindowBeforeTheLogicExists()
    {
        using var player = TestPlayer.Launch(new(NamedPlayer.Beginner) { HasAcceptedTerms = false });
        player.WaitFor("loading_terms");
        player.Game.Log.Expect("early failure");
        EngineLog.Exception(new InvalidOperationException("early failure"));

        player.Click("restart");
        player.WaitUntilGone("error_title");
        player.Click("loading_accept");
        player.Game.WaitForStart();
        Assert.Equal(1, player.Game.Preferences.GetNumber("errors"));
    }

    private static TestPlayer LaunchOutdated(bool isRequired) => TestPlayer.Launch(new()
    {
        PrepareDesign = design =>
        {
            design["settings"]!["android_client_version_current"] = "1.1.0";
            design["builds"]!["2"] = new JsonObject { ["id"] = 2, ["version"] = "1.1.0", ["size"] = 120, ["strict"] = isRequired };
        },
    });
}
