using System.Numerics;

namespace Client.Explorer;

/// <summary>A section popup of the explorer screen.</summary>
public enum ExplorerWindow { RoomInfo = 0, BattleProgress = 1, Buffs = 2, Resources = 3, Mana = 4 }

/// <summary>On which side of its position the ability popup opens.</summary>
public enum AbilityShowType { Top = 0, Bottom = 1 }

/// <summary>Opens windows over the stage. Positions are in world space. The three popups never call back.</summary>
public interface IUXCommands
{
    void ShowWindow(ExplorerWindow state, Vector3 position, Action? callback);

    void ShowUnitInfo(int unitId, Vector3 position, Action? callback);

    /// <summary>Calls back when the window has closed.</summary>
    void ShowStamina(Action? callback);

    void ShowAbility(int unitId, int abilityId, Vector3 position, AbilityShowType type, Action? callback);

    /// <summary>Asks whether to leave the battle and calls back with the answer.</summary>
    void LeaveBattle(Action<bool>? callback);
}
