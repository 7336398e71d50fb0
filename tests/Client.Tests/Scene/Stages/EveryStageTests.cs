using System.Numerics;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using Engine.Canvas;
using Engine.Graphics;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Scenes;

public class EveryStageTests
{
    /// <summary>Window shapes and team sizes are spread over the stages.</summary>
    [Theory]
    [InlineData(101, 1024, 768, 3)]
    [InlineData(102, 2560, 1080, 3)]
    [InlineData(111, 1920, 1080, 1)]
    [InlineData(112, 1024, 768, 3)]
    [InlineData(113, 2560, 1080, 3)]
    [InlineData(114, 2560, 1080, 3)]
    [InlineData(121, 1920, 1080, 3)]
    [InlineData(122, 1024, 768, 1)]
    [InlineData(123, 2560, 1080, 1)]
    [InlineData(124, 1920, 1080, 3)]
    [InlineData(199, 1920, 1080, 3)]
    public void EveryThingAndWayCanBeUsedAndTheStageFinished(int stageId, int width, int height, int travellers)
    {
        using var run = new StageRun(stageId, size: new Vector2(width, height), travellers: travellers);
        run.SetEnergy(200);
        var faults = new HashSet<string>();
        var explorer = IIC.Get<IExplorerData>();

        using (run.Game.Loop.OnDraw(() => faults.UnionWith(run.Game.Loop.Time.Frame % 10 == 0 ? FindFaultsInView() : [])))
        {
            run.Walker.Explore();
        }

        Assert.Equal(travellers, StageRun.Team.CurrentTeam.Count(unit => !unit.RequireModule<IParametersModule>().IsHelper));
        if (run.Walker.IsAtEnd)
        {
            throw run.Game.Fail("The run has ended early");
        }

        // What is left must be an exit, or something that this player has used up for good.
        Assert.All(explorer.GetStageInteractiveObjects().Where(thing => !run.Walker.Used.Contains(thing.Id) && thing.IconType != IconType.Exit), thing =>
            Assert.NotEqual((thing.OrvanId, InteractiveType.VisibleActivate), (thing.OrvanId, explorer.GetInteractiveObjectState(thing.Id).Value.Type)));
        Assert.Empty(faults);
        run.Walker.Finish();
        Assert.True(run.Player.Sees("completeTitle"));
        run.Walker.GoHome();
    }

    [Fact]
    public void TheLayersFillTheViewWhileTheWindowChangesItsShape()
    {
        using var run = new StageRun(StageRun.Landing);
        foreach (var x in new[] { 420, 1400, 2350 })
        {
            run.Walker.WalkTo(x);
            foreach (var size in new Vector2[] { new(3840, 1080), new(800, 1000), new(2560, 1080), new(1280, 720) })
            {
                run.Game.Resize(size);
                run.Player.Wait(0.1);
                Assert.Empty(FindFaultsInView());
                Assert.InRange(StageWalker.TeamX, StageRun.Camera.Camera.View.Min.X + 350, StageRun.Camera.Camera.View.Max.X - 350);
            }
        }
    }

    private static IEnumerable<string> FindFaultsInView()
    {
        var room = IIC.Get<IEnviromentControl>().CurrentRoom;
        var view = StageRun.Camera.Camera.View;
        var layers = room.Object.Children.Select(child => child.Get<SpriteRenderer>()).OfType<SpriteRenderer>();
        var plates = room.Object.GetAllInChildren<InteractiveUIData>()
            .Where(thing => thing.Name.NameContainer.Alpha == 1 && view.Contains(thing.Transform.Position.AsVector2()));
        return
        [
            .. layers.Where(layer => !Covers(layer.WorldBounds, view)).Select(layer => $"{layer.Object.Name} does not fill the view"),
            .. plates.Where(thing => !Covers(view, BoundsOf((RectTransform)thing.Name.NameContainer.Transform)))
                .Select(thing => $"the plate of {thing.Object.Parent!.Name} leaves the screen"),
        ];
    }

    private static Box BoundsOf(RectTransform rect) => new(rect.ToWorld(new Vector3(rect.Box.Min, 0)).AsVector2(), rect.Box.Size);

    private static bool Covers(Box outer, Box inner) => outer.Min.X <= inner.Min.X + 1 && outer.Max.X >= inner.Max.X - 1;
}
