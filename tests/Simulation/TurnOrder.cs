using RiziVuder.Data;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core.Collections;

namespace Simulation;

/// <summary>Decides whose turn it is: the lower a member's initiative, the sooner its next turn.</summary>
public sealed class TurnOrder(IBattleStateData battle)
{
    private readonly Dictionary<(int Id, bool IsEnemy), double> _lastTurns = [];
    private double _now;

    public (int Id, bool IsEnemy) FindNext()
    {
        var (next, time) = ((Id: 0, IsEnemy: false), double.MaxValue);
        Look(battle.Allies, isEnemy: false);
        Look(battle.Enemies, isEnemy: true);
        _lastTurns[next] = _now = time;
        return next;

        void Look(ILogicDictionary<int, IMemberBattleData> members, bool isEnemy)
        {
            foreach (var (id, member) in members)
            {
                // A member that has just joined waits as long as it would after a turn.
                var turn = member.Initiative!.Value + (_lastTurns.TryGetValue((id, isEnemy), out var last) ? last : _lastTurns[(id, isEnemy)] = _now);
                if (member.Status == UnitBattleStatus.Live && turn < time)
                {
                    (next, time) = ((id, isEnemy), turn);
                }
            }
        }
    }
}
