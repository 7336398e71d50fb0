using RiziVuder.Data;

namespace Client.Battle;

/// <summary>A battle goes through <c>Begin</c>, <c>Preparing</c>, <c>Active</c> and <c>PrepareForNonActive</c>.</summary>
public enum BattleStateType { Active = 0, Paused = 1, NonActive = 2, Begin = 3, Preparing = 4, PrepareForNonActive = 5 }

/// <summary>Runs the battles of a stage scene.</summary>
public interface IBattleController
{
    /// <summary>1, 2 or 3; kept from one battle to the next.</summary>
    float CurrentSpeed { get; }

    BattleStateType State { get; }

    IInitiativeController Initiative { get; }

    IUnitBattleData? AssistUnit { get; }

    AbilityType SelectedAbility { get; }

    /// <summary>Whether the current mover's command has been sent and is being played, and whether the mover is a unit.</summary>
    (bool inProgress, bool isUnit) CurrentTurn { get; }

    /// <summary>The number of turns closed in the current battle.</summary>
    int TurnCount { get; }

    void Initialize();

    /// <summary>While paused no turn starts; a turn that is being played runs to its end.</summary>
    void PauseBattle(bool value);

    void ChangeBattleSpeed();

    void ChangeAbilityType(AbilityType abilityType);

    (int live, int all) GetBattleMobs();

    /// <summary>Returns the art id of a buff or of a line of an ability's description.</summary>
    string? GetAbilityActionInfo(int id, bool isBuff);

    void InitiativeUpdated(InitiativeQueueUpdateType updateType);

    /// <summary>Returns how many foes later waves will bring.</summary>
    int GetWaitingMobs();
}
