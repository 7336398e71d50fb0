using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>What the rules of a battle share while a command runs.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ContextLogic
{
    public static ContextLogic CreateClient(BattleAccessor battleAccessor, UnitsAccessor unitAccessor, FormulaController formula, LogicData data) => new();

    public IImpact? ImpactWin { get; set; }

    public IImpact? ImpactLose { get; set; }

    public IImpact? ImpactInit { get; set; }

    public IImpact?[] GetBattleImpacts() => [ImpactInit, ImpactWin, ImpactLose];
}
