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

    /// <summary>Deducts a turn's charges from the active member's buffs and returns the buffs that are used up.</summary>
    public List<int> UpdateBuff()
    {
        List<int> removed = [];

        // A member that left the battle during its own turn no longer has buffs.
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

    /// <summary>Adds or removes charges and returns whether the buff remains.</summary>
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
        // Applied during this turn.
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
