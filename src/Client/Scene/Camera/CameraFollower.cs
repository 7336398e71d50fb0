using System.Numerics;
using Client.Scenes;
using Engine.Objects;

namespace CoreGameplay;

/// <summary>Keeps the team at a fixed share of the view's width from the edge behind it, within the ends of the room.</summary>
public interface ICameraFollower
{
    float OrthoSize { get; set; }

    Vector3 Position { get; set; }

    /// <summary>True while the camera moves to the other side after a turn.</summary>
    bool IsGliding { get; }

    /// <summary>Sets the follower up for a room and places the camera immediately.</summary>
    void Initialize(Transform snapPoint, float relativePostion, RoomData.Board boards, int direction);

    /// <summary>One follow step; <paramref name="seconds"/> advances a glide.</summary>
    void Update(float seconds = 0);

    /// <summary>Sets the camera for a team facing right (1) or left (-1). Does nothing when that side is already set.</summary>
    void UpdateSnapPosition(int direction, bool immediate);
}

public sealed class CameraFollower(StageCamera camera, float glideSeconds) : ICameraFollower
{
    private Transform _snapPoint = null!;
    private RoomData.Board _boards = null!;
    private float _relativePosition;
    private float _heightAboveSnapPoint;
    private int _direction;
    private float _glideStartOffset;
    private float _glideProgress = 1;

    public float OrthoSize
    {
        get => camera.Camera.OrthographicSize;
        set => camera.Camera.OrthographicSize = value;
    }

    public Vector3 Position
    {
        get => camera.Position;
        set => camera.Position = value;
    }

    public bool IsGliding => _glideProgress < 1;

    public void Initialize(Transform snapPoint, float relativePostion, RoomData.Board boards, int direction)
    {
        _snapPoint = snapPoint;
        _relativePosition = relativePostion;
        _boards = boards;
        _heightAboveSnapPoint = camera.RestY - snapPoint.Position.Y;
        _direction = direction;
        _glideProgress = 1;
        Update();
    }

    public void UpdateSnapPosition(int direction, bool immediate)
    {
        if (direction == _direction)
        {
            return;
        }

        _direction = direction;
        _glideStartOffset = Position.X - _snapPoint.Position.X;
        _glideProgress = immediate || glideSeconds <= 0 ? 1 : 0;
        Update();
    }

    /// <summary>Follows another point from now on.</summary>
    public void UpdateSnapPoint(Transform snapPoint, int direction)
    {
        _snapPoint = snapPoint;
        UpdateSnapPosition(direction, immediate: true);
    }

    // The offset glides, not the position: the camera then arrives on time whether the team walks, stands, or is near an end of the room.
    public void Update(float seconds = 0)
    {
        if (IsGliding)
        {
            _glideProgress = Math.Min(1, _glideProgress + (seconds / glideSeconds));
        }

        var snap = _snapPoint.Position;
        var goal = camera.ClampX(snap.X + ((0.5f - _relativePosition) * camera.RestWidth * _direction), _boards);
        var x = float.Lerp(camera.ClampX(snap.X + _glideStartOffset, _boards), goal, Easing.Smooth(_glideProgress));
        Position = Position with { X = x, Y = snap.Y + _heightAboveSnapPoint };
    }
}
