using System.Text.Json.Nodes;
using Client.Startup;
using Engine.Sound;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Screens.Meta;

public sealed class HallTests
{
    private const int TwoLevelsScript = 901;

    [Fact]
    public void LockedBuildingsSayWhyAndOpenWithTheLevel()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["embed_impacts"]![$"{TwoLevelsScript}"] = JsonNode.Parse($$"""
                { "impact": { "template_id": {{(int)ImpactType.ImpPlayerExp}}, "value": { "template_id": {{(int)FormulaType.FormulaFloat}}, "value": 200 } } }
                """),
        });
        player.Click("awards/lock");
        player.WaitUntil(() => player.Texts.Any(text => text.Contains("level 3")), "the rewards' level");
        player.Click("close");
        player.Click("daily-lock");
        player.WaitFor("warn_lock_daily");
        player.Click("close");
        Assert.False(player.Sees("awards/door") || player.Sees("daily-tasks/daily"));

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.CheatExecuteImpact(TwoLevelsScript));
        for (var level = 3; level <= 4; level++)
        {
            player.Click("thanks");
            player.Wait(0.3);
        }

        player.PointOf("awards/door");
        Assert.True(player.CanClick("daily-tasks/daily"));
        Assert.False(player.Sees("daily-lock"));
    }

    [Fact]
    public void HelpExplainsABuildingAndCoversTheHallUntilItIsClosed()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("help");
        player.Click("help-travellers");

        player.WaitFor(player.Game.Logic.Static.SettingsStatic.Buildings[4].Description!);
        player.ClickAt(player.ScreenSize / 10);
        player.PointOf("help-close");
        Assert.False(player.CanClick("set_out"));
        player.Click("help-close");
        player.PointOf("set_out");
    }

    [Theory]
    [InlineData("music", "MusicVolume")]
    [InlineData("sound", "SFXVolume SoundVolume")]
    public void SwitchSilencesItsGroupsAndHoldsFromTheFirstFrameOfTheNextStart(string toggle, string groups)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("settings");
        player.Click(toggle);
        Assert.Equal(groups, GetSilentGroups(player.Game));

        player.Game.Quit();
        player.Game.Launch();
        Assert.Equal(groups, GetSilentGroups(player.Game));
        player.Game.WaitForStart();

        // Opened twice: the reused view must send one command per click.
        player.Click("settings");
        player.Click("close");
        player.Click("settings");
        player.Click(toggle);
        Assert.Equal("", GetSilentGroups(player.Game));
    }

    [Fact]
    public void SupportIsOfferedOnlyWithAnAddressAndSendsOneMailAndOneLog()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("settings");
        player.PointOf("close");
        Assert.False(player.Sees("write"));
        player.Click("close");

        player.Game.Services.Resolve<CommonSettings>().SupportMail = "post@game.test";
        player.Click("settings");
        player.Click("write");
        player.WaitUntil(() => player.Game.Log.Count("Send logs success") > 0, "the upload");

        var playerId = player.Game.Preferences.GetText("id");
        Assert.Equal([$"mailto:post@game.test?subject=Issue%20from%20user%20ID%20{playerId}"], player.Game.Desktop.OpenedLinks);
        Assert.Equal(1, player.Game.Log.Count("Send Logs"));
    }

    private static string GetSilentGroups(OffscreenGame game) =>
        string.Join(' ', ((string[])["MusicVolume", "SFXVolume", "SoundVolume"]).Where(group => game.Loop.Sound.GetFloat(group) <= SoundMixer.Silent));
}
