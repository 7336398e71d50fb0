using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Keeps its object upright while its parents turn.</summary>
public sealed class Upright : Component
{
    protected override void OnLateUpdate() => Transform.EulerAngles = default;
}
