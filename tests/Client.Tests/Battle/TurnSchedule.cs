namespace Client.Tests.Battle;

/// <summary>
/// An independent model of the turn order, which the state doesn't store: on one clock, each member acts at intervals of its saved
/// initiative. The game breaks the ties of a shifted turn by chance, so such a turn's time has a tolerance.
/// </summary>
internal sealed class TurnSchedule
{
    private const int TieTolerance = 3;

    private readonly Dictionary<int, (int Time, int Tolerance)> _turns = [];
    private readonly Dictionary<int, int> _openingShifts = [];
    private Dictionary<int, SavedBattle.Member> _members = [];
    private int _acting;
    private int _actingShift;

    /// <summary>Delays a member's next turn, or brings it forward, but never to before now or beyond one interval from now.</summary>
    public void Shift(int id, int amount)
    {
        if (_members.Count == 0)
        {
            _openingShifts[id] = _openingShifts.GetValueOrDefault(id) + amount;
            return;
        }

        if (id == _acting)
        {
            _actingShift += amount;
            return;
        }

        var now = _turns[_acting];
        var (time, tolerance) = _turns[id];
        time = Math.Clamp(time + amount, now.Time, now.Time + _members[id].Initiative);
        tolerance = Math.Max(tolerance, now.Tolerance);
        var mayTie = _turns.Any(other => other.Key != id && Math.Abs(other.Value.Time - time) <= tolerance + other.Value.Tolerance);
        _turns[id] = (time, tolerance + (mayTie ? TieTolerance : 0));
    }

    /// <summary>Closes the running turn, if any, and checks that the game's order is the order of the members' next turns.</summary>
    public void Advance(SavedBattle saved, List<int> order)
    {
        var now = _turns.GetValueOrDefault(_acting);
        _turns.Remove(_acting);
        _members = saved.Members;
        foreach (var gone in _turns.Keys.Except(_members.Keys).ToList())
        {
            _turns.Remove(gone);
        }

        foreach (var (id, member) in _members)
        {
            var interval = Math.Clamp(member.Initiative + (id == _acting ? _actingShift : 0), 0, member.Initiative);
            _turns.TryAdd(id, (now.Time + interval, now.Tolerance));
        }

        var first = _turns.Values.Min(turn => turn.Time);
        foreach (var (id, amount) in _openingShifts)
        {
            _turns[id] = (Math.Clamp(_turns[id].Time + amount, first, first + _members[id].Initiative), TieTolerance);
        }

        _openingShifts.Clear();

        foreach (var (earlier, later) in order.Select(id => _turns[id]).Zip(order.Skip(1).Select(id => _turns[id])))
        {
            Assert.True(
                earlier.Time - earlier.Tolerance <= later.Time + later.Tolerance,
                $"The turn order is not by time: {string.Join(", ", order.Select(id => $"{id} at {_turns[id].Time}"))}");
        }

        _acting = order[0];
        _actingShift = 0;
    }
}
