using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Data
{
    /// <summary>Tells whether an event sets off the abilities that wait for one kind of trigger.</summary>
    public interface ITriggerChecker<in T>
        where T : class, ITrigger
    {
        bool CheckTrigger(TriggerUnitData triggerData, T data);

        TriggerType Id { get; }
    }
}

namespace RiziVuder.Logic.AdditionalLogic
{
    /// <summary>Decides whether an ability fires by itself.</summary>
    [LogicElement(ElementType.Logic)]
    public sealed class TriggerLogic
    {
        private readonly Dictionary<TriggerType, Func<TriggerUnitData, ITrigger, bool>> _triggers = [];

        public static TriggerLogic CreateClient(BattleAccessor battle, FormulaController formula) => new();

        public void PostInit()
        {
        }

        public void RegisterTrigger<T>(ITriggerChecker<T> checker)
            where T : class, ITrigger => _triggers.Add(checker.Id, (data, trigger) => checker.CheckTrigger(data, (T)trigger));

        public void UnregisterTrigger(TriggerType id) => _triggers.Remove(id);
    }
}
