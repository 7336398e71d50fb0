using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace CoreGameplay;

/// <summary>The player's team on the stage: its characters, its formation, its walk along the room and the player's control of it.</summary>
public interface IUnitsControl
{
    /// <summary>A new list of the units that the logic has in a team slot right now, the assist unit included.</summary>
    List<AbstractUnit> CurrentTeam { get; }

    List<AbstractUnit> ReserveUnits { get; }

    IReadOnlyList<AbstractUnit> AllUnits { get; }

    /// <summary>The parent of all units; it is what moves along the path.</summary>
    Transform UnitsContainer { get; }

    DirectionType Orientation { get; }

    /// <summary>The length of the current room's path.</summary>
    float Length { get; }

    /// <summary>0 at the start of the path, 1 at its end.</summary>
    float Position { get; }

    /// <summary>The centre of the team's collider in the world.</summary>
    Vector3 Center { get; }

    bool IsWalking { get; }

    /// <summary>Whether the player can walk the team right now.</summary>
    bool HasControl { get; }

    /// <summary>Whether the team touches and uses things: not under a panel or while the room changes. Unlike <see cref="HasControl"/> it
    /// stays true while the units finish an action.</summary>
    bool TakesPart { get; }

    void Initialize();

    /// <summary>Places the team at a named point of the current room and keeps its facing.</summary>
    void UpdatePlace(string? pointId);

    /// <param name="orientation">1 faces right, -1 left.</param>
    void UpdatePlace(string? pointId, int orientation);

    void PlaceToPoint(float relativeOffset);

    /// <summary>Switches the player's control. It never comes on while a battle runs.</summary>
    /// <param name="autoRestoreAfterEndAction">Only suspends the control, until every unit has finished its actions.</param>
    void EnableControl(bool enable, bool autoRestoreAfterEndAction = false);

    /// <summary>Suspends the control until the handle is disposed; then it is whatever <see cref="EnableControl"/> said last.</summary>
    IDisposable BorrowControl();

    /// <summary>Saves the walking view and faces the team right, or restores that view.</summary>
    void BattleMode(bool enable);

    /// <summary>Stops the team and refuses the direction it was walking in, or allows both directions again.</summary>
    void DeprecateCurrentMoveDirection(bool state);

    /// <summary>Refuses walking towards one side, and stops the team if it is walking there.</summary>
    void DeprecateMoveDirection(DirectionType side);

    /// <summary>The side to which the team can't walk on from where it stands.</summary>
    DirectionType BlockedSide { get; }

    /// <summary>Like <see cref="Position"/>, but 0 before the first placement.</summary>
    float GetLocationRelativePosition(bool byUnits);

    /// <summary>Creates a unit's character; returns null when its template is missing.</summary>
    AbstractUnit? Add(IExplorerUnit data, IUnitBattleData? battleData);

    /// <summary>Brings a unit back from the reserve. A unit that is in the team already only gets its new place.</summary>
    void Restore(int id);

    /// <summary>Lets a unit that has just joined run to its place from behind the team.</summary>
    void RunIn(AbstractUnit unit);

    /// <summary>Sends a unit to the reserve, or destroys the assist unit.</summary>
    void Remove(int id, bool force, bool isAssist);

    /// <summary>Closes the gaps: the k-th unit by slot stands on place k.</summary>
    void RebuildFormation();

    /// <summary>Shows or hides the ring that offers the whole team as one target.</summary>
    void AOESelection(bool state, Action? tapCallback = null);
}
