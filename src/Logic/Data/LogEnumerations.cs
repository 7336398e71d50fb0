namespace RiziVuder.Data;

/// <summary>How a battle began or ended, in the player's log.</summary>
public enum LogBattleType { Start = 1, Win = 2, Lose = 3, Timeout = 4, Leave = 5 }

/// <summary>What happened to a chest, in the player's log.</summary>
public enum LogChestType { StartHack = 1, Open = 2 }

/// <summary>How a run through a stage began, changed or ended; <c>FinishImpact</c> is the victory.</summary>
public enum LogExplorerType
{
    Start = 1,
    FinishStamina = 2,
    FinishLose = 3,
    FinishInterface = 4,
    FinishImpact = 5,
    BuyStamina = 6,
    AutoWin = 7,
}

/// <summary>A session event in the player's log.</summary>
public enum LogSessionType
{
    OpenGame = 1,
    UnlockScreen = 2,
    LockScreen = 3,
    CloseGame = 4,
    ErrorProgress = 5,
    ErrorFailed = 6,
    UpdateCritical = 7,
    UpdateRecomended = 8,
    ContentDefault = 9,
    NeedLoadResource = 10,
    CompleteLoadResource = 11,
    ForceLoadResource = 12,
}

/// <summary>What the player did with a frame of a cut-scene, in the player's log.</summary>
public enum LogTutorialType { Execute = 1, Complete = 2, Skip = 3, Retry = 4 }

/// <summary>The type of an entry in the player's log.</summary>
public enum UserLogType
{
    None = 0,
    LogSession = 85,
    LogTutorial = 86,
    LogEndExplore = 87,
    LogPerk = 88,
    LogBattle = 90,
    LogAbilities = 91,
    LogUnitDeath = 92,
    LogMana = 93,
    LogReseive = 94,
    LogIntObject = 95,
    LogShards = 96,
    LogUserLevel = 97,
    LogUnitLevel = 98,
    LogItems = 99,
    LogEquip = 100,
    LogEquipmentUp = 101,
    LogPerkUp = 102,
    LogAbilityUp = 103,
    LogUnitStarsUp = 104,
    LogFamiliarUnlock = 105,
    LogStageAccess = 106,
    LogUnitAdd = 107,
    LogSoundSettings = 109,
    LogChangeData = 218,
    LogAssistUnsummon = 219,
    LogWarn = 221,
    LogMobDeath = 222,
    LogExploreRenew = 223,
    LogGacha = 224,
    LogChangeMoneyType = 228,
    LogEvent = 230,
    LogBuyGood = 244,
    LogBuyOffer = 245,
    LogAchievement = 273,
    LogRating = 277,
    LogChest = 278,
}
