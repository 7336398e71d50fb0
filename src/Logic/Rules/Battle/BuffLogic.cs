using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Counts the charges of the buffs on battle members.</summary>
[LogicElement(ElementType.Logic)]
public sealed class BuffLogic(BattleAccessor battle, ContextLogic context, ApplyChangeLogic frames)
{
    public static BuffLogic CreateClient(BattleAccessor battle, ContextLogic context, ApplyChangeLogic frames) => new(battle, context, frames);

    /// <summary>Takes the charges that a turn costs from the buffs of the one whose turn it is; tells which are used up.</summary>
    public List<int> UpdateBuff()
    {
        List<int> removed = [];

        // Whoever left the battle in its own turn has no buffs any more.
        if (battle.GetMember(context.ContextTurn.OwnerId) is { Buffs.Count: > 0 } member)
        {
            foreach (var (id, buff) in member.Buffs.ToArray())
            {
                if (!CountDown(buff, battle.Static.Buffs[id]))
                {
                    member.Buffs.Remove(id);
                    removed.Add(id);
                }
            }
        }

        frames.BatchBattle();
        return removed;
    }

    /// <summary>Adds charges, or takes some; tells whether the buff is still there.</summary>
    public bool ChangeBuff(IMemberBattleData member, IBuffBattleData buffData, int buffId, int value)
    {
        var count = buffData.CountStack + value;
        if (value < 0 && count < 1)
        {
            member.Buffs.Remove(buffId);
            return false;
        }

        buffData.CountStack = count;
        if (value > 0)
        {
            member.TurnBuffs.Add(buffId);
            foreach (var type in battle.Static.Buffs[buffId].BuffType.InContentOrder())
            {
                member.TurnBuffTypes.Add(type);
            }
        }

        return true;
    }

    private bool CountDown(IBuffBattleData buff, IBuff design)
    {
        // Laid on in this very turn.
        if (buff.NeededRemove)
        {
            buff.NeededRemove = false;
            return true;
        }

        if (battle.GetMember(buff.OwnerId) is { Status: UnitBattleStatus.DeadInTern })
        {
            buff.CountStack -= design.WithdrawDeath;
        }

        if (buff.CountStack <= design.WithdrawTurn)
        {
            return false;
        }

        buff.CountStack -= design.WithdrawTurn;
        return true;
    }
}
