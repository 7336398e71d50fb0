/*
 * Keeps a table with one check per trigger type and uses it to decide whether an ability fires.
 * PostInit fills in the built-in checks, and the client adds or removes its own in the same table.
 * CheckTrigger first settles manual and battle-start activations, then runs the checks of the
 * activation's events until one returns true. The built-in checks read what was recorded on the
 * target member and, except for the health check, also clear what they used, so asking twice can
 * give different answers.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Activations;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic
{
    /// <summary>Decides whether an ability is triggered. The triggering event is consumed, so the ability fires once per event.</summary>
    [LogicElement(ElementType.Logic)]
    public sealed class TriggerLogic(BattleAccessor battle, FormulaController formulas)
    {
        /// <summary>
        /// Each entry casts the trigger to the type it was registered with, so a trigger type must
        /// be paired with the interface that its triggers implement, or the cast throws.
        /// </summary>
        private readonly Dictionary<TriggerType, Func<TriggerUnitData, ITrigger, bool>> _triggers = [];

        public static TriggerLogic CreateClient(BattleAccessor battle, FormulaController formulas) => new(battle, formulas);

        /// <summary>
        /// Has to run once before CheckTrigger is used. A second run would throw, because the table
        /// rejects a type that it already holds.
        /// </summary>
        [PostInit]
        public void PostInit()
        {
            Add<ITriggerHp>(TriggerType.TriggerHp, (data, trigger, member) =>
            {
                // The trigger's value is a percentage, while the member's health is a share of its
                // maximum. A value of 30 is compared as 0.3, which matches 60 health out of 200.
                var percent = Calculate(trigger.Value, data);
                return LogicUtility.Check(trigger.Operator, member.CurrentHp / member.HpMax!.Value, percent / 100);
            });

            Add<ITriggerInfluence>(TriggerType.TriggerInfluence, (_, trigger, member) =>
                member.TurnInfluence.Contains(trigger.InfluenceType) && member.TurnInfluence.Remove(trigger.InfluenceType));

            Add<ITriggerBuff>(TriggerType.TriggerBuff, (data, trigger, member) =>
            {
                var count = CountOf(trigger.BuffId, member.TurnBuffs);
                // The result is taken before the entries are removed, and they are removed even if
                // the comparison fails. With 7, 7 and 9 recorded and a BuffId of 7, the count is 2
                // and only 9 remains.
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
                // This drops the entries of all buff types, not just the counted one, so a later
                // check for another type counts 0 until something new is recorded.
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

        /// <summary>Throws if the kind already has a checker.</summary>
        [ClientAPI]
        public void RegisterTrigger<T>(ITriggerChecker<T> checker)
            where T : class, ITrigger => _triggers.Add(checker.Id, (data, trigger) => checker.CheckTrigger(data, (T)trigger));

        /// <summary>
        /// Built-in checks can be removed too. If an ability still has a trigger of the removed
        /// type, CheckTrigger throws when it gets to it.
        /// </summary>
        [ClientAPI]
        public void UnregisterTrigger(TriggerType id) => _triggers.Remove(id);

        /// <summary>Whether the event owner's ability is triggered by what happened to the event's target.</summary>
        public bool CheckTrigger(TriggerUnitData data, IActivationEvent? activation, ActivationType type)
        {
            if (activation == null || activation.Type == TriggerType.TriggerManual)
            {
                return false;
            }

            // At the start of a battle only the activation's type matters: its events and target
            // are not looked at, and nothing is consumed.
            if (type == ActivationType.StartBattle)
            {
                return activation.Type == TriggerType.TriggerStartBattle;
            }

            // The target is tested before any check runs, so an ability that does not watch this
            // member leaves the member's recorded events for others.
            if (activation.Events.Count == 0 || !battle.IsTarget(data, activation.Target))
            {
                return false;
            }

            // Triggers after the one that fires are not checked, so their events are not consumed.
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

        // The member argument is the one whose events are checked.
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
    /// <summary>A checker supplied by the client, for events that only the client can detect.</summary>
    public interface ITriggerChecker<in T>
    {
        /// <summary>
        /// Called only after the target test has passed. Returning true fires the ability and ends
        /// the search through its remaining triggers.
        /// </summary>
        bool CheckTrigger(TriggerUnitData data, T trigger);

        /// <summary>
        /// Read once at registration as the key in the trigger table; the same value removes the
        /// checker again.
        /// </summary>
        TriggerType Id { get; }
    }
}
