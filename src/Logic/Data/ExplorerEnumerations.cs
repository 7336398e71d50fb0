namespace RiziVuder.Data;

/// <summary>How the team activates an interactive object.</summary>
public enum ActivationTriggerType { None = 0, TapObject = 1, ContractGroup = 2, Impact = 3 }

/// <summary>Whether an interactive object is visible and usable.</summary>
public enum AvailibilityType
{
    None = 0,
    VisibleAndEnable = 1,

    /// <summary>Visible and usable while the condition of at least one activation holds, otherwise neither.</summary>
    VisibleAndEnableForActivation = 2,

    /// <summary>Neither visible nor usable.</summary>
    NoVisible = 3,

    /// <summary>Visible, but not usable.</summary>
    VisibleNoEnable = 4,

    /// <summary>Usable, but not visible.</summary>
    NoVisibleEnable = 5,
}

/// <summary>Which content impact the scene requests.</summary>
public enum ExplorerImpactType { StageInit = 0, StageFinish = 1, RoomsInit = 2, PlayerLevels = 3 }

/// <summary>An interactive object's icon on its name plate and on the map.</summary>
public enum IconType
{
    None = 0,
    Npc = 1,
    Mob = 2,
    Go = 3,
    Chest = 4,
    Trap = 5,
    Buffer = 6,
    Exit = 7,
    Scroll = 8,
    Knowledge = 9,
    Block = 10,
    ClosedDoor = 11,
    Boss = 12,
}

/// <summary>An interactive object's state in the scene, derived from its <see cref="AvailibilityType"/>.</summary>
public enum InteractiveType
{
    None = 0,
    VisibleActivate = 1,
    VisibleNoActivate = 2,
    NoVisibleActivate = 3,
    NoVisibleNoActivate = 4,
}

/// <summary>The direction of a jump; the unnamed value 0 means no jump.</summary>
public enum JumpDirectionType { Top = 1, Right = 2, Bottom = 3, Left = 4 }
