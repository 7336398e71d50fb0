using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The player's progress in one zone.</summary>
public interface IZoneModel
{
    IZone Static { get; }

    /// <summary>True once any of its stages has been unlocked.</summary>
    bool IsUnlock { get; }
}

public sealed class ZoneItemModel(IZone zone, IReadOnlyList<int> orderedStages) : IZoneModel
{
    public int Id => zone.Id;

    public IReadOnlyList<int> OrderedStages => orderedStages;

    public IZone Static => zone;

    public bool IsUnlock { get; private set; }

    public void UnlockZone() => IsUnlock = true;
}
