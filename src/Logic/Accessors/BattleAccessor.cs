using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the battle that is being fought.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class BattleAccessor
{
    public IBattleState State { get; set; } = null!;

    [Query]
    public IBattleStatic Static { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;
}
