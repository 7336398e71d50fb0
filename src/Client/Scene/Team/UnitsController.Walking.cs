/*
 * Walks the team along the room's path and keeps formation, gaits, collider and camera in step
 * with it. Move turns the player's wish into a walking direction; Update then advances the walker,
 * holds it at a barrier, moves the container and lets the camera follow. UpdatePlace has to run
 * before the path is used, because it creates the walker for the current room. Orientation is the
 * walking view, and the formation's facing can differ from it during a battle.
 */
using System.Numerics;
using Bezier;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using static Client.Scenes.InputController;

namespace CoreGameplay;

public sealed partial class UnitsController
{
    private readonly Dictionary<AbstractUnit, Gait> _gaits = [];

    private StageCamera _camera = null!;
    private CameraFollower _cameraFollower = null!;
    private SplineWalker? _walker;
    private DirectionType _movingDirection;

    /// <summary>What the player asks for, also while the team stands at a barrier.</summary>
    private DirectionType _wantedDirection;
    private float _speed;

    /// <summary>An obstacle: the team gets no farther to that side than this distance along the path.</summary>
    private (DirectionType Side, float Offset)? _barrier;

    private bool _isInBattleMode;

    public DirectionType Orientation { get; private set; } = DirectionType.Right;

    public float Length => Walker.Length;

    public float Position => Walker.RelativeOffset;

    public Vector3 Center => new(_collider.Bounds.Center, 0);

    public bool IsWalking => _movingDirection != DirectionType.None;

    public DirectionType BlockedSide => _barrier is { } barrier && IsAtBarrier(barrier.Side) ? barrier.Side : DirectionType.None;

    private static RoomData Room => IIC.Get<IEnviromentControl>().CurrentRoom;

    private SplineWalker Walker => _walker ?? throw new InvalidOperationException("The team has not been placed in a room yet");

    public float GetLocationRelativePosition(bool byUnits) => _walker?.RelativeOffset ?? 0;

    public void UpdatePlace(string? pointId) => UpdatePlace(pointId, (int)Orientation);

    public void UpdatePlace(string? pointId, int orientation)
    {
        var point = string.IsNullOrEmpty(pointId) ? new RoomData.PlacePoint() : Room.FindPlacePoint(pointId);
        // An unknown id is reported, and the team then goes to the start of the path.
        if (point == null)
        {
            ErrorUtility.SendError(new ClientException($"[Unit Controller]: no point set in room settings [{pointId}]"));
        }

        Orientation = (DirectionType)orientation;
        // A new walker each time, since the room and with it the trajectory may have changed.
        _walker = new SplineWalker(Room.MotionTrajectory);
        TurnFormation(Orientation);
        PlaceToPoint(point?.Value ?? 0);
    }

    public void PlaceToPoint(float relativeOffset)
    {
        // The barrier was measured where the team stood before, so it does not hold for the new
        // place.
        _barrier = null;
        Walker.RelativeOffset = relativeOffset;
        SnapToPath();
    }

    public void BattleMode(bool enable)
    {
        _isInBattleMode = enable;
        // Orientation stays as it was, so leaving the battle can turn the team back to it.
        TurnFormation(enable ? DirectionType.Right : Orientation);
        if (!enable)
        {
            _cameraFollower.OrthoSize = _camera.RestSize;
        }

        // Entering, this ends a glide of the camera. Leaving, it undoes the battle's placement for the window as it is now.
        SnapToPath();
    }

    public void Move(DirectionType direction)
    {
        // A swipe repeats its direction in every frame; only a new press takes the way that has stopped the team.
        var isNewPress = direction != _wantedDirection;
        _wantedDirection = direction;
        if (!IsAtBarrier(direction))
        {
            if (isNewPress && IsAtEnd(direction))
            {
                IIC.Get<IInteractionControl>().Beckon();
            }

            Walk(direction);
        }
        else if (isNewPress)
        {
            IIC.Get<IInteractionControl>().PressOn();
        }
    }

    public void DeprecateCurrentMoveDirection(bool state)
    {
        if (!state)
        {
            _barrier = null;
        }
        else if (_movingDirection != DirectionType.None)
        {
            DeprecateMoveDirection(_movingDirection);
        }
    }

