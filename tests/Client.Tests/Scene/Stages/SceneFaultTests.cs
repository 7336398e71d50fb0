using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Framework.App;
using Client.Scenes;
using Client.Tests.Battle;
using Engine.Graphics;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using static Client.Tests.Scenes.StageRun;

namespace Client.Tests.Scenes;

/// <summary>Faults in a stage's scene or scripts are reported, and the stage stays playable.</summary>
public class SceneFaultTests
{
    private const int SampleRoom = 19901, LandingRoom = 10101, LandingSack = 1010102;

    [Fact]
    public void FaultsInTheSceneTemplateAreReportedOnceAndSkipped()
    {
        (string Text, string Faulty, string Error)[] faults =
        [
            ("</scene>", """<object><RoomData id="sample_scene"/></object></scene>""", "<PrepareLocations> duplicate room id [sample_scene]"),
            ("instanceId=\"sluice\"", "instanceId=\"ghost\"", "[Initialize] no interactive object found in server data [ghost]"),
            ("instanceId=\"spring\"", "instanceId=\"shade\"", "[Update] no interactive object found in server data [shade]"),
            ("actions=\"sample_action #sample_action\"", "", "action scene [sample_action] not found"),
            ("obj=\"#sample_scene-thing-rubble.body\"", "", "[Initialize] no interactive object found in room [rubble]"),
        ];
        using var player = TestPlayer.Start(new(NamedPlayer.Late));
        player.Game.Log.Expect("duplicate room id");
        player.Game.Log.Expect("action scene");
        player.Game.Log.Expect("no interactive object found");

        var walker = EnterEditedSample(player, xml => faults.Aggregate(xml, (edited, fault) => edited.Replace(fault.Text, fault.Faulty)));
        // The scroll plays the action scene.
        walker.Use("scroll");

        Assert.All(faults, fault => Assert.Equal((fault.Error, 1), (fault.Error, player.Game.Log.Count(fault.Error))));
        walker.Tap("chest");
        player.WaitFor("find");
    }

    [Fact]
    public void AMissingTimelineEffectOrPlacePointIsReportedAndSkipped()
    {
        string[] errors =
            ["timeline in action scene [sample_action] not found", "no fx found in client for id [smoke]", "no point set in room settings [nowhere]"];
        using var player = TestPlayer.Start(new(NamedPlayer.Late));
        Array.ForEach(errors, player.Game.Log.Expect);
        var walker = EnterEditedSample(player, xml => xml.Replace("sample_action #sample_action", "sample_action #team"));

        walker.Use("scroll");
        player.Game.Loop.Enter(() =>
        {
            StageWalker.Thing("chest").Get<NameActivation>()!.Activation("smoke", "use");
            Team.UpdatePlace("nowhere");
        });

        Assert.Equal(0, Team.Position);
        Assert.All(errors, error => Assert.NotEqual((error, 0), (error, player.Game.Log.Count(error))));
    }

    [Fact]
    public void ATextureLayerScrollsItsPictureAndAnObjectLayerMoves()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Late));
        var walker = EnterEditedSample(player, xml => xml.Replace("parallaxType=\"GameObject\" speed=\"-0.95\"", "parallaxType=\"Texture\" speed=\"0.001\""));
        var room = IIC.Get<IEnviromentControl>().CurrentRoom.Object;
        var (sky, hall) = (room.Find("sample_scene_sky")!.Get<SpriteRenderer>()!, room.Find("sample_scene_hall")!.Get<SpriteRenderer>()!);

        walker.WalkTo(900);

        var travelled = StageRun.Camera.Camera.View.Min.X;
        Assert.InRange(travelled, 300, 500);
        Assert.Equal(0.001f * travelled, sky.TextureOffset, 0.001f);
        Assert.Equal(0.4f * travelled, hall.Transform.Position.X, 0.1f);
        Assert.Equal((0, 0), (sky.Transform.Position.X, hall.TextureOffset));
    }

    [Fact]
    public void AScriptThatNamesSomethingAbsentIsReportedAndChangesNothing()
    {
        (JsonNode Script, string Error)[] faults =
        [
            (Arena.Impact(ImpactType.ImpBubble, ("unit_id", Guard)), $"error execute impact bubble, unit with id = [{Guard}] not found"),
            (Arena.Impact(ImpactType.ImpBubbleIntObject, ("interactive_object_id", LandingSack)), $"no interactive object for id = {LandingSack} for show bubble"),
        ];
        using var arena = new Arena([Blade], _ => faults.Select(fault => fault.Script));

        foreach (var (index, (_, error)) in faults.Index())
        {
            arena.Game.Log.Expect(error);
            arena.RunScript(index);
            arena.Player.Wait(0.2);
            Assert.Equal((error, 1), (error, arena.Game.Log.Count(error)));
        }

        Assert.True(new StageWalker(arena.Player).WalkTo(700));
    }

    [Theory]
    [InlineData(SampleRoom, "nowhere", "unable to move command to point [nowhere] in room [sample_scene], point not found")]
    [InlineData(LandingRoom, "start", "unable to load room [jetty], room not found")]
    public void AMoveToAnUnknownRoomOrPointThrowsAndKeepsTheControl(int room, string point, string error)
    {
        const int Script = 9000;
        using var arena = new Arena([Blade], _ => [Arena.Impact(ImpactType.ImpMoveTeam, ("room_id", room), ("point_id", point))]);
        var move = (IImpactMoveTeamData)((IImpactExecute)arena.Game.Logic.Static.SettingsStatic.Impacts[Script]).Impact!;
        var rooms = (IImpactExecutor<IImpactMoveTeamData>)IIC.Get<IEnviromentControl>();

        Assert.EndsWith(error, Assert.Throws<ClientException>(() => rooms.Execute(move)).Message);
        Assert.True(Team.HasControl);
    }

    private static StageWalker EnterEditedSample(TestPlayer player, Func<string, string> edit)
    {
        var xml = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content/templates/scenes/SampleScene.xml"));
        player.Game.Content.Templates.Add("scenes/SampleScene", edit(xml));
        player.Game.EnterStage(Sample);
        return new StageWalker(player).WaitForStage();
    }
}
