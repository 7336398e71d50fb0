/*
 * Drives a whole game through entering a stage and checks what is loaded and how broken design
 * data is handled. Two tests start an offscreen game, enter the stage directly and then inspect
 * its services. The third uses a pointer-driven player, because its outcome is a dialog that has
 * to be clicked. Faults are planted through PrepareDesign, which edits the design JSON when the
 * game is set up, and the text expected in the log is announced before the stage is entered.
 */
using System.Text.Json.Nodes;
using Client.Flow;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Objects;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Tests.Flow;

/// <summary>What is loaded on entering a stage, and what happens when its content is faulty.</summary>
public sealed class StageEntryTests
{
    /// <summary>
    /// Stage ids: passed as numbers when a stage is entered, and written as text when they serve as
    /// keys of the design's "stages" table.
    /// </summary>
    private const int SortingHall = 121, LamplightersStair = 124;

    [Fact]
    public void FoeThatOnlyAppearsWhenSummonedIsLoadedWithTheStage()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Late));

        game.EnterStage(LamplightersStair);

        // The lookup follows EnterStage without any further waiting, so the sprite has to be
        // available by the time the stage is entered, although its foe has not been summoned yet.
        game.Loop.Enter(() => Assert.NotNull(game.Services.Resolve<IResourceService>().GetSync<SceneObject>("coal_mouse_sprite")));
    }

    [Fact]
    public void FaultyScriptNeitherBlocksTheStageNorLeavesTheSandboxChanged()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Late) { PrepareDesign = AddMissingCutScene });
        // 424242 is the cutscene id that AddMissingCutScene plants. Expecting it prepares the log
        // for the fault, and the count further down proves that the fault really was reported.
        game.Log.Expect("424242");

        game.EnterStage(SortingHall);

        Assert.Equal("counter", StageWalker.Room);
        Assert.NotEqual(0, game.Log.Count("424242"));
        var sandbox = game.Services.Resolve<IEmulateLogicContext>();
        // The emulation context is shared by later emulations, so battle data left in it by the
        // failed script would show up here.
        Assert.Null(sandbox.State.BattleState.Data);
        // Registering throws if the stage's collector was left behind.
        Assert.NotEmpty(EmulateCutSceneExecutor.Collect(sandbox, (collector, _) => collector.RunCutScene(1011)).CutScenes);
    }

    [Fact]
    public void MissingSceneEndsInTheErrorDialogWhoseRestartLeadsToTheHall()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            DownloadsBundles = true,
            PrepareDesign = design => design["stages"]![$"{SortingHall}"]!["orvan_id"] = "nowhere",
        });
        // The scene name "nowhere" replaces the stage's orvan_id, so the log has to mention it
        // once loading is attempted.
        player.Game.Log.Expect("nowhere");
        player.Game.Loop.Enter(() =>
        {
            // The command changes the logic state first and the transaction then loads the scene
            // for it. The run is therefore already started when loading fails, which is why the
            // end of the test checks that IsRun is false again.
            player.Game.Logic.Commands.CheatStartExplorer(SortingHall);
            player.Game.Services.Resolve<ITransactionService>().Initialize(new ExplorerInitalizer(), _ => { });
        });

        player.Click("restart");
        player.Game.WaitForStart();

        Assert.Equal(typeof(LobbyModel), player.Game.Services.Resolve<IGuiService>().Logic.CurrentPersistentId);
        Assert.False(player.Game.Logic.State.ExplorerState.IsRun.Value);
    }

    // The keys of the activations need not start at 0.
    private static void AddMissingCutScene(JsonNode design) => design["interactive_objects"]!["1210101"]!["activations"]!["7"] =
        JsonNode.Parse($$"""{ "impact": { "template_id": {{(int)ImpactType.ImpCutScene}}, "cutscene_id": 424242 } }""");
}
