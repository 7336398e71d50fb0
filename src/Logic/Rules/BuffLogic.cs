using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Counts the charges of buffs.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BuffLogic
{
    public static BuffLogic CreateClient(BattleAccessor accessor, ContextLogic contextLogic, ApplyChangeLogic logic) => new();
}
