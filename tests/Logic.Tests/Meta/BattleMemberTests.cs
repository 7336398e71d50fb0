/*
 * Tests how the battle accessor finds members, judges the relation between two of them and detects
 * a stun. The constructor builds one small battle inside a command, and the tests share its
 * layout, including a dead enemy and an id present on both sides. Later changes to members also go
 * through GameHost.Run.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;

namespace Logic.Tests.Meta;

public class BattleMemberTests
{
    /// <summary>
    /// Buff 4 shares type 79 with buff 3 but lacks 553, so the stun test can tell the two apart.
    /// </summary>
    private readonly GameHost _host = new("""{"buffs": {"3": {"buff_type_id": {"1": 79, "2": 553}}, "4": {"buff_type_id": {"1": 79}}}}""");

    private BattleAccessor Battle => _host.Rules.BattleAccessor;

    /// <summary>Enemies 0, 1 (dead) and 2, allies 2 and 5: id 2 is on both sides.</summary>
    public BattleMemberTests() => _host.Run(() =>
    {
        // The battle must exist before the first Add, which writes into its sides.
        Battle.State.Data = Battle.Factory.CreateBattleData(null, null);
        Add(Battle.State.Data.Enemies, 0, staticId: 40);
        Add(Battle.State.Data.Enemies, 1, staticId: 40).Status = UnitBattleStatus.Dead;
        Add(Battle.State.Data.Enemies, 2, staticId: 41);
        Add(Battle.State.Data.Allies, 2, staticId: 2);
        Add(Battle.State.Data.Allies, 5, staticId: 5);
    });

    [Fact]
    public void MembersAreFoundByNumberOrKind()
    {
        var (enemies, allies) = (Battle.State.Data!.Enemies, Battle.State.Data.Allies);

        Assert.Equal([0, 2], Battle.LiveEnemies);
        Assert.Equal([2, 5], Battle.LiveAllies);
        // Id 2 is on both sides, and the enemy is the one returned.
        Assert.Same(enemies[2], Battle.GetMember(2));
        // Members 0 and 1 share static id 40; the living member 0 is found.
        Assert.Same(enemies[0], Battle.FindMemberInStaticId(40));
        Assert.Same(allies[5], Battle.FindMemberInStaticId(5));
        Assert.Null(Battle.GetMember(9));
    }

    /// <summary>
    /// Owner compares only the ids, so the dead member 1 still matches itself, while Ally and Enemy
    /// reject a dead target. AllEnemies accepts even 9, which is nobody's id.
    /// </summary>
    [Theory]
    [InlineData(1, 1, TargetActivationType.Owner, true)]
    [InlineData(0, 5, TargetActivationType.Owner, false)]
    [InlineData(0, 2, TargetActivationType.Ally, true)]
    [InlineData(0, 1, TargetActivationType.Ally, false)] // dead
    [InlineData(5, 0, TargetActivationType.Ally, false)]
    [InlineData(5, 0, TargetActivationType.Enemy, true)]
    [InlineData(0, 5, TargetActivationType.Enemy, true)]
    [InlineData(5, 1, TargetActivationType.Enemy, false)]
    [InlineData(9, 9, TargetActivationType.AllEnemies, true)]
    public void IsTargetChecksTheRelationBetweenAnEventsMembers(int owner, int target, TargetActivationType type, bool expected) =>
        Assert.Equal(expected, Battle.IsTarget(new TriggerUnitData { OwnerId = owner, TargetId = target }, type));

    [Fact]
    public void OneBuffIsEnoughToStun()
    {
        _host.Run(() => Battle.GetMember(5)!.Buffs[4] = Battle.Factory.CreateBuff(0, neededRemove: false));
        Assert.False(Battle.HasStan(5));

        _host.Run(() => Battle.GetMember(5)!.Buffs[3] = Battle.Factory.CreateBuff(0, neededRemove: false));

        Assert.True(Battle.HasStan(5));
        Assert.False(Battle.HasStan(9));
    }

    private IMemberBattleData Add(TurnBasedLogic.Core.Collections.ILogicDictionary<int, IMemberBattleData> side, int id, int staticId)
    {
        side[id] = Battle.Factory.CreateBattleMember(staticId, id, new(), new(), new(), BattleMemberType.Mob);
        // Read back from the side, so a caller that sets Status changes the stored member.
        return side[id];
    }
}
