/*
 * Plays one battle through game commands alone, from StartBattle to FinishBattle. Play asks
 * TurnOrder who is next, lets the game move enemies and leaves the team's members to Act, which
 * picks an ability and then a target. Every decision reads the live battle state, so nothing is
 * carried from turn to turn except the turn order.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core.Collections;

namespace Simulation;

/// <summary>Plays a battle like a player who reads what the abilities do but doesn't plan ahead.</summary>
public sealed class Fight(ContentGame game)
{
    private const int MaxTurns = 1000;

    private IBattleStateData Battle => game.Rules.BattleAccessor.State.Data!;

    /// <summary>Plays to the end and returns whether the team won.</summary>
    public bool Play()
    {
        game.Send(commands => commands.StartBattle(null));
        // Created after StartBattle, since it needs the data of the battle that this command sets
        // up.
        var order = new TurnOrder(Battle);
        for (var turn = 0; Battle.Status == BattleStatus.Running; turn++)
        {
            // Turns 0 to 999 are played; a battle still running after these 1000 throws instead of
            // looping forever.
            if (turn == MaxTurns)
            {
                throw new InvalidOperationException("A battle comes to no end");
            }

            var (id, isEnemy) = order.FindNext();
            if (isEnemy)
            {
                game.Send(commands => commands.ExecuteMobAbility(id));
            }
            else
            {
                Act(id);
            }
        }

        // Read before FinishBattle, so the result doesn't depend on what that command leaves in
        // the state.
        var isWon = Battle.Status == BattleStatus.Win;
        game.Send(commands => commands.FinishBattle());
        return isWon;
    }

    private void Act(int id)
    {
        if (game.Rules.BattleAccessor.HasStan(id))
        {
            game.Send(commands => commands.ExecuteUnitAbility(id, -1, 0));
            return;
        }

        var rules = game.Logics.BattleLogic;
        // Of the manual abilities that are ready, payable and useful, the highest Mode wins, and
        // the first one among equals.
        var ability = rules.GetAbilities(id)
            .Where(ability => ability.Activation!.Type == TriggerType.TriggerManual && rules.HasExecuteAbility(id, ability.Id) && rules.CanPay(id, ability.Id))
            .Where(IsUseful)
            .MaxBy(ability => ability.Params!.Mode)!;
        var target = ability.Activation!.Target switch
        {
            TargetActivationType.Enemy => FindWeakest(Battle.Enemies),
            TargetActivationType.Ally => FindWeakest(Battle.Allies),
            _ => -1,
        };
        game.Send(commands => commands.ExecuteUnitAbility(id, target, ability.Id));
    }

    /// <summary>Healing is used only when an ally needs it.</summary>
    private bool IsUseful(IAbility ability) =>
        !ability.Influence.Values.Contains(InfluenceType.Heal)
        || Battle.Allies.Any(ally => ally.Value.Status == UnitBattleStatus.Live && ally.Value.CurrentHp < 0.7 * ally.Value.HpMax!.Value);

    /// <summary>
    /// Compares absolute health, not the share left: 50 of 1000 is chosen before 60 of 60.
    /// </summary>
    private static int FindWeakest(ILogicDictionary<int, IMemberBattleData> members) =>
        members.Where(member => member.Value.Status == UnitBattleStatus.Live).MinBy(member => member.Value.CurrentHp).Key;
}
