/*
 * Rejects each request to build battle state: generating a battle and creating a unit or mob
 * member throw NotSupportedException before reading an argument, so a call changes nothing and
 * callers get no null or partial result.
 */
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Builds a battle, moves it on and clears it away.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BattleLogic
{
    /// <summary>
    /// Returns an instance that keeps none of these services; the arguments only satisfy the
    /// signature.
    /// </summary>
    public static BattleLogic CreateClient(
        ApplyChangeLogic manager, ContextLogic context, ConditionController condition, FormulaController formula, ImpactController impact, BattleAccessor battle,
        ScorersAccessor scorers, UnitsAccessor units, ExplorerAccessor explorer, SettingsAccessor settings) => new();

    public void GenerateBattleState(IReadOnlyDictionary<int, IImpactMobData> dataMobs, string? formation, string? description) => throw new NotSupportedException("There are no battles yet");

    public IMemberBattleData CreateBattleUnit(IUnitData unit, bool assist) => throw new NotSupportedException("There are no battles yet");

    public IMemberBattleData CreateBattleMob(int mobId, int position, bool isAssist) => throw new NotSupportedException("There are no battles yet");
}
