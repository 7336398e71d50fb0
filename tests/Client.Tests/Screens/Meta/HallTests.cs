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

    [Theory]
    [InlineData("keeper", "shop_title")]
    [InlineData("team", "units_title")]
    [InlineData("about-level", "hall_level_about")]
    public void FiguresOnTheSquareAndTheLevelAnswerAClick(string control, string answer)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click(control);
        player.WaitFor(answer);
    }

    [Fact]
    public void AnyClickExplainsTheNextBuildingUntilHelpIsClosed()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Click("help");
        foreach (var (mark, building) in (ReadOnlySpan<(string?, int)>)[("help-travellers", 4), ("help-map", 2), (null, 4), (null, 5), ("help-wishes", 6)])
        {
            player.ClickAt(mark == null ? player.ScreenSize / 10 : player.PointOf(mark));
            player.WaitFor(player.Game.Logic.Static.SettingsStatic.Buildings[building].Description!);
        }

        Assert.False(player.CanClick("set_out"));
        player.Click("help-close");
        player.PointOf("set_out");
    }

    /// <summary>The tasks of doing all others, and the travellers' errands, hang on no board of their own.</summary>
    [Fact]
    public void TheHallCountsEveryRewardThatWaits()
    {
        const int DailyTasksClaimed = 5046, StepsClaimed = 5055, VettasLevel = 5101;
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareState = game => game.Send(commands =>
            {
                commands.AddPlayerExp(300);
                commands.PlayerLevelUp();
            }),
        });
        player.PointOf("daily-tasks/daily");

        int Count(string building) => player.Sees(building + "/badge") ? int.Parse(player.TextOf(building + "/badge")) : 0;
        var (daily, steps, travellers) = (Count("daily-tasks"), Count("first-steps"), Count("travellers"));

        player.Send(commands =>
        {
            commands.SetScorerValue(DailyTasksClaimed, 20);
            commands.SetScorerValue(StepsClaimed, 6);
            commands.SetScorerValue(VettasLevel, 5);
        });
        player.Wait(0.2);

        Assert.Equal((daily + 1, steps + 1, travellers + 1), (Count("daily-tasks"), Count("first-steps"), Count("travellers")));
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

    /// <summary>While the player looks at the hall, its windows are opened out of sight.</summary>
    [Fact]
    public void TheHallPreparesItsWindowsUnnoticed()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.PointOf("set-out");
        player.Game.Loop.Sound.SetFloat("MusicVolume", SoundMixer.Silent);
        player.Game.Loop.Enter(() => player.Game.Loop.Scenes.Active.Roots.SelectMany(root => root.GetAllInChildren<AudioSource>()).ToList().ForEach(source => source.Stop()));
        player.Game.Log.Clear();
        using var recording = new SoundRecording(player.Game);
        var before = Traces();

        player.WaitUntil(() => player.Game.Loop.Idle.IsDone, "the preparation to end");

        Assert.Equal(before, Traces());
        Assert.Equal((0, 0), (player.Game.Log.Count("Execute command"), player.Game.Log.Count("Idle work")));
        Assert.InRange(recording.Peak, 0, 0.001f);

        // What changes between the preparation and the opening is shown as it is now.
        player.Send(commands => commands.SetScorerValue(Shopper.Coins, 777));
        player.Click("shop/door");
        player.WaitFor("shop_title");
        player.WaitFor("777");

        string Traces() => string.Join('\n', [.. player.Texts, .. new[] { "stateProd", "newProd", "clearProd" }.Select(key => player.Game.Preferences.GetText(key))]);
    }

    /// <summary>Only opening the window may end in the error dialog, not every start.</summary>
    [Fact]
    public void AFaultyWindowDisturbsNobodyBeforeItIsOpened()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));
        player.Game.Log.Expect("UnitsManagmentScreen.xml");
        player.Game.Content.Templates.Add("Gui/Screens/Units/hub-level", "<area/>");

        player.WaitUntil(() => player.Game.Loop.Idle.IsDone, "the preparation to end");
        player.Wait(0.5);

        Assert.NotEqual(0, player.Game.Log.Count("Idle work has failed"));
        player.PointOf("set-out");
    }
}