    // A position, not just a direction: a small step back raises no new contact, and must not open the way through the obstacle.
    public void DeprecateMoveDirection(DirectionType side)
    {
        _barrier = (side, Walker.Offset);
        if (_movingDirection == side)
        {
            Walk(DirectionType.None);
        }
    }

    // Per frame rather than per physics step, whose rate differs from the screen's and would make the whole view judder.
    public void Update()
    {
        var seconds = LogicController.I.Loop.Time.Delta;
        if (_formation.AdvanceRuns(seconds))
        {
            // On arrival a runner's own speed falls to zero, so the gaits must be set again or it
            // would keep running on its place.
            UpdateGaits();
        }

        foreach (var gait in _gaits.Values)
        {
            gait.Update(seconds);
        }

        if (_movingDirection == DirectionType.None && !_cameraFollower.IsGliding)
        {
            return;
        }

        Walker.Step(seconds * (int)_movingDirection * _speed);
        if (IsAtBarrier(_movingDirection))
        {
            // A step can carry the walker past the obstacle, so it is set back to the barrier's
            // distance before the container moves.
            Walker.Offset = _barrier!.Value.Offset;
            Walk(DirectionType.None);
        }

        // The container goes first, because the camera follows a snap point that is its child.
        UnitsContainer.Position = Walker.Position;
        _cameraFollower.Update(seconds);
    }

    private void Walk(DirectionType direction)
    {
        if (direction == _movingDirection)
        {
            return;
        }

        _movingDirection = direction;
        if (direction != DirectionType.None)
        {
            TurnAbout(direction);
        }

        IIC.Get<IUIController>().UnitMoveMode(direction != DirectionType.None);
        UpdateGaits();
    }

    private bool IsAtEnd(DirectionType direction) => direction switch
    {
        DirectionType.Left => Walker.RelativeOffset <= 0,
        DirectionType.Right => Walker.RelativeOffset >= 1,
        _ => false,
    };

    /// <summary>
    /// The margin of 0.01 counts a team just short of the obstacle as being at it. With a barrier
    /// to the right at 5, an offset of 4.995 gives -0.005 and is blocked, while 4.98 gives -0.02
    /// and is free. The sign of the direction makes the same test work to the left, where 5.02 is
    /// free.
    /// </summary>
    private bool IsAtBarrier(DirectionType direction) =>
        _barrier is { } barrier && barrier.Side == direction && (Walker.Offset - barrier.Offset) * (int)direction > -0.01f;

    private void SnapToPath()
    {
        UnitsContainer.Position = Walker.Position;
        var snapPoint = UnitsContainer.Object.Children[SnapPointChild].Transform;
        _cameraFollower.Initialize(snapPoint, _sceneData.UnitsRelativePosition, Room.CameraBoard, (int)_formation.Facing);
    }

    /// <summary>
    /// Here the units run to their mirrored places and the camera glides, whereas TurnFormation
    /// puts the units over at once.
    /// </summary>
    private void TurnAbout(DirectionType direction)
    {
        Orientation = direction;
        if (direction != _formation.Facing)
        {
            _formation.Face(direction);
            _formation.StartRuns(_onStage);
            FitCollider();
            _cameraFollower.UpdateSnapPosition((int)direction, immediate: false);
        }
    }

    private void TurnFormation(DirectionType direction)
    {
        _formation.Face(direction);
        _onStage.ForEach(Place);
        FitCollider();
        UpdateGaits();
    }

    private void Place(AbstractUnit unit)
    {
        _formation.Place(unit);
        _gaits[unit].Face(_formation.Facing);
    }

    private void UpdateGaits()
    {
        foreach (var (unit, gait) in _gaits)
        {
            // The two speeds add up to the speed over the ground. If the team walks right at 4
            // while a unit runs left within the container at 6, the sum is -2, so the unit faces
            // left and runs at half pace.
            gait.SetSpeed(((int)_movingDirection * _speed) + _formation.SpeedOf(unit), _formation.Facing);
        }
    }

    private void OnResized()
    {
        if (_isInBattleMode)
        {
            // Following the path here would throw away the camera's battle position, so only its x
            // is kept within the board.
            _camera.Position = _camera.Position with { X = _camera.ClampX(_camera.Position.X, Room.CameraBoard) };
        }
        else if (_walker != null)
        {
            SnapToPath();
        }
    }
}
