namespace Client.Personages;

/// <summary>Decides which modules a unit is built with.</summary>
public enum UnitModuleConfiguration
{
    /// <summary>Standing on the pier, where the player arranges the team.</summary>
    Transport = 0,

    /// <summary>In the active team on a stage.</summary>
    Gameplay = 1,

    /// <summary>On a stage, but hidden.</summary>
    Reserve = 2,
}
