/*
 * Rejects charge changes: ChangeBuff throws before touching the member or the buff, so no caller
 * receives a result, and CreateClient discards the services passed to it.
 */
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Counts the charges of buffs.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BuffLogic
{
    public static BuffLogic CreateClient(BattleAccessor accessor, ContextLogic contextLogic, ApplyChangeLogic logic) => new();

    public bool ChangeBuff(IMemberBattleData member, IBuffBattleData buffData, int buffId, int value) => throw new NotSupportedException("There are no battles yet");
}
