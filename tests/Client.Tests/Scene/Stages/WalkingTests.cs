using System.Numerics;
using Client.Explorer;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Engine.Animation;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using Engine.Sound;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Scenes.StageRun;

namespace Client.Tests.Scenes;

public class WalkingTests
{
    private static float ShareOfView => StageRun.Camera.Camera.WorldToViewport(Team.UnitsContainer.Position).X;

    private static Transform PlateOf(string thing) => StageWalker.Thing(thing).Get<InteractiveUIData>()!.Name.NameContainer.Transform;

    private static IEnumerable<float> Places => Team.CurrentTeam.OrderBy(unit => unit.RequireModule<IParametersModule>().Slot)
        .Select(unit => unit.RequireModule<IViewModule>().ContainerPosition.X);

    [Fact]
    public void TheTeamWalksEvenlyAndAShortClickBehindItCompletesTheTurn()
    {
        using var run = new StageRun(Landing);
        var steps = new List<float>();
        run.Walker.Hold(1, () =>
        {
            steps.Add(StageWalker.TeamX);
            return StageWalker.TeamX > 1440;
        });

        Assert.All(steps.Zip(steps.Skip(1), (before, after) => after - before), step => Assert.InRange(step, 6.5f, 7.5f));
        Assert.Equal(0.26f, ShareOfView, 0.001f);
        Assert.Equal([0, 250, -250], Places);

        run.Walker.Hold(-1, () => true);
        run.Player.Wait(1.4);

        Assert.Equal(0.74f, ShareOfView, 0.001f);
        Assert.Equal([0, -250, 250], Places);
        Assert.All(Team.CurrentTeam, unit => Assert.Equal("idle", unit.Object.Get<PersonageData>()!.OrvanAnimator.Tag));
    }

    [Fact]
    public void AnObstacleStaysInTheWayAfterAStepBackAndThingsBehindItTakeNoTap()
    {
        using var run = new StageRun(PaperWind);
        run.SetEnergy(50);
        run.Walker.GoTo("rope_bridge");
        run.Walker.Use("heron");
        run.Walker.Hold(1, () => false);
        run.Player.WaitFor("act");
        run.Player.Click("close");
        run.Player.Wait(0.5);
        var stop = StageWalker.TeamX;

        run.Walker.Hold(-1, () => true);
        run.Walker.Hold(1, () => false);
        run.Player.Wait(1.4);
        run.Player.ClickAt(run.PointOn("spring"));
        run.Player.Wait(0.3);
        Assert.True(PlateOf("gust").LocalScale.X > 1.1f);
        run.Player.Wait(0.7);

        Assert.Equal(stop, StageWalker.TeamX, 0.1f);
        Assert.Equal(1, PlateOf("spring").LocalScale.X);
        Assert.False(StageWalker.Thing("spring").Find("View")!.GetInChildren<Glow>() is { IsLive: true });

        run.Walker.Hold(1, () => false);
        run.Player.WaitFor("act");
        run.Player.Click("close");
        run.Player.Wait(0.5);
        run.Player.ClickAt(run.PointOn("gust"));
        Assert.True(run.Walker.Settle() && run.Walker.WalkTo(stop + 200));
    }

    [Fact]
    public void UnderThePanelNothingCanBeUsedAndClosingItRepeatsNoContact()
    {
        using var run = new StageRun(PaperWind);
        run.SetEnergy(50);
        run.Walker.GoTo("rope_bridge");
        run.Walker.Use("heron");
        run.Walker.Hold(1, () => false);
        run.Player.WaitFor("act");
        run.Player.Click("close");
        run.Player.Wait(0.5);

        run.Player.Click("reserve");
        run.Player.Wait(0.5);
        run.Player.ClickAt(run.PointOn("gust"));
        run.Player.Wait(0.5);
        Assert.Equal((false, 1), (run.Player.Sees("act"), PlateOf("gust").LocalScale.X));

        run.Player.Click("exit");
        run.Player.Wait(1);
        Assert.True(!run.Player.Sees("act") && StageWalker.HasControl);
    }

    [Fact]
    public void TheTeamStopsAtAWayWithoutPayingAndTheNextPressOrAClickTakesItAsAClickStartsAFight()
    {
        using var run = new StageRun(Landing);
        var energy = Energy;
        run.Walker.Hold(1, () => false);
        run.Player.Wait(1);
        Assert.Equal(("jetty", energy), (StageWalker.Room, Energy));
        Assert.True(PlateOf("jetty_to_steps").LocalScale.X > 1.1f);

        run.Walker.Hold(1, () => false);
        run.Walker.Settle();
        Assert.Equal(("steps", energy - 2), (StageWalker.Room, Energy));

        run.Player.ClickAt(run.PointOn("sootlings"));
        run.Player.WaitUntil(() => Fighter.IsInBattle, "the fight", 1);
        run.Walker.Settle();

        run.Walker.Tap("steps_to_jetty");
        run.Walker.Settle();
        Assert.Equal(("jetty", energy - 4), (StageWalker.Room, Energy));
    }

