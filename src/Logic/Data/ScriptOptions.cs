namespace RiziVuder.Data;

/// <summary>Whether a stage is unlocked or locked.</summary>
public enum AccessType { None = 0, Unlock = 1, Lock = 2 }

/// <summary>Which of the selected targets an impact runs on.</summary>
public enum ConditionTargetType
{
    None = 0,

    /// <summary>All of them.</summary>
    AllTargetsActivateAll = 1,

    /// <summary>All of them, too.</summary>
    FirstTargetsActivateAll = 2,

    /// <summary>All of them, too.</summary>
    AnyTargetActivate = 3,

    /// <summary>One of them, drawn at random.</summary>
    FirstRandomTargetsActivate = 4,
}

/// <summary>How many of the selected units must satisfy a condition.</summary>
public enum ContextConditionType
{
    None = 0,
    AllTargets = 1,

    /// <summary>Any of them is enough.</summary>
    FirstTarget = 2,

    /// <summary>One of them, drawn at random.</summary>
    RandomTarget = 3,
}

/// <summary>
/// Which units or mobs an impact or a condition selects. Outside battles, all kinds but <c>Owner</c>, <c>Context</c> and <c>AllUnits</c>
/// mean the team with its guest.
/// </summary>
public enum ContextTargetType
{
    None = 0,

    /// <summary>The member that the player chose, or the owner if there is none.</summary>
    Target = 1,

    /// <summary>The member whose script it is.</summary>
    Owner = 2,

    /// <summary>The living members on the owner's side, with the owner.</summary>
    AllAllies = 3,

    /// <summary>The living members on the other side.</summary>
    AllEnemies = 4,

    /// <summary>All units that the player has unlocked, wherever they are.</summary>
    AllUnits = 5,

    /// <summary>The member on which the script currently runs.</summary>
    Context = 6,
}

/// <summary>How a number is rounded; <c>More</c> rounds up, <c>Less</c> truncates.</summary>
public enum DigitType { Normal = 1, More = 2, Less = 3 }

/// <summary>Where the team faces after a move; <c>None</c> leaves it as it is.</summary>
public enum DirectionType { None = 0, Right = 1, Left = 2 }

/// <summary>Whether a unit must be the healthiest or the most wounded of its side.</summary>
public enum HpType { None = 0, Healthy = 1, Wounded = 2 }

/// <summary>Which turn is tested: the current one or the next.</summary>
public enum MoveType { None = 0, Current = 1, Next = 2 }

/// <summary>Whether a value replaces an amount or is added to it. Omitted in a script, it is added.</summary>
public enum OperationType { None = 0, Add = 2, Set = 1 }

/// <summary>How a tested quantity compares with the wanted value. Omitted in a script, they must be equal.</summary>
public enum OperatorType { None = 0, More = 1, Less = 2, Equal = 3, MoreEqual = 4, LessEqual = 5 }

/// <summary>The kind of server that the player's settings name; not in the order of <see cref="ServerClientType"/>.</summary>
public enum ServerType { None = 0, Prod = 3, Release = 2, Dev = 1 }

/// <summary>The server for which a client is built; its name is part of preference keys.</summary>
public enum ServerClientType
{
    None = 0,
    Prod = 1,
    Release = 2,
    Dev = 3,
    Korduml = 4,
    Tirnoval = 5,
    OldRelease = 6,
    OldDev = 7,
}

/// <summary>Whom a player can choose for an ability, or whose events fire it.</summary>
public enum TargetActivationType
{
    None = 0,

    /// <summary>Only the ability's owner.</summary>
    Owner = 1,

    /// <summary>One member of the owner's side, which can be the owner.</summary>
    Ally = 2,

    /// <summary>One member of the other side.</summary>
    Enemy = 3,

    /// <summary>The owner's whole side at once. As a trigger: any member of the battle.</summary>
    AllAllies = 4,

    /// <summary>The whole other side at once. As a trigger: any member of the battle.</summary>
    AllEnemies = 5,
}

/// <summary>One of the two units in a battle script's context: the one whose script it is, or the one on which it runs.</summary>
public enum TargetType { None = 0, Owner = 1, Target = 2 }

/// <summary>Whether all impacts in a list run, or the list stops after the first one that runs.</summary>
public enum UnitImpactType { None = 0, All = 1, First = 2 }
