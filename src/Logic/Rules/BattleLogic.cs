using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Builds a battle, moves it on and clears it away.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BattleLogic
{
    public static BattleLogic CreateClient(
        ApplyChangeLogic manager, ContextLogic context, ConditionController condition, FormulaController formula, ImpactController impact, BattleAccessor battle,
        ScorersAccessor scorers, UnitsAccessor units, ExplorerAccessor explorer, SettingsAccessor settings) => new();
}