    [Fact]
    public void AContactAClickAndAPressInOneFrameStartOneFight()
    {
        using var run = new StageRun(Landing);
        run.Walker.GoTo("steps");

        run.Game.Loop.Enter(() =>
        {
            var things = IIC.Get<IInteractionControl>();
            var handler = (IInteractiveActivationHandler)things;
            handler.WasActivate("sootlings", ActivationTriggerType.ContractGroup, isImpassableCollider: false);
            handler.WasActivate("sootlings", ActivationTriggerType.TapObject, isImpassableCollider: false);
            things.PressOn();
            IIC.Get<IUIController>().ReserveMode(true);
            IIC.Get<IUIController>().FullMapMode(true);
        });

        run.Player.WaitUntil(() => Fighter.IsInBattle, "the fight", 1);
        Assert.False(run.Player.Sees("reservePanel") || run.Player.Sees("legend"));
        Assert.True(run.Walker.Settle());
    }

    [Fact]
    public void AStoveIsKeptForLaterWhileNobodyIsWounded()
    {
        const int Guardroom = 10202;
        using var run = new StageRun(Gatehouse);
        run.Game.EnterRoom(Guardroom);
        var stove = IIC.Get<IExplorerData>().GetCurrentRoomInteractiveObjects().Single(thing => thing.OrvanId == "warm_stove");
        var vetta = run.Game.Logic.State.UnitsState.Units.Single(unit => unit.Id == Blade);
        run.Walker.Use(stove.OrvanId!);
        Assert.True(run.Player.Sees("Nobody is tired yet*") && IsUsable());

        new StageWalker(run.Player) { Fight = GetWounded }.Use("crab");
        var health = vetta.CurrentHp.Value;
        run.Walker.Use(stove.OrvanId!);
        Assert.True(vetta.CurrentHp.Value > health && !IsUsable());

        void GetWounded()
        {
            var fighter = new Fighter(run.Player);
            fighter.WaitForTurn();
            run.Game.Loop.Enter(() => run.Game.Logic.Commands.SetHp(Blade, hp: false));
            fighter.Fight();
        }

        bool IsUsable() => IIC.Get<IExplorerData>().GetInteractiveObjectState(stove.Id).Value.Type == InteractiveType.VisibleActivate;
    }

    [Fact]
    public void AFightBeginsWhereAGuestMeetsTheFoes()
    {
        using var run = new StageRun(Docks, NamedPlayer.Midgame, team: [Blade, Guard]);
        run.Walker.Tap("pello");
        run.Player.Wait(2);
        run.Walker.Hold(1, () => Fighter.IsInBattle);
        var guest = Team.AllUnits[^1].RequireModule<IViewModule>();
        var foe = StageWalker.Thing("cats").GetInChildren<PuppetRenderer>(includeInactive: true)!;
        Assert.InRange(foe.WorldBounds.Min.X - guest.Bounds.Max.X, -40, 80);
    }

    [Fact]
    public void ATravellerWhoHasJoinedOffersNoHelpOnTheWay()
    {
        using var run = new StageRun(Docks);
        Assert.False(StageWalker.Thing("pello").IsActive);
    }

    [Fact]
    public void APlateSinksToTheHeightOfOneThatIsGoneOnlyWhenTheTeamWalks()
    {
        using var run = new StageRun(GreatLantern);
        run.Walker.WalkTo(StageWalker.Thing("lonely_sootling").Transform.Position.X - 400);
        run.Player.Wait(1);
        var height = PlateOf("door_handle").Position.Y;

        run.Player.ClickAt(run.PointOn("lonely_sootling"));
        run.Player.Wait(1.5);
        Assert.Equal((false, height), (PlateOf("lonely_sootling").Object.IsActive, PlateOf("door_handle").Position.Y));

        run.Walker.Hold(-1, () => false);
        Assert.True(PlateOf("door_handle").Position.Y < height - 10);
    }

