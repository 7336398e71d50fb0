/*
 * Drives an InitiativeController by hand, without a battle, and checks the order in which members
 * act. Begin fills the queue with units and then mobs and forgets the reports of that step; a test
 * then adds, changes or removes members, and PlayTurns or Order shows the outcome. On one clock, a
 * member acts at multiples of its initiative, so a smaller number means more turns. The
 * _haveTurnsBegun flag, which the controller asks through a delegate, separates the opening from
 * running turns.
 */
using Client.Battle;
using static Client.Battle.BattleController;

namespace Client.Tests.Battle;

public class InitiativeTests
{
    private readonly List<InitiativeQueueUpdateType> _reports = [];
    private readonly InitiativeController _queue;
    private bool _haveTurnsBegun = true;

    public InitiativeTests() => _queue = new InitiativeController(() => _haveTurnsBegun, _reports.Add, tieSeed: 1);

    private int[] Order => [.. _queue.Queue.Select(member => member.id)];

    /// <summary>
    /// With 31, 47 and 70, the first turns fall at 31, 47, 62, 70, 93 and 94 on the clock, which
    /// gives 101, 102, 101, 0, 101, 102.
    /// </summary>
    [Fact]
    public void ASmallerInitiativeActsMoreOften()
    {
        Begin(units: [(101, 31), (102, 47)], mobs: [(0, 70)]);

        Assert.Equal([101, 102, 101, 0, 101, 102, 101, 0, 102, 101, 101, 102], PlayTurns(12));
    }

    [Fact]
    public void MembersWithEqualInitiativeTakeTurns()
    {
        Begin(units: [(101, 80)], mobs: [(0, 80), (1, 80)]);

        Assert.Equal([101, 0, 1, 101, 0, 1, 101], PlayTurns(7));
    }

    [Fact]
    public void LastIsTheCurrentMoverUntilATurnIsClosed()
    {
        Begin(units: [(101, 30)], mobs: [(0, 50)]);
        Assert.Equal(((101, true), (0, false)), (_queue.Last, _queue.Next));

        _queue.Update();
        _queue.Remove(101);

        Assert.Equal(((101, true), (0, false), (-1, false)), (_queue.Last, _queue.Current, _queue.Next));
    }

    [Fact]
    public void TheActingMemberIsRemovedOnlyWhenItsTurnCloses()
    {
        Begin(units: [(101, 30)], mobs: [(0, 10), (1, 50)]);

        _queue.Remove(0);
        Assert.Equal([0, 101, 1], Order);
        Assert.Empty(_reports);

        _queue.Update();
        Assert.Equal([101, 1], Order);
    }

    [Fact]
    public void AMemberThatFallsInTheOpeningNeverGetsATurn()
    {
        Begin(units: [(101, 30)], mobs: [(0, 10)]);
        _haveTurnsBegun = false;

        _queue.Remove(0);

        Assert.Equal([101], Order);
    }

    /// <summary>
    /// After the delay, turns fall at 80 for 101, 110 for 0, 158 for 102 and 160 for 101, so 102
    /// must still come before the second turn of 101.
    /// </summary>
    [Fact]
    public void AnOpeningThatDelaysTheFirstMoverGivesNobodyAnEarlierSecondTurn()
    {
        Begin(units: [(101, 80), (102, 158)], mobs: [(0, 60)]);
        _haveTurnsBegun = false;

        // From 60 to 110.
        _queue.Change(0, 50);
        _haveTurnsBegun = true;

        Assert.Equal([101, 0, 102, 101], PlayTurns(4));
    }

