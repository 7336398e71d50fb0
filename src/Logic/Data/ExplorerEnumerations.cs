namespace RiziVuder.Data;

/// <summary>How the team meets an interactive object.</summary>
public enum ActivationTriggerType { None = 0, TapObject = 1, ContractGroup = 2, Impact = 3 }

/// <summary>Whether an interactive object is seen and can be used.</summary>
public enum AvailibilityType
{
    None = 0,
    VisibleAndEnable = 1,
    VisibleAndEnableForActivation = 2,
    NoVisible = 3,
    VisibleNoEnable = 4,
    NoVisibleEnable = 5,
}

/// <summary>Which impact of the content the scene asks for.</summary>
public enum ExplorerImpactType { StageInit = 0, StageFinish = 1, RoomsInit = 2, PlayerLevels = 3 }

/// <summary>The sign of an interactive object on its name plate and on the map.</summary>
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

/// <summary>How an interactive object stands in the scene, worked out from its <see cref="AvailibilityType"/>.</summary>
public enum InteractiveType
{
    None = 0,
    VisibleActivate = 1,
    VisibleNoActivate = 2,
    NoVisibleActivate = 3,
    NoVisibleNoActivate = 4,
}

/// <summary>Where a jump leads; 0, which has no name, is no jump.</summary>
public enum JumpDirectionType { Top = 1, Right = 2, Bottom = 3, Left = 4 }
