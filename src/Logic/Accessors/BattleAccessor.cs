using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the current battle.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class BattleAccessor
{
    public IBattleState State { get; set; } = null!;

    [Query]
    public IBattleStatic Static { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    public int[] LiveEnemies => Find(State.Data!.Enemies, static status => status == UnitBattleStatus.Live);

    public int[] LiveAllies => Find(State.Data!.Allies, static status => status == UnitBattleStatus.Live);

    /// <summary>Living enemies and those that died this turn.</summary>
    public int[] EnemiesOfTurn => Find(State.Data!.Enemies, static status => status != UnitBattleStatus.Dead);

    /// <summary>An enemy and an ally may share an id; the enemy takes precedence.</summary>
    public IMemberBattleData? GetMember(int id) =>
        State.Data is not { } battle ? null
        : battle.Enemies.TryGetValue(id, out var enemy) ? enemy
        : battle.Allies.TryGetValue(id, out var ally) ? ally
        : null;

    /// <summary>Finds the first mob of a kind, or a unit.</summary>
    public IMemberBattleData? FindMemberInStaticId(int staticId)
    {
        var battle = State.Data!;
        return battle.Enemies.FirstOrDefault(enemy => enemy.Value.StaticId == staticId).Value
            ?? (battle.Allies.TryGetValue(staticId, out var ally) ? ally : null);
    }

    public static bool IsLive(ILogicDictionary<int, IMemberBattleData> members, int id) =>
        members.TryGetValue(id, out var member) && member.Status == UnitBattleStatus.Live;

    /// <summary>
    /// Whether the event's two members have the relation an ability requires; only living members count as allies or enemies.
    /// </summary>
    public bool IsTarget(TriggerUnitData data, TargetActivationType type)
    {
        var battle = State.Data!;
        var (owner, target) = (data.OwnerId, data.TargetId);
        return type switch
        {
            TargetActivationType.Owner => owner == target,
            TargetActivationType.Ally => (IsLive(battle.Allies, owner) && IsLive(battle.Allies, target)) || (IsLive(battle.Enemies, owner) && IsLive(battle.Enemies, target)),
            TargetActivationType.Enemy => (IsLive(battle.Allies, owner) && IsLive(battle.Enemies, target)) || (IsLive(battle.Enemies, owner) && IsLive(battle.Allies, target)),
            _ => true,
        };
    }

    /// <summary>Returns whether any of the member's buffs stuns.</summary>
    public bool HasStan(int memberId) => HasBuff(memberId, BuffType.Stun);

    public bool HasBuff(int memberId, BuffType type)
    {
        if (GetMember(memberId) is not { } member)
        {
            return false;
        }

        foreach (var (id, _) in member.Buffs)
        {
            if (Static.Buffs[id].BuffType.InContentOrder().Contains((int)type))
            {
                return true;
            }
        }

        return false;
    }

    public void AddInfluence(int memberId, InfluenceTargetType type) => GetMember(memberId)!.TurnInfluence.Add(type);

    private static int[] Find(ILogicDictionary<int, IMemberBattleData> members, Func<UnitBattleStatus, bool> isMeant)
    {
        var (found, count) = (new int[members.Count], 0);
        foreach (var (id, member) in members)
        {
            if (isMeant(member.Status))
            {
                found[count++] = id;
            }
        }

        Array.Resize(ref found, count);
        return found;
    }
}
