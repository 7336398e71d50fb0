using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>A unit that stands in a team or reserve slot.</summary>
public interface ITransportUnit
{
    IUnit StaticData { get; }

    bool FamiliarUnlock { get; }
}

public sealed class TransportUnit(IUnit staticData, IUnitDataClient? progress) : ITransportUnit
{
    public IUnit StaticData { get; set; } = staticData;

    public bool FamiliarUnlock => progress?.FamiliarUnlock.Value ?? false;
}
