using System.Numerics;
using Base;
using Client.Explorer;
using Client.Framework.Windows;
using Client.Personages;
using Client.Scenes;
using Client.Screens.Explorer;
using Engine.Canvas;
using Engine.Graphics;
using Harness;

namespace Client.Tests.Scenes;

public class EveryStageTests
{
    private static readonly int[] StageIds = [101, 102, 111, 112, 113, 114, 121, 122, 123, 124, 129, 199];

    // Between them, these three have every perk that a thing can ask for.
    private static readonly int[] FullTeam = [StageRun.Blade, StageRun.Guard, StageRun.ShadowPlayer];

    // Pello has joined this player, and each lit kiln changes who waits in the flue.
    private static readonly string[] NotThere = ["pello", "flue_guard", "flue_guard_warm"];

    private static readonly (int Width, int Height, bool IsAlone)[] Setups = [(1024, 768, false), (2560, 1080, false), (1920, 1080, true), (1920, 1080, false)];

    /// <summary>Each stage with one setup and one way of choosing; with STAGE_SWEEP=all in the environment, with every combination.</summary>
    public static TheoryData<int, int, int, bool, bool> Walks =>
    [
        .. from stage in StageIds.Index()
           from setup in Setups.Index()
           from takesLastChoice in (bool[])[false, true]
           where Environment.GetEnvironmentVariable("STAGE_SWEEP") == "all"
               || (setup.Index == stage.Index % Setups.Length && takesLastChoice == (stage.Index % 3 == 0))
           select (stage.Item, setup.Item.Width, setup.Item.Height, setup.Item.IsAlone, takesLastChoice),
    ];

    [Theory]
    [MemberData(nameof(Walks))]
    public void EveryThingAndWayCanBeUsedAndTheStageFinished(int stageId, int width, int height, bool isAlone, bool takesLastChoice)
    {
        // Half of the walks are in Russian, whose plates are wider.
        using var run = new StageRun(
            stageId, NamedPlayer.Late, new Vector2(width, height), isAlone ? FullTeam[..1] : FullTeam, takesLastChoice, takesLastChoice ? "ru" : "en");
        run.SetEnergy(200);
        var things = IIC.Get<IExplorerData>().GetStageInteractiveObjects().Where(thing => !NotThere.Contains(thing.OrvanId)).ToList();
        var list = run.Game.Services.Resolve<IGuiService>().GetData<ActivationsModel>().Model;
        // A lesson of the opening may have used a thing already.
        var activated = new HashSet<int> { run.Game.Logic.State.ExplorerState.LastInteractiveId.Value };
        var choices = new Dictionary<int, int>();
        var faults = new HashSet<string>();
        // With its current value: the opening lesson has used a thing, and using that again changes nothing.
        using var activations = run.Game.Logic.State.ExplorerState.LastInteractiveId.Subscribe(id => activated.Add(id));
        run.Game.FrameEnded += () =>
        {
            choices[list.InteractiveObjectId] = list.Index;
            faults.UnionWith(run.Game.Loop.Time.Frame % 10 == 0 && StageWalker.IsOnStage ? FindFaultsInView() : []);
        };

        run.Walker.Explore();
        if (run.Walker.IsAtEnd)
        {
            throw run.Game.Fail("The run has ended early");
        }

        run.Walker.Finish();
        Assert.True(run.Player.Sees("wonTitle"));
        run.Walker.GoHome();

        Assert.Empty(things.Where(thing => !activated.Contains(thing.Id)).Select(thing => thing.OrvanId));
        // A traveller who is alone lacks the perks for some choices.
        Assert.All(things.Where(thing => !isAlone && choices.ContainsKey(thing.Id)), thing =>
            Assert.Equal((thing.OrvanId, takesLastChoice ? thing.Activations.Keys.Max() : thing.Activations.Keys.Min()), (thing.OrvanId, choices[thing.Id])));
        Assert.True(faults.Count == 0, string.Join("; ", faults));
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
            .Where(thing => thing.Name.NameContainer.Alpha == 1 && view.Contains(thing.Transform.Position.AsVector2()))
            .Select(thing => (thing.Object.Parent!.Name, Box: BoundsOf((RectTransform)thing.Name.NameContainer.Transform)))
            .ToList();
        var team = StageRun.Team.CurrentTeam.Where(unit => unit.Object.IsActiveInHierarchy).SelectMany(unit => (Box[])
        [
            unit.RequireModule<IViewModule>().Bounds,
            BoundsOf((RectTransform)unit.Object.Get<UnitData>()!.PersonageUI.Health.Container.Transform),
        ]);
        return
        [
            .. layers.Where(layer => !Covers(layer.WorldBounds, view)).Select(layer => $"{layer.Object.Name} does not fill the view"),
            .. plates.Where(plate => !Covers(view, plate.Box)).Select(plate => $"the plate of {plate.Name} leaves the screen"),
            .. plates.Where(plate => team.Any(part => Overlap(part, plate.Box))).Select(plate => $"the plate of {plate.Name} covers a traveller"),
            .. plates.Where(plate => plates.Exists(other => other != plate && Overlap(other.Box, plate.Box)))
                .Select(plate => $"the plate of {plate.Name} overlaps another"),
        ];
    }

    private static bool Overlap(Box one, Box other) => one.Min.X < other.Max.X && other.Min.X < one.Max.X && one.Min.Y < other.Max.Y && other.Min.Y < one.Max.Y;

    private static Box BoundsOf(RectTransform rect) => new(rect.ToWorld(new Vector3(rect.Box.Min, 0)).AsVector2(), rect.Box.Size);

    private static bool Covers(Box outer, Box inner) => outer.Min.X <= inner.Min.X + 1 && outer.Max.X >= inner.Max.X - 1;
}
