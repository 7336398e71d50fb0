using System.Numerics;
using Engine.Objects;

namespace Engine.Graphics;

/// <summary>
/// Moves its object with the main camera: 1 is fixed on the screen like the sky, 0 is fixed in the world, and negative values pass
/// faster.
/// </summary>
public sealed class Parallax : Component
{
    private Vector3 _home;

    public float Factor { get; set; }

    protected internal override void OnStarted() => _home = Transform.LocalPosition;

    protected internal override void OnLateUpdate()
    {
        if (Object.Loop.Screen.MainCamera is { } camera)
        {
            Transform.LocalPosition = _home + new Vector3(camera.Transform.Position.X * Factor, 0, 0);
        }
    }
}
