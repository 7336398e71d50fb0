using System.Numerics;

namespace Client.Scenes;

/// <summary>Shows one room of the stage at a time and moves the team between rooms.</summary>
public interface IEnviromentControl
{
    /// <summary>Null until the first room is shown.</summary>
    string CurrentRoomId { get; }

    /// <summary>Null until the first room is shown.</summary>
    RoomData CurrentRoom { get; }

    ICameraEffectController CameraEffector { get; }

    /// <summary>True from <see cref="ChangeRoom"/> until the screen is clear again.</summary>
    bool IsChangingRoom { get; }

    void Initialize();

    /// <param name="orientation">1 faces right, -1 left.</param>
    /// <param name="isStart">The first placement of a run.</param>
    /// <param name="isRestore">The placement at <paramref name="restorePosition"/>, a fraction of the room's path.</param>
    void ChangeRoom(string roomId, string unitPlaceId, Action? callback, int orientation, bool isStart, bool isRestore, float restorePosition);

    /// <summary>0 at the first way point of the current room and 1 at the last; not clamped.</summary>
    float GetObjectRelativePosition(Vector3 position);

    float GetObjectRelativePosition(string roomId, Vector3 position);

    void UpdateForBattleState();
}
