namespace RiziVuder.Data;

/// <summary>Whether a stage is unlocked or locked.</summary>
public enum AccessType { None = 0, Unlock = 1, Lock = 2 }

/// <summary>Which of the selected targets an impact runs on.</summary>
public enum ConditionTargetType
{
    None = 0,
    AllTargetsActivateAll = 1,
    FirstTargetsActivateAll = 2,
    AnyTargetActivate = 3,
    FirstRandomTargetsActivate = 4,
}

/// <summary>How many of the selected units must satisfy a condition.</summary>
public enum ContextConditionType { None = 0, AllTargets = 1, FirstTarget = 2, RandomTarget = 3 }

/// <summary>Which units an impact or a condition selects.</summary>
public enum ContextTargetType
{
    None = 0,
    Target = 1,
    Owner = 2,
    AllAllies = 3,
    AllEnemies = 4,
    AllUnits = 5,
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

/// <summary>Whether a value replaces an amount or is added to it.</summary>
public enum OperationType { None = 0, Add = 2, Set = 1 }

/// <summary>How a tested quantity compares with the wanted value.</summary>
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

/// <summary>Which members an ability may target, and whose events can trigger it.</summary>
public enum TargetActivationType { None = 0, Owner = 1, Ally = 2, Enemy = 3, AllAllies = 4, AllEnemies = 5 }

/// <summary>One of the two units in a battle script's context.</summary>
public enum TargetType { None = 0, Owner = 1, Target = 2 }

/// <summary>Whether all impacts in a list run, or the list stops after the first one that runs.</summary>
public enum UnitImpactType { None = 0, All = 1, First = 2 }
