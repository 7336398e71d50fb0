using System.Numerics;

namespace Client.Personages;

/// <summary>Both ends of a melee run-in. Positions are local: a unit's view within its root, a mob's root within the enemy container.</summary>
public sealed class MeleeParameters
{
    public Vector3 TargetPosition { get; init; }

    public int TargetSortingOrder { get; init; }

    public int TargetSortingLayer { get; init; }

    public Vector3 SourcePosition { get; init; }

    public int SourceSortingOrder { get; init; }

    public int SourceSortingLayer { get; init; }
}
