/*
 * Finds pairs of colliders that have begun to touch and tells the components on both objects.
 * Update first settles the colliders, then compares each pair and only afterwards notifies, so
 * callbacks that add or remove colliders do not disturb the comparison. A pair stays in _touching
 * until it parts or one collider is removed.
 */
using System.Numerics;

namespace Engine.Objects;

/// <summary>Tracks touching colliders and notifies both once when a contact begins.</summary>
public sealed class Contacts
{
    private readonly List<Collider> _colliders = [];
    private readonly HashSet<(Collider, Collider)> _touching = [];
    private readonly List<(Collider, Collider)> _begun = [];

    /// <summary>All live colliders at a point of the world.</summary>
    public List<Collider> At(Vector2 point) => _colliders.FindAll(collider => collider.Contains(point));

    internal void Add(Collider collider) => _colliders.Add(collider);

    // A re-enabled collider reports its contacts again.
    internal void Remove(Collider collider)
    {
        _colliders.Remove(collider);
        _touching.RemoveWhere(pair => pair.Item1 == collider || pair.Item2 == collider);
    }

    internal void Update()
    {
        _colliders.ForEach(static collider => collider.Settle());
        for (var index = 0; index < _colliders.Count; index++)
        {
            // Starting at index + 1 visits each pair once, so 4 colliders make 6 comparisons, and
            // the earlier collider always comes first in the tuple that _touching stores.
            for (var other = index + 1; other < _colliders.Count; other++)
            {
                Compare((_colliders[index], _colliders[other]));
            }
        }

        foreach (var (one, other) in _begun)
        {
            Notify(one, other);
            Notify(other, one);
        }

        _begun.Clear();
    }

    private static void Notify(Collider one, Collider other)
    {
        // An earlier callback in the same pass may have disabled or destroyed either collider.
        if (!one.IsLive || !other.IsLive)
        {
            return;
        }

        var components = one.Object.Components;
        for (var index = 0; index < components.Count; index++)
        {
            components[index].Touch(other);
        }
    }

    private void Compare((Collider One, Collider Other) pair)
    {
        if (!pair.One.Touches(pair.Other))
        {
            _touching.Remove(pair);
        }
        else if (_touching.Add(pair))
        {
            _begun.Add(pair);
        }
    }
}
