using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>
/// State that the rules share during a battle command: whose turn it is and whom a script targets. Nothing here is saved.
/// </summary>
[LogicElement(ElementType.Logic)]
public sealed class ContextLogic(BattleAccessor battle, UnitsAccessor units, FormulaController formulas, LogicData data)
{
    public static ContextLogic CreateClient(BattleAccessor battle, UnitsAccessor units, FormulaController formulas, LogicData data) =>
        new(battle, units, formulas, data);

    public IImpact? ImpactWin { get; set; }

    public IImpact? ImpactLose { get; set; }

    public IImpact? ImpactInit { get; set; }

    /// <summary>Each mob's impact for this battle, by enemy number.</summary>
    public Dictionary<int, IImpact?> MobImpacts { get; } = [];

    public BattleTurnResultType TurnType { get; set; }

    /// <summary>Whether current changes belong to an ability's frames.</summary>
    public bool IsAbilityPhase => TurnType is BattleTurnResultType.ActiveAbility or BattleTurnResultType.PassiveAbility;

    public ContextTurnData ContextTurn { get; set; } = new();

    /// <summary>The ability whose impact runs, or 0.</summary>
    public int CurrentAbility { get; set; }

    /// <summary>The ability that a mob's script chose, or 0.</summary>
    public int InternalAbility { get; set; }

    /// <summary>
    /// Makes formulas read a unit's own parameters even in a battle, while those of its battle member are being calculated.
    /// </summary>
    public bool NeedExploreParam { get; set; }

    public bool BattleMode => battle.State.Data is { Status: BattleStatus.Running };

    /// <summary>Returns the impacts for the battle's start, win and loss.</summary>
    [ClientAPI]
    public IImpact?[] GetBattleImpacts() => [ImpactInit, ImpactWin, ImpactLose];

    public void SetAbilityContext(int ownerId, int? target, bool isEnemy) =>
        ContextTurn = new() { OwnerId = ownerId, InterfaceTargetId = target, IsEnemy = isEnemy };

    public IMemberBattleData? GetMember(ContextTargetData data, TargetType targetType) => targetType switch
    {
        TargetType.Target => battle.GetMember(data.TargetId),
        TargetType.Owner => battle.GetMember(data.OwnerId),
        _ => throw new ArgumentOutOfRangeException(nameof(targetType), targetType, null),
    };

    /// <summary>Returns 0 for an id that is not in the running battle.</summary>
    public float GetCurrentHp(int unitId) => BattleMode ? battle.GetMember(unitId)?.CurrentHp ?? 0 : units.GetUnit(unitId).Data.CurrentHp;

    /// <inheritdoc cref="GetCurrentHp"/>
    public double GetMaxHp(int unitId) => BattleMode
        ? battle.GetMember(unitId)?.HpMax?.Value ?? 0
        : units.CalculateMaxHp(units.GetUnit(unitId).Data, formulas, new FormulaContext { TargetData = new(unitId) }).Value;

    public bool IsEnemy(int currentTarget)
    {
        if (battle.GetMember(currentTarget) is { } member)
        {
            return member.MemberType == BattleMemberType.Mob;
        }

        Logger.Error($"No member id = {currentTarget}", this);
        return false;
    }

    /// <summary>Returns the unit that represents the team when a script has no specific target; 0 if the team is empty.</summary>
    public int FindFirstAlly() => battle.State.Data!.Allies.FirstOrDefault().Key;

    /// <summary>Returns a script's targets in a battle. The caller may modify the array.</summary>
    public int[] FindContextTarget(ContextTargetType target, ContextTargetData? context)
    {
        if (context == null)
        {
            Logger.Error("FindContextTarget no context. return empty list", this);
            return [];
        }

        return target switch
        {
            ContextTargetType.Target => [ContextTurn.InterfaceTargetId ?? context.OwnerId],
            ContextTargetType.Owner => [context.OwnerId],
            ContextTargetType.AllAllies => IsEnemy(context.OwnerId) ? battle.LiveEnemies : battle.LiveAllies,
            ContextTargetType.AllEnemies => IsEnemy(context.OwnerId) ? battle.LiveAllies : battle.LiveEnemies,
            ContextTargetType.AllUnits => FindRoster(),
            ContextTargetType.Context => [context.TargetId],
            _ => throw new ArgumentOutOfRangeException(nameof(target), target, null),
        };
    }

    /// <summary>Returns a script's targets outside a battle, usually the team and its assist. The caller may modify the array.</summary>
    public int[] FindExplorerTarget(ContextTargetType target, ContextTargetData? context) => target switch
    {
        ContextTargetType.Owner when context != null => [context.OwnerId],
        ContextTargetType.Context when context != null => [context.TargetId],
        ContextTargetType.AllUnits => FindRoster(),
        // A guest who has fallen stays away for the rest of the run.
        _ => units.State.Assist is { ExplorerPosition: > 0 } assist ? [.. units.ExplorerUnits, assist.Id] : FindTeam(),
    };

    /// <summary>Returns the selected targets that an impact runs on: all of them, or a random one.</summary>
    public ReadOnlySpan<int> GetContextList(ReadOnlySpan<int> list, ConditionTargetType type) => type switch
    {
        ConditionTargetType.AllTargetsActivateAll or ConditionTargetType.FirstTargetsActivateAll or ConditionTargetType.AnyTargetActivate => list,
        ConditionTargetType.FirstRandomTargetsActivate when !data.IsRandom => list.Length == 1 ? list : [],
        ConditionTargetType.FirstRandomTargetsActivate => list.Length == 0 ? list : list.Slice(data.Environment.Random.Next(list.Length), 1),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    // After a lost run no unit has a position, but the player still has a team.
    private int[] FindTeam() => units.ExplorerUnits is { Length: > 0 } team
        ? team
        : [.. units.State.LastTeam.Where(member => member.Value > 0 && units.TryGetUnit(member.Key, assist: false, out _)).Select(member => member.Key)];

    private int[] FindRoster() => [.. units.KnownUnits.Where(unit => unit.Stars > 0).Select(unit => unit.Id)];
}
