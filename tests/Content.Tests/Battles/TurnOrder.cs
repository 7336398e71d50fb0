/*
 * Picks who acts next by keeping a queue of future turn times. Each call drops members that are
 * gone or not live, adds newcomers one initiative after the earliest waiting time, then takes the
 * smallest time and queues that member again.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core.Collections;

namespace Content.Tests.Battles;

/// <summary>Whose turn it is: the lower a member's initiative, the sooner it comes again.</summary>
public sealed class TurnOrder(IBattleStateData battle)
{
    private readonly List<(int Id, bool IsEnemy, double Time)> _order = [];

    public (int Id, bool IsEnemy) FindNext()
    {
        _order.RemoveAll(member => !(GetSide(member.IsEnemy).TryGetValue(member.Id, out var data) && data.Status == UnitBattleStatus.Live));
        var now = _order.Count == 0 ? 0 : _order.Min(member => member.Time);
        AddNewcomers(isEnemy: false, now);
        AddNewcomers(isEnemy: true, now);

        var next = _order.MinBy(member => member.Time);
        _order.Remove(next);
        // With initiatives 10 and 15 the turns fall at 10, 15, 20, 30. At 30 both are due, and the
        // one queued earlier wins, since MinBy keeps the first minimum.
        _order.Add((next.Id, next.IsEnemy, next.Time + GetSide(next.IsEnemy)[next.Id].Initiative!.Value));
        return (next.Id, next.IsEnemy);
    }

    private void AddNewcomers(bool isEnemy, double now)
    {
        foreach (var (id, member) in GetSide(isEnemy))
        {
            if (member.Status == UnitBattleStatus.Live && !_order.Exists(other => other.Id == id && other.IsEnemy == isEnemy))
            {
                _order.Add((id, isEnemy, now + member.Initiative!.Value));
            }
        }
    }

    private ILogicDictionary<int, IMemberBattleData> GetSide(bool isEnemy) => isEnemy ? battle.Enemies : battle.Allies;
}
