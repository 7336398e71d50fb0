using System.Numerics;

namespace Engine.Objects;

/// <summary>An object's local and world placement. x grows to the right, y upwards; a turn of 180 degrees about y mirrors.</summary>
public class Transform
{
    private Vector3 _localPosition;
    private Vector3 _localEulerAngles;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _worldMatrix;
    private bool _isStale = true;

    public SceneObject Object { get; internal set; } = null!;

    // A transform may be filled before it gets its object.
    public Transform? Parent => Object is { Parent: { } parent } ? parent.Transform : null;

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set => Set(ref _localPosition, value);
    }

    /// <summary>Degrees, turned about z first, then x, then y.</summary>
    public Vector3 LocalEulerAngles
    {
        get => _localEulerAngles;
        set => Set(ref _localEulerAngles, value);
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set => Set(ref _localScale, value);
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    /// <summary>Degrees from 0 to 360.</summary>
    public Vector3 EulerAngles
    {
        get => ToEulerAngles(Rotation);
        set => LocalEulerAngles = ToEulerAngles(Quaternion.Inverse(Parent?.Rotation ?? Quaternion.Identity) * ToRotation(value));
    }

    public Vector3 Scale => _localScale * (Parent?.Scale ?? Vector3.One);

    /// <summary>Turns local points into points of the world.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (_isStale)
            {
                _worldMatrix = Parent is { } parent ? LocalMatrix * parent.WorldMatrix : LocalMatrix;
                _isStale = false;
            }

            return _worldMatrix;
        }
    }

    public Matrix4x4 LocalMatrix
    {
        get
        {
            var matrix = Matrix4x4.CreateScale(_localScale);
            if (_localEulerAngles != default)
            {
                matrix *= Matrix4x4.CreateFromQuaternion(ToRotation(_localEulerAngles));
            }

            matrix.Translation = LocalPosition;
            return matrix;
        }
    }

    private Quaternion Rotation => Parent is { } parent ? parent.Rotation * ToRotation(_localEulerAngles) : ToRotation(_localEulerAngles);

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, WorldMatrix);

    /// <summary>Under a zero scale every point maps to the centre.</summary>
    public Vector3 ToLocal(Vector3 worldPoint) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(worldPoint, inverse) : default;

    /// <summary>Called whenever the place in the world may have changed, also through a parent.</summary>
    protected virtual void OnMoved()
    {
    }

    /// <summary>Called when the object's parent, sibling order or active state changes.</summary>
    protected internal virtual void OnRearranged()
    {
    }

    // Descendants of a dirty transform are already dirty, so frequent moves are cheap.
    internal void MarkMoved()
    {
        if (_isStale)
        {
            return;
        }

        _isStale = true;
        OnMoved();
        var children = Object.Children;
        for (var index = 0; index < children.Count; index++)
        {
            children[index].Transform.MarkMoved();
        }
    }

    /// <summary>Sets the local transform that results in this world matrix.</summary>
    internal void PlaceAt(Matrix4x4 world)
    {
        var parent = Parent?.WorldMatrix ?? Matrix4x4.Identity;
        if (Matrix4x4.Invert(parent, out var inverse) && Matrix4x4.Decompose(world * inverse, out var scale, out var rotation, out var position))
        {
            (LocalPosition, LocalEulerAngles, LocalScale) = (position, ToEulerAngles(rotation), scale);
        }
    }

    private static Quaternion ToRotation(Vector3 degrees)
    {
        var angles = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }

    private static Vector3 ToEulerAngles(Quaternion rotation)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        return new Vector3(
            ToDegrees(MathF.Asin(Math.Clamp(-matrix.M32, -1, 1))),
            ToDegrees(MathF.Atan2(matrix.M31, matrix.M33)),
            ToDegrees(MathF.Atan2(matrix.M12, matrix.M22)));
    }

    private static float ToDegrees(float radians)
    {
        var degrees = radians * (180 / MathF.PI);
        return degrees < 0 ? degrees + 360 : degrees;
    }

    private void Set(ref Vector3 field, Vector3 value)
    {
        if (field != value)
        {
            field = value;
            MarkMoved();
        }
    }
}
