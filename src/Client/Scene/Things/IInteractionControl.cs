using System.Numerics;
using static Client.Scenes.InputController;

namespace Client.Scenes;

/// <summary>Keeps the interactive objects of the scene in step with the explorer's data and turns taps and contacts into activations.</summary>
public interface IInteractionControl
{
    /// <summary>Whether objects take taps at the moment: not in a battle or a cut scene, while the room changes, or under a panel.</summary>
    bool TakesTaps { get; }

    void Initialize();

    /// <summary>Rebuilds the objects of the room that was just entered.</summary>
    void Update();

    /// <summary>Accepts or ignores taps and contacts.</summary>
    void Enable(bool value);

    void UpdateForBattleState();

    /// <summary>The player walks on against what has stopped the team. This takes the way, or asks about the obstacle again.</summary>
    void PressOn();

    /// <summary>The id of the object that <see cref="PressOn"/> would use after a press towards that side.</summary>
    string? StopAt(DirectionType side);

    /// <summary>The side to which the team can walk to find something to use, or else a way out. None when neither needs a walk.</summary>
    DirectionType FindSideToGo();

    /// <summary>Draws the eye to the objects in view that can be used: their name plates beckon.</summary>
    void Beckon();

    /// <summary>Answers a tap on an object behind an obstacle, for which the obstacle beckons, or on nothing.</summary>
    /// <param name="point">In the world.</param>
    void PointAtObstacle(Vector2 point);

    /// <summary>Returns (null, 0) for an object that is not on the map.</summary>
    (string? IconId, float Position) GetMapData(string roomId, string id);

    /// <summary>The world position of an object's name plate, or zero when the object is not in the current room.</summary>
    Vector3 GetPosition(int id);

    /// <summary>The live map: room id, then instance id, to the icon and the position along the room's path.</summary>
    IReadOnlyDictionary<string, Dictionary<string, (string? IconId, float Position)>> GetStageInteractives();
}
