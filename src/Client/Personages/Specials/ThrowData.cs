namespace Client.Personages;

/// <summary>How a character's special projectile flies; filled by the character's template.</summary>
public abstract class ThrowData
{
    private readonly float _throwAngle = 60;
    private readonly float _startThrowHeight = 0;
    private readonly float _flyingTime = 0.25f;
    private readonly float _speedRotation = 10;

    /// <summary>Radians from the x axis of the thrower's root; a throw to the left needs one above a right angle.</summary>
    public float ThrowAngle => _throwAngle;

    public float StartThrowHeight => _startThrowHeight;

    /// <summary>Seconds for one way.</summary>
    public float FlyingTime => _flyingTime;

    /// <summary>Degrees per second.</summary>
    public float SpeedRotation => _speedRotation;
}

public sealed class HanzoAdditionalData : ThrowData;

public sealed class KageAdditionalData : ThrowData;

public sealed class KoyakoAdditionalData : ThrowData;

public sealed class RobberSakkateAdditionalData : ThrowData;
