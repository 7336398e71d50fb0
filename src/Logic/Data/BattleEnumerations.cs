namespace RiziVuder.Data;

/// <summary>The kind of a line that describes an ability.</summary>
public enum AbilityActionType { Action = 183, Buff = 185, Charge = 189 }

/// <summary>An ability's slot on its unit.</summary>
public enum AbilityType { None = 0, BaseAttack = 1, UpgradeAttack = 2, Ultimate = 3, Passive = 4 }

/// <summary>How an ability is started.</summary>
public enum ActivationType { None = 0, StartBattle = 1, Manual = 2, Events = 3 }

/// <summary>Whether a member of a battle is one of the player's units or a mob.</summary>
public enum BattleMemberType { Unit = 0, Mob = 1 }

/// <summary>The status or outcome of a battle.</summary>
public enum BattleStatus { None = 0, Running = 1, Lose = 2, Win = 3, Leave = 4 }

/// <summary>The phases of a turn, in the order in which they run.</summary>
public enum BattleTurnResultType { StartTurn = 0, ActiveAbility = 1, Buff = 2, PassiveAbility = 3, EndTurn = 4 }

/// <summary>The ids of the buff types that rules and screens refer to by name.</summary>
public enum BuffType { None = 0, Hot = 73, Dot = 79, Taunt = 80, Invisible = 280, Stun = 553 }

/// <summary>When the effect of a buff plays.</summary>
public enum FxStatusType { None = 0, Add = 1, RemoveStack = 2 }

/// <summary>Whether a buff helps or harms its bearer.</summary>
public enum InfluenceBuffType { None = 0, Positive = 1, Negative = 2, Neitral = 3 }

/// <summary>What affected a battle member this turn.</summary>
public enum InfluenceTargetType { Attack = 1, AttackDistance = 2, Heal = 3 }

/// <summary>What an ability does to its targets.</summary>
public enum InfluenceType
{
    None = 0,
    Attack = 1,
    AttackDistance = 2,
    Heal = 3,
    PositiveBuff = 4,
    NegativeBuff = 5,
    SummonAlly = 6,
    Transform = 7,
    Defence = 8,
}

/// <summary>Whether the contributions to a modifier are multiplied or added.</summary>
public enum ModifierType { None = 0, Relative = 1, Absolute = 2 }

/// <summary>The owner of a battle parameter.</summary>
public enum OwnerType { None = 0, Unit = 1, Mob = 2 }

/// <summary>Whether a battle member still takes part; only <c>Live</c> counts as living.</summary>
public enum UnitBattleStatus { Live = 0, DeadInTern = 1, Dead = 2, DeadInTernNoDropped = 3, Leave = 4 }

/// <summary>Which aspect of a unit is upgraded.</summary>
public enum UpgradeType
{
    None = 0,
    AbilityAttackLevel = 1,
    AbilitySpecLevel = 2,
    AbilityUltLevel = 3,
    UnitLevel = 4,
    EquipmentRarity = 5,
    UnitRarity = 6,
    EquipmentSlots = 7,
}
