namespace Client.Explorer;

public enum UnitState { Live = 0, Reserve = 1, Death = 2 }

/// <summary>Whether a unit is in the team, and in which slot (from 1).</summary>
public sealed class UnitStateData(UnitState state, int slot)
{
    public UnitState State { get; } = state;

    public int Slot { get; } = slot;
}
