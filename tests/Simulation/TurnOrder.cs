using RiziVuder.Data;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core.Collections;

namespace Simulation;

/// <summary>Whose turn it is: the lower a member's initiative, the sooner it comes again.</summary>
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
                // Whoever has just come waits as long as after a turn.
                var turn = member.Initiative!.Value + (_lastTurns.TryGetValue((id, isEnemy), out var last) ? last : _lastTurns[(id, isEnemy)] = _now);
                if (member.Status == UnitBattleStatus.Live && turn < time)
                {
                    (next, time) = ((id, isEnemy), turn);
                }
            }
        }
    }
}
