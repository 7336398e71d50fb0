using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Activations;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic
{
    /// <summary>Tells whether an ability fires by itself. What set it off is used up, so that it answers each event once.</summary>
    [LogicElement(ElementType.Logic)]
    public sealed class TriggerLogic(BattleAccessor battle, FormulaController formulas)
    {
        private readonly Dictionary<TriggerType, Func<TriggerUnitData, ITrigger, bool>> _triggers = [];

        public static TriggerLogic CreateClient(BattleAccessor battle, FormulaController formulas) => new(battle, formulas);

        [PostInit]
        public void PostInit()
        {
            Add<ITriggerHp>(TriggerType.TriggerHp, (data, trigger, member) =>
            {
                var percent = Calculate(trigger.Value, data);
                return LogicUtility.Check(trigger.Operator, member.CurrentHp / member.HpMax!.Value, percent / 100);
            });

            Add<ITriggerInfluence>(TriggerType.TriggerInfluence, (_, trigger, member) =>
                member.TurnInfluence.Contains(trigger.InfluenceType) && member.TurnInfluence.Remove(trigger.InfluenceType));

            Add<ITriggerBuff>(TriggerType.TriggerBuff, (data, trigger, member) =>
            {
                var count = CountOf(trigger.BuffId, member.TurnBuffs);
                var fires = LogicUtility.Check(trigger.Operator, count, Calculate(trigger.Value, data));
                for (; count > 0; count--)
                {
                    member.TurnBuffs.Remove(trigger.BuffId);
                }

                return fires;
            });

            Add<ITriggerBuffType>(TriggerType.TriggerBuffType, (data, trigger, member) =>
            {
                var count = CountOf(trigger.BuffType, member.TurnBuffTypes);
                var fires = LogicUtility.Check(trigger.Operator, count, Calculate(trigger.Value, data));
                member.TurnBuffTypes.Clear();
                return fires;
            });

            Add<ITriggerFamiliarSummon>(TriggerType.TriggerFamiliarSummon, (_, _, member) =>
            {
                if (!member.TurnFamiliarSummoned)
                {
                    return false;
                }

                member.TurnFamiliarSummoned = false;
                return true;
            });
        }

        /// <summary>Fails when the kind has a checker already.</summary>
        [ClientAPI]
        public void RegisterTrigger<T>(ITriggerChecker<T> checker)
            where T : class, ITrigger => _triggers.Add(checker.Id, (data, trigger) => checker.CheckTrigger(data, (T)trigger));

        [ClientAPI]
        public void UnregisterTrigger(TriggerType id) => _triggers.Remove(id);

        /// <summary>Whether the ability of the event's owner answers what befell its target.</summary>
        public bool CheckTrigger(TriggerUnitData data, IActivationEvent? activation, ActivationType type)
        {
            if (activation == null || activation.Type == TriggerType.TriggerManual)
            {
                return false;
            }

            if (type == ActivationType.StartBattle)
            {
                return activation.Type == TriggerType.TriggerStartBattle;
            }

            if (activation.Events.Count == 0 || !battle.IsTarget(data, activation.Target))
            {
                return false;
            }

            // What stands after the one that fires keeps its events for another time.
            foreach (var entry in activation.Events.InContentOrder())
            {
                var trigger = entry.Activation!;
                if (!_triggers.TryGetValue(trigger.Type, out var check))
                {
                    throw new InvalidOperationException($"no register impact executor type = {trigger.Type}");
                }

                if (check(data, trigger))
                {
                    return true;
                }
            }

            return false;
        }

        // The member is the one whose events are asked for.
        private void Add<T>(TriggerType type, Func<TriggerUnitData, T, IMemberBattleData, bool> check)
            where T : class, ITrigger => _triggers.Add(type, (data, trigger) => check(data, (T)trigger, battle.GetMember(data.TargetId)!));

        private static int CountOf(int value, ILogicList<int> list)
        {
            var count = 0;
            for (var index = 0; index < list.Count; index++)
            {
                count += list[index] == value ? 1 : 0;
            }

            return count;
        }

        private double Calculate(IFormula? formula, TriggerUnitData data) =>
            formulas.Calculate(formula, new FormulaContext { TargetData = new(data) });
    }
}

namespace RiziVuder.Data
{
    /// <summary>A check that the client brings along, for events that only it can tell.</summary>
    public interface ITriggerChecker<in T>
    {
        bool CheckTrigger(TriggerUnitData data, T trigger);

        TriggerType Id { get; }
    }
}
