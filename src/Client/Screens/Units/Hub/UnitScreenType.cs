namespace Client.Screens.Units;

/// <summary>The windows that the hub opens for its unit.</summary>
public enum UnitScreenType
{
    AbilitiesUpgrade = 0,
    PerksUpgrade = 1,
    History = 2,
    EquipmentUpgrade = 3,
    LevelUprade = 4,
    StarsUpgrade = 5,
    Familiar = 6,
    Stats = 7,
    Show = 8,
}
