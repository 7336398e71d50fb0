using RiziVuder.Data;

namespace Client.Models;

/// <summary>An amount of an item, a money or a unit's shards. For a money, <see cref="Id"/> is its scorer id, not its money id.</summary>
public readonly record struct DropEntry(int Id, DropType Type, int Count)
{
    /// <summary>Of a preview: whether it depends on chance that the player gets it.</summary>
    public bool IsChance { get; init; }
}
