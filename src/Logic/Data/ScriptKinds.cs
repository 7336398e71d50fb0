namespace RiziVuder.Data;

// The values are the kind numbers used in the content and the player's log, so they must never change.

/// <summary>What an impact does.</summary>
public enum ImpactType
{
    None = 0,
    Impacts = 6,
    ImpChangeData = 15,
    ImpContainer = 16,
    ImpMoveTeam = 17,
    ImpChangeInteractiveObject = 18,
    ImpChangeItem = 20,
    ImpMobsAttack = 23,
    ImpCutScene = 25,
    ImpBubble = 26,
    ImpChangeMusic = 32,
    ImpRandomWeight = 49,
    ImpUnitShard = 50,
    ImpStageAccess = 56,
    ImpSoundControl = 57,
    ImpCompleteStage = 58,
    ImpPlayerExp = 59,
    UnitImpExp = 60,
    ImpFamiliarUnlock = 61,
    ImpChangeStamina = 62,

    /// <summary>Does nothing; lessons are frames of a cut-scene.</summary>
    ImpTutorial = 67,
    ImpUnitAdd = 79,
    ImpAssistUnsummon = 80,
    ImpChangeMana = 82,
    ImpFinishBattle = 83,
    ImpPerkCharges = 89,
    UnitImpacts = 120,
    UnitImpHp = 121,
    UnitImpBuff = 122,
    UnitImpBuffType = 123,
    UnitImpSummon = 125,
    UnitImpExecute = 141,
    UnitImpContainer = 142,
    ImpExecute = 143,
    ImpBuff = 147,
    UnitImpAbility = 151,
    ImpBubbleIntObject = 156,
    UnitImpBubble = 158,

    /// <summary>Tells the player that the game is going to send notifications. The <c>offer_id</c> has no effect.</summary>
    ImpPushRequest = 159,
    ImpPushOn = 160,
    ImpPushOff = 161,
    ImpEmbed = 164,
    // One kind with two names; .NET does not guarantee which one it prints.
    ImpAnimFrame = 167,
    UnitImpAnim = 167,
    UnitImpColorFilter = 180,
    ImpDelay = 189,
    UnitImpRandomWeight = 195,
    ImpShake = 197,
    UnitImpAnimState = 208,
    ImpLogEvent = 225,
    ImpChangeMoney = 227,
    ImpSetTarget = 229,
    UnitImpactEscape = 236,

    /// <summary>Opens the dialog of an offer.</summary>
    ImpNotifyOffer = 237,
    ImpNotifyGacha = 238,

    /// <summary>
    /// Runs another impact if the <c>condition</c> holds. In a battle the condition is checked for the team's first member instead of the
    /// target.
    /// </summary>
    ImpCondition = 249,

    /// <summary>Runs another impact if the <c>condition</c> holds for the target.</summary>
    UnitImpCondition = 250,
    ImpWhile = 251,
    UnitImpWhile = 252,

    /// <summary>Does nothing: a place for notes.</summary>
    ImpComment = 256,

    /// <summary>Does nothing: a place for notes.</summary>
    UnitImpComment = 257,
    ImpUnitRemove = 260,
    ImpActivateInteractive = 262,
    ImpUnitSetSlot = 263,
    ImpAchievementRemove = 269,
    ImpRating = 276,
    ImpUnitInit = 279,
}

/// <summary>How a formula computes its number.</summary>
public enum FormulaType
{
    None = 0,
    Formula = 68,
    FormulaSum = 69,
    FormulaFloat = 70,
    FormulaDiff = 71,
    FormulaScorer = 72,
    FormulaMult = 73,
    FormulaDiv = 74,
    FormulaUnitParam = 75,
    FormulaPerkRarity = 77,
    FormulaMod = 146,
    FormulaRound = 148,
    FormulaMin = 178,
    FormulaMax = 179,
    FormulaConst = 188,
    FormulaUtime = 207,
    FormulaRand = 214,
    FormulaIf = 234,
    FormulaBuff = 235,
    FormulaPow = 246,
    FormulaShards = 254,
    FormulaModObjects = 258,
    FormulaLocale = 275,
    UnitInitiative = 285,
}

/// <summary>What a condition tests.</summary>
public enum ConditionType
{
    None = 0,
    CondConjunction = 27,
    CondDisjunction = 28,
    CondScorer = 29,
    Conditions = 30,
    CondItemAvailability = 31,
    CondRarityUnit = 63,
    CondPlayerLevel = 64,
    ConditionsUnit = 126,
    CondUnitConjunction = 127,
    CondUnitDisjunction = 128,

    /// <summary>Checks a condition on the team's first member; outside battles on the target.</summary>
    CondCheck = 129,
    CondUnitFamiliar = 130,
    CondUnitHp = 131,
    CondRand = 132,
    CondUnitMostHp = 133,
    CondUnitBuff = 134,
    CondUnitBuffType = 135,
    CondUnitMove = 136,
    CondUnitRarity = 137,
    CondUnitMob = 138,
    CondUnitClass = 139,
    CondUnitWorld = 140,
    CondUnitSlot = 152,
    CondNegation = 192,
    CondUnitNegation = 193,
    ConditionUnitCheck = 194,
    CondFamiliar = 213,
    CondAvailability = 217,
    CondZone = 232,
    CondStage = 233,
    CondUnitTarget = 247,
    CondPlatform = 248,
    CondFormula = 253,
    CondAchievement = 267,
}

/// <summary>What makes an ability fire.</summary>
public enum TriggerType
{
    None = 0,

    /// <summary>The ability never fires by itself: its owner uses it.</summary>
    TriggerManual = 110,

    /// <summary>The ability fires when its owner enters the battle.</summary>
    TriggerStartBattle = 111,

    /// <summary>The ability fires when one of its <c>events</c> happens.</summary>
    TriggerEvent = 112,
    TriggerInfluence = 114,
    TriggerHp = 115,
    TriggerFamiliarSummon = 116,
    TriggerBuff = 118,
    TriggerBuffType = 119,
}
