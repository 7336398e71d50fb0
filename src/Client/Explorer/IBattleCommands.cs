using RiziVuder.Data;

namespace Client.Explorer;

/// <summary>The commands of a battle. The views change only when the frames of the returned results are executed.</summary>
public interface IBattleCommands
{
    /// <summary>The target id of an ability that has no single target.</summary>
    const int NoTarget = -1;

    /// <summary>The ability id of a unit that passes its turn.</summary>
    const int NoAbility = 0;

    BattleTurnResult[] ExecuteUnitAbility(int unitId, int abilityId, int targetId);

    BattleTurnResult[] ExecuteMobAttack(int mobId);

    BattleTurnResult[] StartBattle();

    void SetUnitReserve(int unitId);

    void SetUnitActive(int unitId, int slotNumber);

    void FinishBattle();

    /// <summary>Returns the health change by member id, for every candidate target at once; the target id is ignored.</summary>
    IReadOnlyDictionary<int, int> CalculateResultAbility(int unitId, int abilityId, int targetId);
}
