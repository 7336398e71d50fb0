using System.Numerics;
using Client.Personages;
using Client.Tests.Personages;
using Engine.Animation;
using Harness;
using static Client.Tests.Scenes.StageRun;

namespace Client.Tests.Scenes;

public class GaitTests
{
    /// <summary>World units; a foot is about 40 long.</summary>
    private const float GreatestSlide = 3;

    [Theory]
    [InlineData(1901, 1902, 1903)]
    [InlineData(1904, 1905, 1906)]
    [InlineData(1907, 1908, 1909)]
    public void PlantedFeetStayOnTheirSpotWhileTheTeamWalksAndTurns(params int[] team)
    {
        using var run = new StageRun(Landing, team: team);
        var feet = WatchFeet(run);

        run.Walker.Hold(1, () => StageWalker.TeamX > 1500);
        run.Walker.Hold(-1, () => StageWalker.TeamX < 800);
        run.Walker.Hold(1, () => StageWalker.TeamX > 1400);
        // A short click: the outer two change sides while the team stands.
        run.Walker.Hold(-1, () => true);
        run.Player.Wait(1.5);

        AssertNoneSlid(feet);
    }

    [Fact]
    public void AGuestRunsInToItsPlaceWhileTheTeamWalksOnAndTurns()
    {
        using var run = new StageRun(Docks, NamedPlayer.Midgame);
        run.Walker.Tap("pello");
        run.Player.Wait(0.2);
        var guest = Team.CurrentTeam.Single(unit => unit.RequireModule<IParametersModule>().IsHelper);
        Assert.True(guest.View().Bounds.Min.X < StageRun.Camera.Camera.View.Min.X);
        var feet = WatchFeet(run);

        var start = StageWalker.TeamX;
        run.Walker.Hold(1, () => StageWalker.TeamX > start + 300);
        run.Walker.Hold(-1, () => StageWalker.TeamX < start + 100);
        run.Player.Wait(3);

        Assert.Equal((-400, "idle"), (guest.View().ContainerPosition.X, guest.Figure().Clip!.Name));
        AssertNoneSlid(feet);
    }

    private static List<Foot> WatchFeet(StageRun run)
    {
        List<Foot> feet = [.. from unit in Team.CurrentTeam from part in unit.Figure().Puppet!.Shape.Parts where part.IsFoot select new Foot(unit.Figure(), part)];
        run.Game.FrameEnded += () => feet.ForEach(foot => foot.Measure());
        return feet;
    }

    private static void AssertNoneSlid(List<Foot> feet) => Assert.All(feet, foot =>
        Assert.True(foot is { RunningFrames: > 10, Slide: < GreatestSlide }, $"{foot} slides by {foot.Slide:0.0} in {foot.RunningFrames} planted frames"));

    /// <summary>Measures how far a foot moves in the world while its clip has it on the ground.</summary>
    private sealed class Foot(PuppetRenderer renderer, PuppetPart part)
    {
        private readonly Figure _pose = new(renderer.Puppet!);
        private (Clip Clip, float Speed, float Yaw) _gait;
        private float? _plantedAt;

        public float Slide { get; private set; }

        public int RunningFrames { get; private set; }

        public void Measure()
        {
            var clip = renderer.Clip!;
            var gait = (clip, renderer.Speed, renderer.Transform.EulerAngles.Y);
            if (gait != _gait || MathF.Abs(clip.At(part.Name, renderer.Time).Y) > 0.01f)
            {
                _gait = gait;
                _plantedAt = null;
                return;
            }

            _pose.Show(clip, renderer.Time);
            var joint = _pose.PointOf(_pose.Puppet.IndexOf(part.Name), part.Pivot);
            var x = renderer.Transform.ToWorld(new Vector3(joint.X, 0, 0)).X;
            _plantedAt ??= x;
            Slide = Math.Max(Slide, Math.Abs(x - _plantedAt.Value));
            RunningFrames += clip.Name == "run" ? 1 : 0;
        }

        public override string ToString() => $"{part.Name} of {_pose.Puppet.Shape.Name}";
    }
}