    /// <summary>
    /// Large changes are cut off: -1000 puts a member right behind 101, which is acting, and 1000
    /// puts it last. Id 7 is nobody's and alters nothing.
    /// </summary>
    [Theory]
    [InlineData(102, -1000, new[] { 101, 102, 0 })]
    [InlineData(0, -1000, new[] { 101, 0, 102 })]
    [InlineData(102, 1000, new[] { 101, 0, 102 })]
    [InlineData(101, 1000, new[] { 101, 102, 0 })]
    [InlineData(7, -10, new[] { 101, 102, 0 })]
    public void AChangeNeverDisplacesTheActingMemberNorStartsATurn(int id, int change, int[] order)
    {
        Begin(units: [(101, 30), (102, 50)], mobs: [(0, 70)]);

        _queue.Change(id, change);

        Assert.Equal(order, Order);
        Assert.DoesNotContain(InitiativeQueueUpdateType.UpdateQueue, _reports);
    }

    /// <summary>
    /// 101 acts at 30 and its next interval is 30 - 25 = 5, so it acts again at 35, before 0 at 50.
    /// </summary>
    [Fact]
    public void AChangeOfTheActingMemberCountsAfterItsReset()
    {
        Begin(units: [(101, 30)], mobs: [(0, 50)]);

        _queue.Change(101, -25);

        Assert.Equal([101, 101, 0], PlayTurns(3));
    }

    /// <summary>
    /// A shift stays within one interval, here 0 to 1, and other members hold both counts, so a
    /// search for a free one has to give up.
    /// </summary>
    [Fact]
    public void AChangeAcceptsATieWhenEveryCountIsTaken()
    {
        Begin(units: [(101, 0), (102, 0)], mobs: [(0, 1), (1, 1)]);
        _queue.Add(2, isUnit: false, () => 1);

        _queue.Change(2, 5);

        Assert.Equal(101, _queue.Current.id);
        Assert.Equal(5, Order.Length);
    }

    /// <summary>
    /// Seen from the turn at 30, 6 is due at 30 and 5 at 70, between 102 at 50 and 0 at 90. The
    /// second Add of 5 changes nothing and reports nothing.
    /// </summary>
    [Fact]
    public void ANewcomerJoinsByItsInitiativeBehindTheActingMember()
    {
        Begin(units: [(101, 30), (102, 50)], mobs: [(0, 90)]);

        _queue.Add(5, isUnit: false, () => 40);
        _queue.Add(6, isUnit: false, () => 0);
        _queue.Add(5, isUnit: false, () => 1);

        Assert.Equal([101, 6, 102, 5, 0], Order);
        Assert.Equal([InitiativeQueueUpdateType.Add, InitiativeQueueUpdateType.Add], _reports);
    }

    [Fact]
    public void TheNextTurnsAreForeseenAfterEveryChange()
    {
        Begin(units: [(101, 80), (102, 100), (103, 116)], mobs: [(0, 74), (1, 80), (2, 82)]);
        var random = new Random(1);
        for (var newcomer = 3; newcomer < 60; newcomer++)
        {
            _queue.Add(newcomer, isUnit: false, () => 80);
            _queue.Change(_queue.Queue[random.Next(_queue.Queue.Count)].id, random.Next(-40, 40));
            _queue.Remove(_queue.Queue[random.Next(_queue.Queue.Count)].id);

            // The forecast must leave the queue where it is, because PlayTurns then plays the same
            // eight turns for real.
            var turns = _queue.GetNextTurns(8).ConvertAll(turn => turn.id);
            Assert.Equal(Order, turns.Concat(_queue.GetNextTurns(100).Select(turn => turn.id)).Distinct());
            Assert.Equal(turns, PlayTurns(8));
        }
    }

    private void Begin((int Id, int Initiative)[] units, (int Id, int Initiative)[] mobs)
    {
        _queue.Initialize(units.Select(Entry), mobs.Select(Entry));
        _reports.Clear();

        static (int, Func<int>) Entry((int Id, int Initiative) member) => (member.Id, () => member.Initiative);
    }

    private List<int> PlayTurns(int count)
    {
        List<int> movers = [];
        for (var turn = 0; turn < count; turn++)
        {
            movers.Add(_queue.Current.id);
            _queue.Update();
        }

        return movers;
    }
}
