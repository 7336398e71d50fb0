/*
 * Holds what a team unit adds to the common character template: overlay data, abilities, and the
 * animations and events for walking, battle, hits and death. Idle actions come in two separate
 * lists, one for exploring and one for battle, and private fields behind read-only properties keep
 * other modules from replacing the settings.
 */
using Client.Hud;

namespace Client.Personages;

/// <summary>The template data of a team unit.</summary>
public sealed class UnitData : PersonageData
{
    /// <summary>
    /// Starts as null in spite of its type, so it must be filled before PersonageUI is read; the
    /// other fields start as empty definitions or lists.
    /// </summary>
    private readonly PersonageUIData _personageUIData = null!;
    private readonly MovrelDefinition _motion = new() { DataType = MovrelDefinition.Boolean };
    private readonly AnimationEventDefinition _motionEvents = new();
    private readonly List<MovrelDefinition> _explorerActions = [];
    /// <summary>
    /// A boolean like the walking flag, so the stance holds until it is switched off, as
    /// UnitBattleModule does on a forced exit.
    /// </summary>
    private readonly MovrelDefinition _battle = new() { DataType = MovrelDefinition.Boolean };
    private readonly List<MovrelDefinition> _battleActions = [];
    private readonly List<AttackData> _abilitys = [];
    private readonly MovrelDefinition _gettingHit = new();
    private readonly AnimationEventDefinition _gettingHitEvents = new();
    private readonly MovrelDefinition _death = new();
    private readonly AnimationEventDefinition _deathEvents = new();
    private readonly AnimationEventDefinition _moveFromMobEvents = new();

    public PersonageUIData PersonageUI => _personageUIData;

    /// <summary>The walking flag.</summary>
    public MovrelDefinition Motion => _motion;

    public AnimationEventDefinition MotionEvents => _motionEvents;

    /// <summary>Idle actions while exploring.</summary>
    public IReadOnlyList<MovrelDefinition> ExlorerActions => _explorerActions;

    /// <summary>The battle-stance flag.</summary>
    public MovrelDefinition Battle => _battle;

    /// <summary>Idle actions in battle.</summary>
    public IReadOnlyList<MovrelDefinition> BattleActions => _battleActions;

    public IReadOnlyList<AttackData> Abilitys => _abilitys;

    public MovrelDefinition GettingHit => _gettingHit;

    public AnimationEventDefinition GettingHitEvents => _gettingHitEvents;

    public MovrelDefinition Death => _death;

    public AnimationEventDefinition DeathEvents => _deathEvents;

    /// <summary>Events of the way back after a melee strike.</summary>
    public AnimationEventDefinition MoveFromMobEvents => _moveFromMobEvents;
}
