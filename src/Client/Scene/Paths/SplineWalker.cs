using System.Numerics;
using Engine.Objects;

namespace Bezier;

/// <summary>A cursor on a built spline. It moves by distances and handles the ends of the path by its wrap mode.</summary>
public sealed class SplineWalker
{
    private readonly bool _isReverse;
    private readonly int _startIndex;
    private readonly int _endIndex;
    private int _segmentIndex;
    private float _segmentPos;
    private bool _moveBack;

    /// <param name="startIndex">The first segment to walk on.</param>
    /// <param name="endIndex">One past the last segment; negative for the end of the path.</param>
    public SplineWalker(SplineEngineBase spline, bool isReverse = false, int startIndex = 0, int endIndex = -1)
    {
        Spline = spline;
        _isReverse = isReverse;
        var start = Math.Max(startIndex, 0);
        var end = endIndex < 0 ? spline.SegmentsCount : endIndex;
        _startIndex = Math.Min(start, end);
        _endIndex = Math.Max(start, end);
        Reset();
    }

    /// <summary>Raised with the index of each segment that a step enters.</summary>
    public event Action<int>? PointIsReached;

    public enum SplineWrapMode
    {
        Once = 0,
        Repeat = 1,
        PingPong = 2,
        Loop = 3,
    }

    public SplineEngineBase Spline { get; }

    public SplineWrapMode WrapMode { get; set; }

    /// <summary>When set, the spline's points are local to this transform and results are in world space.</summary>
    public Transform? Root { get; set; }

    /// <summary>Set once a <see cref="SplineWrapMode.Once"/> walker has hit an end; it does not stop later steps.</summary>
    public bool IsOnceOut { get; private set; }

    public float Length => Spline.Length;

    public Vector3 Position => Vector3.Transform(Spline.EvalPosition(_segmentIndex, _segmentPos), RootMatrix);

    /// <summary>At the raw curve parameter, so not at constant speed.</summary>
    public Vector3 SimplePosition => Vector3.Transform(Spline.GetPosition(_segmentIndex, _segmentPos / SegmentLength), RootMatrix);

    public Vector3 Tangent => ToDirection(Spline.EvalTangent(_segmentIndex, _segmentPos));

    public Vector3 SimpleTangent => ToDirection(Spline.GetTangent(_segmentIndex, _segmentPos / SegmentLength));

    /// <summary>The distance from the start of the whole path.</summary>
    public float Offset
    {
        get => GetSegmentOffset(_segmentIndex) + _segmentPos;
        set
        {
            var offset = SplineUtils.WrapPosition(WrapMode, value, Length);
            _segmentIndex = Spline.FindSegmentIndex(offset);
            _segmentPos = offset - GetSegmentOffset(_segmentIndex);
        }
    }

    /// <summary>A reversed walker reads it from the path's end, but is still placed from the path's start.</summary>
    public float RelativeOffset
    {
        get => _isReverse ? 1 - (Offset / Length) : Offset / Length;
        set => Offset = Length * value;
    }

    private float SegmentLength => Spline.GetSegment(_segmentIndex).Length;

    private Matrix4x4 RootMatrix => Root is { Object.IsDestroyed: false } ? Root.WorldMatrix : Matrix4x4.Identity;

    public float GetSegmentOffset(int segment) => segment < Spline.SegmentsCount ? Spline.GetSegment(segment).StartLength : Length;

    public void Reset()
    {
        EnterFromEdge(forward: !_isReverse);
        IsOnceOut = false;
        _moveBack = false;
    }

    /// <summary>Returns false when the step ran into an end of the path; the rest of the distance is then dropped.</summary>
    public bool Step(float stepLength)
    {
        var forward = (_isReverse ? -stepLength : stepLength) < 0 == _moveBack;
        var distance = Math.Abs(stepLength);
        while (true)
        {
            var room = forward ? SegmentLength - _segmentPos : _segmentPos;
            if (distance <= room)
            {
                _segmentPos += forward ? distance : -distance;
                return true;
            }

            distance -= room;
            if (!LeaveSegment(forward))
            {
                return false;
            }
        }
    }

    private bool LeaveSegment(bool forward)
    {
        var next = _segmentIndex + (forward ? 1 : -1);
        if (next >= _startIndex && next < _endIndex)
        {
            Enter(next, forward);
            PointIsReached?.Invoke(next);
            return true;
        }

        if (WrapMode is SplineWrapMode.Repeat or SplineWrapMode.Loop && Length > 0)
        {
            EnterFromEdge(forward);
            return true;
        }

        _segmentPos = forward ? SegmentLength : 0;
        IsOnceOut |= WrapMode == SplineWrapMode.Once;
        _moveBack ^= WrapMode == SplineWrapMode.PingPong;
        return false;
    }

    private void EnterFromEdge(bool forward) => Enter(forward ? _startIndex : _endIndex - 1, forward);

    private void Enter(int segment, bool forward)
    {
        _segmentIndex = segment;
        _segmentPos = forward ? 0 : SegmentLength;
    }

    private Vector3 ToDirection(Vector3 tangent) => Vector3.TransformNormal(_isReverse ? -tangent : tangent, RootMatrix);
}
