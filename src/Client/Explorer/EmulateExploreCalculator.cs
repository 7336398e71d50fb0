using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Explorer;

/// <summary>Previews an ability by running it in the sandbox and comparing health. All result frames must have been played.</summary>
public sealed class EmulateExploreCalculator(IClientLogicContext context, IEmulateLogicContext emulate)
{
    /// <summary>Returns what each ally would gain, or each enemy would lose (negative), if it were the target.</summary>
    public Dictionary<int, int> CalculateResultAbility(int unitId, int abilityId, int targetId)
    {
        var kind = context.State.UnitsState.StaticStatic.Abilities[abilityId].Activation?.Target;
        var isOnAllies = kind is TargetActivationType.Ally or TargetActivationType.AllAllies;
        var battle = context.State.BattleState.Data.Value ?? throw new InvalidOperationException("There is no battle to preview an ability in");
        var candidates = (isOnAllies ? battle.Allies : battle.Enemies).Where(member => member.Value.Status.Value != UnitBattleStatus.Dead).ToList();
        var result = new Dictionary<int, int>();

        if (kind is TargetActivationType.Ally or TargetActivationType.Enemy)
        {
            foreach (var (id, member) in candidates)
            {
                Execute(unitId, abilityId, id);
                Compare(id, member.CurrentHp.Value);
                emulate.BackState();
            }
        }
        else if (kind is TargetActivationType.AllAllies or TargetActivationType.AllEnemies)
        {
            Execute(unitId, abilityId, IBattleCommands.NoTarget);
            candidates.ForEach(member => Compare(member.Key, member.Value.CurrentHp.Value));
            emulate.BackState();
        }

        return result;

        void Compare(int id, float health)
        {
            var change = GetSandboxHealth(id, isOnAllies) - health;
            if (isOnAllies ? change >= 1 : change <= -1)
            {
                result[id] = (int)change;
            }
        }
    }

    private void Execute(int unitId, int abilityId, int targetId)
    {
        // Keeps the preview out of the player's log. BackState undoes it, so it is set for every run.
        emulate.State.LogState.IsBlock = true;
        emulate.Commands.ExecuteUnitAbility(unitId, targetId, abilityId);
    }

    // A member is missing when its death has brought the next wave.
    private float GetSandboxHealth(int id, bool isAlly)
    {
        var battle = emulate.State.BattleState.Data!;
        return (isAlly ? battle.Allies : battle.Enemies).TryGetValue(id, out var member) ? member.CurrentHp : 0;
    }
}
