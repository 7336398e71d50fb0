using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A buff or debuff, applied to a battle member with a stack count.</summary>
[StaticRecord]
public interface IBuff
{
    [SerializableId("id")] int Id { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("indelible")] bool Indelible { get; }

    /// <summary>Has no effect: stacks have no limit.</summary>
    [SerializableId("limit_charges")] int LimitCharges { get; }

    /// <summary>Runs in each turn of the bearer, after its action. The target is the bearer, the owner the one who applied the buff.</summary>
    [SerializableId("impact_unit")] IImpact? Impact { get; }

    /// <summary>Runs when the buff ends.</summary>
    [SerializableId("impact_takeoff")] IImpact? ImpactTakeOff { get; }

    /// <summary>What it changes in scripts that ask for its modifiers (<c>FormulaMod</c>). Stacks don't multiply it.</summary>
    [SerializableId("mods")] IReadOnlyDictionary<int, IBuffModifier> Mods { get; }

    /// <summary>
    /// The stacks that it loses in each turn of the bearer; 0 keeps them. A buff that a member gives itself in its own turn skips the
    /// first count.
    /// </summary>
    [SerializableId("withdraw_turn")] int WithdrawTurn { get; }

    /// <summary>The stacks that it loses besides if the one who applied it falls in the bearer's turn.</summary>
    [SerializableId("withdraw_death")] int WithdrawDeath { get; }

    /// <summary>
    /// The stacks that it loses when the battle ends. If none is left, <c>impact_takeoff</c> runs. No buff returns in the next battle.
    /// </summary>
    [SerializableId("withdraw_finish")] int WithdrawFinish { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>Its icon and its effect.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>When its effect plays: when the buff is added, when it loses stacks, or both.</summary>
    [SerializableId("orvan_fx_status")] IReadOnlyDictionary<int, FxStatusType> FxStatuses { get; }

    /// <summary>
    /// Types for scripts that ask for or remove buffs of a type. The rules know 553 (the bearer loses its turns), 80 (attacks on single
    /// foes must hit the bearer) and 280 (they can't).
    /// </summary>
    [SerializableId("buff_type_id")] IReadOnlyDictionary<int, int> BuffType { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("cond_buff")] ICondition? Condition { get; }

    /// <summary>Shows no icon for the buff; its effect still plays.</summary>
    [SerializableId("hidden")] bool Hidden { get; }

    /// <summary>Repeats the effect until the buff ends.</summary>
    [SerializableId("anim_loop")] bool AnimLoop { get; }

    /// <summary>Shows the icon above the bearer only once, instead of once for each stack.</summary>
    [SerializableId("hidden_number")] bool HiddenNumber { get; }

    /// <summary>Whether it counts as good or bad for the bearer; the icons are sorted by it.</summary>
    [SerializableId("influence_type")] InfluenceBuffType Influence { get; }

    /// <summary>Runs when a member gets the buff, but not when more stacks are added.</summary>
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }

    /// <summary>Runs when the bearer falls.</summary>
    [SerializableId("impact_die")] IImpact? ImpactDie { get; }
}

/// <summary>A type that buffs share.</summary>
[StaticRecord]
public interface IBuffType
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
}

/// <summary>A quantity that buffs raise or scale.</summary>
[StaticRecord]
public interface IModifier
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("title")] string? Title { get; }

    /// <summary><c>Relative</c> multiplies what several buffs contribute, <c>Absolute</c> adds it.</summary>
    [SerializableId("type")] ModifierType Type { get; }
}

/// <summary>What a buff adds to a modifier.</summary>
[StaticRecord]
public interface IBuffModifier
{
    [SerializableId("mod")] int ModId { get; }

    /// <summary>A factor for a relative modifier: 1.3 is 30% more.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>A named quantity of units and mobs.</summary>
[StaticRecord]
public interface IBattleParam
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }

    /// <summary>The name by which the rules know it; the build lists the known ones.</summary>
    [SerializableId("label")] string? Label { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("owner")] OwnerType Owner { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("icon_orvan_id")] string? OrvanId { get; }
}

/// <summary>An enemy.</summary>
[StaticRecord]
public interface IMob
{
    [SerializableId("id")] int Id { get; }
    [SerializableId("ui_title")] string? Title { get; }
    [SerializableId("orvan_id")] string? OrvanId { get; }

    /// <summary>Marks a master: it has a larger health bar and a stronger effect when it falls.</summary>
    [SerializableId("boss")] bool Boss { get; }
    [SerializableId("strength")] IFormula? Strength { get; }
    [SerializableId("hp_max")] IFormula? HpMax { get; }

    /// <summary>The count between its turns: the smaller, the more often it acts.</summary>
    [SerializableId("initiative")] IFormula? Initiative { get; }

    /// <summary>Runs in each of its turns and chooses what it does, usually with <c>UnitImpAbility</c>.</summary>
    [SerializableId("ai")] IImpact? Impact { get; }

    /// <summary>Runs when it is beaten. The owner is the one who beat it, the target the mob.</summary>
    [SerializableId("impact_win")] IImpact? ImpactWin { get; }
    [SerializableId("class_id")] int ClassId { get; }
}