    [Fact]
    public void APlateThatHasRisenOverTheTeamTakesATapAtItsEndAndTheTeamCollectsTheFindByWalkingOn()
    {
        using var run = new StageRun(Landing, team: [Blade, Guard]);
        var chest = StageWalker.Thing("mail_sack");
        var plate = (RectTransform)PlateOf("mail_sack");
        run.Walker.WalkTo(chest.Transform.Position.X);
        Assert.All(Team.CurrentTeam, unit => Assert.True(plate.Position.Y > unit.RequireModule<IViewModule>().Bounds.Max.Y + 80));

        run.Player.ClickAt(UiCanvas.ToScreen(plate, plate.Box.Max - new Vector2(5)));

        run.Player.WaitFor("find");
        run.Player.Wait(0.6);
        run.Walker.WalkTo(StageWalker.TeamX - 20);
        run.Player.WaitUntilGone("find", seconds: 0.8);
    }

    [Fact]
    public void AThingThatIsGoneFadesOutWithItsPlate()
    {
        using var run = new StageRun(Docks, NamedPlayer.Midgame);
        var pello = StageWalker.Thing("pello");
        var figure = pello.GetInChildren<PuppetRenderer>()!;
        var plate = pello.Get<InteractiveUIData>()!.Name.NameContainer;

        run.Walker.Tap("pello");
        run.Player.Wait(0.15);
        Assert.False(pello.IsActive);
        Assert.True(figure is { IsLive: true, Color.Alpha: > 0 and < 255 } && plate is { IsLive: true, Alpha: > 0 and < 1 });

        run.Player.Wait(0.5);
        Assert.False(figure.IsLive || plate.IsLive);
    }

    [Fact]
    public void TheMillChangesWhatThePlatesOfTheWaysCost()
    {
        using var run = new StageRun(PaperWind);
        var cost = StageWalker.Thing("pinwheels_to_kite_loft").Get<InteractiveUIData>()!.Name.JumpStaminaCostText;
        var before = cost.Text;

        run.Walker.Use("mill");

        Assert.Equal(("4", "1"), (before, cost.Text));
    }

    [Fact]
    public void TurningTheMillSavesEnergyOnTheDetourToTheKiteLoft()
    {
        using var run = new StageRun(PaperWind);
        var start = Energy;
        VisitLoft();
        var middle = Energy;

        run.Walker.Use("mill");
        VisitLoft();

        Assert.InRange(middle - Energy, 1, start - middle - 1);

        void VisitLoft()
        {
            run.Walker.Use("pinwheels_to_kite_loft");
            run.Walker.Use("kite_loft_to_pinwheels");
        }
    }

    [Fact]
    public void ADoubleClickOnASideWayPaysOnce()
    {
        using var run = new StageRun(ColdKiln);
        run.Walker.GoTo("kiln_hall");
        var energy = Energy;

        run.Walker.Tap("kiln_hall_to_glass_garden");
        run.Player.Wait(0.1);
        run.Player.ClickAt(run.Player.Pointer);
        run.Walker.Settle();

        Assert.Equal(("glass_garden", energy - 3), (StageWalker.Room, Energy));
    }

    [Fact]
    public void TheOthersCloseRanksWithoutAUnitAndItReturnsVisibleToItsOwnPlace()
    {
        using var run = new StageRun(Landing);
        var leader = Team.CurrentTeam.Single(unit => unit.RequireModule<IParametersModule>().Slot == 1);
        var id = leader.RequireModule<IParametersModule>().Id;

        // As at the end of its death.
        leader.RequireModule<IViewModule>().SetAlpha(0, withShadow: true);
        run.Game.Loop.Enter(() => Team.Remove(id, force: false, isAssist: false));
        run.Player.Wait(1.4);
        Assert.False(leader.Object.IsActive);
        Assert.Equal([0, 250], Places.Skip(1));

        run.Game.Loop.Enter(() => Team.Restore(id));
        Assert.Equal([0, 250, -250], Places);
        Assert.Equal(255, leader.Object.GetInChildren<PuppetRenderer>()!.Color.Alpha);
    }

    [Fact]
    public void BorrowedControlReturnsToWhatTheLastSwitchSaid()
    {
        using var run = new StageRun(Landing);

        Team.EnableControl(false, autoRestoreAfterEndAction: true);
        using (Team.BorrowControl())
        {
            Team.EnableControl(true);
            Assert.False(Team.HasControl);
            Team.EnableControl(false);
        }

        run.Player.Wait(1);
        Assert.False(Team.HasControl);
        Team.EnableControl(true);
        Assert.True(Team.HasControl);
    }

