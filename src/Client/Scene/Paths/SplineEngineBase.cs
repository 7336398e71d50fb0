using System.Numerics;

namespace Bezier;

/// <summary>A path through control points, made of segments that can be evaluated by curve parameter or by distance.</summary>
public abstract class SplineEngineBase
{
    /// <summary>Samples per segment, for lengths and tables.</summary>
    protected const int StepsCount = 16;

    /// <summary>Changes with every build.</summary>
    public string StateGuid { get; private set; } = Guid.Empty.ToString();

    public abstract float Length { get; }

    public abstract int PointsCount { get; }

    public abstract int SegmentsCount { get; }

    /// <summary>Must be called after the points are filled in and after every change to them.</summary>
    public void Build(bool closeSpline)
    {
        StateGuid = Guid.NewGuid().ToString();
        BuildInternal(closeSpline);
    }

    /// <summary>A tie goes to the lower index; -1 when there are no points.</summary>
    public int GetNearestPointIndex(Vector3 position) =>
        PointsCount == 0 ? -1 : Enumerable.Range(0, PointsCount).MinBy(index => Vector3.DistanceSquared(GetPointPosition(index), position));

    public abstract Vector3 GetPointPosition(int pointIndex);

    public abstract Vector3 GetPointRotation(int pointIndex);

    /// <summary>Does not rebuild.</summary>
    public abstract void ReversePoints();

    public abstract SplineSegmentBase GetSegment(int segmentIndex);

    /// <summary>The segment at a distance from the path's start; the last one for a distance outside the path.</summary>
    public abstract int FindSegmentIndex(float offset);

    /// <summary>The point at the raw curve parameter.</summary>
    public abstract Vector3 GetPosition(int segmentIndex, float t);

    /// <summary>The point at a distance along the segment.</summary>
    public abstract Vector3 EvalPosition(int segmentIndex, float segmentPosition);

    public abstract Vector3 GetTangent(int segmentIndex, float t);

    public abstract Vector3 EvalTangent(int segmentIndex, float segmentPosition);

    public abstract Vector3 EvalNormal(int segmentIndex, float segmentPosition);

    protected abstract void BuildInternal(bool closeSpline);

    public class SplineSegmentBase
    {
        public float Length { get; internal set; }

        /// <summary>The distance from the start of the whole path.</summary>
        public float StartLength { get; init; }

        public float EndLength => StartLength + Length;
    }
}
