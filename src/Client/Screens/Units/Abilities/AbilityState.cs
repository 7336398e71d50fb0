namespace Client.Screens.Units;

/// <summary>The visual states of a card in the ability window.</summary>
public enum AbilityState
{
    Disable = 0,
    Progress = 1,
    Max = 2,
    Passive = 3,
    LockFamiliar = 4,
}
