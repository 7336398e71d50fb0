/*
 * Checks the harness that other client tests stand on: that clicks reach only what is visible,
 * enabled and uncovered, that logged errors stop the play, and that prepared players and design
 * data arrive in the game. Each test starts a game of its own and disposes of it. The click test
 * shows a small template whose buttons call the nested Tally component.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Harness;

namespace Client.Tests;

public class TestPlayerTests
{
    /// <summary>
    /// Each button adds another power of ten, so the total tells which clicks arrived. The lid
    /// shares the centre of "covered" and is larger, and "far" lies below a 900 high area in a view
    /// only 200 high.
    /// </summary>
    private const string Panel = """
        <area>
          <Tally count="#count"/>
          <label id="count" sample="0" size="200 60" at="0 300"/>
          <button-primary text="loading" click="Add(1)" at="-400 0"/>
          <button id="off" size="200 80" at="400 0" interactable="no" click="Add(10)"/>
          <button id="covered" size="200 80" at="400 200" click="Add(100)"/>
          <image id="lid" size="300 100" at="400 200" color="red"/>
          <scroll size="300 200" at="0 -300" content="#items">
            <column id="items" anchor="top" size="300 auto">
              <area size="300 900"/>
              <button id="far" size="300 80" click="Add(1000)"/>
            </column>
          </scroll>
        </area>
        """;

    [Fact]
    public void ClicksOnlyWhatAPersonCouldReach()
    {
        using var player = TestPlayer.Start();
        var stage = new TemplateStage(player.Game);
        stage.Templates.AddTypes(typeof(TestPlayerTests).Assembly);
        stage.ShowXml(Panel);

        // Both names lead to the button that adds 1, hence the total of 2.
        player.Click("Lighting the lanterns");
        player.Click("loading");
        Assert.Equal("2", player.TextOf("count"));

        // The short time limit keeps the four expected failures quick. None of them may add
        // anything, which the final 1002 confirms: 2 + 1000, without 10 or 100.
        foreach (var (name, reason) in new[] { ("off", "is disabled"), ("covered", "/lid"), ("far", "is not visible"), ("nothing", "does not exist") })
        {
            Assert.Contains(reason, Assert.Throws<PlayFailedException>(() => player.Click(name, seconds: 0.2)).Message);
        }

        player.ScrollTo("far");
        player.Click("far");
        Assert.Equal("1002", player.TextOf("count"));
    }

    [Fact]
    public void AnErrorInTheLogFailsTheNextFrameUnlessExpected()
    {
        using var player = TestPlayer.Start();
        player.Game.Log.Expect("harmless");

        EngineLog.Error("harmless trouble");
        // Lets the game go on after the expected error, which must not throw here. Only the second
        // error may fail the play.
        player.ClickAt(Vector2.One);
        EngineLog.Error("real trouble");

        Assert.Contains("real trouble", Assert.Throws<PlayFailedException>(() => player.Wait(1)).Message);
    }

    [Theory]
    [InlineData(NamedPlayer.New, 1, 1)]
    [InlineData(NamedPlayer.Beginner, 2, 3)]
    [InlineData(NamedPlayer.Midgame, 4, 9)]
    [InlineData(NamedPlayer.Late, 15, 30)]
    public void NamedPlayersStartAtTheirLevel(NamedPlayer named, int lowest, int highest)
    {
        using var game = OffscreenGame.Start(new(named));

        Assert.InRange(game.Logic.State.PlayerState.Level.Value, lowest, highest);
    }

    [Fact]
    public void PreparedDesignDataSurviveARestart()
    {
        // First throws if no text has this label, so a renamed label fails here and not in the
        // comparison.
        using var game = OffscreenGame.Start(new()
        {
            PrepareDesign = design => design["ui_text"]!.AsObject().First(text => (string?)text.Value!["label"] == "battle_miss").Value!["text"] = "Whoosh",
        });

        game.Restart();

        Assert.Equal("Whoosh", game.Content.Texts.Find("battle_miss"));
    }

    private sealed class Tally : Component
    {
        /// <summary>
        /// Bound by the template through count="#count"; no code here assigns it.
        /// </summary>
        private readonly TextLabel _count = null!;

        /// <summary>
        /// The label itself holds the total, starting from the sample 0, so its text must stay a
        /// whole number.
        /// </summary>
        public void Add(int amount) => _count.Text = (int.Parse(_count.Text) + amount).ToString();
    }
}
