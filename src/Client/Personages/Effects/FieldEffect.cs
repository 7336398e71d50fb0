using System.Numerics;
using Client.Scenes;
using CoreGameplay;
using Engine.Objects;

namespace Client.Personages;

/// <summary>Puts its object on the ground in the middle of one side of the battle, whenever it is shown.</summary>
public sealed class FieldEffect : Component
{
    private readonly bool _onFoes = false;

    protected override void OnEnabled()
    {
        IEnumerable<AbstractPersonage>? side = _onFoes ? IIC.Find<IEnemyControl>()?.CurrentTeam : IIC.Find<IUnitsControl>()?.CurrentTeam;
        if (side?.Select(member => member.Transform.Position).ToList() is not [_, ..] places)
        {
            return;
        }

        Transform.Position = places.Aggregate(Vector3.Add) / places.Count;
        // A projectile that carried it may have rotated it.
        Transform.EulerAngles = Vector3.Zero;
    }
}
