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
    private readonly BattleAccessor _battle;
    private readonly Random _random;

    // The members that wait, the next one first.
    private readonly List<(int Id, int Time)> _turns = [];
    private int _now;
    private int? _acting;
    private int _actingShift;

    /// <param name="random">Decides between members whose turns coincide after a shift.</param>
    public TurnOrder(BattleAccessor battle, Random random)
    {
        _battle = battle;
        _random = random;
        AddArrivals();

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

    /// <summary>Delays a member's next turn, or brings it forward, but never to before now or beyond one interval from now.</summary>
    public void Shift(int id, int amount)
    {
        if (id == _acting)
        {
            _actingShift += amount;
            return;
        }

        var index = _turns.FindIndex(turn => turn.Id == id);
        if (index >= 0 && _battle.GetMember(id) is { Status: UnitBattleStatus.Live } member)
        {
            var time = Math.Clamp(_turns[index].Time + amount, _now, _now + GetInterval(member));
            _turns.RemoveAt(index);
            Add(id, time, isBeforeEqual: _random.Next(2) == 0);
        }
    }

    /// <summary>Closes the running turn, if any, and returns the member that acts next.</summary>
    public int Advance()
    {
        _turns.RemoveAll(turn => _battle.GetMember(turn.Id) is not { Status: UnitBattleStatus.Live });
        AddArrivals();
        (var next, _now) = _turns[0];
        _turns.RemoveAt(0);
        _acting = next;
        _actingShift = 0;
        return next;
    }

    private static int GetInterval(IMemberBattleData member) => (int)member.Initiative!.Value;

    /// <summary>Adds newcomers, and the member that has just acted.</summary>
    private void AddArrivals()
    {
        Add(_battle.State.Data!.Allies);
        Add(_battle.State.Data!.Enemies);
    }

    private void Add(ILogicDictionary<int, IMemberBattleData> members)
    {
        foreach (var (id, member) in members)
        {
            if (member.Status == UnitBattleStatus.Live && !_turns.Exists(turn => turn.Id == id))
            {
                var interval = GetInterval(member);
                Add(id, _now + (id == _acting ? Math.Clamp(interval + _actingShift, 0, interval) : interval), isBeforeEqual: false);
            }
        }
    }

    private void Add(int id, int time, bool isBeforeEqual)
    {
        var index = _turns.FindIndex(turn => isBeforeEqual ? turn.Time >= time : turn.Time > time);
        _turns.Insert(index < 0 ? _turns.Count : index, (id, time));
    }
}
