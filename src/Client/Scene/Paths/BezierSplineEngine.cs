/*
 * Keeps a list of editable control points and, when Build in the base class calls BuildInternal,
 * turns them into a list of measured cubic segments. Point queries read the control points
 * directly, but length, position and tangent queries read the built state, so an edit shows there
 * only after the next Build. To walk by distance, a caller finds the segment with
 * FindSegmentIndex, subtracts its StartLength and passes the rest to an Eval method. That method
 * has the segment convert the distance to a curve parameter and evaluates the curve there.
 */
using System.Numerics;

namespace Bezier;

/// <summary>A chain of cubic Bezier segments. Tables built once per segment map distance to curve parameter, for walking at constant speed.</summary>
public sealed partial class BezierSplineEngine : SplineEngineBase
{
    private readonly List<BezierSplineSegment> _segments = [];
    private float _length;

    public enum SplinePointType
    {
        Corner = 0,
        Smooth = 1,
        Bezier = 2,
        BezierCorner = 3,
    }

    public enum SplineSegmentType
    {
        Linear = 0,
        Curve = 1,
    }

    public enum SplineReparametrizationType
    {
        None = 0,
        Simple = 1,
        RungeKutta = 2,
    }

    public List<BezierSplinePoint> ControlPoints { get; } = [];

    public SplineReparametrizationType ReparametrizationType { get; set; } = SplineReparametrizationType.RungeKutta;

    public override float Length => _length;

    public override int PointsCount => ControlPoints.Count;

    public override int SegmentsCount => _segments.Count;

    /// <summary>
    /// Replaces only the reported total: the segments keep their own lengths, FindSegmentIndex
    /// ignores the value, and the next Build overwrites it.
    /// </summary>
    public void SetLength(float l) => _length = l;

    public override Vector3 GetPointPosition(int pointIndex) => GetPoint(pointIndex).Position;

    public override Vector3 GetPointRotation(int pointIndex) => GetPoint(pointIndex).Euler;

    public override void ReversePoints()
    {
        ControlPoints.Reverse();
        // Walking backwards, the handle that led out of a point now leads into it, so the two swap
        // and the shape stays the same.
        foreach (var point in ControlPoints)
        {
            (point.PrevControl, point.NextControl) = (point.NextControl, point.PrevControl);
        }
    }

    public override SplineSegmentBase GetSegment(int segmentIndex) => _segments[segmentIndex];

    public override int FindSegmentIndex(float offset)
    {
        // The end is exclusive, so a joint belongs to the later segment. With lengths 2 and 3,
        // offset 2 gives index 1; offsets 5 and -1 match nothing and also give 1, the last.
        // Without segments the result is -1.
        var index = _segments.FindIndex(segment => segment.StartLength <= offset && offset < segment.EndLength);
        return index < 0 ? _segments.Count - 1 : index;
    }

    public override Vector3 GetPosition(int segmentIndex, float t) => _segments[segmentIndex].PositionAt(t);

    public override Vector3 EvalPosition(int segmentIndex, float segmentPosition) =>
        GetPosition(segmentIndex, _segments[segmentIndex].ParameterAt(segmentPosition));

    public override Vector3 GetTangent(int segmentIndex, float t) => _segments[segmentIndex].TangentAt(t);

    public override Vector3 EvalTangent(int segmentIndex, float segmentPosition) =>
        GetTangent(segmentIndex, _segments[segmentIndex].ParameterAt(segmentPosition));

    /// <summary>The second derivative; zero on linear segments.</summary>
    public override Vector3 EvalNormal(int segmentIndex, float segmentPosition) =>
        _segments[segmentIndex].NormalAt(_segments[segmentIndex].ParameterAt(segmentPosition));

    protected override void BuildInternal(bool closeSpline)
    {
        _length = 0;
        _segments.Clear();
        if (PointsCount < 2)
        {
            return;
        }

        // Handles of all points come first, because a segment copies the handles of both its ends
        // when constructed.
        for (var index = 0; index < PointsCount; index++)
        {
            At(index).PrepareHandles(At(index - 1).Position, At(index + 1).Position);
        }

        // Closing adds one segment from the last point back to the first: four points give four
        // segments instead of three. Each starts at the sum of the lengths before it, which leaves
        // no gaps for FindSegmentIndex.
        for (var index = 0; index < (closeSpline ? PointsCount : PointsCount - 1); index++)
        {
            var segment = new BezierSplineSegment(At(index), At(index + 1), ReparametrizationType) { StartLength = _length };
            _segments.Add(segment);
            _length += segment.Length;
        }

        // With four points, index -1 means point 3 on a closed path and point 0 on an open one, so
        // an open end takes its chord from its single neighbour.
        BezierSplinePoint At(int index) =>
            ControlPoints[closeSpline ? SplineUtils.WrapIndex(index, PointsCount) : SplineUtils.ClampIndex(index, PointsCount)];
    }

    private BezierSplinePoint GetPoint(int pointIndex) => pointIndex >= 0 && pointIndex < PointsCount
        ? ControlPoints[pointIndex]
        : throw new ArgumentException($"Invalid point index {pointIndex}, points count = {PointsCount}");

    /// <summary>A control point with its two handles, which are offsets from its position. Building overwrites derived handles.</summary>
    public sealed class BezierSplinePoint()
    {
        private const float SmoothHandleShare = 0.25f;
        private const float UnsetHandleShare = 0.1f;

        public BezierSplinePoint(Vector3 position, SplinePointType pointType)
            : this()
        {
            Position = position;
            PointType = pointType;
        }

        public BezierSplinePoint(Vector3 position, Vector3 euler, SplinePointType pointType)
            : this(position, pointType) => Euler = euler;

        public BezierSplinePoint(Vector3 position, Vector3 c1, Vector3 c2, SplinePointType pointType)
            : this(position, pointType) => (PrevControl, NextControl) = (c1, c2);

        public Vector3 Position { get; set; }

        public Vector3 Euler { get; set; }

        public Vector3 PrevControl { get; set; }

        public Vector3 NextControl { get; set; }

        public SplinePointType PointType { get; set; } = SplinePointType.Smooth;

        /// <summary>
        /// Smooth handles are recomputed from the neighbours at every build. A Bezier point keeps
        /// PrevControl and overwrites NextControl with its mirror image. Handles derived for an
        /// unset Bezier or BezierCorner point are stored, so later builds treat them as set. For
        /// neighbours 8 apart, a smooth point gets handles of length 2 and an unset one 0.8.
        /// </summary>
        internal void PrepareHandles(Vector3 previous, Vector3 next)
        {
            var chord = next - previous;
            (PrevControl, NextControl) = PointType switch
            {
                SplinePointType.Corner => (Vector3.Zero, Vector3.Zero),
                SplinePointType.Smooth => Along(chord * SmoothHandleShare),
                SplinePointType.Bezier when !IsZero(PrevControl) => Along(-PrevControl),
                SplinePointType.BezierCorner when !IsZero(PrevControl) || !IsZero(NextControl) => (PrevControl, NextControl),
                _ => Along(chord * UnsetHandleShare),
            };

            static (Vector3, Vector3) Along(Vector3 handle) => (-handle, handle);

            static bool IsZero(Vector3 handle) => handle.LengthSquared() < 1e-10f;
        }
    }
}
