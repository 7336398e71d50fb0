using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core.Collections;

namespace Simulation.Battles;

/// <summary>
/// Decides whose turn it is, like the client: on one clock, each member acts at intervals of its initiative, and scripts shift its next
/// turn.
/// </summary>
public sealed class TurnOrder
{
    // Every time within reach may be taken; after this many tries a tie is accepted.
    private const int MaxNudges = 32;

    private readonly BattleAccessor _battle;
    private readonly Random _random;

    // The members that wait, the next one first.
    private readonly List<(int Id, int Time)> _turns = [];
    private int _now;
    private int? _acting;
    private int _actingShift;

    /// <param name="random">Decides between members whose turns coincide after a shift, and where a newcomer stands among them.</param>
    public TurnOrder(BattleAccessor battle, Random random)
    {
        _battle = battle;
        _random = random;
        foreach (var (id, interval) in ListMissing())
        {
            Add(id, interval, isBeforeEqual: false);
        }

        // What shifts turns during the opening counts from the first mover's turn.
        _now = _turns.Count > 0 ? _turns[0].Time : 0;
    }

    /// <summary>Continues another order of the same battle.</summary>
    public TurnOrder(BattleAccessor battle, Random random, TurnOrder other)
    {
        _battle = battle;
        _random = random;
        _turns.AddRange(other._turns);
        _now = other._now;
        _acting = other._acting;
        _actingShift = other._actingShift;
    }

    /// <summary>All members by their next turns, the acting one first.</summary>
    public IEnumerable<int> Members => _turns.Select(turn => turn.Id).Prepend(_acting!.Value);

    /// <summary>Delays a member's next turn, or brings it forward, but never to before now or beyond one interval from now.</summary>
    public void Shift(int id, int amount)
    {
        if (id == _acting)
        {
            _actingShift += amount;
            return;
        }

        AddNewcomers();
        var index = _turns.FindIndex(turn => turn.Id == id);
        if (index < 0 || _battle.GetMember(id) is not { Status: UnitBattleStatus.Live } member)
        {
            return;
        }

        var time = Clamp(_turns[index].Time + amount);
        _turns.RemoveAt(index);
        for (var nudges = 0; nudges < MaxNudges && time != _now && _turns.Exists(turn => turn.Time == time); nudges++)
        {
            time = Clamp(time + (_random.Next(2) == 0 ? 1 : -1));
        }

        Add(id, time, isBeforeEqual: true);

        int Clamp(int value) => Math.Clamp(value, _now, _now + GetInterval(member));
    }

    /// <summary>Closes the running turn, if any, and returns the member that acts next.</summary>
    public int Advance()
    {
        AddNewcomers();
        if (_acting is { } acted && _battle.GetMember(acted) is { } member)
        {
            var interval = GetInterval(member);
            Add(acted, _now + Math.Clamp(interval + _actingShift, 0, interval), isBeforeEqual: false);
        }

        _turns.RemoveAll(turn => _battle.GetMember(turn.Id) is not { Status: UnitBattleStatus.Live });
        (var next, _now) = _turns[0];
        _turns.RemoveAt(0);
        _acting = next;
        _actingShift = 0;
        return next;
    }

    private static int GetInterval(IMemberBattleData member) => (int)member.Initiative!.Value;

    private void AddNewcomers()
    {
        foreach (var (id, interval) in ListMissing())
        {
            Add(id, _now + interval, isBeforeEqual: _random.Next(2) == 0);
        }
    }

    /// <summary>Returns the living members without a next turn, except the one that acts, with their intervals.</summary>
    private List<(int Id, int Interval)> ListMissing()
    {
        List<(int Id, int Interval)> missing = [];
        Find(_battle.State.Data!.Allies);
        Find(_battle.State.Data!.Enemies);
        return missing;

        void Find(ILogicDictionary<int, IMemberBattleData> members)
        {
            foreach (var (id, member) in members)
            {
                if (member.Status == UnitBattleStatus.Live && id != _acting && !_turns.Exists(turn => turn.Id == id))
                {
                    missing.Add((id, GetInterval(member)));
                }
            }
        }
    }

    private void Add(int id, int time, bool isBeforeEqual)
    {
        var index = _turns.FindIndex(turn => isBeforeEqual ? turn.Time >= time : turn.Time > time);
        _turns.Insert(index < 0 ? _turns.Count : index, (id, time));
    }
}
