using RiziVuder.Logic.State;

namespace Client.Models;

/// <summary>The hall's buildings that other screens lead to, by their ids in the design data.</summary>
public static class HallBuildings
{
    public const int WishingLantern = 5;
    public const int Shop = 6;
    public const int Awards = 7;
    public const int DailyTasks = 8;

    /// <summary>Whether the player's level has opened the building.</summary>
    public static bool IsBuildingOpen(this IStateData state, int buildingId) =>
        state.PlayerState.Level.Value >= state.SettingsState.SettingsStatic.Buildings[buildingId].UnlockLevel;
}
