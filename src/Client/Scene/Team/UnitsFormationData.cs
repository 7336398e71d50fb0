using Engine.Objects;

namespace Client.Scenes;

/// <summary>The place points of the team container by slot.</summary>
public sealed class UnitsFormationData : Component
{
    private readonly List<SlotData> _slots = [];

    public IReadOnlyDictionary<int, Transform> Positions => field ??= _slots.ToDictionary(slot => slot.Slot, slot => slot.Point);

    public sealed class SlotData
    {
        public int Slot { get; init; }

        public Transform Point { get; init; } = null!;
    }
}
