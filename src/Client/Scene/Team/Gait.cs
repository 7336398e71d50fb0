using System.Numerics;
using Client.Personages;
using static Client.Scenes.InputController;

namespace CoreGameplay;

/// <summary>Matches a unit's animation to its movement over the ground: it faces the way it moves, and its feet keep pace.</summary>
/// <param name="runSpeed">The ground speed for which the unit's template has timed its run.</param>
internal sealed class Gait(AbstractUnit unit, float runSpeed)
{
    private const float FlipSeconds = 0.12f;
    private const float LeftYaw = 180;

    /// <summary>Below this share of the run speed the unit stands.</summary>
    private const float LeastPace = 0.02f;

    private DirectionType _facing = DirectionType.Right;
    private float _yaw;
    private bool _isRunning;

    private float TargetYaw => _facing == DirectionType.Left ? LeftYaw : 0;

    private IMotionModule Motion => unit.RequireModule<IMotionModule>();

    /// <summary>Turns the unit immediately.</summary>
    public void Face(DirectionType direction)
    {
        _facing = direction;
        _yaw = TargetYaw;
        Motion.TurnAround(direction);
    }

    /// <param name="speed">Along x, in world units per second.</param>
    /// <param name="restFacing">The way the unit faces while it stands.</param>
    public void SetSpeed(float speed, DirectionType restFacing)
    {
        var pace = Math.Abs(speed) / runSpeed;
        var isRunning = pace >= LeastPace;
        _facing = isRunning ? (DirectionType)Math.Sign(speed) : restFacing;
        unit.Object.Get<PersonageData>()!.OrvanAnimator.Pace = isRunning ? pace : 1;
        if (isRunning != _isRunning)
        {
            _isRunning = isRunning;
            Motion.Move(isRunning);
        }
    }

    /// <summary>Flips the figure over like a paper cut-out, so that its familiar does not jump to the other side.</summary>
    public void Update(float seconds)
    {
        if (_yaw == TargetYaw)
        {
            return;
        }

        var step = LeftYaw * seconds / FlipSeconds;
        _yaw = Math.Clamp(TargetYaw, _yaw - step, _yaw + step);
        unit.RequireModule<IViewModule>().ContainerEulerAngles = new Vector3(0, _yaw, 0);
        if (_yaw == TargetYaw)
        {
            Face(_facing);
        }
    }
}
