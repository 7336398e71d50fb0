using System.Numerics;

namespace Client.Hud;

/// <summary>The plan of a stage: a minimap that follows the team, and the full map. Room ids are the rooms' art ids.</summary>
public interface IMapModel : IDisposable
{
    /// <summary>Adds the icons of interactive objects, given by room id and object id.</summary>
    void UpdateMap(IReadOnlyDictionary<string, Dictionary<string, (string? IconId, float Position)>> table);

    /// <summary>Adds an object's icon, or removes it when the icon name is empty. The position runs from 0 to 1 along the room.</summary>
    void UpdateInteractive(string roomId, string id, string? icon, float position);

    void UpdateRoom();

    /// <summary>Stops following the team.</summary>
    void BattleMode();

    void StageMode();

    void RoomInfo(string id, Vector2 position);

    void FullMap(bool state);

    bool RoomIsActive(string roomId);

    bool RoomIsHidden(string roomId);

    string? RoomTitle(string roomId);

    void ChangeVisible(bool isShow);

    /// <summary>From 0 at the left end of the current room to 1 at the right end.</summary>
    float GetUnitsPosition();

    string GetCurrentRoom();
}
