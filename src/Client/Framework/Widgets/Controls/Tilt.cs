using System.Numerics;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Turns this object by an angle that depends on its item's place in a list, so that the items look pinned up by hand.</summary>
public sealed class Tilt : Component
{
    private readonly SceneObject _item = null!;

    /// <summary>One angle for each place; a longer list repeats them.</summary>
    private readonly float[] _degrees = [0];

    protected override void OnEnabled() => Transform.LocalEulerAngles = new Vector3(0, 0, _degrees[_item.SiblingIndex % _degrees.Length]);
}