    [Fact]
    public void TheCameraComesToRestAfterInterruptedEffects()
    {
        using var run = new StageRun(Landing);
        var effects = IIC.Get<IEnviromentControl>().CameraEffector;
        var rest = Pose();

        effects.ZoomIn(1, direction: 1, delay: 0);
        run.Player.Wait(0.5);
        Shake();
        Shake();
        run.Player.Wait(2);
        Assert.Equal(rest, Pose());

        Shake();
        Assert.NotEqual(rest, Pose());
        effects.Reset();
        Assert.Equal(rest, Pose());

        void Shake()
        {
            effects.Shake(new Vector3(20, 20, 0), new Vector3(0, 0, 3), attenuationTime: 1);
            run.Player.Wait(0.4);
        }

        static string Pose() => $"{StageRun.Camera.Camera.Transform.Position:F1} {StageRun.Camera.Camera.Transform.EulerAngles:F1} {StageRun.Camera.Camera.OrthographicSize}";
    }

    [Fact]
    public void TheReservePanelShiftsTheViewAndPutsItBackThoughATurnAndAResizeMoveTheCamera()
    {
        using var run = new StageRun(Landing);
        run.Walker.WalkTo(1500);
        run.Walker.Hold(-1, () => true);

        run.Player.Click("reserve");
        run.Player.Wait(1.4);
        Assert.Equal(0.74f + (400 / 1920f), ShareOfView, 0.001f);
        run.Game.Resize(new Vector2(1280, 720));
        run.Player.Click("exit");
        run.Player.Wait(0.4);

        Assert.Equal(0.74f, ShareOfView, 0.001f);
    }

    [Fact]
    public void AFindWaitsForATapAndAnActionSceneStandsInForTheTeam()
    {
        using var run = new StageRun(Sample);

        run.Walker.Tap("chest");
        run.Player.Wait(0.7);
        Assert.Equal("10", run.Player.TextOf("find"));
        Assert.Equal(StageWalker.Thing("chest").Transform.Position.X, run.Player.WaitFor("find").Transform.Position.X, 210f);
        run.Player.Click("find");
        run.Player.Wait(0.1);
        Assert.True(run.Player.CanClick("find"));
        run.Player.WaitUntilGone("find", seconds: 1);

        run.Walker.Tap("scroll");
        run.Player.WaitFor("sample_action");
        Assert.False(Team.UnitsContainer.Object.IsActive);
        run.Player.WaitUntilGone("sample_action", seconds: 3.1);
        Assert.True(Team.UnitsContainer.Object.IsActive && run.Walker.WalkTo(1000));
    }

    [Fact]
    public void AnEdgeHeldDuringTheFadeIntoARoomWalksAndTheMusicContinues()
    {
        using var run = new StageRun(Landing);
        var edge = new Vector2(1880, 500);
        var rooms = IIC.Get<IEnviromentControl>();
        float MusicSeconds() => rooms.CurrentRoom.Object.GetAllInChildren<AudioSource>()
            .Single(source => source is { Group: "Music", IsPlaying: true }).Position;
        run.Walker.Hold(1, () => false);
        run.Player.Press(edge);
        run.Player.WaitUntil(() => rooms.IsChangingRoom, "the door");
        run.Player.Release();
        var before = MusicSeconds();

        run.Player.WaitUntil(() => StageWalker.Room == "steps", "the next room");
        var entry = StageWalker.TeamX;
        run.Player.Press(edge);
        run.Player.WaitUntil(() => !rooms.IsChangingRoom, "the end of the fade");
        run.Player.Wait(0.3);

        Assert.True(StageWalker.TeamX > entry + 50);
        Assert.InRange(MusicSeconds(), Math.Max(before, 3), before + 4);
    }

    [Fact]
    public void AThingsPlateGrowsWhileThePointerIsOverTheThing()
    {
        using var run = new StageRun(Landing);
        run.Player.MoveTo(run.PointOn("keeper"));
        run.Player.Wait(0.7);
        Assert.True(PlateOf("keeper").LocalScale.X > 1.1f);

        run.Player.MoveTo(new Vector2(300, 200));
        run.Player.Wait(0.3);
        Assert.Equal(1, PlateOf("keeper").LocalScale.X);
    }

    [Fact]
    public void OfTwoThingsThatOverlapTheOneInFrontTakesTheClick()
    {
        using var run = new StageRun(Bell, language: "en");
        run.Walker.GoTo("under_bell");
        StageWalker.Thing("rubble").Parent!.Transform.Position = StageWalker.Thing("bell").Parent!.Transform.Position;
        run.Player.MoveTo(run.PointOn("rubble"));
        run.Player.Wait(0.7);
        Assert.True(PlateOf("rubble").LocalScale.X > 1.1f);
        Assert.Equal(1, PlateOf("bell").LocalScale.X);

        run.Player.ClickAt(run.PointOn("rubble"));
        run.Player.WaitFor("Clear");
    }
}
