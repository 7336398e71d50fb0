/*
 * Checks the shape of Bezier paths, the walker that moves along them and the helpers that wrap and
 * sample distances. Most walker cases use a straight path of three segments of length 5, so
 * offsets run from 0 to 15 and the results can be worked out by hand. A curved path is used where
 * constant speed matters.
 */
using System.Numerics;
using Bezier;
using static Bezier.BezierSplineEngine;
using static Bezier.SplineWalker;

namespace Client.Tests.Scenes;

public class SplineTests
{
    [Fact]
    public void SmoothHandlesFollowTheChordBetweenTheNeighbours()
    {
        var path = Path(SplinePointType.Smooth, new(0, 0, 0), new(1, 0, 0), new(2, 1, 0));

        // A handle is a quarter of the chord between the neighbours: for the middle point (2, 1,
        // 0) / 4 = (0.5, 0.25, 0). An end point takes itself for the neighbour it lacks, so the
        // first gives (1, 0, 0) / 4.
        Assert.Equal([new(0.25f, 0, 0), new(0.5f, 0.25f, 0), new Vector3(0.25f, 0.25f, 0)], path.ControlPoints.Select(point => point.NextControl));
        Assert.All(path.ControlPoints, point => Assert.Equal(-point.NextControl, point.PrevControl));
        Assert.Equal(2, path.SegmentsCount);
        path.Build(closeSpline: true);
        // Closing adds a third segment, index 2, whose end is the first point again.
        Assert.Equal(Vector3.Zero, path.GetPosition(2, 1));
    }

    [Theory]
    [InlineData(SplineReparametrizationType.RungeKutta, true)]
    [InlineData(SplineReparametrizationType.Simple, true)]
    [InlineData(SplineReparametrizationType.None, false)]
    public void TablesGiveAConstantSpeedOnACurve(SplineReparametrizationType type, bool isConstant)
    {
        var path = Path(SplinePointType.Smooth, new(0, 0, 0), new(600, 200, 0), new(800, -100, 0), new(2000, 0, 0));
        path.ReparametrizationType = type;
        path.Build(closeSpline: false);
        var walker = new SplineWalker(path);
        var steps = new List<float>();

        // The step that returns false ends the loop before it is recorded. It may be shorter than
        // 20 because it stops at the end of the path.
        for (var before = walker.Position; walker.Step(20); before = walker.Position)
        {
            steps.Add(Vector3.Distance(before, walker.Position));
        }

        Assert.Equal(isConstant, steps.TrueForAll(step => Math.Abs(step - 20) < 3));
        Assert.Equal(new Vector3(2000, 0, 0), walker.Position);
    }

    /// <summary>
    /// Once clamps at the ends: 4 + 20 gives 15, and 12 - 13 gives 0. Landing exactly on 0 still
    /// counts as inside. Loop and Repeat go round, so 13 + 5 = 18 becomes 3, while PingPong stops
    /// at 15 first. The reported numbers are the segments entered: reaching offset 5 from 2 enters
    /// none, because the point is not passed.
    /// </summary>
    [Theory]
    [InlineData(SplineWrapMode.Once, 4, 20, 15, false, new[] { 1, 2 })]
    [InlineData(SplineWrapMode.Once, 12, -12, 0, true, new[] { 1, 0 })]
    [InlineData(SplineWrapMode.Once, 12, -13, 0, false, new[] { 1, 0 })]
    [InlineData(SplineWrapMode.Once, 2, 3, 5, true, new int[0])]
    [InlineData(SplineWrapMode.Loop, 13, 5, 3, true, new int[0])]
    [InlineData(SplineWrapMode.Repeat, 1, -3, 13, true, new int[0])]
    [InlineData(SplineWrapMode.PingPong, 13, 5, 15, false, new int[0])]
    public void AStepHandlesTheEndsByItsWrapMode(SplineWrapMode mode, float from, float step, float to, bool staysInside, int[] entered)
    {
        var walker = new SplineWalker(ThreeSegmentsOfFive()) { WrapMode = mode, Offset = from };
        var reported = new List<int>();
        walker.PointIsReached += reported.Add;

        Assert.Equal(staysInside, walker.Step(step));
        Assert.Equal(to, walker.Offset);
        Assert.Equal(entered, reported);
        Assert.Equal(mode == SplineWrapMode.Once && !staysInside, walker.IsOnceOut);
    }

    [Fact]
    public void ReversedAndBouncedWalkersMoveTowardsTheStart()
    {
        var reversed = new SplineWalker(ThreeSegmentsOfFive(), isReverse: true);
        var bounced = new SplineWalker(ThreeSegmentsOfFive()) { WrapMode = SplineWrapMode.PingPong };
        // Far more than the length of 15, so the walker stops at the end and turns. From there
        // both walkers go back 3 to 12.
        bounced.Step(99);

        reversed.Step(3);
        bounced.Step(3);

        Assert.Equal((12, 12), (reversed.Offset, bounced.Offset));
        Assert.True(reversed.Tangent.X < 0);
    }

    /// <summary>
    /// The path has length 1. PingPong mirrors the excess, so 1.3 becomes 0.7, unlike a walker's
    /// step, which halts at the end. Repeat adds a full length to -0.3, and Once clamps.
    /// </summary>
    [Theory]
    [InlineData(SplineWrapMode.PingPong, -0.3f, 0.3f)]
    [InlineData(SplineWrapMode.PingPong, 1.3f, 0.7f)]
    [InlineData(SplineWrapMode.Repeat, -0.3f, 0.7f)]
    [InlineData(SplineWrapMode.Once, 1.3f, 1)]
    public void ADistanceIsFoldedIntoThePath(SplineWrapMode mode, float distance, float folded) =>
        Assert.Equal(folded, SplineUtils.WrapPosition(mode, distance, 1), 0.0001f);

    [Fact]
    public void BadIndexesAndARebuildDuringSamplingThrow()
    {
        var path = ThreeSegmentsOfFive();
        using var samples = SplineUtils.GetSimpleSplineIterator(path, Matrix4x4.Identity, 4).GetEnumerator();
        // Sampling has to be under way before the rebuild, because the iterator runs no code until
        // the first MoveNext.
        samples.MoveNext();
        path.Build(closeSpline: false);

        Assert.Throws<InvalidOperationException>(() => samples.MoveNext());
        Assert.Equal("Invalid point index 4, points count = 4", Assert.Throws<ArgumentException>(() => path.GetPointPosition(4)).Message);
    }

    private static BezierSplineEngine ThreeSegmentsOfFive() => Path(SplinePointType.Corner, new(0, 0, 0), new(5, 0, 0), new(10, 0, 0), new(15, 0, 0));

    private static BezierSplineEngine Path(SplinePointType type, params Vector3[] points)
    {
        var path = new BezierSplineEngine();
        path.ControlPoints.AddRange(points.Select(point => new BezierSplinePoint(point, type)));
        path.Build(closeSpline: false);
        return path;
    }
}
