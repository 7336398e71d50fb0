/*
 * Holds what a mob adds to the common character template: overlay data, abilities, and the
 * animations and events for hits, death, idling and running on or off the field. Values sit in
 * private fields behind read-only properties, so other modules can read the settings but not
 * replace them.
 */
using Client.Hud;

namespace Client.Personages;

/// <summary>The template data of a mob.</summary>
public sealed class MobData : PersonageData
{
    /// <summary>
    /// Starts as null in spite of its type, so it must be filled before PersonageUI is read; the
    /// other fields start as empty definitions or lists.
    /// </summary>
    private readonly PersonageUIData _personageUIData = null!;
    private readonly List<AttackData> _abilitys = [];
    private readonly MovrelDefinition _gettingHit = new();
    private readonly AnimationEventDefinition _gettingHitEvents = new();
    private readonly MovrelDefinition _death = new();
    private readonly AnimationEventDefinition _deathEvents = new();
    private readonly List<MovrelDefinition> _actions = [];
    /// <summary>
    /// The way back has events only, while the run in MoveToPosition has both a definition and
    /// events.
    /// </summary>
    private readonly AnimationEventDefinition _moveFromUnitEvents = new();
    private readonly MovrelDefinition _moveToPosition = new();
    private readonly AnimationEventDefinition _moveToPositionEvents = new();
    /// <summary>
    /// A float, so it can select among several poses where a boolean could only switch between two.
    /// </summary>
    private readonly MovrelDefinition _stateChange = new() { DataType = MovrelDefinition.Float };

    public PersonageUIData PersonageUI => _personageUIData;

    public IReadOnlyList<AttackData> Abilitys => _abilitys;

    public MovrelDefinition GettingHit => _gettingHit;

    public AnimationEventDefinition GettingHitEvents => _gettingHitEvents;

    public MovrelDefinition Death => _death;

    public AnimationEventDefinition DeathEvents => _deathEvents;

    /// <summary>Idle actions.</summary>
    public IReadOnlyList<MovrelDefinition> Actions => _actions;

    /// <summary>Events of the way back after a melee strike.</summary>
    public AnimationEventDefinition MoveFromUnitEvents => _moveFromUnitEvents;

    /// <summary>The run onto the field, and off it.</summary>
    public MovrelDefinition MoveToPosition => _moveToPosition;

    public AnimationEventDefinition MoveToPositionEvents => _moveToPositionEvents;

    /// <summary>The parameter that selects the waiting pose.</summary>
    public MovrelDefinition StateChange => _stateChange;
}
